import { coupons, type MerchantCoupon } from '$ajax/coupons'
import { isRefusal, toast } from '@/runtime'
import { useStore } from '@/store'

type Claims = Pick<MerchantCoupon, 'amount' | 'userCount' | 'countLimit'>

/** What the button of a coupon offers: nothing, the way to its merchant, or to claim it. */
export function offerOf({ amount, userCount, countLimit }: Claims): '已抢光' | '去店铺' | '继续领取' | '点击领取' {
  const hasSome = userCount !== countLimit
  if (!amount) return hasSome ? '去店铺' : '已抢光'
  if (!userCount) return '去店铺'
  return hasSome ? '继续领取' : '点击领取'
}

/**
 * Claims a coupon for the user. False when it was refused, which they hear. Look at the list again whatever comes: others may
 * have taken the last ones, or it is the user's although no answer came.
 */
export async function claimCoupon({ id: couponId }: MerchantCoupon): Promise<boolean> {
  const { id, wxnickName = '', tel, account = '' } = useStore().user_info
  const asked = { couponId, wxUserId: id!, wxName: wxnickName, tel: tel || account }
  try {
    await coupons.CouponGetUsertCoupons(asked, { loading: 'mask' })
    return true
  } catch (error) {
    if (!isRefusal(error)) throw error
    toast('领取失败', 1500, false, 'fail')
    return false
  }
}
