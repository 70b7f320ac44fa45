import { user } from '$ajax/user'
import { calls, get, getStorage, hush, post, textOf, toast, withLoading } from '@/runtime'
import { useStore, type AuthButton, type WxUserInfo } from '@/store'
import { asMember, needsBinding, statusOf, workshop, type StatusReply } from '@/store/backends'
import { forMember } from '@/store/forMember'
import type { Shop } from './choices'
import { staff } from './staff'

/** How a member becomes an account of a workshop. */
export const entry = calls(asMember(workshop), {
  /** Is this the password of a workshop account? Only then can the member bind it. */
  apiAuthBindUserChkByPost: post<{ phone: string; pwd: string }, StatusReply<WxUserInfo>>('/api/Auth/BindUserChk'),
  /** opens the account that the member has bound */
  apiAuthAccessToken2ByPost: post<{ id: number; accountBinding: string }, StatusReply<WxUserInfo>>(
    '/api/Auth/AccessToken2',
  ),
})

/** What that account may do. */
export const session = calls(workshop, {
  apiAppJobrelationGetButtonByGet: get<void, StatusReply<AuthButton[] | null>>('/api/AppJobrelation/GetButton'),
})

const bearer = (token = '') => ({ headers: { Authorization: `Bearer ${token}` } })

/**
 * Makes the member the account that `enter` answers for. The old one's session holds until the new one is whole: nobody
 * works with rights or words that aren't their own.
 */
async function become(enter: () => Promise<WxUserInfo>, keep: (account: WxUserInfo) => void): Promise<void> {
  const account = await forMember(enter())
  const { data: rights } = await forMember(session.apiAppJobrelationGetButtonByGet(undefined, bearer(account.token)))
  keep(account)
  useStore().setWxAuthButton(rights ?? [])
  useStore().RemoveWxCategory()
}

/** Nothing of an earlier session stays, nor the main account that waited behind it. */
function begin(account: WxUserInfo) {
  useStore().wxLogOut()
  useStore().setWxUserInfo(account)
}

/** Signs in the workshop account that the member has bound. */
export async function workshopSession(): Promise<void> {
  const { bindWXId, wxAccountBinding = '' } = useStore().user_info
  const asked = { id: Number(bindWXId), accountBinding: wxAccountBinding }
  try {
    await become(async () => (await entry.apiAuthAccessToken2ByPost(asked)).data, begin)
  } catch (error) {
    // A "no" ends what was allowed before; a network that fails says nothing about it.
    if (statusOf(error)) useStore().wxLogOut()
    // My centre then offers to bind another account.
    if (needsBinding(textOf(error))) know(NOBODY)
    throw error
  }
}

const NOBODY = { wxAccountBinding: '', bindWXId: 0 }
const know = (binding: typeof NOBODY) => useStore().UpdataUserInfo({ ...useStore().user_info, ...binding })
async function record(binding: typeof NOBODY) {
  await forMember(user.AddWXAccountBinding(binding))
  know(binding)
}

/** Binds the account with this name and password to the member, and signs it in. */
export async function bindWorkshop(phone: string, pwd: string): Promise<void> {
  const enter = async () => {
    const { data } = await entry.apiAuthBindUserChkByPost({ phone, pwd })
    await record({ wxAccountBinding: phone, bindWXId: data.id! })
    return data
  }
  await withLoading(become(enter, begin), { mask: true, text: '绑定中' })
}

/** Ends the binding, and with it the session, at once. */
export async function unbindWorkshop(): Promise<void> {
  await withLoading(record(NOBODY), { mask: true })
  useStore().wxLogOut()
}

/** The main account: only it changes shops, also while one of them is active. */
const mainAccount = (): WxUserInfo => {
  const { wx_user_info } = useStore()
  return (wx_user_info.accountType !== 1 && getStorage<WxUserInfo>('sourseWxUserinfo')) || wx_user_info
}

/** Goes on as the account of another of the company's shops. `shops` are all that it can change to. */
export async function changeShop(shop: Shop, shops: Shop[]): Promise<void> {
  const { id, companyId, token } = mainAccount()
  const enter = async () => {
    const asked = { stopId: shop.id, userid: id!, userShopId: companyId! }
    const { data } = await staff.apiUserChangeAccountByGet(asked, bearer(token)).catch(error => {
      if (statusOf(error) !== 401) throw error
      workshop.expired(workshop.headers()) // a shop without its main account would be a dead end
      throw hush(error)
    })
    return { ...data, id: Number(data.uid), token: data.access_token }
  }
  const keep = (userinfo: WxUserInfo) => useStore().changeWxUser({ userinfo, shopList: shops })
  await withLoading(become(enter, keep), { mask: true, text: '切换中...' })
  toast('切换成功')
}
