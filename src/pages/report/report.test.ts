import { expect, test } from 'vitest'
import { reports } from '#backend/content/app'
import { openPage } from '#tests/openPage'

test('a report names what it is about', async () => {
  const app = await openPage('pages/report/report?title=低价车&type=2&typeId=7', { user: 1001 })
  await app.tap('提交')
  expect(app.text()).toContain('请选择举报类型')
  await app.tap('虚假信息')
  await app.type('说说具体情况', '照片是假的')
  await app.tap('提交')
  expect(app.backend.rows(reports)).toMatchObject([
    { userId: 1001, reportTypeId: 4, reportContent: '照片是假的', type: '2', typeId: '7', title: '低价车' },
  ])
})
