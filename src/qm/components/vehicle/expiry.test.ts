import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { expiryOf } from './expiry'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 5, 10, 15, 30) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['2024-06-09', 'expired', '已到期1天'],
  ['2024-06-10T00:00:00', 'soon', '还剩0天'],
  ['2024-07-09', 'soon', '还剩29天'],
  ['2024-07-10', 'fine', '还剩30天'],
  ['', 'fine', '-'],
  [null, 'fine', '-'],
])('an end on %s is %s: %s', (end, state, text) => {
  expect(expiryOf(end)).toMatchObject({ state, text })
})
