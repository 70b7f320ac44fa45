/*
 * Checks the search page, whose tabs share one word but load their own lists. Typing asks after a
 * pause, and a change of tab brings the new tab's list up to date with the word.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { useStore } from '@/store'

const PAGE = 'circle/pages/search/search'

test('each tab asks its own call for the word, once the user pauses', async () => {
  const app = await openPage(PAGE)
  await app.type('热门', '充')
  // Too short a pause for 充 to be asked for; the 500 ms below are enough for 充电. The first, empty
  // keyword is from opening the page.
  await app.wait(400)
  await app.type('热门', '充电')
  await app.wait(500)
  expect(app.sent('GeRecommendCircleList').map(call => call.query.keyword)).toEqual(['', '充电'])
  await app.tap('图文')
  expect(app.sent('getCircleListBySearch').at(-1)!.query).toMatchObject({ type: '2', keyword: '充电', page: '1' })
  await app.tap('视频')
  expect(app.sent('getCircleListBySearch').at(-1)!.query).toMatchObject({ type: '1', keyword: '充电', page: '1' })
  await app.tap('话题')
  expect(app.text()).toContain('充电省钱攻略')
  expect(app.text()).not.toContain('司机食堂')

  const asked = app.sent().length
  await app.tap('清空')
  await app.wait(1000)
  // Emptying the box asks for nothing by itself; the empty word goes out with the next change of
  // tab.
  expect(app.sent()).toHaveLength(asked)
  await app.tap('全部')
  expect(app.sent('GeRecommendCircleList').at(-1)!.query.keyword).toBe('')
  await app.tap('话题')
  await app.type('热门', '食堂')
  await app.wait(500)
  expect(app.text()).toContain('司机食堂')
  await app.tap('视频')
  expect(app.sent('getCircleListBySearch').at(-1)!.query.keyword).toBe('食堂')
})

test('a list in front keeps the word that it was found by, though the box is empty since', async () => {
  const app = await openPage(PAGE)
  await app.type('热门', '充电')
  await app.wait(500)
  await app.tap('清空')
  useStore().UpdataUserInfo(app.backend.signIn(1001)) // whoever signs in finds their own likes on it
  await app.wait(1)
  // The third request comes from signing in. It repeats 充电, the word behind the list on screen,
  // and not the empty box.
  expect(app.sent('GeRecommendCircleList').map(({ query }) => query.keyword)).toEqual(['', '充电', '充电'])
})

test('a late answer stays in its own tab', async () => {
  const app = await openPage(PAGE)
  await app.type('热门', '充电')
  await app.wait(500)
  // 图文 and 视频 use the same call, so an answer can't be told apart by its name.
  const arrive = app.hold('getCircleListBySearch')
  await app.tap('图文')
  await app.tap('视频')
  await arrive()
  // Panels of other tabs stay in the document but are inert, so this looks at the one in front.
  expect(app.all('[role=tabpanel]:not([inert]) .post-card')).toEqual([])
  expect(app.all('[role=tabpanel]:not([inert]) .video-cell').length).toBeGreaterThan(1)
})

test('without a page below it, the way back leads to the community', async () => {
  const app = await openPage(PAGE)
  await app.tap('返回')
  expect(app.route()).toBe('circle/pages/circle/circle')
})
