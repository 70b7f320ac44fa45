import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { coupons, type MerchantCoupon } from '$ajax/coupons'
import { mediaAddress } from '@/components/address'
import { useStore } from '@/store'

interface Opened {
  coupon: MerchantCoupon
  /** The browser shows a picture again without a network as long as somebody holds it. */
  code: HTMLImageElement
}
const useOpened = defineStore('opened coupons', () => ({ opened: markRaw(new Map<string, Opened>()) }))

/** The user's own coupon. Once opened it stays at hand while the app runs: at the counter there may be no network. */
export async function openCoupon(awardUserID: string): Promise<MerchantCoupon | null> {
  const { opened } = useOpened()
  const name = `${useStore().user_info.id}/${awardUserID}`
  const known = opened.get(name)
  if (known) return known.coupon
  const { data: coupon } = await coupons.CouponGetUserCouponInfoById({ couponInId: awardUserID })
  if (!coupon) return null
  const code = new Image()
  code.src = mediaAddress(coupon.awardQrcode)
  opened.set(name, { coupon, code })
  return coupon
}
