/*
 * Takes orders through loading, delivery, cancellation and signing, as a driver and as staff,
 * since both open the same pages but see other buttons and sums. The steps are checked by the
 * requests sent, and the outcome by the page or the stored rows. Some tests change the cargo
 * behind an open page or lose an answer, to see that no step is told twice and no old state stays
 * on show.
 */
import { expect, test, vi } from 'vitest'
import { cargos, orders } from '#backend/fleet/freight/rows'
import { openPage, type TestApp } from '#tests/openPage'
import { device } from '@/runtime'

const ORDER = 'freight/pages/order-detail/order-detail'
const CONFIRM = 'freight/pages/order-confirm/order-confirm'
const LIST = 'freight/pages/order-list/order-list'
const STEP = 'UpdateddriverInfo'
const buttons = (app: TestApp) => app.all('footer button').map(({ textContent }) => textContent!.trim())

// The state decides what a driver is offered, while staff can only call the driver, and only until
// the order is settled or cancelled. The second column serves the test's title alone.
test.each([
  [501, 'taken', ['取消订单', '联系货主', '确认装车'], ['联系司机']],
  [502, 'under way', ['联系货主', '确认送达'], ['联系司机']],
  [503, 'delivered', ['联系货主'], ['联系司机']],
  [506, 'settled', [], []],
  [507, 'cancelled', [], []],
])('order %d, %s, offers drivers %j and staff %j', async (id, _, forDrivers, forStaff) => {
  expect(buttons(await openPage(`${ORDER}?id=${id}`, { as: 'driver' }))).toEqual(forDrivers)
  expect(buttons(await openPage(`${ORDER}?id=${id}`, { as: 'freight' }))).toEqual(forStaff)
})

test('drivers read what they get, staff what the customer pays; a dispatch has one sum for both', async () => {
  const prepare = ({ find }: TestApp['backend']) =>
    Object.assign(find(cargos, 7)!, { price: 0.1, servicePrice: 0.2, allPrice: 100.1, remark: '易碎' })
  // The driver's sum is 0.1 + 0.2, which plain addition would show as 0.30000000000000004. Staff
  // see 100.1 + 0.2 = 100.3. Order 508 is the dispatch, with 480 for both.
  for (const [as, id, total] of [
    ['driver', 501, 0.3],
    ['freight', 501, 100.3],
    ['driver', 508, 480],
    ['freight', 508, 480],
  ] as const) {
    const app = await openPage(`${ORDER}?id=${id}`, { as, prepare })
    expect(app.text()).toContain(`总运费： ${total} 元`)
    if (id === 501) expect(app.text()).toContain('货物备注 易碎')
  }
})

test('whoever has no number of the customer’s calls those who load the goods', async () => {
  const app = await openPage(`${ORDER}?id=501`, { as: 'driver' })
  // Replaced so that the number can be read without a call being started.
  device.open = vi.fn()
  await app.tap('联系货主')
  expect(device.open).toHaveBeenCalledWith('tel:13500061001')
})

test('a driver gives an order up only with a reason, and the list shows it', async () => {
  const app = await openPage(LIST, { as: 'driver' })
  await app.tap('福永物流园')
  expect(app.query()).toEqual({ id: '501' })
  await app.tap('取消订单')
  await app.tap('是')
  expect(app.text()).toContain('请输入取消原因')
  // Confirming without a reason must not reach the backend.
  expect(app.sent(STEP)).toEqual([])
  await app.type('请输入取消原因', ' 车坏了 ')
  await app.tap('是')
  // The spaces around the typed reason are cut off before it is sent.
  expect(app.sent(STEP)[0]!.body).toEqual({ id: 501, createId: 1, orderStatus: -1, cancelReason: '车坏了' })
  expect(app.route()).toBe(LIST)
  expect(app.text()).toMatch(/NO:HY\d+7 取消订单/)
})

test('loaded and delivered, each said once, though an answer got lost', async () => {
  const app = await openPage(`${ORDER}?id=501`, { as: 'driver' })
  // The step is carried out but its answer is lost. The page must find this out and go on to the
  // next state instead of sending the step again.
  app.fail(STEP, 'unanswered')
  await app.tap('确认装车')
  await app.tap('确定')
  expect(app.sent(STEP).map(({ body }) => body)).toEqual([{ id: 501, createId: 1, orderStatus: 30 }])
  expect(app.text()).toContain('订单派送中')

  await app.tap('确认送达')
  expect(app.text()).toContain('请确认是否已送达卸货地?')
  await app.type('备注(选填)', '放在门卫处')
  app.fail(STEP, 'unanswered')
  await app.tap('确认送达', 1) // the title reads the same
  await app.tap('确定')
  // The remark on delivery travels in cancelReason, the same field that holds the reason when an
  // order is given up.
  const told = { orderStatus: 40, cancelReason: '放在门卫处', arriveImg: '' }
  expect(
    app
      .sent(STEP)
      .slice(1)
      .map(({ body }) => body),
  ).toEqual([{ id: 501, createId: 1, ...told }])
  expect(app.route()).toBe(ORDER)
  expect(app.text()).toMatch(/订单已送达 .*送达备注 放在门卫处/)
})

test('what a colleague or another phone has done meanwhile is shown after the refusal', async () => {
  const app = await openPage(`${ORDER}?id=501`, { as: 'driver' })
  // Sets the cargo under way while the page still offers to confirm the loading. After the refusal
  // the page must show the buttons of the new state.
  app.backend.find(cargos, 7)!.stage = 30
  await app.tap('确认装车')
  await app.tap('确定')
  expect(app.text()).toContain('订单状态已变化')
  expect(buttons(app)).toEqual(['联系货主', '确认送达'])
})

test('the page of a confirmation knows whom it waits for', async () => {
  const taken = await openPage(`${CONFIRM}?id=501`, { as: 'driver' })
  await taken.tap('确认装货')
  await taken.tap('确定')
  // This page sends the remark and the picture even when they are empty; the order page leaves
  // them out when loading is confirmed.
  expect(taken.sent(STEP)[0]!.body).toEqual({ id: 501, createId: 1, orderStatus: 30, cancelReason: '', arriveImg: '' })

  const delivered = await openPage(`${CONFIRM}?id=503`, { as: 'driver' })
  // Once delivered, the driver can do nothing but wait, so the button only tells that and is
  // disabled.
  expect(delivered.find('footer button')).toMatchObject({ textContent: '等待货主确认', disabled: true })

  const staff = await openPage(`${CONFIRM}?id=503`, { as: 'freight' })
  await staff.tap('签收')
  await staff.tap('确定')
  expect(staff.backend.find(orders, 503)).toMatchObject({ signName: '林晓峰' })
  // Signing fills in the name at the order and moves its cargo on to stage 40.
  expect(staff.backend.find(cargos, 9)!.stage).toBe(40)

  const app = await openPage(`${ORDER}?id=502`, { as: 'driver' })
  // The cargo is cancelled while the driver still has the order open, so the tap must end in a
  // message and not in the delivery dialog.
  app.backend.find(cargos, 8)!.stage = -1
  await app.tap('确认送达')
  expect([app.route(), app.text().includes('订单已被取消')]).toEqual([ORDER, true])
  // Without an id in the address there is no order to confirm, and the page has to say so.
  expect((await openPage(CONFIRM, { as: 'driver' })).text()).toContain('信息错误')
})
