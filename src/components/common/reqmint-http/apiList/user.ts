import { calls, get } from '@/runtime'
import type { AppDisplay, UserVote } from '@/store'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** The account and what belongs to it. */
export const user = calls(content, {
  GetIsAppDisplay: get<void, ContentReply<AppDisplay>>('/api/app/User/GetIsAppDisplay', { quiet: true }),
  GetWOMVoteByUser: get<{ userId: number }, ContentReply<UserVote[]>>('/api/WOM/GetVoteByUser', { quiet: true }),
})
