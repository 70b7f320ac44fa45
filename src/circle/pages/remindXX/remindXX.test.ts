/*
 * Follows the choice of members to remind from the editor to the picker and back, up to the body
 * of the post.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('the editor gets whom the user has ticked, those from before included', async () => {
  const app = await openPage('circle/pages/dyna_create/dyna_create', { user: 1001 })
  await app.tap('提醒谁看')
  await app.tap('林车管')
  await app.tap('确定(1)')
  expect(app.text()).toContain('@林车管')

  await app.tap('提醒谁看')
  const asked = () => app.sent('GetUserInfoList').map(call => call.query.searchkey)
  const before = asked().length
  await app.type('搜索', '阿')
  await app.wait(300)
  await app.type('搜索', '阿军')
  await app.wait(500)
  // The second word comes 300 ms after the first and replaces it before it was asked for.
  expect(asked().slice(before)).toEqual(['阿军'])
  await app.tap('阿军师傅')
  await app.tap('不提醒林车管')
  // One was added and one taken off, so the count is still 1.
  await app.tap('确定(1)')
  await app.type('说点什么', '帮我看看这个报价')
  await app.tap('发布')
  const { ToUserIndfo } = app.sent('AddDynamic')[0]!.body as { ToUserIndfo: string }
  expect(JSON.parse(ToUserIndfo)).toEqual([{ isread: 'false', id: '1003', name: '阿军师傅' }])
})
