/*
 * Checks what users are told when a change was stored but its answer got lost. The tests open a
 * page on the local backend, make a call fail or hang, and often change rows directly, as a
 * colleague would meanwhile. Then they look at the text on the page, the number of calls sent or
 * the stored rows. Failures must be set up before the tap that sends the call, and `tellOtherwise`
 * changes what the page learns when it looks again.
 */
import { expect, test } from 'vitest'
import { appointments } from '#backend/fleet/drivers/appointments'
import { cargos, payments, receivables } from '#backend/fleet/freight/rows'
import { leaseOrders } from '#backend/lease/orders'
import { dispatch } from '#backend/workshop/building/tasks'
import { cars, pickedCar } from '#backend/workshop/cars/cars'
import { labour } from '#backend/workshop/orders/catalogue'
import { orders } from '#backend/workshop/orders/orders'
import { workshopAccounts } from '#backend/workshop/people/accounts'
import type { Collection } from '#backend/world'
import { openPage, type TestApp } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'
import { charged } from '@/maintenance/components/order/lines'
import { setPrePage } from '@/runtime'

/**
 * The row with the highest id, wherever it stands; an empty collection makes `reduce` throw.
 */
const newest = <Row extends { id: number }>({ backend }: TestApp, of: Collection<Row>) =>
  backend.rows(of).reduce((one, other) => (other.id > one.id ? other : one))
/**
 * Opens the field, then hands over the choice under `name` through `setPrePage` instead of tapping
 * it in a list.
 */
async function pick(app: TestApp, field: string, name: string, choice: unknown) {
  await app.tap(field)
  await setPrePage(choice, name)
  await app.wait(1)
}

/* Each of these is stored, and the network goes with its answer. */

async function wash() {
  const app = await openPage('maintenance/pages/washCarOrder/add', { as: 'workshop' })
  const { rows } = app.backend
  await pick(app, '查找车辆', 'shopCustomersCarSearchData', pickedCar(app.backend, rows(cars)[0]!))
  for (const what of ['接待人员', '温晓玲']) await app.tap(what)
  await pick(app, '工时项目', 'selectManhourinfoList', [{ ...rows(labour)[0]!, ...charged, number: 1 }])
  // Set only now, after the form is filled in, right before the tap that saves.
  app.fail('WashCarOrder/Add', 'unanswered', 'andGone')
  await app.tap('保存')
  return app
}
async function appointment() {
  const app = await openPage('qmDriver/pages/home/home', { as: 'driver' })
  for (const what of ['预约退换车', '车牌号', '粤']) await app.tap(what)
  await app.choose('类型', '退车')
  await app.choose('预约时间')
  app.fail('AddAppointment', 'unanswered', 'andGone')
  await app.tap('提交')
  return app
}
async function leaseOrder() {
  const app = await openPage('TavrinLease/pages/index/index', { user: 1001 })
  for (const what of ['.lease-series', '.popup-cars__offer', '[role="radio"]']) await app.tap(what)
  await app.type('联系人', '陈志远')
  await app.type('您的手机号', '19900000001')
  app.fail('/App/Add', 'unanswered', 'andGone')
  await app.tap('.form-page footer .van-button--primary')
  return app
}
/**
 * The wash was stored last, so it is the newest order. Its first line goes to a builder by name,
 * with the id as text.
 */
function dispatched(app: TestApp) {
  const order = newest(app, orders)
  const builder = app.backend.rows(workshopAccounts).find(({ fullName }) => fullName === '郭志军')!
  dispatch(app.backend, [[order, order.lines[0]!, String(builder.id)]])
}

// The last column says whether the page should still recognise its own record. A new status
// doesn't hide it, but another `billingdate` does.
test.each<[string, () => Promise<TestApp>, (app: TestApp) => unknown, boolean]>([
  ['a wash is dispatched', wash, dispatched, true],
  ['an appointment is handled', appointment, app => (newest(app, appointments).status = 1), true],
  ['a lease is accepted', leaseOrder, app => (newest(app, leaseOrders).orderStatus = 1), true],
  ['a wash gets another time', wash, app => (newest(app, orders).billingdate = '2026-12-25T09:00:00'), false],
])('nobody says that it isn’t there when meanwhile %s', async (_, send, colleague, isFound) => {
  const app = await send()
  expect(app.text()).toContain('联网后自动确认')
  // Ten minutes offline, in which the colleague's change can happen before the page gets to look.
  await app.wait(600_000)
  colleague(app)
  await app.reconnect()
  expect(app.text()).not.toContain('没有查到记录')
  // Fields that are no longer locked mean that the record was found; otherwise the form stays
  // locked. In neither case may the page claim that there is none.
  expect(!app.find('.form-fields--locked')).toBe(isFound)
})

// 502, 503 and 504 leave open whether the call got through, even with JSON in them, so the page
// has to find the payment. A 500 is taken at its word and its message is shown.
test.each([
  [502, '提交成功'],
  [503, '提交成功'],
  [504, '提交成功'],
  [500, 'timeout'],
])('a %i in JSON after a payment was stored: “%s”', async (status, told) => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight 财务' })
  const before = app.backend.rows(payments).length
  await app.tap('黄建军')
  await app.type('付款金额', '20')
  // Taken out before the replacement, which would otherwise call itself.
  const { fetch } = app.backend
  app.backend.fetch = async (request: Request) => {
    // The real backend handles the payment first, so it is stored whatever status the page gets to
    // see.
    const answer = await fetch(request)
    return request.url.endsWith('AppMeet/payment') ? Response.json({ message: 'timeout' }, { status }) : answer
  }
  await app.tap('.van-button--primary')
  expect([app.text(), app.backend.rows(payments).length]).toEqual([expect.stringContaining(told), before + 1])
})

test('a bill goes out with the changed freight after a lost call and a refusal', async () => {
  const app = await openPage('freight/pages/receipt/add', { as: 'freight' })
  await app.tap('.record-card')
  // The card's heading is the cargo's `sourceNo`, which leads back to its row.
  const ticked = app.find('.record-card h3')!.textContent.trim()
  const cargo = app.backend.rows(cargos).find(({ sourceNo }) => sourceNo === ticked)!
  // Changed after the page has loaded, so the page still holds the old price when it sends.
  cargo.allPrice = 1234.5
  app.fail('AddBatchReceipt', 504)
  await app.tap('确定(1)')
  // Confirms as long as the question is on the page, at most five times, so a question that never
  // goes away fails the test instead of hanging it.
  for (let taps = 0; taps < 5 && app.text().includes('确定生成该货源应收'); taps++) await app.tap('确定')
  expect(app.backend.rows(receivables)[0]).toMatchObject({ cargoId: cargo.id, amount: 1234.5 })
})

test('a charge can be stopped again soon, though the look after a lost call hangs', async () => {
  const app = await openPage('charge/pages/charging/charging', { user: 1001 })
  await app.tap('去查看')
  await app.wait(1100)
  // Held only after the page has shown the charge, so it is the later look that hangs.
  app.hold('LongChargeInfo')
  app.fail('StopCharge', 504)
  for (const _ of [1, 2]) {
    await app.tap('停止')
    await app.tap('确定')
    // After 11 seconds the hanging look must no longer block the button, or the second round sends
    // nothing.
    await app.wait(11_000)
  }
  expect(app.sent('StopCharge')).toHaveLength(2)
})

async function taps(app: TestApp, ...all: string[]) {
  for (const what of all) await app.tap(what)
}
/**
 * In each entry the first of `calls` deletes and the second is the look afterwards; the test
 * relies on this order.
 */
const deletions = {
  vehicle: {
    open: () => openPage('qm/pages/carinfo/add?id=60', { as: 'fleet' }),
    calls: ['AppCarinfo/Del', 'AppCarinfo/Get'],
    remove: (app: TestApp) => taps(app, '删除', '.van-dialog__confirm'),
  },
  contract: {
    open: () => openPage('qm/pages/contractInfo/detail?id=3', { as: 'fleet' }),
    calls: ['DelContract', 'GetContractDetail'],
    remove: (app: TestApp) => taps(app, '删除', '.van-dialog__confirm'),
  },
  'proof of ownership': {
    open: () => openPage('my/pages/vehicleAuthentication/vehicleAuthentication', { user: 1001 }),
    calls: ['CancellationCarOwnersById', 'GetCarOwnersByUId'],
    remove: (app: TestApp) => taps(app, '注销认证', '确定'),
  },
  account: {
    open: () => openPage('pages/user/cancellation/cancellation', { user: 1001 }),
    calls: ['User/Cancellation', 'GetUserDrtialInfo'],
    // Unlike the others, an account needs a code before its last confirmation.
    async remove(app: TestApp) {
      await taps(app, '我已了解，仍要注销账号', '下一步')
      await app.type('验证码', '123456')
      await taps(app, '.van-button--block', '确定注销')
    },
  },
}
/**
 * Carries the text as both `message` and `msg`, and the failure as both `status` and `res`, so one
 * shape serves all four kinds.
 */
const refusal = (text: string) => ({ status: 500, message: text, res: false, msg: text, data: null })
const DELETED = /删除成功|注销成功|账号已注销/
// The look's answer decides: a record that is gone confirms the deletion, a general failure leaves
// it open. 暂无数据权限 begins with 暂无数据 but speaks of rights, so it proves nothing. For the account, a
// 401 is proof enough.
test.each<[keyof typeof deletions, object, RegExp]>([
  ['vehicle', refusal('系统繁忙'), /可能已经成功/],
  ['vehicle', refusal('该车辆不存在或已被删除'), DELETED],
  ['contract', refusal('系统繁忙'), /可能已经成功/],
  ['contract', refusal('暂无数据权限'), /可能已经成功/],
  ['contract', { status: 200, data: null }, DELETED],
  ['proof of ownership', refusal('请求超时'), /可能已经成功/],
  ['proof of ownership', refusal('暂无数据'), DELETED],
  ['account', refusal('系统繁忙'), /可能已经成功/],
  ['account', { message: '系统繁忙' }, /可能已经成功/],
  ['account', { statuscode: 401 }, DELETED],
])('the deletion of one %s meets a 502, and its look %j', async (kind, reply, told) => {
  const { open, calls, remove } = deletions[kind]
  const app = await open()
  app.fail(calls[0]!, 502)
  // Ignores the backend's real reply, so only the given answer counts.
  tellOtherwise(app, calls[1]!, () => reply)
  await remove(app)
  expect(app.text()).toMatch(told)
})

test('parts that two tries have handed out aren’t said not to be there', async () => {
  const app = await openPage('maintenance/pages/workOrderPart/workOrderPart', { as: 'workshop 仓管' })
  await taps(app, app.backend.find(orders, 21)!.workOrderNo, '前刹车片(微面)', '去领料(1)')
  // Hands out one of the first part and empties the other two fields.
  for (const [at, text] of ['1', '', ''].entries()) await app.type('出库数量', text, at)
  // The look fails while one call has been sent, so the page can't learn that the first try was
  // stored. After the second, the real list comes through.
  tellOtherwise(app, 'GetPartExportList', reply => (app.sent('PartsExpor').length === 1 ? refusal('系统繁忙') : reply))
  // One lost answer for each of the two tries.
  for (const _ of [1, 2]) app.fail('PartsExpor', 'unanswered')
  await taps(app, '领料出库', '重新确认', '再次提交')
  await app.wait(9000)
  // Both tries must really have gone out, or the text would prove nothing.
  expect([app.sent('PartsExpor').length, app.text()]).toEqual([2, expect.not.stringContaining('没有查到记录')])
})
