/*
 * Plays a user who goes to WeChat and comes back, with a plugin that by default never answers and
 * a clock moved by hand. Each `turn` stands for one change between the apps, the first away and
 * the next back. The order of the tests matters: registration lasts for the whole module and the
 * mocks keep their calls, so the first test must find `initialize` unused, and the next reads the
 * first call of `share`.
 */
import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { settings } from '@/settings'
import type { WeChat, WeChatPayment } from '../device/types'
import { setCarrier } from '../transport'
import { findWeChat } from './wechat'

const unanswered = vi.hoisted(() => () => new Promise(() => {}))
vi.mock('@capacitor/app-launcher', () => ({ AppLauncher: { canOpenUrl: async () => ({ value: true }) } }))
vi.mock('@capgo/capacitor-wechat', () => ({
  CapacitorWechat: {
    initialize: vi.fn(async () => {}),
    auth: vi.fn(unanswered),
    share: vi.fn(unanswered),
    sendPaymentRequest: unanswered,
    openMiniProgram: unanswered,
  },
}))

let wechat: WeChat
const carrier = setCarrier(async () => new Response(null, { status: 404 })) // no picture is there
beforeEach(async () => {
  Object.assign(settings, { wechatAppId: 'wx1' })
  vi.useFakeTimers()
  wechat = (await findWeChat())!
})
afterAll(() => {
  setCarrier(carrier)
  Object.assign(settings, { wechatAppId: '' })
  vi.useRealTimers()
})
const turn = () => document.dispatchEvent(new Event('visibilitychange'))

test('WeChat hears of this phone when it is first used', async () => {
  expect(CapacitorWechat.initialize).not.toHaveBeenCalled()
  const opened = wechat.openMiniProgram('gh_1', '')
  // Lets the registration finish first: the listener for the turn is added only after it, and an
  // earlier event would be missed.
  await vi.advanceTimersByTimeAsync(0)
  turn()
  await opened
  expect(CapacitorWechat.initialize).toHaveBeenCalledOnce()
})

test('a long post can be shared', async () => {
  void wechat.share({ kind: 'link', scene: 'session', title: '满载🚚'.repeat(300), summary: '坡'.repeat(900) })
  await vi.advanceTimersByTimeAsync(0)
  // 512 / 4 leaves 128 characters: 42 times the three signs and two more, 42 × 10 + 6 = 426 bytes.
  // Cutting by characters keeps the emoji whole.
  const [{ title, description }] = vi.mocked(CapacitorWechat.share).mock.calls[0]!
  expect(Buffer.byteLength(title!)).toBeLessThanOrEqual(512)
  expect(Buffer.byteLength(description!)).toBeLessThanOrEqual(1024)
  expect(title).toMatch(/^(满载🚚)+满?载?$/u)
})

const uses: [string, () => Promise<unknown>, unknown][] = [
  ['signing in', () => wechat.signIn(), undefined],
  ['sharing', () => wechat.share({ kind: 'link', scene: 'session', href: 'https://m.example.com' }), true],
  ['paying', () => wechat.pay({} as WeChatPayment), 'unknown'],
]

test.each(uses)('who comes back from %s without an answer can go on', async (_, use, outcome) => {
  const ended = vi.fn()
  void use().then(ended)
  await vi.advanceTimersByTimeAsync(0)
  turn()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ended).not.toHaveBeenCalled() // still there
  turn()
  await vi.advanceTimersByTimeAsync(5000)
  expect(ended).toHaveBeenCalledWith(outcome)
})

test('at its first use WeChat comes back for a moment and leaves again; its answer still counts', async () => {
  const answer = new Promise<{ code: string }>(resolve => setTimeout(resolve, 64_000, { code: 'c1' }))
  vi.mocked(CapacitorWechat.auth).mockReturnValueOnce(answer)
  const ended = vi.fn()
  void wechat.signIn().then(ended)
  await vi.advanceTimersByTimeAsync(0)
  // Away, back for 2 of the 3 seconds of waiting, away again, back: 64 seconds in all, just when
  // the code arrives, 1 second into the new waiting.
  for (const stay of [1000, 2000, 60_000, 1000]) {
    turn()
    await vi.advanceTimersByTimeAsync(stay)
  }
  expect(ended).toHaveBeenCalledExactlyOnceWith('c1')
})

test.each(uses)('who lets the phone not open WeChat for %s can go on', async (_, use, outcome) => {
  const ended = vi.fn()
  void use().then(ended)
  // After 10 seconds without a turn, a touch shows that the user is still here; earlier ones don't
  // count.
  await vi.advanceTimersByTimeAsync(12_000)
  expect(ended).not.toHaveBeenCalled()
  dispatchEvent(new Event('pointerdown'))
  await vi.advanceTimersByTimeAsync(0)
  expect(ended).toHaveBeenCalledWith(outcome)
})
