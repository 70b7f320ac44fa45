/*
 * Plays a driver who filters the hall and grabs a cargo, and staff who publish or delete one, by
 * tapping on rendered pages. The filters are judged by the body of the latest list request, the
 * grabs and deletions by the backend's rows and the number of requests. Rows are changed either
 * before the page opens, to see how it shows them, or behind an open page, so that what it shows
 * is out of date.
 */
import { expect, test } from 'vitest'
import { cargos, orders } from '#backend/fleet/freight/rows'
import { take } from '#backend/fleet/freight/trips'
import { openPage, type TestApp } from '#tests/openPage'
import { device } from '@/runtime'

const HALL = 'freight/pages/index/index'
const LIST = 'IndexQueryPageList'

/**
 * There has to be a list request already: without one, at(-1) is undefined and reading its body
 * throws.
 */
const asked = (app: TestApp) => app.sent(LIST).at(-1)!.body
const firstPage = { status: 10, pageIndex: 1, pageSize: 10 }
const anywhere = { startPoint: '', endPoint: '', useCarTime: '', startUseCarTime: '', endUseCarTime: '' }

test('the hall lists what a driver may take, by whom it is open to, from where, to where and when', async () => {
  const app = await openPage(HALL, { as: 'driver' })
  expect(asked(app)).toEqual({ ...anywhere, ascription: 1, ...firstPage })
  // a company dispatch as it is listed, anything else with what is paid for loading
  expect(app.text()).toMatch(/前海综合保税区 850 元/)
  await app.tap('全部订单')
  // This choice is already in force, so tapping it must not ask again.
  expect(app.sent(LIST)).toHaveLength(1)
  await app.tap('个人专属')
  expect(asked(app)).toEqual({ ...anywhere, ascription: 4, ...firstPage })

  await app.choose('装货地', '广东省', '深圳市', '宝安区')
  // The province is left out; city and district are joined by a comma.
  expect(asked(app)).toMatchObject({ startPoint: '深圳市,宝安区', endPoint: '', ascription: 4 })
  await app.choose('用车日期')
  const { useCarTime } = asked(app) as { useCarTime: string }
  // One day is asked for as a span, from the bare date to its last second.
  expect(asked(app)).toMatchObject({ startUseCarTime: useCarTime, endUseCarTime: `${useCarTime} 23:59:59` })
  await app.tap('不限装货地')
  await app.tap('不限用车日期')
  expect(asked(app)).toEqual({ ...anywhere, ascription: 4, ...firstPage })
})

// The middle wheel holds no city here. 仙桃市 stands in as its own city and is sent twice, while 重庆市
// takes the place of the filler 县.
test.each([
  ['湖北省', '省直辖县', '仙桃市', '仙桃市,仙桃市'],
  ['重庆市', '县', '云阳县', '重庆市,云阳县'],
])('a county that belongs to no city is one itself: %s %s %s', async (province, filler, county, asks) => {
  const app = await openPage(HALL, { as: 'driver' })
  await app.choose('卸货地', province, filler, county)
  expect(asked(app)).toMatchObject({ endPoint: asks })
})

test('the wheels begin where the driver is, with the whole city', async () => {
  const app = await openPage(HALL, { as: 'driver' })
  // The position is set after the page has opened, so it has to be read when the wheels are first
  // opened. A whole city is asked for by its name alone, without a comma.
  Object.assign(device, {
    permission: async () => true,
    position: async () => ({ latitude: 23.13, longitude: 113.26 }),
  })
  await app.choose('装货地')
  expect(asked(app)).toMatchObject({ startPoint: '广州市', endPoint: '' })
  expect(app.text()).toContain('广州市 卸货地')
  await app.choose('卸货地', '东莞市', '虎门镇')
  expect(asked(app)).toMatchObject({ startPoint: '广州市', endPoint: '东莞市,虎门镇' })
  await app.choose('卸货地', '全市')
  expect(asked(app)).toMatchObject({ endPoint: '东莞市' })
})

test('a row that tells of no truck, or tells it badly, is listed all the same', async () => {
  const app = await openPage(HALL, {
    as: 'driver',
    // The car type is JSON that breaks off and must not stop the row from being listed. The
    // amounts have to be added as decimals: plain 0.2 + 0.1 would show 0.30000000000000004 and not
    // 0.3.
    prepare: ({ find }) =>
      Object.assign(find(cargos, 1)!, { carType: '{"value"', distance: 0, servicePrice: 0.2, price: 0.1 }),
  })
  expect(app.text()).toMatch(/装 平湖物流基地 0.3 元 卸 松山湖冷库 整车 用车时间/)
})

test('the first driver gets it; the second hears so, and finds the hall without it', async () => {
  const app = await openPage(HALL, { as: 'driver' })
  await app.tap('平湖物流基地')
  expect(app.text()).toMatch(/经 虎门服装城 .*总运费： 544 元/)
  expect(app.text()).toContain('免责声明')
  // Driver 2 takes it while the page still shows it as free, so the refusal can only come once 接单
  // is confirmed.
  take(app.backend, app.backend.find(cargos, 1)!, 2)
  await app.tap('接单')
  await app.tap('确定')
  expect(app.text()).toContain('该货源已被其他司机接单')
  expect(app.route()).toBe(HALL)
  expect(app.text()).not.toContain('544 元')
})

test.each([
  ['at once', false, false],
  ['when the network is back', true, false],
  ['after the phone has ended the app', true, true],
])('a grab whose answer got lost is found %s, and made only once', async (_, isGone, hasEnded) => {
  const app = await openPage('freight/pages/index/detail?id=1', { as: 'driver' })
  // The order is stored and only its answer is lost. With 'andGone' the network stays away, too,
  // until reconnect.
  app.fail('AddDriverOrderInfo', 'unanswered', isGone ? 'andGone' : undefined)
  await app.tap('接单')
  await app.tap('确定')
  if (hasEnded) await app.restart()
  await app.reconnect()
  // The second grab has to come upon the order that exists; sending another request would make the
  // count below 2.
  if (isGone) {
    await app.tap('接单')
    await app.tap('确定')
  }
  expect(app.sent('AddDriverOrderInfo')).toHaveLength(1)
  expect(app.text()).toMatch(/接单成功.*请尽快与货主联系/s)
  await app.tap('确定')
  const { id } = app.backend.rows(orders).find(({ cargoId }) => cargoId === 1)!
  expect([app.route(), app.query()]).toEqual(['freight/pages/order-detail/order-detail', { id: String(id) }])
})

// The buttons are compared as one text in their order, and an empty one means that there are none.
// Both 13 and 14 are cancelled, but only the dispatch can still be changed or deleted.
test.each([
  [1, 'published', '修改货源 删除货源'],
  [6, 'not published', '删除货源 发布货源'],
  [7, 'taken', ''],
  [13, 'cancelled', '重新发布'],
  [14, 'a cancelled dispatch', '修改货源 删除货源 重新发布'],
  [15, 'recorded, and taken', '修改货源 删除货源'],
])('cargo %d, %s, offers staff: %s', async (id, _, buttons) => {
  const app = await openPage(`freight/pages/index/detail?id=${id}`, { as: 'freight' })
  expect(app.text()).toContain('货物信息')
  expect(
    app
      .all('footer button')
      .map(({ textContent }) => textContent!.trim())
      .join(' '),
  ).toBe(buttons)
})

test('staff publish a cargo, and delete it', async () => {
  const app = await openPage('freight/pages/index/detail?id=6', { as: 'freight' })
  await app.tap('发布货源')
  await app.tap('确定')
  expect(app.sent('UpdateAppCargoStatus')[0]!.body).toEqual({ id: [6], status: 10 })
  expect(app.text()).toContain('发布成功')
  await app.tap('确定')
  expect(app.text()).toContain('修改货源')
  await app.tap('删除货源')
  await app.tap('确定')
  expect(app.backend.find(cargos, 6)).toBeUndefined()
  expect(app.text()).toContain('删除成功')
})

test('who has no right to is told so, whatever it is', async () => {
  const app = await openPage('freight/pages/index/detail?id=2', { as: 'freight 财务' })
  for (const action of ['修改货源', '删除货源']) {
    await app.tap(action)
    await app.tap('确定')
    expect(app.text()).toContain('暂无权限')
    await app.wait(2000)
  }
  expect(app.backend.find(cargos, 2)).toBeDefined()
})
