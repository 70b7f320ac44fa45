import { calls, get, post, Refused } from '@/runtime'
import { useStore, type AuthButton, type QmSjUserInfo, type QmUserInfo } from '@/store'
import { fleet, type StatusReply } from '@/store/backends'
import { forMember } from '@/store/gate'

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
  AuthSendCode: post<object, StatusReply>('/api/AppAuth/SendCode'),
  AuthSendCodeNew: post<{ tel: string }, StatusReply>('/api/AppAuth/SendCodeNew'),
  JobrelationGetButton: get<void, StatusReply<AuthButton[] | null>>('/api/AppJobrelation/GetButton'),
})

/** Fetches what the signed-in staff member may do. */
export async function getQmAuthButton(): Promise<void> {
  const { data } = await session.JobrelationGetButton()
  useStore().setQmAuthButton(data ?? [])
}

/** Makes the member staff of a company, which `enter` answers for. */
export async function openCompany(enter: () => Promise<StatusReply<QmUserInfo>>): Promise<QmUserInfo> {
  const store = useStore()
  const { data } = await forMember(
    enter().catch(error => {
      // A "no" takes back what was allowed before; a network that fails says nothing about it.
      if (error instanceof Refused && (error.reply as Partial<StatusReply> | null)?.status) store.setQmAuthButton([])
      throw error
    }),
  )
  if (data.id !== store.qm_user_info.id) store.setQmAuthButton([])
  store.SetQmUserInfo(data)
  store.RemoveQmCategory()
  await forMember(getQmAuthButton())
  return data
}
