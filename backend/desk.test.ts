/*
 * Installs a probe desk for each of two backends on a single server and asks them with freshly
 * made tokens, so the door, the rights and the row check are tried without the real calls.
 * Requests go straight to the server's `fetch`, and both tests share one world.
 */
import { Hono } from 'hono'
import { expect, test } from 'vitest'
import { desk as leaseDesk } from './lease/desk.ts'
import { status } from './replies.ts'
import type { Server } from './routes.ts'
import { newToken, type AccountKind } from './sessions.ts'
import { desk as workshopDesk } from './workshop/desk.ts'
import { createWorld } from './world.ts'

const server: Server = new Hono()
leaseDesk(({ get }) => get('/api/Who/Am', ({ me }) => status.ok(me.fullName)))(server)
workshopDesk(({ get, post }) => {
  get('/api/Who/Am', ({ me }) => status.ok(me.fullName))
  // Companies 1 and 2 are asked in that order, so `[true, false]` means that only rows of company
  // 1 are theirs.
  post('/api/WorkOrder/CancelOrderInfo', ({ sees }) => status.ok([1, 2].map(companyId => sees({ companyId }))))
})(server)

const world = createWorld({ print: () => {} })
async function ask(path: string, kind: AccountKind, id: number, method = 'GET') {
  const headers = { Authorization: `Bearer ${newToken(kind, id)}` }
  const reply = await server.fetch(new Request(`http://localhost${path}`, { method, headers }), world)
  const { status: outcome, data } = (await reply.json()) as { status: number; data: unknown }
  // The outcome is read from the JSON body, not from the HTTP status, so a refusal comes back as a
  // bare number such as 401.
  return outcome === 200 ? data : outcome
}

test.each<[string, AccountKind, unknown]>([
  ['workshop', 'workshop', '周国强'],
  ['workshop', 'lease', 401],
  ['lease', 'workshop', 401],
  ['lease', 'member', 401],
  ['lease', 'lease', '丁志远'],
])('the %s hears a token of kind %s as %s', async (backend, kind, who) => {
  expect(await ask(`/${backend}/api/Who/Am`, kind, 1)).toBe(who)
})

test('a colleague does what their job allows, to what is their shop’s', async () => {
  const cancel = (id: number) => ask('/workshop/api/WorkOrder/CancelOrderInfo', 'workshop', id, 'POST')
  expect(await cancel(1)).toEqual([true, false])
  expect(await cancel(3)).toBe(403)
  expect(await cancel(99)).toBe(403)
})
