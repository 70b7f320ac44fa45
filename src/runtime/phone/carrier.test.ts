/*
 * Puts `carrierBy` with a fake `request` under `send` and checks what a caller gets back. All
 * tests share one carrier, so each calls `phone` before it sends, and `afterEach` puts the earlier
 * carrier back.
 */
import type { HttpOptions } from '@capacitor/core'
import { afterEach, expect, test, vi } from 'vitest'
import { send, setCarrier, type Carrier } from '../transport'
import { carrierBy } from './carrier'

let before: Carrier | undefined
const phone = (answer: (asked: HttpOptions) => unknown) => {
  const request = vi.fn(async (asked: HttpOptions) => answer(asked) as never)
  before = setCarrier(carrierBy({ request }))
  return request
}
afterEach(() => {
  if (before) setCarrier(before)
  vi.unstubAllGlobals()
})
const url = 'https://api.example.com/api/Order/Add'

test('a call that is given up or gets no answer ends, whatever the phone still does', async () => {
  // The phone never answers: the first call can end only by its 20 ms, the second only by `abort`.
  phone(() => new Promise(() => {}))
  await expect(send({ url, timeout: 20 })).rejects.toMatchObject({ kind: 'timeout' })
  const stop = new AbortController()
  const call = send({ url, signal: stop.signal })
  stop.abort()
  await expect(call).rejects.toMatchObject({ kind: 'aborted' })
})

// Parsed JSON is written out as text and read again. A 204 must reach `Response` as null, which
// refuses even an empty text there.
test.each([
  [
    { status: 200, data: { res: true }, headers: {} },
    { status: 200, body: { res: true } },
  ],
  [
    { status: 500, data: 'no', headers: {} },
    { status: 500, body: 'no' },
  ],
  [
    { status: 204, data: '', headers: {} },
    { status: 204, body: '' },
  ],
])('%o is answered as a browser would', async (answer, expected) => {
  phone(() => answer)
  expect(await send({ url, method: 'POST', body: { id: 1 } })).toEqual(expected)
})

test('a file comes as its bytes', async () => {
  // Byte 255 never occurs in UTF-8, so bytes taken for text on the way would show; 112 is the `p`.
  phone(() => ({ status: 200, data: btoa('\xff\x00picture'), headers: { 'Content-Type': 'image/png' } }))
  const { body } = await send({ url, binary: true })
  expect((body as Blob).type).toBe('image/png')
  expect([...new Uint8Array(await (body as Blob).arrayBuffer())].slice(0, 3)).toEqual([255, 0, 112])
})

test("the app's own files, which no server has, come from the web view", async () => {
  const request = phone(() => ({ status: 404, data: '', headers: {} }))
  vi.stubGlobal('fetch', async () => new Response('own'))
  expect(await send({ url: 'https://localhost/assets/mark.svg' })).toEqual({ status: 200, body: 'own' })
  expect(request).not.toHaveBeenCalled()
})
