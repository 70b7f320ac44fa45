/*
 * Answers keyword searches over articles and series. Matching runs over whole collections before
 * the page is cut, so page numbers count matches.
 */
import { series } from '../catalogue/cars.ts'
import { articles } from '../catalogue/news.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'
import { newsRow } from './news.ts'

export default content(({ get }) => {
  // Trimming and lowercasing make ' Van ' find 'van'.
  const holds = (text: string, keyword: string) => text.toLowerCase().includes(keyword.trim().toLowerCase())

  get('/api/Index/GetNewssearchList', ({ query, rows, page }) =>
    ok(page(rows(articles).filter(each => each.type !== 1 && holds(each.title, query.keyword ?? ''))).map(newsRow)),
  )
  get('/api/Index/GetVideosearchList', ({ query, rows, page }) =>
    ok(
      page(rows(articles).filter(each => each.type === 1 && holds(each.title, query.keyword ?? ''))).map(
        ({ newsId, coverUrl, title, source, createTime }) => ({ videoID: newsId, coverUrl, title, source, createTime }),
      ),
    ),
  )
  // The two names are joined without a blank, so a keyword may match across the seam between them.
  get('/api/Index/GetSeriessearchList', ({ query, rows, page }) =>
    ok(page(rows(series).filter(each => holds(each.seriesName + each.usageName, query.keyword ?? '')))),
  )
})
