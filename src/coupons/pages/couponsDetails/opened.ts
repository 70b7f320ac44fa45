import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { coupons, type MerchantCoupon } from '$ajax/coupons'
import { mediaAddress } from '@/components/address'
import { isRefusal, Refused } from '@/runtime'
import { useStore } from '@/store'

interface Opened {
  coupon: MerchantCoupon
  /** The browser shows a picture again without a network as long as somebody holds it. */
  code: HTMLImageElement
}
/** The user's own coupons that were opened stay at hand while the app runs: at the counter there may be no network. */
const useOpened = defineStore('opened coupons', () => ({ opened: markRaw(new Map<string, Opened>()) }))
const nameOf = (awardUserID: string) => `${useStore().user_info.id}/${awardUserID}`

export const openedBefore = (awardUserID: string): MerchantCoupon | undefined =>
  useOpened().opened.get(nameOf(awardUserID))?.coupon

/** The coupon as the backend has it now, or why the user has none: the merchant may have taken it. */
export async function askForCoupon(awardUserID: string): Promise<MerchantCoupon | string> {
  const { opened } = useOpened()
  const name = nameOf(awardUserID)
  try {
    const { data: coupon } = await coupons.CouponGetUserCouponInfoById({ couponInId: awardUserID }, { quiet: true })
    if (!coupon) throw new Refused(null, '没有找到这张优惠券')
    const code = new Image()
    code.src = mediaAddress(coupon.awardQrcode)
    opened.set(name, { coupon, code })
    return coupon
  } catch (error) {
    if (!isRefusal(error)) throw error // no word from the backend
    opened.delete(name)
    return error.message
  }
}
