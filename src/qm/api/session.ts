import { calls, get, post } from '@/runtime'
import { useStore, type AuthButton, type QmSjUserInfo, type QmUserInfo } from '@/store'
import { fleet, type StatusReply } from '@/store/backends'
import { forMember } from '@/store/gate'

/** How a member becomes staff or driver of a fleet, and what every fleet page needs from the start. */
export const session = calls(fleet, {
  AuthAccessToken: post<{ id: number; accountBinding: string }, StatusReply<QmUserInfo>>('/api/AppAuth/AccessToken'),
  AuthAccessDiriverToken: post<{ driverId: number | string }, StatusReply<QmSjUserInfo>>(
    '/api/AppAuth/AccessDiriverToken',
  ),
  JobrelationGetButton: get<void, StatusReply<AuthButton[] | null>>('/api/AppJobrelation/GetButton'),
})

/** Fetches what the signed-in staff member may do. */
export async function getQmAuthButton(): Promise<void> {
  const { data } = await session.JobrelationGetButton()
  useStore().setQmAuthButton(data ?? [])
}

/** Makes the member staff of the company behind this account. */
export async function openCompany(account: { id: number; accountBinding: string }): Promise<QmUserInfo> {
  const store = useStore()
  // Whatever was allowed before, to another account perhaps, isn't any more.
  store.setQmAuthButton([])
  const { data } = await forMember(session.AuthAccessToken(account))
  store.SetQmUserInfo(data)
  store.RemoveQmCategory()
  await forMember(getQmAuthButton())
  return data
}
