/*
 * Settles charging bills from the wallet, with what can be taken off 小桔's bills, and hands out the
 * coupons and credit for that. A payment counts the bill anew in whole cents, and the sums sent
 * must match it before anything is booked in the ledger. Coupons, gifts and cards are rows in the
 * world, so using one changes what later calls find.
 */
import { byThemselves } from '../asker.ts'
import type { ChargePayment, XjCoupon, XjOrderCoupon } from '$ajax/electricPile'
import { code, statuscode } from '../../replies.ts'
import { content } from '../../routes.ts'
import { daysAgo, now } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { book, walletOf } from '../rewards/ledger.ts'
import { orderOf, partner } from './calls.ts'
import { placeOf, standing, type Charge } from './charges.ts'

/** What 小桔's users have: coupons that take their amount off a bill. */
export const xjCoupons = collection<XjCoupon & { userId: number }>('id', () =>
  (
    [
      [5, -6, 0],
      [10, -20, 0],
      [8, -15, 1],
      [8, 12, 1],
      [6, 3, 0],
    ] as const
  ).map(([amount, ago, status], index) => ({
    id: 701 + index,
    userId: 1001,
    amount,
    status,
    endTime: daysAgo(ago),
  })),
)

/** What the user may choose from for a bill. */
export const orderCoupons = collection<XjOrderCoupon & { CouponId: number; userId: number }>('CouponId', () =>
  (
    [
      ['充电满减券', 1, 3, 15],
      ['充电九五折', 2, 9.5, 0],
      ['立减1元', 3, 1, 0],
    ] as const
  ).map(([CouponDesc, CouponType, Discount, Amount], index) => ({
    CouponId: 801 + index,
    userId: 1001,
    ...{ CouponDesc, CouponType, Discount, Amount },
  })),
)

/** Cards with a key to type; each gives credit once. */
export const cards = collection<{ key: string; amount: number; isUsed: boolean }>('key', () => [
  { key: 'XJ2026', amount: 20, isUsed: false },
  { key: 'XJ2025', amount: 20, isUsed: true },
])

const GIFT = 'xj-new-user'
/**
 * The value is text, as the settings call sends it, and serviceOf turns it into a number for the
 * bill. Raising 8 to 9 would halve what comes off the service fee.
 */
const settings = { 小桔优惠券活动id: GIFT, Zorvane充电服务费折扣: '8' }
const gifts = collection<{ userId: number }>('userId')

/** Only 小桔's bills can be lowered. */
const isXj = (world: World, charge: Charge) => placeOf(world, charge).station.source === 4

/** So many tenths of the service fee are paid, and what is left of it, in cents. */
function serviceOf(world: World, charge: Charge) {
  // A service fee of 10 yuan is 1000 cents; at 8 tenths 200 come off and 800 are left. A bill of
  // the other network reports 0 tenths and its full fee, and isSeen expects those back.
  const service = Math.round(standing(world, charge).meter.service * 100)
  if (!isXj(world, charge)) return { tenths: 0, left: service, off: 0 }
  const tenths = Number(settings.Zorvane充电服务费折扣)
  const off = Math.round((service * (10 - tenths)) / 10)
  return { tenths, left: service - off, off }
}

/** What a bill comes to, in cents; nothing when it names what the user doesn't have. */
function due(world: World, charge: Charge, { couponID, dkCouponID, dkAmount }: ChargePayment): number | undefined {
  const { total } = standing(world, charge)
  // Whole cents let the caller compare sums with ===, which fractions of a yuan would upset.
  let left = Math.round(total * 100)
  // On other bills a coupon or credit makes the whole payment fail instead of being ignored.
  if (!isXj(world, charge)) return couponID || dkCouponID || dkAmount ? undefined : left

  if (couponID) {
    const chosen = world.find(orderCoupons, couponID)
    if (chosen?.userId !== charge.userId) return undefined
    // Type 2 counts in tenths: 9.5 turns 2000 cents into 1900. Other types take off yuan once the
    // bill reaches their minimum, so 3 off from 15 makes 1700.
    if (chosen.CouponType === 2) left = (left * chosen.Discount) / 10
    else if (total >= chosen.Amount) left -= chosen.Discount * 100
  }
  // The service discount is taken from the full fee, whatever the coupon took, so 1700 becomes
  // 1500. Rounding brings the result of a tenths coupon back to whole cents.
  left = Math.round(left - serviceOf(world, charge).off)
  if (dkCouponID) {
    const coupon = world.find(xjCoupons, dkCouponID)
    const isGood = coupon?.userId === charge.userId && coupon.status !== 1 && coupon.endTime > now()
    if (!isGood || coupon.amount * 100 > left) return undefined
    left -= coupon.amount * 100
  }
  return Math.max(left, 0)
}

/** Is it this bill that the user has seen? */
function isSeen(world: World, charge: Charge, sent: ChargePayment): boolean {
  // The total is compared before any reduction, the service fee after its discount: a 20 yuan bill
  // with 10 of service needs 20, 8 tenths and 8 yuan.
  const { tenths, left } = serviceOf(world, charge)
  return (
    sent.connectorID === charge.connectorID &&
    Number(sent.totalMoney) === standing(world, charge).total &&
    Number(sent.seviceDiscount) === tenths &&
    Math.round(Number(sent.seviceMoney) * 100) === left
  )
}

export default content(({ ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  const inTheirName = byThemselves(verbs.signedIn, { named: true })
  signedIn.post<ChargePayment>('/api/ElectricPile/OrderCharging', world => {
    const { body, user } = world
    const charge = orderOf(world, body.startChargeSeq, user.id)
    if (!charge) return code.refuse('订单不存在')
    if (charge.paid) return code.refuse('订单已支付')
    if (!standing(world, charge).isClosed) return code.refuse('账单还没有生成，请稍后再试')
    const [paid, credit] = [Math.round(body.paidAmount * 100), Math.round((body.dkAmount || 0) * 100)]
    const wallet = walletOf(world, user.id)
    // due leaves the credit in its sum, so wallet money and credit together must make it up. Both
    // signs are tested, or 25 paid and -5 credit would pass for 20. An undefined due matches no
    // sum.
    if (paid < 0 || credit < 0 || paid + credit !== due(world, charge, body) || !isSeen(world, charge, body))
      return code.refuse('金额不符，请重新打开账单')
    if (credit > Math.round(wallet.xjAmount * 100)) return code.refuse('小桔充电金不足')
    if (paid > Math.round(wallet.totalAmount * 100)) return code.refuse('账户余额不足')

    // The checks all stand above this line, so a refused payment changes neither wallet nor
    // coupons. Setting charge.paid below is what stops a second payment.
    book(world, user.id, { of: 'money', amount: -paid / 100, remarks: '充电支付' })
    if (credit) book(world, user.id, { of: 'credit', amount: -credit / 100, remarks: '充电抵扣' })
    charge.paid = { amount: paid / 100, credit: credit / 100 }
    world.remove(orderCoupons, each => each.CouponId === Number(body.couponID))
    const coupon = world.find(xjCoupons, body.dkCouponID)
    if (coupon) coupon.status = 1
    return code.ok(true)
  })

  signedIn.post<{ startChargeSeq: string }>('/api/ElectricPile/GetUserOrderCoupon', world => {
    const charge = orderOf(world, world.body.startChargeSeq, world.user.id)
    if (!charge || !isXj(world, charge)) return code.ok({ ret: -1, msg: '订单不存在', decryptData: null })
    const { total } = standing(world, charge)
    const usable = world.rows(orderCoupons).filter(each => each.userId === charge.userId && each.Amount <= total)
    return partner.ok({ UsableCouponInfos: usable })
  })
  signedIn.get('/api/ElectricPile/GetSettingInfo', () =>
    code.ok(Object.entries(settings).map(([settingName, settingValue]) => ({ settingName, settingValue }))),
  )
  inTheirName.get('/api/ElectricPile/UsetYhqList', ({ rows, query, user }) =>
    code.ok(
      rows(xjCoupons).filter(
        each => each.userId === user.id && (!query.status || each.status === Number(query.status)),
      ),
    ),
  )

  inTheirName.post<{ activityId: string; tradeNo: number }>('/api/ElectricPile/UserBindCoupon', world => {
    const { user, body, rows, find, add } = world
    if (body.activityId !== GIFT) return partner.refuse('活动已结束')
    if (!body.tradeNo) return partner.refuse('交易流水号不能为空')
    if (find(gifts, user.id)) return partner.refuse('您已经领取过了')
    // This row is what the check above finds next time, so a user gets the gift once.
    rows(gifts).push({ userId: user.id })
    const given = [
      { couponType: 1, discount: 6, couponDesc: '新客充电立减' },
      { couponType: 2, discount: 8.8, couponDesc: '新客充电折扣' },
    ]
    // The gift's type 1 is stored as 3, a flat amount, while 2 stays a number of tenths. With a
    // minimum of 0 both fit a bill of any size.
    for (const { couponType, discount, couponDesc } of given)
      add(orderCoupons, CouponId => ({
        CouponId,
        userId: user.id,
        CouponDesc: couponDesc,
        CouponType: couponType === 2 ? 2 : 3,
        Discount: discount,
        Amount: 0,
      }))
    return partner.ok({ couponInfos: given })
  })

  inTheirName.post<{ cdkey: string; phone: string }>('/api/ElectricPile/HxCdkey', world => {
    if (world.body.phone !== world.user.account) return statuscode.refuse('手机号与登录用户不符')
    const card = world.find(cards, world.body.cdkey)
    if (!card) return statuscode.refuse(world.body.cdkey ? '卡密不正确' : '请输入卡密')
    if (card.isUsed) return statuscode.refuse('卡密已被使用')
    // From here on the same key fails at the check above. A wrong phone number is refused earlier
    // and leaves the card unused.
    card.isUsed = true
    book(world, world.user.id, { of: 'credit', amount: card.amount, remarks: '充电卡兑换' })
    return statuscode.ok(true, `兑换成功，${card.amount}元充电金已到账`)
  })
})
