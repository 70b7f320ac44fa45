/*
 * Plays the till: a settled bill is paid in one or more ways, partly on credit if need be, and
 * exactly once. `take` opens the bill and goes on to the receipt page, and gives the tests the
 * stored order, the customer's remaining credit and the label of the last button, which tells what
 * is still missing. Later tests disturb this path with lost answers, a faster colleague, an ended
 * session, a reopened page or a forged address. They check the booked payment in the backend as
 * well as the text on the page.
 */
import { expect, test } from 'vitest'
import { endSession } from '#backend/sessions'
import { creditOf } from '#backend/workshop/money/paying'
import { orders, settle, unsettle } from '#backend/workshop/orders/orders'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'
import { useStore } from '@/store'

const BILL = 'maintenance/pages/workOrder/statementWorkOrder'
const RECEIPT = 'maintenance/pages/bakPay/add'
/** of 300.30, whose customer may owe thousands */
const SETTLED = 5

/** The till: the settlement's page, and above it the one on which the money is taken. */
async function take(id = SETTLED) {
  const app = await openPage(`${BILL}?id=${id}`, { as: 'workshop' })
  await app.tap('去收款')
  const order = () => app.backend.find(orders, id)!
  return {
    ...app,
    order,
    mayOwe: () => creditOf(app.backend, 301).qT_gzedsy,
    // The last button on the page changes its label with the state of the form, so reading it
    // shows how the amounts were judged.
    button: () => app.all('.van-button').at(-1)!.textContent?.trim(),
    /** Fills in a line of the payment. */
    async pay(at: number, amount: string, method: string) {
      await app.type('收款金额', amount, at)
      await app.tap(method, at)
    },
    async owe(amount: string) {
      await app.type('收款金额', amount)
      await app.tap('确定')
    },
  }
}

test('a bill is paid in cash, by transfer and later; 确认收款 leads once and for all', async () => {
  const app = await take()
  expect(app.text()).toContain('￥300.3')
  expect(app.button()).toBe('请选择收款方式')
  await app.pay(0, '100', '现金')
  expect(app.button()).toBe('剩余待收200.3元')
  await app.tap('添加账号/方式')
  // Scientific notation must not count as 1000: the amount still due stays at 200.3, as if nothing
  // had been typed.
  await app.pay(1, '1e3', '银行转账')
  expect(app.button()).toBe('剩余待收200.3元')
  await app.pay(1, '300', '银行转账')
  // 100 + 300 is 99.7 more than the bill of 300.3.
  expect(app.button()).toBe('超出待收99.7元')
  await app.pay(1, '100.30', '银行转账')
  const before = app.mayOwe()
  await app.tap('挂账')
  expect(app.button()).toBe('请输入挂账金额')
  // One cent above the bill of 300.3 is already refused, while the next amount also exceeds what
  // the customer may owe, and that is the message shown.
  await app.type('收款金额', '300.31')
  expect(app.button()).toBe('挂账金额超出账单金额')
  await app.type('收款金额', '99999')
  expect(app.button()).toBe('挂账金额超出挂账额度')
  await app.owe('100')
  expect(app.text()).toMatch(/挂账 修改 删除 挂账金额 ￥100/)

  // Both taps start before either has finished, yet only one payment may be sent.
  await Promise.all([app.tap('确认收款'), app.tap('确认收款')])
  expect(app.sent('AddSell')).toHaveLength(1)
  expect(app.sent('AddSell')[0]!.body).toMatchObject({ ssPrice: 300.3, zdyh: 0, gzPrice: 100, isSms: true })
  const info = [
    { skPrice: 100, sktype: 1 },
    { skPrice: 100.3, sktype: 4 },
  ]
  // Cash 100, transfer 100.3 and credit 100 add up to 300.3. Only the first two are listed in
  // `info`; the credit is kept apart, with the customer who owes it.
  expect(app.order()).toMatchObject({ workStatus: 7, payInfo: { info, gzPrice: 100, gzUserId: 301, skUserId: 1 } })
  expect(app.mayOwe()).toBe(before - 100)

  expect(app.text()).not.toContain('确认收款')
  await app.wait(1000)
  expect(app.text()).toMatch(/收款成功 3秒后自动回到首页/)
  await app.wait(1000)
  expect(app.text()).toContain('2秒后')
  await app.wait(2000)
  expect(app.route()).toBe('maintenance/pages/home/home')
})

test('a second tap on “确认收款” doesn’t hide that it worked', async () => {
  const app = await take()
  await app.tap('现金')
  await app.tap('确认收款')
  await app.tap('收款详情')
  await app.wait(1000)
  expect(app.text()).toContain('3秒后自动回到首页')
})

// The delays choose the moment: at 0 the success dialog isn't up yet, at 1500 it is and its
// countdown runs.
test.each([
  ['before the dialog', 0, (app: Awaited<ReturnType<typeof take>>) => app.back()],
  ['out of the dialog', 1500, (app: Awaited<ReturnType<typeof take>>) => app.tap('收款详情')],
])('whoever turns back %s finds a bill that is paid', async (_, ms, turn) => {
  const app = await take()
  await app.tap('现金')
  await app.tap('确认收款')
  await app.wait(ms)
  await turn(app)
  // Longer than the countdown, so a timer that was still alive would by now have led to the home
  // page.
  await app.wait(5000)
  expect(app.route()).toBe(BILL)
  expect(app.text()).toMatch(/现金 ￥300.3.*撤销收款$/s)
  await app.back()
  expect(app.route()).not.toBe(RECEIPT)
})

test('a colleague was faster: nothing is paid twice, and the page says so', async () => {
  const app = await take()
  await app.tap('微信')
  // Marks the order as paid in the backend only; the open page doesn't know it yet.
  app.order().workStatus = 7
  await app.tap('确认收款')
  expect(app.text()).toMatch(/工单已收款，不能重复收款/)
  expect(app.button()).toBe('收款详情')
  await app.tap('收款详情')
  expect(app.route()).toBe(BILL)
})

test('no answer to “确认收款”: it is looked for, and the way leads on as ever', async () => {
  const app = await take()
  await app.tap('微信')
  app.fail('AddSell', 'unanswered')
  await app.tap('确认收款')
  expect(app.text()).toContain('已收款')
  await app.wait(1000)
  expect(app.text()).toContain('收款成功')
  expect(app.sent('AddSell')).toHaveLength(1)
})

// Both payments differ from the one on the page, the first by who took the money, the second by a
// credit. Finding the order paid is therefore not enough to report success.
test.each([
  ['by a colleague', () => paidBy(2)],
  ['in another way', () => ({ ...paidBy(1), skTime: '2026-12-25T12:00:00', gzPrice: 100, gzUserId: 301 })],
])('a bill that was paid %s while the network was gone isn’t taken for one’s own', async (_, payInfo) => {
  const app = await take()
  await app.tap('微信')
  app.fail('AddSell', 'offline', 'andGone')
  await app.tap('确认收款')
  Object.assign(app.order(), { workStatus: 7, payInfo: payInfo() })
  await app.reconnect()
  await app.wait(10_000)
  expect(app.text()).not.toMatch(/成功|再提交一次/)
  expect([app.button(), app.sent('AddSell').length]).toEqual(['收款详情', 1])
})

test('a payment that never arrived can be corrected, and is booked as it was corrected', async () => {
  const app = await take()
  await app.tap('微信')
  app.fail('AddSell', 'offline', 'andGone')
  await app.tap('确认收款')
  // While it is open whether the payment arrived, the form is locked, and 继续填写 unlocks it.
  expect(app.find('.form-fields--locked')).not.toBeNull()
  await app.reconnect()
  await app.wait(9000)
  await app.tap('继续填写')
  await app.tap('现金')
  await app.tap('确认收款')
  await app.wait(1000)
  expect(app.text()).toContain('收款成功')
  expect(app.order().payInfo!.info).toEqual([{ skPrice: 300.3, sktype: 1 }])
})
/**
 * Stands below the table that uses it, which works because the table only holds functions that are
 * called when the tests run.
 */
const paidBy = (skUserId: number) => ({
  info: [{ skPrice: 300.3, sktype: 2 }],
  skTime: '2026-12-25T10:00:00',
  skUserId,
  skRemark: '',
  gzPrice: 0,
  gzUserId: 0,
  gzRemark: '',
  hkTime: '',
})

// No form at all, an empty one, a lone brace that isn't JSON, JSON that holds no object, and an
// order that doesn't exist: all must end in the same message.
test.each(['', '?form=', '?form=%7B', '?form=null', '?form=%7B%22orderId%22%3A99999%7D'])(
  'a receipt for no order (%s)',
  async query => {
    const app = await openPage(RECEIPT + query, { as: 'workshop' })
    expect(app.text()).toContain('工单不存在')
    expect(app.text()).not.toContain('收款方式')
  },
)

test('a credit goes to another customer, can be changed and taken back', async () => {
  const app = await take()
  await app.tap('挂账')
  await app.tap('更换')
  await app.tap('许诺')
  expect(app.text()).toMatch(/挂账对象 更换 许诺/)
  await app.type('备注', '月底付')
  await app.owe('300.3')
  // The payment line still holds the full 300.3, so a credit of the same amount puts the sum
  // exactly that much over the bill.
  expect(app.button()).toBe('超出待收300.3元')
  await app.tap('修改')
  expect(app.text()).toMatch(/许诺.*300.3.*月底付/s)
  await app.back()
  await app.tap('删除')
  await app.tap('现金')
  await app.tap('确认收款')
  // Once the credit is deleted, nothing of it may be sent: neither the other customer nor the
  // remark.
  expect(app.sent('AddSell')[0]!.body).toMatchObject({ gzUserId: 0, gzPrice: 0, hkTime: '', gzRemark: '' })
})

test('whoever was chosen to pay later is the one who owes, though the phone has ended the app', async () => {
  const app = await take()
  await app.pay(0, '100', '现金')
  await app.tap('挂账')
  expect(app.text()).toContain('剩余待收 ￥200.3')
  await app.tap('更换')
  await app.tap('许诺')
  await app.type('收款金额', '200.3')
  const [route, query] = [app.route(), app.query()]
  await app.wait(1000)
  // Opening the same address again stands for a restart, so the chosen customer and the amount
  // have to come from what was kept.
  await navigateTo(route, query)
  await app.wait(1)
  expect(app.text()).toMatch(/挂账对象 更换 许诺.*200.3/s)
})

test('what was filled in for a bill that is another one by now is no second payment', async () => {
  const app = await take()
  await app.tap('现金')
  await app.wait(1000)
  const [route, query] = [app.route(), app.query()]
  // The bill is withdrawn, made 10 dearer and settled again while a payment for the old one is
  // kept.
  unsettle(app.order())
  app.order().lines[0]!.unitPrice += 10
  settle(app.order(), {})
  await navigateTo(route, query)
  await app.wait(1)
  expect(app.all('.payment-line')).toHaveLength(1)
  // The kept line of 300.3 is shown once and counts against the new bill, which leaves 10 to pay.
  expect(app.button()).toBe('剩余待收10元')
})

test('a link names the order that is paid, and nothing of its bill', async () => {
  // Only `orderId` may be believed. The other fields contradict the stored order, and the request
  // below must carry the order's own values.
  const forged = { orderId: SETTLED, customersUserId: 345, allDiscounts: 300, zdyh: 300, managePrice: 1, orderNo: 'X' }
  const app = await openPage(`${RECEIPT}?form=${encodeURIComponent(JSON.stringify(forged))}`, { as: 'workshop' })
  await app.tap('微信')
  await app.tap('确认收款')
  const { workOrderNo: orderNo, jdinfo } = app.backend.find(orders, SETTLED)!
  const { allDiscounts, managePrice } = jdinfo!
  expect(app.sent('AddSell')[0]!.body).toMatchObject({
    orderId: SETTLED,
    orderNo,
    customersUserId: 301,
    ssPrice: 300.3,
    allDiscounts,
    zdyh: allDiscounts,
    managePrice,
  })
})

test('a session that ends at the till ends nothing else: who comes back goes on, and is paid once', async () => {
  const app = await take()
  await app.tap('微信')
  await app.type('备注', '柜台')
  // The session ends in the backend alone, so the page learns of it only when it tries to book the
  // payment.
  endSession(app.backend, useStore().wx_user_info.token!)
  await app.tap('确认收款')
  await app.wait(2000)
  expect([app.route(), app.order().workStatus]).toEqual(['pages/my/my_center', 5])
  await navigateTo(BILL, { id: SETTLED })
  await app.wait(0)
  await app.tap('去收款')
  // Payment method and remark were kept when the session ended, so the user confirms without
  // filling them in again.
  expect(app.text()).toMatch(/接着上次没提交的内容填写.*柜台/s)
  await app.tap('确认收款')
  expect(app.order()).toMatchObject({ workStatus: 7, payInfo: { skRemark: '柜台' } })
})
