/*
 * Walks through the community pages: likes and follows, comments and their threads, short videos,
 * and a feed scrolled to its end. Rows that could give a false success are cleared first, so what
 * the page shows afterwards comes from the steps themselves. The video walk reads the play state
 * of the elements in the page, and the feed walk measures the number of elements while it scrolls.
 */
import { expect } from 'vitest'
import { follows } from '../../backend/catalogue/users.ts'
import { postComments } from '../../backend/content/circleRows.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const home = 'circle/pages/circle/circle'

/**
 * Panes that aren't in front are inert but stay in the page, so without this condition a card of a
 * hidden tab could be matched.
 */
const card = '.swipe-tabs__pane:not([inert]) .post-card'

journey('a like in the feed, the post, and its author among the follows', { user: 1001, at: home }, async phone => {
  // With no follows left, 已关注 can only come from the tap below.
  phone.backend.rows(follows).splice(0)
  await phone.tap('动态')
  const author = await phone.page.locator(`${card} strong`).first().innerText()
  await phone.tap(`${card} .like-button`)
  await phone.tap(`${card} p`)
  await phone.isAt('circle/pages/dyna_detail/dyna_detail')
  await phone.tap('关注Ta')
  await phone.sees('已关注')
  await phone.back()
  // The feed was drawn before the follow was made, so it must take over the change when the reader
  // comes back, and must have kept the like.
  await phone.sees('已关注')
  await phone.page.locator(`${card} .like-button.liked`).first().waitFor()
  await phone.open('pages/my/user_fans/user_fans?type=1&id=1001')
  await phone.sees(author)
})

journey(
  'a comment, its thread, an answer, and gone again',
  {
    user: 1001,
    at: 'circle/pages/dyna_detail/dyna_detail?id=300',
    prepare: ({ rows }) => void rows(postComments).splice(0),
  },
  async phone => {
    await phone.type('发表评论~', '这条路我熟')
    await phone.tap('发布')
    await phone.sees('共1条评论')
    await phone.tap('查看回复')
    await phone.isAt('circle/pages/comment/comment')
    await phone.type('发表评论~', '走南门更快')
    await phone.tap('发布')
    await phone.sees('全部回复')
    // The 1 picks the second 删除, that of the answer. The comment itself goes with the next one,
    // and that leads back to the post.
    await phone.tap('删除', 1)
    await phone.tap('确定')
    await phone.lacks('走南门更快')
    await phone.tap('删除')
    await phone.tap('确定')
    await phone.isAt('circle/pages/dyna_detail/dyna_detail')
    await phone.sees('暂无评论')
  },
)

/** the videos in the page, and which of them run */
const players = (phone: Phone) =>
  phone.page.evaluate(() => [...document.querySelectorAll('video')].map(video => !video.paused))

journey(
  'three short videos, a like and a comment; going back stops every sound',
  { user: 1001, at: home },
  async phone => {
    const front = (what: string) => phone.page.locator(`.video-pager section:not([inert]) ${what}`)
    // Writes the videos as digits in page order, 1 for a running one: 010 is three videos with
    // just the middle one playing. The whole string must match, so the number of videos is checked
    // too.
    const runs = async (which: string) =>
      phone.page.waitForFunction(
        wanted => [...document.querySelectorAll('video')].map(video => Number(!video.paused)).join('') === wanted,
        which,
      )
    await phone.tap('小视频')
    await phone.tap('.video-cell')
    // The first video has none before it, hence two digits here and three after a swipe.
    await runs('10')
    await front('.follow-button').tap()
    await phone.sees('关注成功')
    for (const seen of ['010', '010', '010']) {
      const before = await front('p').innerText()
      await phone.swipe([150, 600], [150, 440])
      // The text must change first: after the second swipe 010 would already hold for the old
      // video, and the check would pass too early.
      await expect.poll(() => front('p').innerText()).not.toBe(before)
      await runs(seen)
    }
    await front('.j-video').tap()
    await runs('000')
    await front('.j-video').tap()
    await runs('010')

    await front('[aria-label=点赞]').tap()
    await front('.liked').waitFor()
    await front('[aria-label=评论]').tap()
    await phone.type('发表评论~', '拍得真好')
    await phone.tap('发布')
    await phone.sees('拍得真好')
    await phone.tap('关闭')
    await phone.tap('返回')
    await phone.isAt(home)
    // Either no video is left in the page or those that are left stand still; a single running one
    // would leave a true in the list.
    expect((await players(phone)).filter(Boolean)).toEqual([])
  },
)

journey('three hundred posts with pictures weigh no more than the first', { at: home }, async phone => {
  await phone.tap('动态')
  await phone.page.locator('.swipe-tabs__pane:not([inert]) .post-card').first().waitFor()
  const seen = await phone.page.evaluate(async () => {
    const area = document.querySelector('.swipe-tabs__pane:not([inert]) > .scroll-area')!
    const weight = () => area.querySelectorAll('*').length
    const frame = () => new Promise(requestAnimationFrame)
    const begun = performance.now()
    let heaviest = 0
    // The time limit ends the loop if the closing words don't come; ended is then false, and the
    // test fails with a clear reason.
    while (!area.textContent!.includes('没有更多了') && performance.now() - begun < 150_000) {
      // Jumping to the end makes the feed load its next part. The weight is taken after a frame,
      // once for each jump, and the highest is kept.
      area.scrollTop = area.scrollHeight
      await frame()
      heaviest = Math.max(heaviest, weight())
    }
    return { heaviest, height: area.scrollHeight, ended: area.textContent!.includes('没有更多了') }
  })
  expect(seen.ended).toBe(true)
  // At least 200 pixels for each of 300 posts, 60,000 in all, shows that the feed kept its full
  // height though few elements are drawn.
  expect(seen.height).toBeGreaterThan(300 * 200)
  expect(seen.heaviest).toBeLessThan(1500)
})
