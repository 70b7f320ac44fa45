/*
 * Checks the price text of related cars, then the article page itself: likes, comments and loading
 * again after a failure. The users differ by what they may do: 1001 can comment, 1006 is muted and
 * 1005 has no nickname.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'
import { articles } from '#backend/catalogue/news'
import { comments } from '#backend/content/article'
import { relatedPrice } from './articleDetail'

const page = 'article/pages/article_infor/article_infor'
const send = async (app: TestApp, text: string) => {
  await app.type('发表评论~', text)
  app.find('.comment-bar textarea')!.focus()
  await app.wait(0)
  await app.tap('发布')
}

test.each([
  [8, 12, '8-12万'],
  [10, 10, '10万起'],
  [0, 0, '暂无报价'],
  [12, 8, '暂无报价'],
  [0, 12, '12万'],
])('a car from %s to %s costs "%s"', (price, maxPrice, text) => expect(relatedPrice({ price, maxPrice })).toBe(text))

test('two quick taps are one like, and the next one takes it back', async () => {
  const app = await openPage(`${page}?id=999`, {
    user: 1001,
    // The button reads 点赞 only while nobody has liked the article, so the count has to start at 0.
    prepare: ({ find }) => void (find(articles, 999)!.dzNum = 0),
  })
  const like = () => app.find('.comment-bar .like-button')!
  expect(like().textContent).toContain('点赞')
  like().click()
  // Both clicks happen with no wait between them, so the second comes while the first request is
  // still out. It must neither send another nor take the like back.
  like().click()
  await app.wait(0)
  expect(app.sent('/AddVote')).toHaveLength(1)
  expect(like().textContent).toContain('1')
  await app.tap('.comment-bar .like-button')
  expect(like().textContent).toContain('点赞')
})

test('blank comments and those of muted members stay here', async () => {
  const app = await openPage(`${page}?id=999`, { user: 1001 })
  await send(app, '  ')
  expect(app.sent('/AddcommentNews')).toHaveLength(0)

  const muted = await openPage(`${page}?id=999`, { user: 1006 })
  await send(muted, '我有话说')
  expect(muted.text()).toContain('现已被禁言')
  expect(muted.sent('/AddcommentNews')).toHaveLength(0)
})

test('a refused comment can be mended, and one without a name gives no phone number away', async () => {
  const app = await openPage(`${page}?id=999`, { user: 1005 })
  await send(app, '加我微信')
  expect(app.text()).toContain('评论失败')
  // Closing the refusal must leave the text in the field, ready to be changed.
  await app.tap('确定')
  expect(app.text()).toContain('加我微信')
  await send(app, '写得好')
  await app.wait(1000)
  expect(app.text()).toContain('Zorvane网友 写得好')
  expect(app.backend.rows(comments)[0]).toMatchObject({ classId: 7, newsId: 999, nickName: '', userId: 1005 })
})

test('an article that did not come can be asked for again', async () => {
  const app = await openPage('pages/hot/hot')
  // The failure hits one request only, so 重新加载 gets the article.
  app.fail('/GetNewsDetial')
  await app.tap('.news-item')
  expect(app.text()).toContain('重新加载')
  await app.tap('重新加载')
  expect(app.text()).toContain('大家都在看')
})
