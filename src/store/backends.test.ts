/*
 * Sends canned answers through the real `send` and each backend's own `judge`, and checks what the
 * caller ends up with: success, an ended session, or the words shown to the user.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { calls, get, textOf, type Backend } from '@/runtime'
import { setCarrier, type Carrier } from '@/runtime/transport'
import { content, fleet } from './backends'

let before: Carrier
// Both backends read their token from the store for the headers, so a Pinia must be active.
beforeEach(() => setActivePinia(createPinia()))
afterEach(() => void setCarrier(before))

const HTML = '<html>502 Bad Gateway</html>'
// `fleet` goes by the `status` in the body alone, so 200 there passes even under HTTP 500;
// `content` looks for `statuscode` 401 first, then refuses whatever isn't HTTP 200.
test.each<[string, Backend, number, unknown, string]>([
  ['a message that comes with status 400', fleet, 400, { status: 500, message: '车牌号已存在' }, '车牌号已存在'],
  ['a success under a wrong HTTP status', fleet, 500, { status: 200 }, 'ok'],
  ['a session that is over', fleet, 500, { status: 401 }, 'expired'],
  ['a gateway’s own page', fleet, 502, HTML, '请求出错'],
  ['a record in place of a message', fleet, 400, { status: 400, message: { code: 1 } }, '请求出错'],
  ['a refusal of the content backend', content, 400, { res: false, msg: '评论内容违规' }, '评论内容违规'],
  ['its session that is over', content, 401, { statuscode: 401 }, 'expired'],
  ['a failure that says nothing', content, 500, {}, '请求出错'],
])('%s', async (_what, backend, status, body, outcome) => {
  // Stands in for the real handler, which would show a toast and end the session two seconds
  // later.
  const expired = vi.fn()
  before = setCarrier(async () => new Response(typeof body === 'string' ? body : JSON.stringify(body), { status }))
  const { ask } = calls({ ...backend, expired }, { ask: get('/api/x') })
  const told = await ask().then(() => 'ok', textOf)
  expect(expired.mock.calls.length ? 'expired' : told).toBe(outcome)
})
