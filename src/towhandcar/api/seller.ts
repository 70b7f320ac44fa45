import { sellers, type SellerAccount } from '$ajax/sellers'
import { useStore } from '@/store'
import { forMember, pageOnLoad } from '@/store/gate'

/** The member's seller account, asked for anew; nothing while they have none. Visitors sign in first. */
export async function mySeller(): Promise<SellerAccount | undefined> {
  await pageOnLoad(true)
  const store = useStore()
  const { res, data } = await forMember(sellers.GetUserDetialById({ userID: store.user_info.id! }))
  const seller = res ? data?.[0] : undefined
  if (seller) store.UpdataUserInfo({ ...store.user_info, sellerId: seller.sellerId, audit: seller.audit })
  return seller
}
