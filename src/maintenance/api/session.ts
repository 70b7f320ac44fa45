import { dictionaries, type DictionaryRow } from '@/pages/api/dictionaries'
import { calls, get, post } from '@/runtime'
import { useStore, type WxUserInfo } from '@/store'
import { workshop, type StatusReply } from '@/store/backends'

/** How a member enters a workshop, and what every workshop page needs from the start. */
export const session = calls(workshop, {
  /** asked with the member's own token */
  apiAuthAccessToken2ByPost: post<{ id: number; accountBinding: string }, StatusReply<WxUserInfo>>(
    '/api/Auth/AccessToken2',
  ),
  apiAppJobrelationGetButtonByGet: get<void, StatusReply<Record<string, unknown>>>('/api/AppJobrelation/GetButton'),
  apiCategoryQueryCategoryDetailListByPost: post<
    { pageIndex: number; pageSize: number },
    StatusReply<{ data: DictionaryRow[] }>
  >('/api/Category/QueryCategoryDetailList'),
})

/** Fetches what the workshop account may do. */
export async function getWxAuthButton(): Promise<void> {
  useStore().setWxAuthButton((await session.apiAppJobrelationGetButtonByGet()).data)
}

export const { names: getWxCategory, choices: getWxCategoryListObj } = dictionaries(
  async () => (await session.apiCategoryQueryCategoryDetailListByPost({ pageIndex: 1, pageSize: 10_000 })).data.data,
  () => useStore().wx_category_obj,
  all => useStore().saveWxCategory(all),
)
