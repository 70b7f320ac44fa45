/*
 * Files a report from an article, a post and a video, and checks that the stored row names the
 * right subject and kind.
 */
import { expect, test } from 'vitest'
import { posts } from '#backend/content/circleRows'
import { reports } from '#backend/content/app'
import { openPage } from '#tests/openPage'

test.each([
  ['article', 'article/pages/article_infor/article_infor?id=1000', ['更多', '举报'], '1'],
  ['post', 'circle/pages/dyna_detail/dyna_detail?id=300', ['更多', '举报'], '2'],
  ['video', 'circle/pages/vidioDetail/index', ['举报'], '2'],
])('a report names the %s that it is about', async (_, page, way, type) => {
  const app = await openPage(page, { user: 1001 })
  for (const step of way) await app.tap(step)
  await app.tap('提交')
  expect(app.text()).toContain('请选择举报类型')
  await app.tap('虚假信息')
  await app.type('说说具体情况', '照片是假的')
  await app.tap('提交')
  const video = app.backend.rows(posts).find(({ videoUrl }) => videoUrl)!
  // The video page has no id in its address, so the id comes from the first post with a video.
  const typeId = /id=(\d+)/.exec(page)?.[1] ?? String(video.dynamicId)
  // Exactly one row may exist, so the first 提交, without a kind, stored nothing.
  expect(app.backend.rows(reports)).toMatchObject([
    { userId: 1001, reportTypeId: 4, reportContent: '照片是假的', type, typeId },
  ])
})
