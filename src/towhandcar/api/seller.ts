import { sellers, type SellerAccount } from '$ajax/sellers'
import { Failure } from '@/runtime'
import { useStore } from '@/store'
import { forMember } from '@/store/forMember'
import { pageOnLoad } from '@/store/gate'

async function accountBy(ask: typeof sellers.GetUserDetialById): Promise<SellerAccount | undefined> {
  await pageOnLoad(true)
  const store = useStore()
  const { res, data } = await forMember(ask({ userID: store.user_info.id! }))
  const seller = res ? data?.[0] : undefined
  if (seller) store.UpdataUserInfo({ ...store.user_info, sellerId: seller.sellerId, audit: seller.audit })
  return seller
}

/** The member's seller account, asked for anew; nothing while they have none. Visitors sign in first. */
export const mySeller = (): Promise<SellerAccount | undefined> => accountBy(sellers.GetUserDetialById)

/** The same where only sellers come: whoever has no account is told so. */
export async function sellerAccount(): Promise<SellerAccount> {
  const seller = await accountBy(sellers.getUserDetialById)
  if (!seller) throw new Failure('您还不是卖家')
  return seller
}

/** The phone knows it once the account has been read. */
export const mySellerId = async (): Promise<number> => useStore().user_info.sellerId || (await sellerAccount()).sellerId
