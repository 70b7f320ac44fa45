import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import { withData, type ContentReply } from './replies'

/** Somebody whom a member follows (`toUserName`), or a fan of theirs (`userName`). */
export interface FollowRow {
  toUserId: number
  toUserName?: string
  userName?: string
  /** whole addresses */
  toUserAvatar?: string
  userAvatar?: string
  fansCount: number
  /** the viewer follows this member; some answers leave it out */
  isattention?: boolean | number | null
}

/** The letters exchanged with one member, as the list shows them. */
export interface Conversation {
  /** the other member */
  userId: number
  wXnickName: string
  /** whole address */
  wxAvatarUrl: string
  /** time and text of the latest letter */
  createTime: string
  details: string
  /** how many the user hasn't read */
  isRead: number
  isattention: number
}

export interface Letter {
  /** who wrote it */
  userId: number
  toUserId: number
  details: string
  /** in place of `details` on some older letters */
  content?: string
  /** the writer's name and whole picture address */
  wXnickName: string
  wxAvatarUrl: string
  createTime: string
  isRead: boolean | number
  isattention: number
}

type Rows<Row> = ContentReply<Row[] | null>
type FollowList = { UserId: number; TouserID: number | string; page: number }

/** Members to each other: who follows whom, and private letters. */
export const members = calls(content, {
  getUserAttention: get<FollowList, Rows<FollowRow>>('/api/Circle/GetUserAttention', withData),
  getUserFansList: get<FollowList, Rows<FollowRow>>('/api/Circle/getUserFansList', withData),

  CircleGetDmUserList: get<{ userId: number; page: number }, Rows<Conversation>>('/api/Circle/GetDmUserList'),
  /** all letters between `userId`, the other member, and `toUserId`, who reads them; the oldest first */
  CircleGetDmUserDetail: get<{ userId: number; toUserId: number }, Rows<Letter>>('/api/Circle/GetDmUserDetail'),
  CircleAddLetter: post<{ userId: number; toUserId: number; details: string }, ContentReply>('/api/Circle/AddLetter'),
})
