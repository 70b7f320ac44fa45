import type { NewsArticle } from '$ajax/news'
import { navigateTo } from '@/runtime'
import { formatDate, formatPast } from '@/utils/dates'

/* What lists show of a row's time. A text that the backend has already made ready stays as it is. */

/** Videos have numbers of their own. */
export const newsKey = ({ type, newsId }: NewsArticle): string => `${type}-${newsId}`

/** "2024-05-07" */
export const withDate = (row: NewsArticle): NewsArticle => ({
  ...row,
  createTime: formatDate(row.createTime) || row.createTime,
})

/** "5分钟前", from the third day on the date */
export const withPast = (row: NewsArticle): NewsArticle => ({
  ...row,
  createTime: row.createTime?.includes('T') ? formatPast(row.createTime) : row.createTime,
})

/** "01:01", "01:01:01"; empty for a length that nobody knows. */
export function durationText(seconds: number | undefined): string {
  if (!seconds) return ''
  const parts = [Math.floor(seconds / 60) % 60, Math.floor(seconds) % 60]
  if (seconds >= 3600) parts.unshift(Math.floor(seconds / 3600))
  return parts.map(part => String(part).padStart(2, '0')).join(':')
}

/** On the page that shows it, or on another one that goes by the same id. */
export const openArticle = (
  { newsId: id, type }: Pick<NewsArticle, 'newsId'> & Partial<NewsArticle>,
  route = 'article/pages/article_infor/article_infor',
): Promise<void> => navigateTo(route, { id, type })

/** The pictures of an article that has several. */
export const picturesOf = ({ layoutPath }: NewsArticle): string[] => layoutPath?.split(',').filter(Boolean) ?? []
