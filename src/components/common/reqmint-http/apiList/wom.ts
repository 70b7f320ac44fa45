import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import { withData, type ContentReply } from './replies'
import type { Vote } from './social'

/** What an owner says about the vehicle that they bought. */
export interface WomReview {
  id: number
  /** the review that this one follows up */
  parentId?: number | null
  vehicleID?: number
  vehicleName?: string
  /** the vehicle's picture */
  picPath?: string
  wxnickName?: string
  /** a whole address */
  wxavatarUrl?: string
  buyTime?: string
  /** 万 */
  buyPrice?: string | number | null
  buyCity?: string
  detail?: string | null
  /** names of the chosen tags, joined by "," */
  tips?: string | null
  /** stored paths, joined by "," */
  imgUrl?: string | null
  videoUrl?: string | null
  poster?: string | null
  support?: number
  commentCount?: number
}

export interface WomComment {
  id?: number
  userId?: number
  userName?: string
  /** a whole address */
  userAvatar?: string
  details: string
  createTime?: string
}

/** What the form sends. */
export interface NewWomReview {
  seriesId: string
  vehicleID: number
  vehicleName: string
  buyTime: string
  buyPrice: string
  buyCity: string
  address: ''
  detail: string
  tips: string
  imgUrl: string
  videoUrl: string
  poster: string
  /** bytes and seconds; empty without a video */
  videoSize: number | ''
  duration: number | ''
  userId: number
  wxavatarUrl: string
  wxnickName: string
}

interface SeriesQuery {
  seriesId: number | string
  keyword: ''
  page: number
}

/** Owners' reviews: word of mouth. */
export const wom = calls(content, {
  /** a page of reviews and, beside them, of follow-ups */
  getListBySeriesId: get<SeriesQuery, ContentReply<{ list?: WomReview[]; list2?: WomReview[] } | null>>(
    '/api/WOM/GetListBySeriesId',
    withData,
  ),
  getTipsBySeriesId: get<SeriesQuery, ContentReply<{ tips: string; count: number }[] | null>>(
    '/api/WOM/GetTipsBySeriesId',
    withData,
  ),

  GetWOMDetailById: get<{ wid: string }, ContentReply<WomReview>>('/api/WOM/GetDetailById'),
  GetWOMCommentList: get<{ wid: string }, ContentReply<WomComment[] | null>>('/api/WOM/GetCommentList'),
  AddWOMVote: post<Vote, ContentReply>('/api/WOM/AddVote'),
  AddWOMComment: post<
    {
      parentId: 0
      details: string
      userId: number
      userName: string
      toUserId: 0
      toUserName: ''
      wid: string
    },
    ContentReply
  >('/api/WOM/AddComment'),

  /** the tags that a review can bear */
  GetWOMTips: get<void, ContentReply<{ id: number; name: string }[] | null>>('/api/WOM/GetTips'),
  AddWOM: post<NewWomReview, ContentReply>('/api/WOM/AddWOM'),
})
