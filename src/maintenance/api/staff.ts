import { calls, get } from '@/runtime'
import type { WxUserInfo } from '@/store'
import { workshop, type StatusReply } from '@/store/backends'

/** Somebody who works in the shop. */
export interface Colleague {
  id: number
  fullName: string
  jobName: string
}

/** What the page on which colleagues are chosen hands back as `userSearchData`, with the `key` that it was opened with: one, */
export type PickedColleague = Colleague & { key: string }
/** or several. */
export interface PickedColleagues {
  data: Colleague[]
  key: string
}

/** Colleagues, and what they have done. */
export const staff = calls(workshop, {
  /** Answers the account of another shop, with its `uid` and `access_token`. */
  apiUserChangeAccountByGet: get<{ stopId: number; userid: number; userShopId: number }, StatusReply<WxUserInfo>>(
    '/api/User/changeAccount',
  ),
  /** without a name everybody in the shop */
  apiUserGetUserByNameByGet: get<{ UserName?: string }, StatusReply<Colleague[]>>('/api/User/GetUserByName'),
})

/** Ids of colleagues as records have them: one, or several joined with "," or ", ". */
export const idsOf = (ids: number | string | null | undefined): number[] =>
  String(ids ?? '')
    .split(',')
    .filter(id => id.trim())
    .map(Number)

/** Backends may name them in another order. */
export const areSameColleagues = (...both: [string | null, string | null]): boolean =>
  new Set(both.map(ids => idsOf(ids).sort().join())).size === 1

/** Many records know a colleague by number alone: what everybody in the shop is called. */
export async function colleagueNames(): Promise<Map<number, string>> {
  const { data } = await staff.apiUserGetUserByNameByGet({})
  return new Map((data ?? []).map(({ id, fullName }) => [Number(id), fullName]))
}
