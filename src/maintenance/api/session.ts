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
})

/** Fetches what the workshop account may do. */
export async function getWxAuthButton(): Promise<void> {
  useStore().setWxAuthButton((await session.apiAppJobrelationGetButtonByGet()).data)
}
