/*
 * Follows complaints through the list, the detail page and the community: who may see what, how
 * likes and comments are counted, and what an unknown id leads to. Each test opens a page on a
 * test backend, taps its way through, and then compares the drawn text with the requests that were
 * sent. Where the starting rows matter, `prepare` trims them before the page loads.
 */
import { expect, test } from 'vitest'
import { complaints } from '#backend/content/complaints/rows'
import { comments } from '#backend/content/article'
import { openPage } from '#tests/openPage'
import { setCarrier } from '@/runtime/transport'
import { SetUserInfo } from '@/store/social'

const platform = 'complaint/pages/complaint_platform/complaint_platform'
const detail = (cid: number) => `complaint/pages/complaint_detail/complaint_detail?appealid=${cid}`
const community = 'circle/pages/circle/circle'
const ANSWER = '停运损失请提供流水'

/**
 * An empty button reads as 0, since `Number('')` is 0.
 */
const likes = (within: Element) => Number(within.querySelector('.like-button')!.textContent)

test('each tab holds its own kind, and what waits for approval is its author’s alone', async () => {
  const visitor = await openPage(platform)
  expect(visitor.text()).not.toContain('发起投诉')
  await visitor.tap('其他')
  expect(visitor.text()).toContain('充电位长期被油车占着')
  // 10 is the number under which 其他 is filed, and a visitor who isn't signed in reads as user 0.
  expect(visitor.sent('GetAppealPagedAsync').at(-1)!.query).toMatchObject({ AppealType: '10', Userid: '0' })
  const author = await openPage(platform, { user: 1001 })
  expect(author.text()).toMatch(/发起投诉 定金说好可退/)
})

test('a like counts once the backend has it; a refusal has the page’s own words', async () => {
  const app = await openPage(platform, { user: 1002 })
  const first = () => app.find('.complaint-row')!
  const count = likes(first())
  // refused also where `res` says yes, and nothing was written
  const before = setCarrier(async () => new Response(JSON.stringify({ res: true, msg: '系统维护中', data: 0 })))
  // The reply says `res: true` but `data: 0`. The count must stay, so `res` alone doesn't make a
  // like.
  await app.tap('.complaint-row .like-button')
  // The earlier carrier has to be back before the next tap, or that like would be refused as well.
  setCarrier(before)
  expect(app.text()).toContain('点赞失败')
  expect(likes(first())).toBe(count)
  await app.tap('.complaint-row .like-button')
  expect(likes(first())).toBe(count + 1)
  expect(app.sent('AddVote').at(-1)!.body).toMatchObject({ addType: '8', isRead: 0, url: platform })
  // A second tap on a liked complaint takes the like back, unlike in the video pager.
  await app.tap('.complaint-row .like-button')
  expect(likes(first())).toBe(count)
})

test('a comment is written and liked over the list, which counts it', async () => {
  // With all comments gone, the list is sure to start empty, and the count below can only come
  // from the comment written here.
  const app = await openPage(platform, { user: 1002, prepare: ({ rows }) => void rows(comments).splice(0) })
  await app.tap('.complaint-row [aria-label=评论]')
  expect(app.text()).toContain('暂无评论')
  await app.tap('.comment-bar__send')
  expect(app.text()).toContain('请输入内容')
  await app.type('发表评论~', '我也遇到过')
  await app.tap('.comment-bar__send')
  await app.wait(1000)
  expect(app.find('.complaint-row .complaint-voices')!.textContent).toMatch(/1$/)
  await app.tap('.comment-row .like-button')
  expect(app.find('.comment-row .like-button')!.textContent).toBe('1')
  expect(app.sent('AddVote').at(-1)!.body).toMatchObject({ addType: '9' })
})

test('the business answers the complainant: others don’t even receive it', async () => {
  const app = await openPage(detail(18))
  expect(app.text()).toContain('已隐藏内容')
  // Asks the backend directly, without a user. Hiding the answer on the page wouldn't be enough:
  // the reply itself must not carry it.
  expect(
    JSON.stringify(await (await app.backend.fetch(new Request('http://x/api/Appeal/GetAppealByIdAsyn?CID=18'))).json()),
  ).not.toContain(ANSWER)
  // signed in on the way, to like it
  await app.tap('.like-button')
  expect(app.route()).toBe('pages/user/login_page')
  // Stands in for filling in the login page. The reply loaded before had no answer in it, so the
  // page must load the complaint anew on the way back to show one.
  SetUserInfo(app.backend.signIn(1001))
  await app.back()
  expect(app.text()).toContain(ANSWER)
  expect(app.text()).not.toContain('已隐藏内容')
})

test('only the steps that a complaint has come to are shown', async () => {
  // `splice(2)` leaves the complaint its first two steps; the page is expected to draw the later
  // one on top.
  const app = await openPage(detail(15), { prepare: ({ find }) => void find(complaints, 15)!.steps.splice(2) })
  expect(app.all('.progress-steps li').map(step => step.querySelector('header span')!.textContent)).toEqual([
    '审核通过',
    '发起投诉',
  ])
})

test.each(['', 'x', '999'])('no complaint %j', async id => {
  const app = await openPage(`complaint/pages/complaint_detail/complaint_detail?appealid=${id}`)
  // An empty or non-numeric id is turned away without a request; 999 could be a complaint, so the
  // backend is asked once.
  expect(app.sent('GetAppealByIdAsyn')).toHaveLength(id === '999' ? 1 : 0)
  expect(app.text()).toMatch(/不在了|不存在/)
})

// The same button opens the comments over the list on the platform page, but here it leaves for
// the detail page.
test('in the community a tap on the comments opens the complaint', async () => {
  const app = await openPage(community, { user: 1002 })
  await app.tap('投诉曝光')
  await app.tap('.complaint-row [aria-label=评论]')
  expect(app.route()).toBe('complaint/pages/complaint_detail/complaint_detail')
})
