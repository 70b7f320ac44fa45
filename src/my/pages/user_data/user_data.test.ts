/*
 * Opens a member's page by its id and checks the screen together with the rows and requests behind
 * it. The `id` in the address says whose page it is, while the `user` option says who is looking;
 * the two are the same only in the test of one's own page. Without a `user` the login page comes
 * first.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { follows } from '#backend/catalogue/users'
import { posts } from '#backend/content/circleRows'
import { letters } from '#backend/content/letters'
import { favourites } from '#backend/content/social'

const page = 'my/pages/user_data/user_data'

test('the posts that a member keeps are shown to nobody else', async () => {
  const prepare: Parameters<typeof openPage>[1] = {
    user: 1001,
    prepare: ({ rows, add }) => {
      const { dynamicId } = rows(posts).find(post => post.createUserId === 1008)!
      // Both members get a favourite, so a tab missing from the page of 1009 can't be put down to
      // an empty list.
      for (const userId of [1001, 1009])
        add(favourites, collectionId => ({ collectionId, circleId: dynamicId, userId, type: 0, createTime: '' }))
    },
  }
  const other = await openPage(`${page}?id=1009&tab=1`, prepare)
  expect(other.text()).toContain('城配一哥')
  expect(other.text()).not.toContain('收藏')
  // Hiding the tab isn't enough: the list must not even be requested for somebody else's page.
  expect(other.sent('GetMyCollectionList')).toEqual([])

  const own = await openPage(`${page}?id=1001&tab=1`, prepare)
  expect(own.text()).toContain('跑冷链的小雨')
  expect(own.find('[aria-label="私信"]')).toBeNull()
})

test('a member is followed, and left only after a question', async () => {
  const app = await openPage(`${page}?id=1009`, { user: 1001 })
  // Reads the rows anew at each call, so it tells the state after the latest tap.
  const followed = () => app.backend.rows(follows).some(each => each.userId === 1001 && each.toUserId === 1009)
  await app.tap('关注')
  expect([app.text().includes('关注成功'), followed()]).toEqual([true, true])
  await app.tap('已关注')
  await app.tap('取消')
  // 取消 only closes the question, so the row must still be there; 确定 is what removes it.
  expect(followed()).toBe(true)
  await app.tap('已关注')
  await app.tap('确定')
  expect([app.text().includes('取消成功'), followed()]).toEqual([true, false])
})

test('a letter reaches the member of this page, and is kept until it has', async () => {
  const app = await openPage(`${page}?id=1009`, { user: 1001 })
  const sent = () => app.backend.rows(letters).filter(each => each.details === '明天有空吗')
  await app.tap('私信')
  await app.tap('发送')
  expect(app.text()).toContain('请输入内容')
  await app.type('说点什么', '明天有空吗')
  // Only the next request fails. The text has to survive that, and after 再次提交 there must be
  // exactly one row, not one for each attempt.
  app.fail('AddLetter')
  await app.tap('发送')
  expect(app.text()).toContain('明天有空吗')
  expect(sent()).toEqual([])
  await app.tap('发送')
  await app.tap('再次提交')
  expect(sent()).toMatchObject([{ userId: 1001, toUserId: 1009 }])
  expect(app.text()).toContain('发送成功')
})

test('a visitor signs in first, and finds the member then', async () => {
  const app = await openPage(`${page}?id=1009`)
  expect(app.route()).toBe('pages/user/login_page')
  expect(app.sent('GetUserDrtialInfo')).toEqual([])
  await app.type('请输入手机号', '19900000001')
  await app.tap('密码登录')
  await app.type('请输入密码', 'zv123456')
  await app.enter('请输入密码')
  await app.tap('同意并继续')
  expect(app.text()).toContain('城配一哥')
})
