/*
 * Lists articles page by page, with optional filters by category, article type and policy type. An
 * article carries no policy type of its own: it is matched by words in its title.
 */
import { articles, type Article } from '../catalogue/news.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'

/** An article as lists carry it. */
export const newsRow = (article: Article): Article => ({ ...article, content: '' })

/** What policies are about, and the words that tell it. */
const policyTypes: [policyTypeId: number, policyTypeName: string, words: RegExp][] = [
  [1, '补贴税费', /补贴|税/],
  [2, '路权通行', /通行|标识|示范区/],
  [3, '充电设施', /充电桩/],
  [4, '年检管理', /年检/],
]

export default content(({ get }) => {
  get('/api/News/GetNewsPageds', ({ query, rows, page }) => {
    // Several categories may be asked for at once: "3|5" or "3,5" gives [3, 5]. Without any, this
    // filter is off.
    const ids = query.categoryID ? query.categoryID.split(/[,|]/).map(Number) : []
    const [, , words] = policyTypes.find(([id]) => id === Number(query.zctype)) ?? []
    // No `zctype`, or 0, means no filter; an unknown one such as 9 is refused instead of listing
    // everything.
    if (Number(query.zctype) && !words) return refuse('政策类型不存在')
    const found = rows(articles).filter(
      article =>
        (!ids.length || ids.includes(article.categoryId)) &&
        (!query.type || article.type === Number(query.type)) &&
        (!words || words.test(article.title)),
    )
    return ok(page(found).map(newsRow))
  })

  get('/api/News/GetPolicyTypeList', () =>
    ok(policyTypes.map(([policyTypeId, policyTypeName], rank) => ({ policyTypeId, policyTypeName, rank: rank + 1 }))),
  )

  get('/api/Index/GetIndexNewList', ({ rows, page }) => ok(page(rows(articles)).map(newsRow)))
})
