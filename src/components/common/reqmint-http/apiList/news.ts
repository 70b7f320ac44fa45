import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** A row of any news list. */
export interface NewsArticle {
  newsId: number
  /** 1 is a video, anything else an article */
  type: number
  title: string
  source: string
  /** ISO text; lists rewrite it into what they show */
  createTime: string
  /** cover, a stored path */
  picUrl?: string
  /** seconds of a video */
  duration?: number
  /** pictures of an article with several, joined by "," */
  layoutPath?: string
}

export interface NewsQuery {
  page: number
  pageSize?: number
  /** one category, or several joined by "," or "|" */
  categoryID?: string | number
  /** 1 videos, 0 articles; left out, both */
  type?: number
  /** policy type, 0 for all */
  zctype?: number
}

export const news = calls(content, {
  getNewsPageds: get<NewsQuery, ContentReply<NewsArticle[]>>('/api/News/GetNewsPageds'),
})
