import { calls, post } from '@/runtime'
import { content } from '@/store/backends'
import { written, type ContentReply } from './replies'

export interface Vote {
  bbsId: number | string
  userId: number
  addType: number | string
  /** the page where it was given */
  url?: string
  isRead?: number
}
export interface CircleCollection {
  circleId: number
  userId: number
  /** 1 news, 2 series, 3 video; left out for a post */
  type?: number
}
interface Attention {
  userId: number
  toUserId: number
}

/** Likes, favourites and follows: what members do with everything they see. */
export const social = calls(content, {
  addVoteDZ: post<Vote, ContentReply>('/api/Circle/AddVote', written),
  cancelVote: post<Vote, ContentReply>('/api/Circle/CancelVote', written),
  CircleGetIsSc: post<CircleCollection, ContentReply<unknown>>('/api/Circle/GetIsSc'),
  CircleAddDynamicCollection: post<CircleCollection, ContentReply>('/api/Circle/AddDynamicCollection'),
  CircleCancelCollection: post<CircleCollection, ContentReply>('/api/Circle/CancelCollection'),
  addUserAttention: post<Attention, ContentReply>('/api/Circle/AddUserAttention'),
  cancelUserAttention: post<Attention, ContentReply>('/api/Circle/CancelUserAttention'),
})
