/*
 * Looks up one keyword page by page among news, videos or vehicle series: three separate GETs take
 * the same query, and each may answer null instead of rows.
 */
import type { SeriesRow } from '@/components/car/series'
import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { NewsArticle } from './news'
import type { ContentReply } from './replies'

interface Search {
  keyword: string
  page: number
  size: number
}
/**
 * Has no `newsId` or `type`, so it can't be passed on as a `NewsArticle`.
 */
interface VideoRow extends Pick<NewsArticle, 'title' | 'source' | 'createTime'> {
  videoID: number
  coverUrl?: string
}

/** The search over everything. */
export const search = calls(content, {
  IndexGetNewssearchList: get<Search, ContentReply<NewsArticle[] | null>>('/api/Index/GetNewssearchList'),
  IndexGetVideosearchList: get<Search, ContentReply<VideoRow[] | null>>('/api/Index/GetVideosearchList'),
  IndexGetSeriessearchList: get<Search, ContentReply<SeriesRow[] | null>>('/api/Index/GetSeriessearchList'),
})
