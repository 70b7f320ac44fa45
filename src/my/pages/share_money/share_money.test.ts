/*
 * Checks that the services on this page lead to their own pages, and that a failed request for
 * posters costs only the posters.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'

test('services lead on', async () => {
  const app = await openPage('my/pages/share_money/share_money')
  expect(app.text()).toMatch(/推广海报.*功能服务.*优选活动/s)
  await app.tap('就近维修')
  expect(app.route()).toBe('maintain/pages/index/index')
  await app.back()
  await app.tap('买车')
  expect(app.route()).toBe('pages/chooseCarIndex/chooseCarIndex')
})

test('without posters only their part is missing', async () => {
  const app = await openPage('pages/home/home')
  // Set on the home page, before the page under test asks for its posters.
  app.fail('GetPosterInfoTopN')
  await navigateTo('my/pages/share_money/share_money')
  await app.wait(1)
  expect(app.text()).toContain('请检查网络连接')
  expect(app.text()).not.toContain('推广海报')
  expect(app.text()).toContain('附近充电桩')
})
