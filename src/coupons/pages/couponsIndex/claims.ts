import type { MerchantCoupon } from '$ajax/coupons'

type Claims = Pick<MerchantCoupon, 'amount' | 'userCount' | 'countLimit'>

/** What the button of a coupon offers: nothing, the way to its merchant, or to claim it. */
export function offerOf({ amount, userCount, countLimit }: Claims): '已抢光' | '去店铺' | '继续领取' | '点击领取' {
  const hasSome = userCount !== countLimit
  if (!amount) return hasSome ? '去店铺' : '已抢光'
  if (!userCount) return '去店铺'
  return hasSome ? '继续领取' : '点击领取'
}
