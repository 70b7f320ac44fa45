import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { NewsArticle } from './news'
import { written, type ContentReply } from './replies'

/** An article or a video in full. */
export interface FullArticle extends NewsArticle {
  /** HTML; a video has none */
  content?: string
  /** what a video is about, plain text */
  summary?: string
  coverUrl?: string
  /** the page that plays the video */
  videoUrl?: string
  authorAvatar?: string
  categoryName?: string
  categoryId?: number
  /** likes */
  dzNum?: number
  isCollection?: boolean | number
}
export interface RelatedCar {
  /** a series */
  carID: number
  carName: string
  carPhoto?: string
  /** 万 */
  price?: number
  maxPrice?: number
  /** the official driving range */
  chargingTime?: string
}
/** A comment on news, or an answer to one. */
export interface NewsComment {
  id: number
  newsId: number
  userId?: number
  nickName?: string
  /** whole address, or a path on the forum's host */
  userIcon?: string
  content: string
  createTime: string
  /** whom an answer to an answer answers */
  replayNickName?: string
}
interface ArticleDetail {
  newlist: FullArticle
  carList?: RelatedCar[] | null
  commentList?: NewsComment[] | null
}
interface SentComment {
  userId: number
  nickName: string
  /** what it is on: 7 an article, 11 a video, 20 a part's quote, 23 a complaint */
  classId: number | string
  newsId: number | string
  /** the comment that it answers, or 0 */
  replayId?: number
  content: string
  userType: 1
  ip?: 'App'
}
interface BaikeInfo {
  title: string
  source?: string
  createTime?: string
  content?: string
}
/** A row of the older lists, its pictures as whole addresses. */
export interface OldNewsRow extends Omit<NewsArticle, 'layoutPath'> {
  layoutPath?: string[] | null
}

/** Articles, videos and what members say about them. */
export const article = calls(content, {
  getNewsDetial: get<{ newsID: string; VideoID: string }, ContentReply<ArticleDetail>>('/api/News/GetNewsDetial'),
  getVideoDetial: get<{ VideoID: string }, ContentReply<ArticleDetail>>('/api/News/GetVideoDetial'),

  NewsGetReplayDetialById: get<
    { commentid: number | string },
    ContentReply<{ commentist: NewsComment; replayList?: NewsComment[] | null }>
  >('/api/News/GetReplayDetialById'),
  AddNewsComment: post<SentComment, ContentReply>('/api/Circle/AddcommentNews', written),
  NewsDelCommenById: get<{ commentid: number }, ContentReply>('/api/News/DelCommenById'),

  getBaiKeDetialById: get<{ id: string }, ContentReply<{ BaikeInfo: BaikeInfo }>>(
    '/api/MaintainerRepair/GetBaiKeDetialById',
  ),
  getNewsList: get<{ categoryid: number; type: number; page: number }, ContentReply<OldNewsRow[]>>(
    '/api/PassengerIndex/GetNewsList',
  ),
})
