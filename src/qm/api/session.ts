import { calls, get, post, textOf } from '@/runtime'
import { useStore, type AuthButton, type QmSjUserInfo, type QmUserInfo } from '@/store'
import { fleet, needsBinding, statusOf, type StatusReply } from '@/store/backends'
import { forMember } from '@/store/forMember'

/** A company keeps its own record of each driver, also of one who rents from others. */
export interface DriverCompany {
  driverId: number
  companyName: string
}

/** How a member becomes staff or driver of a fleet, and what every fleet page needs from the start. */
export const session = calls(fleet, {
  /** Is this the password of a fleet account? Only then can the member bind it. */
  AuthBindUserChk: post<{ phone: string; pwd: string }, StatusReply<QmUserInfo>>('/api/AppAuth/BindUserChk'),
  /** opens the account that the member has bound, or with id 0 one that anybody may try */
  AuthAccessToken: post<{ id: number; accountBinding: string }, StatusReply<QmUserInfo>>('/api/AppAuth/AccessToken'),
  AuthAccessDiriverToken: post<{ driverId: number | string }, StatusReply<QmSjUserInfo>>(
    '/api/AppAuth/AccessDiriverToken',
  ),
  /** finds the companies that a driver rents from */
  AuthdriverSeachBind: post<{ phone: string; code: string }, StatusReply<DriverCompany[] | null>>(
    '/api/AppAuth/driverSeachBind',
  ),
  AuthSendCodeNew: post<{ tel: string }, StatusReply>('/api/AppAuth/SendCodeNew'),
  JobrelationGetButton: get<void, StatusReply<AuthButton[] | null>>('/api/AppJobrelation/GetButton'),
})

/** Makes the member staff of a company, which `enter` answers for. A session comes with its rights, or not at all. */
export async function openCompany(enter: () => Promise<StatusReply<QmUserInfo>>): Promise<QmUserInfo> {
  const store = useStore()
  const { data: me } = await forMember(enter())
  // For the backend they are the new colleague from now on, whatever else comes.
  if (me.id !== store.qm_user_info.id) store.leaveCompany()
  const { data: rights } = await forMember(session.JobrelationGetButton())
  store.SetQmUserInfo(me)
  store.setQmAuthButton(rights ?? [])
  store.RemoveQmCategory()
  return me
}

async function openBound(): Promise<QmUserInfo> {
  const store = useStore()
  const { bindQmId, accountBinding = '' } = store.user_info
  try {
    return await openCompany(() => session.AuthAccessToken({ id: Number(bindQmId), accountBinding }))
  } catch (error) {
    // A "no" takes back what was allowed before; a network that fails says nothing about it.
    if (statusOf(error)) store.leaveCompany()
    // My centre then offers to bind another account.
    if (needsBinding(textOf(error))) store.qmLogOut()
    throw error
  }
}

/** My centre asks by itself when it opens, and its user taps on the way in meanwhile: both wait for one session. */
let opening: { store: object; as: string; session: Promise<QmUserInfo> } | undefined
/** Signs in the staff account that the member has bound. */
export function companySession(): Promise<QmUserInfo> {
  const store = useStore()
  const { access_token, accountBinding } = store.user_info
  const as = `${access_token} ${accountBinding}`
  if (opening?.store !== store || opening.as !== as) {
    const mine = { store, as, session: openBound() }
    const forget = () => void (opening === mine && (opening = undefined))
    mine.session.then(forget, forget)
    opening = mine
  }
  return opening.session
}

/** The same for the freight desk, where staff act for their company. */
export async function freightSession(): Promise<void> {
  const { id, companyId } = await companySession()
  useStore().SetHyUserInfo({ id, companyId, type: 2 })
}

/** Signs in the driver whom the member has bound. */
export async function driverSession(): Promise<void> {
  const store = useStore()
  const driverId = Number(store.user_info.bindQmDriverId)
  try {
    store.SetQmSjUserInfo((await forMember(session.AuthAccessDiriverToken({ driverId }))).data)
  } catch (error) {
    if (needsBinding(textOf(error))) store.qmSjLogOut()
    throw error
  }
}
