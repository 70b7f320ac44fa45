/*
 * Runs an upload on a fake clock, through a carrier that never answers, to show that each progress
 * report restarts the time limit.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { send, setCarrier, type Carrier } from './transport'

let before: Carrier
beforeEach(() => vi.useFakeTimers())
afterEach(() => void setCarrier(before))

test('a long upload goes on as long as it moves, and ends once it stands still', async () => {
  before = setCarrier(
    (_, { onProgress, signal }) =>
      new Promise((_resolve, reject) => {
        // `send` only aborts the signal; without this rejection it would wait forever.
        signal?.addEventListener('abort', () => reject(new Error('aborted')))
        // Reports come after 50, 100 and 150 s, each within the default 60 s of silence.
        for (const share of [0.25, 0.5, 0.75]) setTimeout(() => onProgress?.(share), share * 200_000)
      }),
  )
  const shares: number[] = []
  let end = ''
  const upload = send({ url: '/video', method: 'POST', body: new FormData(), onProgress: share => shares.push(share) })
  upload.catch(error => (end = error.kind))
  await vi.advanceTimersByTimeAsync(209_000)
  expect([shares, end]).toEqual([[0.25, 0.5, 0.75], ''])
  // The last report moved the limit to 150 + 60 = 210 s: 209 s is still in time, 211 s is too
  // late.
  await vi.advanceTimersByTimeAsync(2_000)
  expect(end).toBe('timeout')
})
