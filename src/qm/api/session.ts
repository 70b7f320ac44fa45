import { dictionaries, type DictionaryRow } from '@/pages/api/dictionaries'
import { calls, get, post } from '@/runtime'
import { useStore, type AuthButton, type QmSjUserInfo, type QmUserInfo } from '@/store'
import { fleet, type StatusReply } from '@/store/backends'

/** How a member becomes staff or driver of a fleet, and what every fleet page needs from the start. */
export const session = calls(fleet, {
  AuthAccessToken: post<{ id: number; accountBinding: string }, StatusReply<QmUserInfo>>('/api/AppAuth/AccessToken'),
  AuthAccessDiriverToken: post<{ driverId: number | string }, StatusReply<QmSjUserInfo>>(
    '/api/AppAuth/AccessDiriverToken',
  ),
  JobrelationGetButton: get<void, StatusReply<AuthButton[] | null>>('/api/AppJobrelation/GetButton'),
  CommonQueryCategoryDetailList: post<{ pageIndex: number; pageSize: number }, StatusReply<{ data: DictionaryRow[] }>>(
    '/api/AppCommon/QueryCategoryDetailList',
  ),
})

/** Fetches what the signed-in staff member may do. */
export async function getQmAuthButton(): Promise<void> {
  const { data } = await session.JobrelationGetButton()
  useStore().setQmAuthButton(data ?? [])
}

export const { names: getQmCategory, choices: getQmCategoryListObj } = dictionaries(
  async () => (await session.CommonQueryCategoryDetailList({ pageIndex: 1, pageSize: 10_000 })).data.data,
  () => useStore().qm_category_obj,
  all => useStore().saveQmCategory(all),
)
