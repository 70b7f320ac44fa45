import { electricPile, type StationSource, type XjCoupon, type XjOrderCoupon } from '$ajax/electricPile'
import { my, type WalletInfo } from '$ajax/my'
import { isRefusal } from '@/runtime'
import { isPaid, XJ } from '../../codes'

/** What a bill can be paid with, and what may lower it. */
export interface Means {
  wallet: WalletInfo
  orderCoupons: XjOrderCoupon[]
  /** so many tenths of the service fee are paid */
  serviceTenths?: string
  coupons: XjCoupon[]
}

/** A refusal says that there is none; without an answer nobody knows. */
async function orNone<T>(asked: Promise<T>): Promise<T | undefined> {
  try {
    return await asked
  } catch (error) {
    if (isRefusal(error)) return undefined
    throw error
  }
}

/** Only 小桔's bills can be lowered. */
export async function meansFor(startChargeSeq: string, source: StationSource, userId: number): Promise<Means> {
  const asksWallet = my.getUserWalletInfo({ userId })
  if (source !== XJ) return { wallet: (await asksWallet).data ?? {}, orderCoupons: [], coupons: [] }
  const asked = { startChargeSeq, selectedCouponId: '', userSelected: true } as const
  const [wallet, usable, settings, coupons] = await Promise.all([
    asksWallet,
    orNone(electricPile.GetUserOrderCoupon(asked)),
    orNone(electricPile.ElectricPileGetSettingInfo()),
    electricPile.ElectricPileUsetYhqList({ userid: userId }),
  ])
  return {
    wallet: wallet.data ?? {},
    orderCoupons: usable?.data?.decryptData?.UsableCouponInfos ?? [],
    serviceTenths: settings?.data?.find(({ settingName }) => settingName === 'Zorvane充电服务费折扣')?.settingValue,
    coupons: coupons.data,
  }
}

/** Pages of the user's orders that are looked through at most. */
const FAR_ENOUGH = 100

/** Only the list knows. */
export async function isSettled(startChargeSeq: string, sourceType: StationSource, userId: number): Promise<boolean> {
  for (let pageIndex = 1; pageIndex < FAR_ENOUGH; pageIndex++) {
    const { data } = await electricPile.GetMyChargeOrderList({ userId, pageIndex, pageSize: 10, sourceType })
    const order = data?.find(each => each.startChargeSeq === startChargeSeq)
    if (order || !data?.length) return !!order && isPaid(order)
  }
  return false
}
