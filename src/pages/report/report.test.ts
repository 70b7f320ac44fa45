import { expect, test } from 'vitest'
import { reports } from '#backend/content/app'
import { openPage } from '#tests/openPage'

test.each([
  ['article', 'article/pages/article_infor/article_infor?id=1000', { type: '1', typeId: '1000' }],
  ['post', 'circle/pages/dyna_detail/dyna_detail?id=300', { type: '2', typeId: '300' }],
])('a report names the %s that it is about', async (_, page, about) => {
  const app = await openPage(page, { user: 1001 })
  await app.tap('更多')
  await app.tap('举报')
  await app.tap('提交')
  expect(app.text()).toContain('请选择举报类型')
  await app.tap('虚假信息')
  await app.type('说说具体情况', '照片是假的')
  await app.tap('提交')
  expect(app.backend.rows(reports)).toMatchObject([
    { userId: 1001, reportTypeId: 4, reportContent: '照片是假的', ...about },
  ])
})
