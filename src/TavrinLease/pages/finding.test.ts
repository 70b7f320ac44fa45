import { expect, test } from 'vitest'
import { leaseOrders } from '#backend/lease/orders'
import { stores } from '#backend/lease/stores'
import { storeVehicles, type Vehicle } from '#backend/lease/vehicles'
import { openPage } from '#tests/openPage'
import { navigateTo, parseAddress } from '@/runtime'
import { useStore } from '@/store'
import { openLink } from '@/store/links'

const HOME = 'TavrinLease/pages/index/index'
const LIST = 'App/AppQueryPageList'

test('a customer finds the cheapest refrigerated van of a city and orders it', async () => {
  const app = await openPage(HOME, { user: 1001 })
  await app.tap('冷藏')
  await app.tap('价格')
  await app.tap('从低到高')
  await app.choose('地区', '广东省', '深圳市')
  const asked = { pageIndex: 1, pageSize: 10, usageID: 9, areaId: 440300, minPrice: 2, orderXh: 0 }
  expect(app.sent(LIST).at(-1)!.body).toEqual({ ...asked, areaName: '广东省/深圳市' })
  expect(app.text()).toContain('从低到高 广东省/深圳市 续航')

  await app.tap('.lease-series')
  await app.tap('.popup-cars__offer')
  expect(app.route()).toBe('TavrinLease/pages/placeOrder/placeOrder')
  await app.tap('下单')
  expect(app.text()).toContain('请选择租车方案')
  await app.tap('[role="radio"]')
  await app.type('联系人', '陈志远')
  await app.type('您的手机号', '1990000')
  await app.tap('下单')
  expect(app.text()).toContain('请输入正确的手机号')
  await app.type('您的手机号', '19900000001')
  await app.tap('下单')
  expect(app.text()).toContain('恭喜您，下单成功')
  const [order] = app.backend.rows(leaseOrders)
  expect(order).toMatchObject({ userId: 1001, orderStatus: 0, malName: '陈志远', malMobile: '19900000001' })
  await app.tap('查看订单')
  expect(app.route()).toBe('TavrinLease/pages/myOrder/myOrder')
  await app.back()
  expect(app.route()).toBe(HOME)
})

test.each<[string, string, boolean]>([
  ['goes on to their store', HOME, false],
  ['stays when they look around', `${HOME}?notLogin=true`, false],
  ['stays when their store can’t be opened', HOME, true],
])('a merchant %s', async (_, address, fails) => {
  const app = await openPage('pages/my/my_center', { as: 'merchant' })
  if (fails) app.fail('UserCenter/AccessToken')
  const { route, query } = parseAddress(address)
  await navigateTo(route, query)
  await app.wait(500)
  const goes = !fails && !query.notLogin
  expect(app.route()).toBe(goes ? 'TavrinLease/pages/storeIndex/storeIndex' : HOME)
  expect(app.sent(LIST)).toHaveLength(goes ? 0 : 1)
})

/** the first vehicle once more, at another store */
const another = (vehicle: Vehicle, more: Partial<Vehicle>): Vehicle => ({ ...structuredClone(vehicle), ...more })

test('two stores called alike stay two, however many plans lie between theirs', async () => {
  const app = await openPage('TavrinLease/pages/rentDetail/rentDetail?id=130', {
    prepare({ rows }) {
      for (const store of rows(stores)) store.name = '绿能租车'
      const [first] = rows(storeVehicles)
      const plans = (from: number, count: number) =>
        Array.from({ length: count }, (_, at) => ({ id: from + at, periods: at + 1, monthly: 1000, deposit: 0 }))
      rows(storeVehicles).splice(
        0,
        Infinity,
        another(first!, { rant: plans(1, 60) }),
        another(first!, { id: 2, storeId: 5, rant: plans(100, 60) }),
        another(first!, { id: 3, rant: plans(200, 5) }),
      )
    },
  })
  const groups = app.all('.rents')
  expect(groups.map(group => group.querySelectorAll('p').length)).toEqual([65, 60])
  await app.tap('绿能租车', 1)
  expect(app.query()).toEqual({ id: '5' })
})

test('without its store nothing can be ordered, and it can be loaded again', async () => {
  const detail = encodeURIComponent(JSON.stringify({ vehicleId: 130, storeId: 1, vehicleName: '100% & 新车' }))
  const app = await openPage('pages/home/home', { user: 1001 })
  app.fail('App/GetDetail', 500)
  await openLink(`TavrinLease/pages/placeOrder/placeOrder?detail=${detail}`)
  await app.wait(100)
  expect(app.text()).not.toContain('下单')
  await app.tap('重新加载')
  expect(app.text()).toContain('100% & 新车')
  expect(app.find('footer button')).toBeTruthy()
})

test('a store tells how far it is, and only what it offers itself', async () => {
  const app = await openPage('TavrinLease/pages/storeDetail/storeDetail?id=1', { user: 1001 })
  expect(app.text()).toContain('13620001001')
  expect(app.find('.store-contact small')).toBeNull()
  useStore().setLocation({ latitude: 22.5, longitude: 114, city: '深圳市' })
  await app.wait(0)
  expect(app.find('.store-contact small')!.textContent).toMatch(/^\d+\.\d\dkm$/)
  await app.tap('.lease-series')
  expect(app.all('.popup-cars__offer')).toHaveLength(1)
  expect(app.find('.popup-cars__store')).toBeNull()
})
