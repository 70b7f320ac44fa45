/*
 * Taps through the tabs by their visible labels, and expects `未登录` to take a visitor to the login
 * page.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('the tabs open, and the fourth is the way in for a visitor', async () => {
  const app = await openPage('pages/home/home')
  expect(app.text()).toContain('首页')
  await app.tap('选车')
  expect(app.route()).toBe('pages/chooseCarIndex/chooseCarIndex')
  await app.tap('未登录')
  expect(app.route()).toBe('pages/user/go_login_page')
})
