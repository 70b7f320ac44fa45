/*
 * Sends a suggestion through an empty form, a failure and a repeat, and expects a single row in
 * the end.
 */
import { expect, test } from 'vitest'
import { suggestions } from '#backend/content/my'
import { openPage } from '#tests/openPage'

test('a suggestion is sent once; one that didn’t get through stays to be sent again', async () => {
  const app = await openPage('my/pages/opinion_feedback/opinion_feedback', { user: 1001 })
  await app.tap('提交')
  expect(app.text()).toContain('请输入问题或建议')
  await app.type('感谢您留下宝贵建议', '充电地图能不能按空闲桩排序')
  app.fail('Getadvice')
  await app.tap('提交')
  // After the failure the words must still be there, since the next taps send them without typing.
  expect(app.text()).toContain('充电地图能不能按空闲桩排序')
  await app.tap('提交')
  await app.tap('再次提交')
  expect(app.backend.rows(suggestions)).toEqual([
    expect.objectContaining({ userId: 1001, suggestedContent: '充电地图能不能按空闲桩排序' }),
  ])
})
