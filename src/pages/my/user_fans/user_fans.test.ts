/*
 * Opens the list of follows or of fans, chosen by type, for the user or another member. It checks
 * the title and that unfollowing outlasts a visit to the fan's page.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { follows } from '#backend/catalogue/users'

const page = 'pages/my/user_fans/user_fans'

test.each([
  [1, 1001, '我的关注'],
  [2, 1001, '我的粉丝'],
  [1, 1007, 'Ta的关注'],
  [2, 1007, 'Ta的粉丝'],
])('list %i of member %i says "%s"', async (type, id, title) => {
  const app = await openPage(`${page}?type=${type}&id=${id}`, { user: 1001 })
  expect(app.text()).toContain(title)
})

test('a fan whom the user follows already can be left, and stays left after a look at them', async () => {
  const app = await openPage(`${page}?type=2&id=1001`, {
    user: 1001,
    prepare: ({ rows }) => {
      const row = { createTime: '' }
      rows(follows).splice(0, Infinity)
      // Both 1008 and 1009 follow 1001, who follows only 1009 back. So the first button offers 关注
      // and the second 取消关注.
      rows(follows).push(
        { ...row, followId: 1, userId: 1008, toUserId: 1001 },
        { ...row, followId: 2, userId: 1009, toUserId: 1001 },
        { ...row, followId: 3, userId: 1001, toUserId: 1009 },
      )
    },
  })
  const buttons = () => app.all('article button').map(button => button.textContent)
  expect(buttons()).toEqual(['关注', '取消关注'])
  await app.tap('取消关注')
  expect(buttons()).toEqual(['关注', '关注'])
  await app.tap('城配一哥')
  expect(app.query().id).toBe('1009')
  await app.back()
  // Coming back must not restore the state from before the unfollowing.
  expect(buttons()).toEqual(['关注', '关注'])
})
