/*
 * Checks with a simulated clock which calls throttle and debounce let through, both with their
 * default delay of 500 ms.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { debounce, throttle } from './timing'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// The tap at 499 ms is dropped, not postponed; the one at 500 ms runs.
test('throttle runs the first tap at once and none late', () => {
  const taps: number[] = []
  const tap = throttle((n: number) => taps.push(n))
  tap(1)
  vi.advanceTimersByTime(499)
  tap(2)
  vi.advanceTimersByTime(1)
  tap(3)
  vi.advanceTimersByTime(5000)
  expect(taps).toEqual([1, 3])
})

test('debounce runs the last call of a burst, unless its page has closed', () => {
  const searches: string[] = []
  const page = effectScope()
  const search = page.run(() => debounce((text: string) => searches.push(text)))!
  search('a')
  // The second call starts the wait anew, so nothing has run 998 ms after the first.
  vi.advanceTimersByTime(499)
  search('ab')
  vi.advanceTimersByTime(499)
  expect(searches).toEqual([])
  vi.advanceTimersByTime(1)
  expect(searches).toEqual(['ab'])
  search('abc')
  // Stopping the effect scope stands for closing the page and cancels the waiting call.
  page.stop()
  vi.advanceTimersByTime(5000)
  expect(searches).toEqual(['ab'])
})
