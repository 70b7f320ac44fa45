/*
 * Likes, follows and posts in the feed of the running app, with the backend's answers held back or
 * refused to look at the moments in between. A like shows before its answer, so the tests compare
 * the count on the card before the tap, during the request and after it. Others check that the
 * tabs and cards agree on one post and one author, and what changes when a visitor signs in.
 */
import { expect, test } from 'vitest'
import { posts } from '#backend/content/circleRows'
import { openPage } from '#tests/openPage'
import { circle, type CircleDynamic } from '$ajax/circle'
import { readPosts } from '@/components/circle/posts'
import { SetUserInfo } from '@/store/social'

const home = 'circle/pages/circle/circle'
const likes = (card: HTMLElement) => card.querySelector('.like-button')!.textContent!.trim()

test('a like shows at once, and goes again when the backend refuses it', async () => {
  const app = await openPage(home, { user: 1001 })
  const card = app.find('.post-card')!
  const before = Number(likes(card))
  // Held and failed together: the refusal arrives only with answer(), which leaves time to see the
  // count one higher before it falls back.
  const answer = app.hold('AddVote')
  app.fail('AddVote', 500)
  await app.tap('.post-card .like-button')
  expect(likes(card)).toBe(String(before + 1))
  await answer()
  expect(likes(card)).toBe(String(before))
  expect(app.text()).toContain('请求出错')
})

test('the second of two quick taps takes the like back', async () => {
  const app = await openPage(home, { user: 1001 })
  const card = app.find('.post-card')!
  const before = likes(card)
  // The second tap comes before the like is answered. The count is back at once, and must not jump
  // when the answer arrives; the backend still gets both requests, one to add and one to cancel.
  const answer = app.hold('AddVote')
  await app.tap('.post-card .like-button')
  await app.tap('.post-card .like-button')
  expect(likes(card)).toBe(before)
  await answer()
  expect(likes(card)).toBe(before)
  expect([app.sent('AddVote').length, app.sent('CancelVote').length]).toEqual([1, 1])
})

test('a reply that was on its way during a like and a follow leaves both as they are', async () => {
  const app = await openPage(home, { user: 1001 })
  // These rows are fetched before the like and the follow, so they carry the old state of both.
  const page = await circle.geRecommendCircleList({ userid: 1001, areaName: '', page: 1 })
  let arrive!: (rows: CircleDynamic[]) => void
  // The loader's promise is settled by hand: calling the loader sets arrive, and the rows are
  // handed over only after both taps. Reading them must not overwrite what the user has done since
  // the request began.
  const late = readPosts(() => new Promise(resolve => (arrive = resolve)))
  const card = app.find('.post-card')!
  const before = Number(likes(card))
  await app.tap('.post-card .like-button')
  await app.tap('.post-card .follow-button')
  arrive(page.data!)
  await late
  await app.wait(0)
  expect(likes(card)).toBe(String(before + 1))
  expect(card.querySelector('.follow-button')!.textContent).toBe('已关注')
})

test('a post is liked in every tab, and its author followed on every post', async () => {
  const app = await openPage(home, {
    user: 1001,
    // One author for all posts, so that a single follow has to change every card.
    prepare: backend => backend.rows(posts).forEach(post => (post.createUserId = 1010)),
  })
  await app.tap('.post-card .like-button')
  await app.tap('关注')
  // A followed author's card keeps the class follow-button but no longer on a button element, so
  // this selector finds only those still to be followed.
  expect(app.all('.post-card button.follow-button')).toEqual([])
  await app.tap('动态')
  expect(app.all('.post-card button.follow-button')).toEqual([])
  // Panes that aren't shown are inert. Leaving them out counts the liked post once, in the open
  // tab.
  expect(app.all('.swipe-tabs__pane:not([inert]) .like-button.liked')).toHaveLength(1)
})

test('a visitor reads, and signs in to do more', async () => {
  for (const control of ['.post-card .like-button', '.post-card .follow-button', '.post-card header']) {
    // Each control needs a fresh app, as the one before has ended on the sign-in page.
    const app = await openPage(home)
    await app.tap(control)
    expect(app.route()).toBe('pages/user/login_page')
    expect(app.sent('AddVote')).toEqual([])
  }
})

test('who signs in over the feed finds their own likes in it', async () => {
  // User 1001 likes every post from the start, yet a visitor sees none of them as liked.
  const app = await openPage(home, { prepare: ({ rows }) => rows(posts).forEach(post => (post.likers = [1001])) })
  expect(app.all('.post-card .liked')).toEqual([])
  await app.tap('.post-card .like-button')
  // The feed stays open below the sign-in page, so its cards have to be brought up to date for the
  // new user on return.
  SetUserInfo(app.backend.signIn(1001))
  await app.back()
  expect(app.all('.post-card .liked')).toHaveLength(app.all('.post-card').length)
})

test('a new post is in the feed below the editor', async () => {
  const app = await openPage(home, { user: 1001 })
  await app.tap('发布动态')
  await app.type('说点什么', '刚到服务区')
  await app.tap('发布')
  expect(app.route()).toBe(home)
  expect(app.text()).toContain('刚到服务区')
})

test('only the tabs for posts offer to write one', async () => {
  const app = await openPage(home)
  const offered: string[] = []
  for (const tab of ['推荐', '动态', '小视频', '话题', '拉货攻略', '投诉曝光']) {
    await app.tap(tab)
    if (app.find('[aria-label=发布动态]')) offered.push(tab)
  }
  expect(offered).toEqual(['推荐', '动态', '小视频'])
})
