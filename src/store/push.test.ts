/*
 * Drives `receivePush` against a fake push plugin, taking one phone through a visitor's tap, a
 * refusal and a later grant. The mocks keep their call counts throughout, so each step builds on
 * the ones before it.
 */
import { PushNotifications } from '@capacitor/push-notifications'
import { expect, test, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { useStore } from '.'
import { receivePush } from './push'
import { SetUserInfo } from './social'

type Heard = (event: unknown) => unknown
/**
 * `checkPermissions` hands out this very object, so a change to `receive` is seen at the next
 * check.
 */
const phone = vi.hoisted(() => ({ receive: 'prompt', listeners: {} as Record<string, Heard> }))
vi.mock('@capacitor/push-notifications', () => ({
  PushNotifications: {
    addListener: async (name: string, heard: Heard) => void (phone.listeners[name] = heard),
    checkPermissions: async () => phone,
    requestPermissions: vi.fn(async () => ({ receive: (phone.receive = 'denied') })),
    register: vi.fn(),
  },
}))

test('messages are opened from the start; whether more may come is asked once, of who is signed in', async () => {
  const app = await openPage('pages/home/home')
  await receivePush()
  await phone.listeners.pushNotificationActionPerformed!({
    notification: { data: { pageUrl: 'pages/user/login_page' } },
  })
  expect(app.route()).toBe('pages/user/login_page')
  expect(PushNotifications.requestPermissions).not.toHaveBeenCalled()

  SetUserInfo(app.backend.signIn(1001))
  await app.wait(0)
  expect(PushNotifications.requestPermissions).toHaveBeenCalledOnce()
  expect(PushNotifications.register).not.toHaveBeenCalled()

  // The wait lets the watcher see nobody signed in; logging out and in within one tick would leave
  // `signedIn` unchanged and run nothing.
  useStore().logOut()
  await app.wait(0)
  phone.receive = 'granted' // in the phone's settings
  SetUserInfo(app.backend.signIn(1001))
  await app.wait(0)
  // Still the one call from before: 'granted' goes straight to `register`.
  expect(PushNotifications.requestPermissions).toHaveBeenCalledOnce()
  expect(PushNotifications.register).toHaveBeenCalledOnce()
})
