/*
 * Settles orders, takes settlements and receipts back, and checks the amounts and the number of
 * requests on the way. `open` wraps the page for one order; `enter` types into the sheet behind a
 * line and confirms it, and `handedOver` reads the bill that the receipt page gets in its query.
 * Most tests change the backend's order behind the page's back or lose an answer, then tap on.
 * What counts is that the customer's bill is the one that is settled, and that no step is done
 * twice.
 */
import { expect, test } from 'vitest'
import { complete, orders, rework, settle, unsettle, type Order } from '#backend/workshop/orders/orders'
import { openPage } from '#tests/openPage'
import type { SettledBill } from '../../api/money'

const RECEIPT = 'maintenance/pages/bakPay/add'
async function open(id: number) {
  const app = await openPage(`maintenance/pages/workOrder/statementWorkOrder?id=${id}`, {
    as: 'workshop',
  })
  return {
    ...app,
    order: () => app.backend.find(orders, id)!,
    /** Types these into the sheet behind a line. */
    async enter(line: string, texts: Record<string, string>) {
      await app.tap(line)
      // Fields are typed in the order of the object's keys, so a later one can recalculate or
      // override an earlier one.
      for (const [field, text] of Object.entries(texts)) await app.type(field, text)
      await app.tap('.sheet__foot button')
      await app.wait(500)
    },
    handedOver: () => JSON.parse(app.query().form!) as SettledBill,
  }
}

test('fees and a discount make the bill that is sent, and the money is taken for it', async () => {
  const app = await open(2) // three at 33.33 with 85 % are in it
  // Read from the screen, so the sums below don't depend on the sample order's total.
  const due = Number(/待收： ￥([\d.]+)/.exec(app.text())![1])
  await app.enter('工时管理费', { 管理费比例: '10', 应收管理费: '12.5' })
  await app.enter('配件管理费', { 应收管理费: '7.5' })
  // A discount far above the bill brings it down to 0 and not below.
  await app.enter('整单优惠', { 整单优惠: '99999' })
  expect(app.text()).toContain('待收： ￥0')
  await app.enter('整单优惠', { 整单优惠: '5' })
  // 12.5 for labour and 7.5 for parts, less the discount of 5, add 15.
  expect(app.text()).toContain(`待收： ￥${due + 15}`)
  await app.tap('.van-switch')
  await app.tap('结单收款')

  expect(app.order()).toMatchObject({ workStatus: 5, jdinfo: { managePrice: 20, allDiscounts: 5, invoice: 1 } })
  // Rounded to cents, because the sum in the test is made with floating-point numbers.
  expect(app.order().jdinfo!.ssPrice).toBe(Math.round((due + 15) * 100) / 100)
  expect(app.route()).toBe(RECEIPT)
  const bill = { orderId: 2, managePrice: 20, taxPrice: 20, zdyh: 5, gSprice: 12.5, pJprice: 7.5, isfp: true }
  expect(app.handedOver()).toMatchObject({ ...bill, paymentstypeId: 2, payType: 1 })

  await app.back()
  expect(app.text()).toMatch(/已结单.*去收款$/s)
  // Marks the order as paid straight in the backend. The page learns of it only on return, and has
  // to show the receiver's name although `payInfo` holds just an id.
  app.order().workStatus = 7
  app.order().payInfo = {
    info: [],
    skTime: '',
    skUserId: 7,
    skRemark: '',
    gzPrice: 0,
    gzUserId: 0,
    gzRemark: '',
    hkTime: '',
  }
  await app.leaveAndReturn()
  expect(app.text()).toMatch(/收款人 尹素梅.*撤销收款$/s)
  expect(app.text()).not.toContain('去收款')
})

test('a bill is never negative, nor another one than the customer has agreed to', async () => {
  const app = await open(4)
  await app.enter('工时管理费', { 应收管理费: '100' })
  await app.enter('整单优惠', { 整单优惠: '1093' })
  // Confirmed without typing. After it the bill allows 993 at most, 100 less than the discount of
  // 1093 that was entered while the fee stood.
  await app.enter('工时管理费', {})
  await app.tap('结单收款')
  expect(app.text()).toContain('本单最多优惠993元')
  await app.enter('整单优惠', { 整单优惠: '-5' })
  expect(app.text()).toContain('请输入正确的金额')
  await app.type('整单优惠', '3')
  await app.tap('.sheet__foot button')

  // The bill stood at 993 − 3 = 990 when the price went up. It is now 1010, so the first tap only
  // shows the new amount and the second one settles it.
  app.order().lines[0]!.unitPrice += 10
  await app.tap('结单收款')
  expect(app.text()).toMatch(/工单金额有变动.*待收： ￥1010/s)
  expect(app.sent('StatementWorkOrder')).toEqual([])
  await app.tap('结单收款')
  expect(app.order()).toMatchObject({ workStatus: 5, jdinfo: { ssPrice: 1010 } })
})

// What matters is whether the state changed since the page was opened. Order 4 was done and is
// sent back, so the tap is held up; order 3 was already in work when it was shown, and settles at
// once.
test('an order that was sent back to work isn’t settled as if all were done; one that is still worked on may be', async () => {
  const app = await open(4)
  rework(app.order())
  await app.tap('结单收款')
  expect(app.text()).toMatch(/已退回施工.*已施工/s)
  expect(app.sent('StatementWorkOrder')).toEqual([])
  complete(app.order())
  await app.tap('结单收款')
  expect(app.order().workStatus).toBe(5)

  const other = await open(3)
  await other.tap('结单收款')
  expect(other.order().workStatus).toBe(5)
})

test('a fee on parts that have left the order is taken back', async () => {
  const app = await openPage(`maintenance/pages/workOrder/statementWorkOrder?id=4`, {
    as: 'workshop',
    // Settling and undoing it leaves the fee of 20 on the order; then the parts go, and with them
    // what the fee was charged on. It must still be possible to set it to 0.
    prepare({ find }) {
      const order = find(orders, 4)!
      settle(order, { pJprice: 20 })
      unsettle(order)
      order.lines = order.lines.filter(({ type }) => type === 1)
    },
  })
  await app.tap('配件管理费')
  await app.type('应收管理费', '0')
  await app.tap('.sheet__foot button')
  expect(app.text()).toContain('配件管理费 ￥0')
})

test('no answer to “结单收款”: the order is settled once, and the way leads on to the money', async () => {
  const app = await open(4)
  await app.tap('.van-switch')
  app.fail('StatementWorkOrder', 'unanswered')
  await app.tap('结单收款')
  // One request only: the page finds out that the order is settled rather than sending again, and
  // the receipt still gets the invoice choice.
  expect([app.sent('StatementWorkOrder').length, app.route()]).toEqual([1, RECEIPT])
  expect(app.handedOver()).toMatchObject({ orderId: 4, isfp: true })
  await app.back()
  expect(app.text()).toMatch(/去收款$/)
})

// The request never arrived, yet the order did change. The page must show the colleague's result,
// 993 − 10 = 983 or the cancellation, and neither claim success nor offer to send again.
test.each([
  ['settled it otherwise', (order: Order) => settle(order, { allDiscounts: 10 }), /已结单.*待收： ￥983 去收款$/s],
  ['cancelled it', (order: Order) => void (order.workStatus = 6), /已取消/],
])('a colleague %s while the network was gone: nobody hears that theirs worked', async (_, change, text) => {
  const app = await open(4)
  await app.tap('.van-switch')
  app.fail('StatementWorkOrder', 'offline', 'andGone')
  await app.tap('结单收款')
  change(app.order())
  await app.reconnect()
  await app.wait(9000)
  expect(app.text()).toMatch(text)
  expect(app.text()).not.toMatch(/成功|再提交一次/)
  // The switch was on, so an invoice of 1 would mean that this page's request had got through.
  expect(app.order().jdinfo?.invoice ?? 0).toBe(0)
})

// The receipt has to be undone before the settlement. With the network still there the page finds
// out at once that it worked; with the network gone it may only say that it possibly did.
test.each([undefined, 'andGone'] as const)('what is undone without an answer is undone once (%s)', async gone => {
  const app = await open(7)
  const lose = async (call: string, ...taps: string[]) => {
    app.fail(call, 'unanswered', gone)
    for (const what of taps) await app.tap(what)
    expect(app.text()).toContain(gone ? '可能已经成功' : '已撤销')
    await app.reconnect()
  }
  await lose('CancleWorkOrder', '撤销收款', '确定')
  expect(app.text()).toMatch(/已结单.*去收款$/s)
  await lose('CancelWorkOrderSettle', '[aria-label=更多操作]', '撤销结单', '确定')
  if (gone) expect(app.text()).toMatch(/己完工.*结单收款$/s)
  expect(app.order()).toMatchObject({ workStatus: 4, payInfo: null })
  // Counted over both steps, so a silent second request after the reconnect would fail here.
  expect([app.sent('CancleWorkOrder').length, app.sent('CancelWorkOrderSettle').length]).toEqual([1, 1])
})

test('a bill that is shown while the network is gone says that it is paid once the network is back', async () => {
  const app = await open(5)
  for (const what of ['去收款', '现金']) await app.tap(what)
  app.fail('AddSell', 'unanswered', 'andGone')
  await app.tap('确认收款')
  // The receipt's outcome is still unknown here, so the order is shown as unpaid until it can be
  // loaded again.
  await app.back()
  expect(app.text()).toMatch(/去收款$/)
  await app.reconnect()
  expect(app.text()).toMatch(/已收款.*撤销收款$/s)
})

test('a receipt is undone with its reason, then the settlement; what was agreed stays', async () => {
  const app = await open(7)
  expect(app.text()).toMatch(/收款方式.*实收： ￥/s)
  await app.tap('撤销收款')
  await app.type('请输入撤销收款原因', '付错了')
  await app.tap('确定')
  // The whole body is compared: the reason travels with the id, and nothing else does.
  expect(app.sent('CancleWorkOrder')[0]!.body).toEqual({ workOrderId: 7, skRemark: '付错了' })
  expect(app.text()).toMatch(/已结单.*去收款/s)
  await app.tap('[aria-label=更多操作]')
  await app.tap('撤销结单')
  await app.tap('确定')
  expect(app.order()).toMatchObject({ workStatus: 4, payInfo: null })

  const again = await open(7)
  const { managePrice, allDiscounts } = again.order().jdinfo!
  expect([managePrice, allDiscounts]).toEqual([12.5, 2.5])
})

test.each([
  [6, /^(?!.*待收).*已取消.*合计： ￥[\d.]+$/s],
  [99999, /工单不存在/],
])('order %d has no bill to pay', async (id, text) => {
  const app = await open(id)
  expect(app.text()).toMatch(text)
})
