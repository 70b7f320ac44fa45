import { user } from '$ajax/user'
import { calls, post, withLoading } from '@/runtime'
import { useStore, type ZlUserInfo } from '@/store'
import { leaseForCustomers, type StatusReply } from '@/store/backends'
import { forMember } from '@/store/forMember'

/** How a member becomes a merchant. */
export const session = calls(leaseForCustomers, {
  /** Is this the password of a merchant? Only then can the member bind them. */
  UserCenterBindUserChk: post<{ phone: string; pwd: string }, StatusReply<ZlUserInfo>>('/api/UserCenter/BindUserChk'),
  /** opens the merchant whom the member has bound */
  UserCenterAccessToken: post<{ id: number }, StatusReply<ZlUserInfo>>('/api/UserCenter/AccessToken'),
})

/** Signs in the merchant whom the member has bound. */
export async function merchantSession(): Promise<void> {
  const store = useStore()
  const id = Number(store.user_info.bindzlid)
  store.SetZlUserInfo((await forMember(session.UserCenterAccessToken({ id }))).data)
}

/** Binds the merchant with this phone and password to the member, and signs them in. */
export async function bindMerchant(phone: string, pwd: string): Promise<void> {
  const store = useStore()
  const bind = async () => {
    const { data } = await session.UserCenterBindUserChk({ phone, pwd })
    const bindzlid = data.id!
    await user.UserBindZlId({ bindzlid })
    return data
  }
  const merchant = await forMember(withLoading(bind(), { mask: true, text: '绑定中' }))
  store.UpdataUserInfo({ ...store.user_info, bindzlid: merchant.id })
  store.SetZlUserInfo(merchant)
}
