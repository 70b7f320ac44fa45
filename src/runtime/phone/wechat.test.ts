import { expect, test, vi } from 'vitest'
import { settings } from '@/settings'
import { findWeChat } from './wechat'

vi.mock('@capgo/capacitor-wechat', () => ({
  CapacitorWechat: {
    initialize: async () => {},
    isInstalled: async () => ({ installed: true }),
    auth: () => new Promise(() => {}),
    openMiniProgram: () => new Promise(() => {}),
  },
}))

test('who comes back from WeChat without an answer can go on', async () => {
  Object.assign(settings, { wechatAppId: 'wx1' })
  vi.useFakeTimers()
  const wechat = (await findWeChat())!
  const signedIn = vi.fn()
  void wechat.signIn().then(signedIn)
  const opened = wechat.openMiniProgram('gh_1', '')
  const turn = () => document.dispatchEvent(new Event('visibilitychange'))
  turn()
  await opened
  await vi.advanceTimersByTimeAsync(60_000)
  expect(signedIn).not.toHaveBeenCalled() // still there
  turn()
  await vi.advanceTimersByTimeAsync(5000)
  expect(signedIn).toHaveBeenCalledWith(undefined)
  vi.useRealTimers()
})
