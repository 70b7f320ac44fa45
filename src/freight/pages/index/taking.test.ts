/*
 * Checks what happens between the moment a cargo is shown and the moment it is taken or deleted,
 * when somebody else may have changed it. Most tests open the detail page first and then alter the
 * row, or make a request fail, so that page and backend disagree. What counts is whether the user
 * is told before a request goes out, and whether a lost answer still leads to the right message.
 */
import { expect, test } from 'vitest'
import { cargos, orders } from '#backend/fleet/freight/rows'
import { take } from '#backend/fleet/freight/trips'
import { openPage } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'

const DETAIL = 'freight/pages/index/detail'

test.each<[string, object, RegExp]>([
  ['is paid less', { price: 300, allPrice: 300 }, /运费：300元（原为544元）/],
  ['starts later', { useCarTime: '2031-01-02T08:00:00' }, /用车时间：2031年01月02日 08时00分（原为/],
])('a driver who takes what %s by now hears so first', async (_, change, told) => {
  const app = await openPage(`${DETAIL}?id=1`, { as: 'driver' })
  // The page has already read the old terms, so only a second reading at 接单 can bring the new ones
  // to light.
  Object.assign(app.backend.find(cargos, 1)!, change)
  await app.tap('接单')
  await app.tap('确定')
  expect(app.sent('AddDriverOrderInfo')).toEqual([])
  expect(app.text()).toMatch(told)
  await app.tap('取消')
  expect(app.backend.rows(orders).some(({ cargoId }) => cargoId === 1)).toBe(false)
  // what they have heard of is what they agree to
  await app.tap('接单')
  await app.tap('确定')
  expect(app.text()).toContain('接单成功')
})

test('another unloading place is another way', async () => {
  const app = await openPage(`${DETAIL}?id=1`, { as: 'driver' })
  const { cargoRoute } = app.backend.find(cargos, 1)!
  // Without a name for the stop, the message has to fall back on its region and address. The last
  // entry of the route is the unloading place.
  Object.assign(cargoRoute.at(-1)!, { addrName: '', city: '惠州市', district: '惠城区', address: '演达大道1号' })
  await app.tap('接单')
  await app.tap('确定')
  expect(app.text()).toMatch(/路线：平湖物流基地.* → 广东省惠州市惠城区 演达大道1号/)
  await app.tap('接单')
  expect(app.sent('AddDriverOrderInfo')).toHaveLength(1)
})

test('whoever is first gets it, though it can’t be read again', async () => {
  const app = await openPage(`${DETAIL}?id=1`, { as: 'driver' })
  // The second reading fails here, and that alone must not keep the driver from taking the cargo.
  app.fail('GetDetail', 500)
  await app.tap('接单')
  await app.tap('确定')
  expect(app.text()).toContain('接单成功')
})

test('whoever was second hears so, though the answer got lost', async () => {
  const app = await openPage(`${DETAIL}?id=1`, { as: 'driver' })
  take(app.backend, app.backend.find(cargos, 1)!, 2)
  // The failed reading hides that driver 2 has it, so the request goes out and its answer is lost
  // as well. The page then has to find out who got the cargo, and may not leave it at a perhaps.
  app.fail('GetDetail', 500)
  app.fail('AddDriverOrderInfo', 'unanswered')
  await app.tap('接单')
  await app.tap('确定')
  expect(app.text()).toContain('该货源已被其他司机接单')
  expect(app.text()).not.toContain('可能已经成功')
})

test('nobody deletes a cargo from under its driver unawares', async () => {
  const app = await openPage(`${DETAIL}?id=15`, { as: 'freight' })
  await app.tap('删除货源')
  expect(app.text()).toContain('确定要删除货源吗 司机马俊杰：已接单')
})

test('a cargo whose deletion got no answer is looked for as lists are asked', async () => {
  const app = await openPage(`${DETAIL}?id=13`, { as: 'freight' })
  app.fail('AppCargo/Del', 'offline')
  for (const _ of [1, 2]) {
    await app.tap('重新发布')
    await app.tap('确定')
  }
  expect(app.sent('AppCargo/QueryPageList').at(-1)!.body).toMatchObject({ pageSize: 10, pageIndex: 1 })
  expect(app.backend.find(cargos, 13)).toBeUndefined()
})

test('on a slow network, too, a driver hears of a lower freight first', async () => {
  const app = await openPage(`${DETAIL}?id=1`, { as: 'driver' })
  Object.assign(app.backend.find(cargos, 1)!, { price: 300, allPrice: 300 })
  // Held only once the page has loaded, or its own reading would wait, too. Four seconds without
  // an answer must not let the order go out on the old terms.
  const answer = app.hold('GetDetail')
  await app.tap('接单')
  await app.tap('确定')
  await app.wait(4000)
  await answer()
  expect([app.text(), app.sent('AddDriverOrderInfo')]).toEqual([expect.stringContaining('运费：300元'), []])
})

test('of the driver who was faster another one reads nothing, whatever the backend tells', async () => {
  const app = await openPage(`${DETAIL}?id=1`, { as: 'driver' })
  take(app.backend, app.backend.find(cargos, 1)!, 2)
  const order = app.backend.rows(orders).find(({ cargoId }) => cargoId === 1)!
  let told: unknown
  tellOtherwise(app, 'DriverCargo/GetDetail', (reply: { data: { cargoOrder: unknown } }) => {
    // Keeps what the backend itself tells, which is the bare status, before the reply is swapped
    // for one with the whole order. So both are checked: the backend holds the driver back, and
    // the page wouldn't show them either.
    told = reply.data.cargoOrder
    return { ...reply, data: { ...reply.data, cargoOrder: { ...order, orderStatus: 20 } } }
  })
  await app.restart()
  expect(told).toEqual({ orderStatus: 20 })
  expect(app.text()).toContain('货物信息')
  for (const text of [order.fullName, order.phone, '接单时间']) expect(app.text()).not.toContain(text)
})
