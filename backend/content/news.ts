import { articles, type Article } from '../catalogue/news.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'

/** An article as lists carry it. */
export const newsRow = (article: Article): Article => ({ ...article, content: '' })

export default content(({ get }) => {
  get('/api/News/GetNewsPageds', ({ query, rows, page }) => {
    const ids = query.categoryID ? query.categoryID.split(/[,|]/).map(Number) : []
    const found = rows(articles).filter(
      article =>
        (!ids.length || ids.includes(article.categoryId)) && (!query.type || article.type === Number(query.type)),
    )
    return ok(page(found).map(newsRow))
  })

  get('/api/Index/GetIndexNewList', ({ rows, page }) => ok(page(rows(articles)).map(newsRow)))
})
