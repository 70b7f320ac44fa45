/*
 * Leaves an app in the middle of outside work and opens it again, to see which page is in front.
 */
import { expect, test, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { comeBack, whileAway } from './away'

test.each([
  ['soon', 10, 'chooseCar/pages/wom_detail/wom_add'],
  ['the next day', 24 * 60, 'pages/home/home'],
])('an app that ended behind another one and is opened %s', async (_, minutes, route) => {
  await openPage('chooseCar/pages/wom_detail/wom_add?id=2', { user: 1001 })
  // Never settles, so `leftOpen` stays stored; 10 minutes later is within `MOMENT`, 1440 are past
  // it.
  void whileAway(new Promise(() => {}))
  const storage = { leftOpen: JSON.parse(localStorage.getItem('leftOpen')!) as unknown }
  vi.setSystemTime(Date.now() + minutes * 60_000)
  const app = await openPage('pages/home/home', { user: 1001, storage })
  await comeBack()
  await app.wait(0)
  expect(app.route()).toBe(route)
})
