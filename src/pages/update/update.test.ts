/*
 * Sets the release that the backend offers, runs the version check and looks at the page on top. A
 * newer release opens the update page, which can be put off unless it is required. Further tests
 * end a session while that page is open, because the way to the sign-in page would otherwise cover
 * it.
 */
import { expect, test, vi } from 'vitest'
import { appVersion } from '#backend/content/app'
import { endSession } from '#backend/sessions'
import { openPage } from '#tests/openPage'
import { session } from '@/maintenance/api/session'
import { device, navigateTo, report } from '@/runtime'
import { allPages } from '@/runtime/livePages'
import { useStore } from '@/store'
import { my } from '$ajax/my'
import { checkVersion } from '../api/update'

/**
 * The app counts 100 as its own version here, so 200 is newer; isForce 1 makes the release
 * required.
 */
const withRelease = (versionCode: number, isForce = 0) =>
  openPage('pages/home/home', {
    prepare: ({ find }) => Object.assign(find(appVersion, 100)!, { versionCode, versionName: '2.0.0', isForce }),
  })

test('a newer version is offered once; who puts it off hears of the next one only', async () => {
  const app = await withRelease(200)
  await checkVersion()
  expect(app.text()).toContain('发现新版本 2.0.0')
  await app.tap('以后再说')
  expect(app.route()).toBe('pages/home/home')
  // Version 200 has been put off, so the same release stays quiet; 201 is offered again.
  await checkVersion()
  expect(app.route()).toBe('pages/home/home')
  app.backend.rows(appVersion)[0]!.versionCode = 201
  await checkVersion()
  expect(app.route()).toBe('pages/update/update')
})

test('nobody gets past a version that is required', async () => {
  const app = await withRelease(200, 1)
  await checkVersion()
  expect(app.text()).not.toContain('以后再说')
  await app.back()
  expect(app.route()).toBe('pages/update/update')
})

test('it stays in front when a session ends just then, and opens a store by the store’s own link', async () => {
  const app = await openPage('pages/home/home', {
    as: 'fleet',
    prepare: ({ find }) =>
      Object.assign(find(appVersion, 100)!, { versionCode: 200, isForce: 1, url: 'market://details?id=zorvane' }),
  })
  await navigateTo('qm/pages/fleet/fleet')
  await checkVersion()
  endSession(app.backend, useStore().user_info.access_token!)
  // The app learns of the ended session only from a refused call; the rejection is expected, and
  // the catch keeps it from failing the test.
  await my.getUserWalletInfo().catch(report)
  await app.wait(2000)
  // The sign-in page lies beneath the update page, which still covers it.
  expect([useStore().signedIn, allPages.value.map(page => page.route)]).toEqual([
    false,
    ['pages/user/go_login_page', 'pages/update/update'],
  ])
  device.launch = vi.fn(async () => true)
  await app.tap('立即更新')
  expect(device.launch).toHaveBeenCalledWith('market://details?id=zorvane')
})

test('it stays in front when the workshop’s session ends, too', async () => {
  const app = await openPage('maintenance/pages/home/home', {
    as: 'workshop',
    prepare: ({ find }) => Object.assign(find(appVersion, 100)!, { versionCode: 200, isForce: 1 }),
  })
  await checkVersion()
  // A token that the backend doesn't know makes the next workshop call fail as after an ended
  // session.
  useStore().wx_user_info.token = 'ended'
  await session.apiAppJobrelationGetButtonByGet().catch(report)
  await app.wait(2000)
  expect([useStore().wx_user_info, app.route()]).toEqual([{}, 'pages/update/update'])
})

test('the current version, and a backend that is away, disturb nobody', async () => {
  // Even a release marked as required does nothing when it isn't newer.
  const app = await withRelease(100, 1)
  await checkVersion()
  app.fail('GetIsAppUpdate')
  await checkVersion()
  expect(app.route()).toBe('pages/home/home')
  expect(app.text()).not.toContain('网络')
})
