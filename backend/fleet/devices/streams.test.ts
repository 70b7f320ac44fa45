/*
 * Plays streams from a fresh backend under a fake clock and checks their pace, their length and
 * when they stop. Time moves only while watch advances it, so long videos finish quickly and took
 * measures fake time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBackend, type Backend } from '../../index.ts'
import { open, streams } from './streams.ts'

let backend: Backend
beforeEach(() => {
  vi.useFakeTimers()
  backend = createBackend({ print: () => {} })
})
afterEach(() => void vi.useRealTimers())

/** Reads a video to its end and answers the time stamps of its pictures, and how long that took, in ms. */
async function watch(url: string) {
  const began = Date.now()
  const { body } = await backend.fetch(new Request(`http://localhost${url}`))
  const pieces: Uint8Array[] = []
  let isOver = false
  const reading = (async () => {
    for await (const piece of body as unknown as AsyncIterable<Uint8Array>) pieces.push(piece)
    isOver = true
  })()
  // The stream waits on timers, so the clock has to move while the reader is still pending;
  // awaiting the reader first would hang.
  while (!isOver) await vi.advanceTimersByTimeAsync(200)
  await reading
  // The first piece is dropped, and type 9 marks video in FLV. The stamp is 24 bits, high byte
  // first: 0, 78, 32 gives 78 * 256 + 32 = 20_000 ms.
  const pictures = pieces.slice(1).filter(([type]) => type === 9)
  return {
    stamps: pictures.map(([, , , , high, middle, low]) => (high! << 16) | (middle! << 8) | low!),
    took: Date.now() - began,
  }
}
const camera = { imei: '064', channel: 1 }

test('a recording goes on from clip to clip without a gap, at the pace of a camera, as long as it is', async () => {
  const { url } = open(backend, { ...camera, clip: { from: 0, until: 20_000 } })
  const { stamps, took } = await watch(url)
  const steps = stamps.slice(2).map((stamp, index) => stamp - stamps[index + 1]!)
  expect([Math.min(...steps), Math.max(...steps)]).toEqual([66, 67])
  expect(stamps.at(-1)).toBeGreaterThan(19_900)
  expect(took).toBeGreaterThan(18_000)
  expect(took).toBeLessThan(20_500)
})

test('a device that hears nothing for a minute stops', async () => {
  // The clip lasts half an hour and heard is never renewed, so only the silence can end it this
  // early.
  const { url } = open(backend, { ...camera, clip: { from: 0, until: 1_800_000 }, heard: Date.now() })
  expect((await watch(url)).took).toBeLessThan(62_000)
  expect(backend.rows(streams)).toEqual([])
})
