import type { AppPlugin } from '@capacitor/app'
import { SystemBarsStyle, SystemBarType } from '@capacitor/core'
import { expect, it, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { reLaunch } from '@/runtime'
import { topPage } from '@/runtime/livePages'
import { checkArguments, followPhone, pushHandler } from './launch'

it('opens the page of a launch link or a push message on top', async () => {
  const app = await openPage('pages/user/login_page')
  await checkArguments('zorvane://pages/user/forget_password?from=sms&name=%E8%80%81%E9%99%88')
  expect([app.route(), app.query()]).toEqual(['pages/user/forget_password', { from: 'sms', name: '老陈' }])
  await pushHandler({ pageUrl: '/pages/user/login_page' })
  expect(app.route()).toBe('pages/user/login_page')
  await app.back()
  expect(app.route()).toBe('pages/user/forget_password')
})

it.each(['zorvane://nowhere/at/all', 'zorvane://javascript:alert(1)'])('refuses %s', async link => {
  const app = await openPage('pages/user/login_page')
  await expect(checkArguments(link)).rejects.toThrow('页面不存在')
  expect(app.route()).toBe('pages/user/login_page')
})

it('leaves Alipay’s own answers alone', async () => {
  const app = await openPage('pages/user/login_page')
  // The pattern in `checkArguments` doesn't match `safepay`, so there is no address to open and no
  // error either.
  await checkArguments('zorvane://safepay/?%7B%22memo%22%3A%22%22%7D')
  expect(app.route()).toBe('pages/user/login_page')
})

it('opens nothing while an update is due', async () => {
  const app = await openPage('pages/update/update')
  // Unlike an unknown page, this is passed over without an error: both calls simply resolve.
  await checkArguments('zorvane://pages/user/login_page')
  await pushHandler({ pageUrl: '/pages/user/login_page' })
  expect(app.route()).toBe('pages/update/update')
})

it('follows the phone: its back button quits from the home tab only, its status bar suits the title bar', async () => {
  const app = await openPage('pages/user/login_page')
  const events: Record<string, (event?: unknown) => unknown> = {}
  const exitApp = vi.fn()
  const setStyle = vi.fn()
  // Keeps each handler under its event's name, so that the test can call it as the phone would.
  const addListener = async (name: string, heard: () => unknown) => void (events[name] = heard)
  await followPhone({ addListener, exitApp } as unknown as AppPlugin, { setStyle })
  // `#fff` counts as light text, which asks for the `Dark` style.
  topPage.value!.bar.value = () => ({ color: '#fff', background: '#3679fe' })
  // The watcher runs after the change, not during it, so it needs a turn before the style can be
  // checked.
  await app.wait(0)
  // The status bar is set after the navigation bar, so the last call is the one to look at.
  const barIs = (style: SystemBarsStyle) =>
    expect(setStyle).toHaveBeenLastCalledWith({ bar: SystemBarType.StatusBar, style })
  barIs(SystemBarsStyle.Dark)

  await events.appUrlOpen!({ url: 'zorvane://pages/user/forget_password' })
  barIs(SystemBarsStyle.Light)
  await events.backButton!()
  expect(app.route()).toBe('pages/user/login_page')
  expect(exitApp).not.toHaveBeenCalled()

  // Leaves no page underneath, so this time the back button falls through to `exitApp`.
  await reLaunch('pages/home/home')
  await events.backButton!()
  expect(exitApp).toHaveBeenCalledOnce()
})
