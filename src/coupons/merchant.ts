import type { CouponMerchant } from '$ajax/coupons'
import { navigateTo } from '@/runtime'

/** The page of who takes the coupon. Partners without one take it from the user's own coupons. */
export function openMerchant({ operatorType, operatorId: id }: Partial<CouponMerchant> = {}): Promise<void> {
  if (Number(operatorType) === 1) return navigateTo('maintain/pages/shop_detail/shop_detail', { id })
  if (Number(operatorType) === 2) return navigateTo('home/dealers/dealersDetails', { accountType: 0, id })
  return navigateTo('coupons/pages/couponsHistory/couponsHistory')
}
