import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { openLink } from '@/store/links'

const HOME = 'pages/home/home'
const REWARDS = 'perplePromotion/pages'

test('the home tab’s tiles lead to what they name', async () => {
  const app = await openPage(HOME, { user: 1001 })
  for (const [tile, route] of [
    ['签到有礼', `${REWARDS}/luckyDraw/luckyDraw`],
    ['分享赚钱', 'my/pages/share_money/share_money'],
  ] as const) {
    await app.tap(tile)
    expect(app.route()).toBe(route)
    await app.back()
  }
  const guest = await openPage(HOME)
  await guest.tap('购车减免')
  expect(guest.route()).toBe('activity/pages/activity/activity')
})

test('the poster with the member’s code can be shown to any number of friends', async () => {
  const app = await openPage(`${REWARDS}/luckyDraw/luckyDraw`, { user: 1001 })
  await app.tap('晒邀请海报')
  expect(app.route()).toBe(`${REWARDS}/share/share`)
})

test('my centre’s 洗车优惠 shows those alone', async () => {
  const app = await openPage('pages/my/my_center', { user: 1001 })
  await app.tap('洗车优惠')
  expect(app.all('article')).toHaveLength(1)
  expect(app.text()).toContain('货厢精洗八折')
})

test('a category that nobody knows shows all promotions', async () => {
  const app = await openPage(HOME)
  await openLink('/activity/pages/active_2/active_2?category=x')
  await app.wait(1)
  expect(app.all('article')).toHaveLength(10)
})
