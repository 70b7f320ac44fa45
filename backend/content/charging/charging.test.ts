/*
 * Drives the backend through its HTTP calls on a faked clock, so that charges run, end and are
 * billed by moving time forward. Each test gets a new backend at 09:59 with the same user signed
 * in. Replies are checked along with the wallet and coupon rows behind them. The payment helper
 * first fetches the bill and sends its figures back, as OrderCharging demands.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBackend, type Backend } from '../../index.ts'
import { settle, walletOf } from '../rewards/ledger.ts'
import { orderCoupons, xjCoupons } from './bills.ts'
import { charges } from './charges.ts'
import { codeOf, piles } from './stations.ts'

let backend: Backend
let headers: Record<string, string>
let userId: number
function signIn(id: number) {
  userId = id
  headers = { Authorization: `Bearer ${backend.signIn(id).access_token}` }
}
// The clock is set first because seeded charges and coupons are dated from the current time. 09:59
// lies one minute before the price changes.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-05-08T09:59:00') })
  backend = createBackend({ print: () => {} })
  signIn(1001)
})
afterEach(() => void vi.useRealTimers())

/**
 * With a body it posts, without one it gets. URLSearchParams makes Request set the form content
 * type, which StartChargeByQrCode insists on.
 */
async function ask(path: string, body?: object | URLSearchParams) {
  const address = path.startsWith('/') ? path : `/api/ElectricPile/${path}`
  const sent = body instanceof URLSearchParams ? body : JSON.stringify(body)
  const init = body ? { method: 'POST', body: sent } : {}
  return (await backend.fetch(new Request(`http://localhost${address}`, { headers, ...init }))).json()
}
const megawatt = () => backend.rows(piles)[0]!
const start = () =>
  ask('StartChargeByQrCode', new URLSearchParams({ UserId: String(userId), QrCode: codeOf(megawatt()) }))
const wallet = () => walletOf(backend, 1001)
async function payment(startChargeSeq: string, paidAmount: number, more: object = {}) {
  const [bill] = (await ask(`GetMyChargeOrderDetail?StartChargeSeq=${startChargeSeq}`)).data
  const { connectorID, totalMoney, totalSeviceMoney: seviceMoney } = bill
  const told = { startChargeSeq, connectorID, totalMoney, seviceMoney, seviceDiscount: 0 }
  return ask('OrderCharging', { ...told, paidAmount, couponID: 0, dkCouponID: 0, dkAmount: 0, ...more })
}

test('a charge follows the clock over a change of price, ends in a bill, and is paid once', async () => {
  settle(backend, 1001, 'money', 100)
  const { startChargeSeq } = (await start()).data
  const live = async () => (await ask(`LongChargeInfo?startChargeSeq=${startChargeSeq}`)).data
  expect(await live()).toMatchObject({ startChargeSeqStat: 1, totalPower: 0 })
  expect(await start()).toMatchObject({ code: 1, msg: expect.stringContaining('正在使用') })

  // Starting takes 3 of the 33 seconds, so 30 seconds of current made 35 kWh, or 70 a minute.
  vi.advanceTimersByTime(33_000) // half a minute before the dear hours
  expect(await live()).toMatchObject({ startChargeSeqStat: 2, totalPower: 35 })
  const cheap = (await live()).totalMoney
  // At most 92 % of 80 kWh, 73.6, is needed, about 63 seconds at that rate. By 10:00:33 both the
  // charge and the 6 seconds for the bill are over.
  vi.advanceTimersByTime(60_000)
  expect(await live()).toMatchObject({ startChargeSeqStat: 4, soc: 100 })
  const bill = (await ask(`GetMyChargeOrderDetail?StartChargeSeq=${startChargeSeq}`)).data[0]
  // cheap / 35 is the price of a kWh before ten; the rest must cost more than it would at that
  // price.
  expect(bill.totalMoney - cheap).toBeGreaterThan((cheap / 35) * (bill.totalPower - 35))

  expect(await payment(startChargeSeq, bill.totalMoney - 1)).toMatchObject({ code: 1 })
  expect(await payment(startChargeSeq, bill.totalMoney)).toMatchObject({ code: 0, data: true })
  expect(await payment(startChargeSeq, bill.totalMoney)).toMatchObject({ code: 1, msg: '订单已支付' })
  expect(wallet().totalAmount).toBeCloseTo(100 - bill.totalMoney, 8)
})

test("a bill is open while it is on its way, and nobody else's", async () => {
  const { startChargeSeq } = (await start()).data
  vi.advanceTimersByTime(10_000)
  // The empty object is there to make ask post.
  await ask(`StopCharge?startChargeSeq=${startChargeSeq}`, {})
  const detail = () => ask(`GetMyChargeOrderDetail?StartChargeSeq=${startChargeSeq}`)
  expect((await detail()).data[0].endTime).toBe('0001-01-01T00:00:00')
  // Stopped at 09:59:10, the charge has its bill closed at exactly 09:59:16, and endTime still
  // tells when it was stopped.
  vi.advanceTimersByTime(6000)
  expect((await detail()).data[0].endTime).toBe('2026-05-08T09:59:10')
  signIn(1002)
  expect(await detail()).toMatchObject({ code: 1, data: null })
  // start looks at the pile before the balance, so this message also shows that the pile is free
  // again.
  expect(await start()).toMatchObject({ code: 1, msg: expect.stringContaining('账户余额不足') })
})

test('what 小桔 gives lowers a bill by what the backend has counted itself', async () => {
  // One seeded charge has a fixed meter, and it is the unpaid one.
  const unpaid = backend.rows(charges).find(({ meter }) => meter)!.startChargeSeq
  const [coupon] = backend.rows(xjCoupons)
  const [more] = backend.rows(orderCoupons)
  const told = { seviceMoney: '8.00', seviceDiscount: '8', dkAmount: 5 }
  const both = { dkCouponID: coupon!.id, couponID: more!.CouponId }
  // 18 is the bill after the service discount, but 5 of credit on top makes 23, so it fails.
  expect(await payment(unpaid, 18, told)).toMatchObject({ code: 1 })
  expect(await payment(unpaid, 5, { ...told, ...both })).toMatchObject({ code: 0 }) // 20 - 3 - 2 - 5
  expect([wallet().totalAmount, wallet().xjAmount, coupon!.status]).toEqual([31.5, 0, 1])
})

test('a recharge is credited once, and only what was asked for', async () => {
  const { no } = (await ask('UserAppRecharge', { UserId: userId, Money: 50 })).data
  const told = { productName: '充电桩余额充值', notify_url: '/api/WxPay/WxPaymentAppCallback', orderSn: no }
  const order = (totalPrice: number) => ask('/pay/api/WxPay/AppCreatePay', { ...told, totalPrice })
  expect(await order(5000)).toMatchObject({ status: 500 })
  const { data } = await order(50)
  const paid = { prepayid: data.package, sign: data.paySign }
  // Both notices are accepted, yet 50 is added once: 36.5 becomes 86.5.
  for (const _ of [1, 2]) expect(await ask('/pay/local/paid', paid)).toMatchObject({ status: 200 })
  expect(wallet().totalAmount).toBe(86.5)
})
