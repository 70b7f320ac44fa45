/*
 * Pays bills and checks that the amount shown, the request sent and the wallet afterwards agree,
 * also when coupons change, answers get lost or somebody else has paid. Most tests start from
 * open(), whose bill comes to 8 yuan: 20 less 2 on the service, a coupon of 5 and a credit of 5.
 * User 1001 has 36.5 yuan unless the test settles another sum. After a payment the route is the
 * order's detail, which shows that the page took the bill as paid.
 */
import { expect, test } from 'vitest'
import { xjCoupons } from '#backend/content/charging/bills'
import { charges, placeOf } from '#backend/content/charging/charges'
import { settle, walletOf } from '#backend/content/rewards/ledger'
import type { Backend } from '#backend/index'
import { openPage } from '#tests/openPage'

const DETAIL = 'charge/pages/myorder/order-detail'
/** 小桔's bill of 20 yuan, half of them service */
async function open(prepare: (backend: Backend) => unknown = () => {}) {
  // prepare changes the backend before the page reads it; void drops what it returns, such as the
  // rows that splice() took out.
  const app = await openPage('charge/pages/myorder/myorder?sourceType=4', { user: 1001, prepare: b => void prepare(b) })
  await app.tap('待支付')
  const paid = () => app.sent('OrderCharging').map(({ body }) => body)
  const wallet = () => walletOf(app.backend, 1001)
  return { app, paid, wallet }
}
/**
 * splice(0) empties the backend's own array in place.
 */
const withoutCoupons = ({ rows }: Backend) => rows(xjCoupons).splice(0)

// The service is 10 yuan, of which eight tenths are paid: 20 - 2 = 18, and a credit of 5 leaves
// 13.
test.each([
  [0, 18, []],
  [5, 13, ['小桔充电金抵扣 -￥5.00']],
])('with a credit of %s yuan %s are left to pay', async (credit, toPay, told) => {
  const { app, paid, wallet } = await open(backend => {
    withoutCoupons(backend)
    settle(backend, 1001, 'credit', credit)
  })
  for (const text of ['服务费 -￥2.00', '优惠 ￥2.00', `实付 ￥${toPay}.00`, ...told])
    expect(app.text()).toContain(text)
  // Read before paying, as the payment leads to another page.
  const id = app.query().id
  await app.tap('确认支付')
  expect([app.route(), app.query()]).toEqual([DETAIL, { id }])
  expect(paid()).toMatchObject([{ paidAmount: toPay, dkAmount: credit, seviceMoney: '8.00', totalMoney: 20 }])
  expect(wallet().totalAmount).toBe(36.5 - toPay)
})

test('a bill of the own network is paid whole from the wallet', async () => {
  const app = await openPage('charge/pages/myorder/myorder', {
    user: 1001,
    prepare(backend) {
      settle(backend, 1001, 'money', 9999)
      // A paid charge of the own network loses its payment and so is due again.
      delete backend.rows(charges).find(each => each.paid && placeOf(backend, each).station.source === 2)!.paid
    },
  })
  await app.tap('待支付')
  await app.tap('确认支付')
  // The credit of 5 is untouched: it lowers 小桔's bills, not this one.
  expect([app.route(), walletOf(app.backend, 1001).xjAmount]).toEqual([DETAIL, 5])
})

test('a chosen coupon is counted and sent, used ones are not', async () => {
  const { app, paid } = await open()
  expect(app.text()).toContain('小桔优惠券 -￥5.00')
  await app.tap('优惠券抵扣')
  await app.tap('充电满减券')
  expect(app.text()).toContain('实付 ￥5.00')
  await app.tap('确认支付')
  // The second coupon takes 3 yuan more: 8 - 3 = 5. Both coupons are sent, each under its own
  // field.
  expect(paid()).toMatchObject([{ couponID: 801, dkCouponID: 701, dkAmount: 5, paidAmount: 5 }])
})

test('nobody pays a bill that could not be counted', async () => {
  const { app } = await open()
  await app.back()
  // meansFor() lets a failure of this list through instead of taking it for "no coupons", so no
  // amount appears that is too high.
  app.fail('UsetYhqList')
  await app.tap('待支付')
  expect(app.text()).not.toContain('确认支付')
  await app.tap('重新加载')
  expect(app.text()).toContain('实付 ￥8.00')
})

test.each(['at once', 'with the next try', 'with a look back'])(
  'a payment whose answer got lost is found %s, and made once',
  async when => {
    // With 10 yuan in the wallet, one payment of 8 leaves the 2 expected below.
    const { app, paid, wallet } = await open(backend => settle(backend, 1001, 'money', 10))
    app.fail('OrderCharging', 'unanswered', when === 'at once' ? undefined : 'andGone')
    await app.tap('确认支付')
    if (when !== 'at once') {
      expect(app.text()).toContain('可能已经成功')
      await app.reconnect()
      await (when === 'with the next try' ? app.tap('确认支付') : app.leaveAndReturn())
    }
    // The second tap looks for the earlier payment first, so OrderCharging still counts one.
    expect([app.route(), paid().length, wallet().totalAmount]).toEqual([DETAIL, 1, 2])
  },
)

test('a bill can be paid though nobody can tell whether it was before', async () => {
  const { app } = await open()
  // isSettled() reads this list and throws when it fails; that must not keep the user from paying.
  for (let times = 0; times < 3; times++) app.fail('GetMyChargeOrderList', 500)
  await app.leaveAndReturn()
  await app.tap('确认支付')
  expect(app.route()).toBe(DETAIL)
})

test('a refusal says why, and the bill is counted anew', async () => {
  const { app, paid } = await open()
  // The coupon is used up behind the page's back, so the amount it sends no longer matches the
  // backend's. The new count takes another coupon, of 10 yuan.
  app.backend.find(xjCoupons, 701)!.status = 1
  await app.tap('确认支付')
  expect(app.text()).toContain('支付失败：金额不符')
  expect(app.text()).toContain('小桔优惠券 -￥10.00')
  await app.tap('确认支付')
  expect([app.route(), paid().length]).toEqual([DETAIL, 2])
})

test.each(['a try', 'a look back'])('a bill that was paid from another phone leads on with %s', async way => {
  const { app, wallet } = await open()
  app.backend.rows(charges).find(({ meter }) => meter)!.paid = { amount: 8, credit: 5 }
  await (way === 'a try' ? app.tap('确认支付') : app.leaveAndReturn())
  // The wallet keeps its 36.5: this page has taken nothing for a bill already paid.
  expect([app.route(), wallet().totalAmount]).toEqual([DETAIL, 36.5])
  expect(app.text()).toContain('订单已支付')
})

test('who has too little recharges and pays', async () => {
  const { app, wallet } = await open(backend => settle(backend, 1001, 'money', 0))
  await app.tap('余额不足')
  await app.tap('充值')
  await app.tap('支付成功')
  await app.tap('确认支付')
  // The recharge brings 50 yuan, and 50 - 8 = 42.
  expect([app.route(), wallet().totalAmount]).toEqual([DETAIL, 42])
})

test('a bill on its way is waited for, half a minute at most', async () => {
  const justStopped = ({ rows }: Backend) => {
    const charge = rows(charges).find(({ meter }) => meter)!
    // Stopped three seconds ago, the charge has ended but its bill isn't closed yet.
    Object.assign(charge, { created: Date.now() - 60_000, stopped: Date.now() - 3000 })
  }
  const { app } = await open(justStopped)
  expect(app.text()).toContain('账单正在上传中 预计剩余时间 30 秒')
  await app.wait(4000)
  expect(app.text()).toContain('确认支付')

  const late = await open(justStopped)
  // Held only after opening, since the first answer has to say that there is no bill yet.
  late.app.hold('GetMyChargeOrderDetail')
  await late.app.wait(30_500)
  // Thirty ticks bring the count to 0; the tick after that finds 0 and leaves the page.
  expect(late.app.text()).toContain('预计剩余时间 0 秒')
  await late.app.wait(1000)
  expect([late.app.route(), late.app.text()]).toEqual([
    'charge/pages/myorder/myorder',
    expect.stringContaining('系统繁忙，请稍后重试'),
  ])
})
