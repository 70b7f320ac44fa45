/*
 * Mounts the freight cards by themselves and reads their text as a user would: the places of a
 * route, the progress of an order, and the number that a tap copies. Each case opens an app of its
 * own, so nothing carries over from one to the next.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { openWith } from '#tests/openWith'
import { device } from '@/runtime'
import ProgressCard from './ProgressCard.vue'
import RouteCard from './RouteCard.vue'
import SourceNo from './SourceNo.vue'

/**
 * Coordinates and contacts are blank unless a case sets them, so each case names just what it is
 * about.
 */
const point = (addrName: string, more = {}) => ({
  province: '广东省',
  city: '东莞市',
  district: '虎门镇',
  address: '银龙路',
  addrName,
  latitude: '',
  longitude: '',
  contacts: '',
  contactsTel: '',
  ...more,
})

test('each place says what happens there, and leads there if somebody knows where it is', async () => {
  const route = [
    point('福永物流园', { latitude: '22.6', longitude: '113.8' }),
    point('', { contactsTel: '13500061003' }),
    point('石井'),
  ]
  // First is loading, last unloading, between them a stop. The second has no name and falls back
  // to its region; its phone alone earns no navigation, so only the first place offers it.
  const app = await openWith(() => () => h(RouteCard, { of: route }))
  expect(app.text()).toMatch(/装 福永物流园 .*导航.* 经 广东省东莞市虎门镇 .* 卸 石井/)
  expect(app.text().match(/导航/g)).toHaveLength(1)
  // A lone place is first and last at once; it counts as loading.
  const single = await openWith(() => () => h(RouteCard, { of: [point('石井')] }))
  expect(single.text()).toContain('装 石井')
})

/**
 * Delivered, yet without a delivery time, so the card has to show "-" for it.
 */
const order = {
  orderStatus: 40,
  createTime: '2026-12-25T07:20:31',
  entruckingTime: '2026-12-25T08:10:00',
  arriveEndTime: '',
  cancelReason: '',
  arriveImg: 'a.jpg,b.jpg',
}
// The status decides which times appear: at 20 the loading time is left out although it is set,
// and at 10 nothing is shown.
test.each([
  [{ ...order, orderStatus: -1 }, '订单已取消 取消原因 -'],
  [{ ...order, orderStatus: 20 }, '已接单 接单时间 2026-12-25 07:20'],
  [order, '订单已送达 接单时间 2026-12-25 07:20 装车时间 2026-12-25 08:10 送达时间 -'],
  [{ ...order, orderStatus: 10 }, ''],
])('an order at $orderStatus', async (of, text) => {
  const app = await openWith(() => () => h(ProgressCard, { of }))
  expect(app.text().trim()).toBe(text)
})

test('a number is copied, and a phone that can’t do it says so', async () => {
  const app = await openWith(() => () => h(SourceNo, { of: 'HY20261225001' }))
  await app.tap('NO:HY20261225001')
  expect(app.text()).toContain('复制成功')
  // Only the next copy fails, so this has to follow the tap that succeeds.
  vi.spyOn(device, 'copy').mockRejectedValueOnce(new Error())
  await app.tap('NO:HY20261225001')
  expect(app.text()).toContain('复制失败')
})
