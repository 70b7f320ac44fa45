/*
 * Opens the ranking boards and moves between them, counting requests to show that they load
 * together and fail separately.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'

test('all boards are there at once, each with its own counts', async () => {
  const app = await openPage('circle/pages/communityRanking/communityRanking')
  const places = () => app.all('[role=tabpanel]:not([inert]) .entry').map(row => row.firstElementChild!.textContent)
  // The first three places are plain digits; from the fourth on they are padded to two.
  expect(places().slice(0, 10)).toEqual(['1', '2', '3', '04', '05', '06', '07', '08', '09', '10'])
  // Taken before the switch: the other board must show without a further request.
  const asked = app.sent().length
  await app.tap('点赞排行榜')
  expect(app.text()).toContain('点赞总数')
  expect(app.sent()).toHaveLength(asked)
  await app.tap('[role=tabpanel]:not([inert]) .entry')
  expect(app.route()).toBe('pages/user/login_page')
})

test('one board that fails leaves the others alone, and comes when it is asked for again', async () => {
  const app = await openPage('pages/home/home')
  // Set on another page, before the boards are requested; switching to the failed board is enough
  // to load it again.
  app.fail('GetTrankingDzList')
  await navigateTo('circle/pages/communityRanking/communityRanking')
  await app.wait(10)
  expect(app.text()).toContain('发帖总数')
  await app.tap('点赞排行榜')
  expect(app.text()).toContain('点赞总数')
})
