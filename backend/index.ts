/**
 * The backends that the app talks to while it is developed and tested: content at "/api/…", fleet at "/fleet/api/…",
 * workshop at "/workshop/api/…", lease store at "/lease/api/…", a map service at "/map/…", and their pictures.
 * Nothing of this ships in the app.
 *
 * To add calls, put a file into the folder of their backend, or into a room of it ("fleet/vehicles/"). It is found by
 * itself. Folders named `data` hold plain tables; nothing is looked for there.
 *
 *   export interface Gift { giftId: number; giftName: string; points: number }
 *   export const gifts = collection<Gift>('giftId', () => […])             // every world fills its own rows
 *
 *   export default content(({ get, signedIn }) => {
 *     get('/api/Gift/GetList', ({ query, rows, page }) =>
 *       ok(page(rows(gifts).filter(gift => gift.giftName.includes(query.keyword)))))
 *     signedIn.post<{ giftName: string }>('/api/Gift/Add', ({ body, user, add }) =>
 *       ok(add(gifts, giftId => ({ giftId, giftName: body.giftName, points: 0 }))))
 *   })
 *
 * `replies.ts` has the reply forms, `world.ts` what can be done with rows, `catalogue/` the people, cars, dealers and
 * news that everything refers to, `pictures/` whatever stands behind a picture's path.
 */
import { Hono } from 'hono'
import { users, type User } from './catalogue/users.ts'
import type { Install, Server } from './routes.ts'
import { signIn } from './content/account.ts'
import { createWorld, type World, type WorldOptions } from './world.ts'

/** the accounts to sign in with for a first look */
export { demoAccounts } from './catalogue/users.ts'

export interface Backend extends World {
  fetch(request: Request): Promise<Response>
  /** signs a member in and answers what the app keeps about them, `access_token` included */
  signIn(userId: number): User & { access_token: string }
}

const modules = import.meta.glob<{ default?: Install }>(['./*/**/*.ts', '!./**/*.test.ts', '!./**/data/**'], {
  eager: true,
})
const server: Server = new Hono()
for (const module of Object.values(modules)) module.default?.(server)

server.notFound(context => {
  context.env.trouble(`The local backend has no ${context.req.method} ${context.req.path}`)
  return context.text('Not found', 404)
})
server.onError((error, context) => {
  context.env.trouble(`${context.req.method} ${context.req.path} failed: ${error.stack}`)
  return context.text('Internal error', 500)
})

/** All that is answered: "POST /fleet/api/AppCarinfo/Add". */
export const answered = (): string[] => server.routes.map(({ method, path }) => `${method} ${path}`)

export function createBackend(options: WorldOptions = {}): Backend {
  const world = createWorld({ holdBack: process.env.HOLD_BACK === '1', ...options })
  return {
    ...world,
    fetch: async request => server.fetch(request, world),
    signIn: userId => signIn(world, world.find(users, userId)!),
  }
}
