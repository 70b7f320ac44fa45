/*
 * Reads one review in the running app and likes or comments on it as a member, a muted member and
 * a visitor. Most tests start from the state that prepare sets in the backend, then compare what
 * the page shows with the requests that were sent, so that a count on the screen and a vote on its
 * way are checked together.
 */
import { expect, test } from 'vitest'
import { vote } from '#backend/content/social'
import { reviewComments, reviews } from '#backend/content/wom'
import type { Backend } from '#backend/index'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'

const driver = 1001
const muted = 1006
const page = 'chooseCar/pages/wom_detail/wom_detail?id=7'
/**
 * Both changes are made in place on the backend's own rows. Four likes and no comments give the
 * tests fixed numbers to count from.
 */
const prepare = ({ find, rows }: Backend) => {
  Object.assign(find(reviews, 7)!, { likes: 4 })
  rows(reviewComments).length = 0
}

test('a like counts once and cannot be taken back', async () => {
  const app = await openPage(page, { user: driver, prepare })
  // While the answer is held, the second tap meets a like that is still on its way. The later tap
  // on 已点赞 meets one that is done. Neither may send anything, and the count goes from 4 to 5 once.
  const arrive = app.hold('AddVote')
  await app.tap('点赞')
  await app.tap('点赞')
  await arrive()
  expect(app.text()).toContain('点赞成功')
  await app.tap('已点赞')
  expect(app.sent('AddVote').map(({ path, body }) => [path, body])).toEqual([
    ['/api/WOM/AddVote', { bbsId: '7', userId: driver, addType: 1 }],
  ])
  expect(app.find('[aria-label=已点赞]')?.textContent?.trim()).toBe('5')
})

test('a like that is refused counts nowhere', async () => {
  const app = await openPage(page, { user: driver, prepare })
  app.fail('AddVote', 500)
  await app.tap('点赞')
  expect(app.text()).not.toContain('点赞成功')
  expect(app.find('[aria-label=点赞]')?.textContent?.trim()).toBe('4')
})

test('a like that was given on another phone shows', async () => {
  // The vote is put into the backend before the page opens, so the page can know of it only from
  // what it loads.
  const app = await openPage(page, { user: driver, prepare: backend => vote(backend, driver, 7, '1') })
  expect(app.find('[aria-label=已点赞]')).toBeTruthy()
})

test('a visitor reads on; a like or a comment leads to the sign-in page', async () => {
  const app = await openPage(page, { prepare })
  expect(app.text()).toContain('暂无评论')
  await app.tap('点赞')
  expect(app.route()).toBe('pages/user/login_page')
  expect(app.sent('AddVote')).toEqual([])
})

test('a comment goes out once; one that is turned down can be mended', async () => {
  const app = await openPage(page, { user: driver, prepare })
  const write = async (text: string) => {
    app.find('textarea')!.dispatchEvent(new FocusEvent('focus'))
    await app.type('发表评论', text)
    await app.tap('发布')
  }
  // The refused comment was sent as well, which is why the accepted one is found at index 1 below.
  // Its text must still be in the input after the message is closed.
  await write('加微信详聊')
  expect(app.text()).toContain('内容违规')
  await app.tap('确定')
  expect(app.find('textarea')).toHaveProperty('value', '加微信详聊')
  await write('写得实在')
  expect(app.text()).toMatch(/共1条评论[^]*老陈跑城配 写得实在/)
  expect(app.sent('AddComment')[1]!.body).toEqual({
    parentId: 0,
    details: '写得实在',
    userId: driver,
    userName: '老陈跑城配',
    toUserId: 0,
    toUserName: '',
    wid: '7',
  })
})

test('a review can be read when its comments don’t come', async () => {
  // A failure can be set only once the app runs, so the page is first opened without an id and
  // then again with one.
  const app = await openPage('chooseCar/pages/wom_detail/wom_detail', { user: driver })
  app.fail('WOM/GetCommentList', 500)
  await navigateTo('chooseCar/pages/wom_detail/wom_detail', { id: 7 })
  await app.wait(1)
  expect(app.text()).toContain('购车价格')
  // The notice itself is the button for another try, and that request succeeds.
  await app.tap('评论没有加载出来')
  expect(app.text()).toMatch(/共\d+条评论/)
})

test('a muted member sends nothing', async () => {
  const app = await openPage(page, { user: muted, prepare })
  app.find('textarea')!.dispatchEvent(new FocusEvent('focus'))
  await app.type('发表评论', '你好')
  await app.tap('发布')
  // The member can write, and is stopped only on sending, before a request goes out.
  expect(app.text()).toContain('现已被禁言')
  expect(app.sent('AddComment')).toEqual([])
})
