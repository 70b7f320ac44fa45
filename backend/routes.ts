import { Hono, type Context } from 'hono'
import type { User } from './catalogue/users.ts'
import { Refusal, status } from './replies.ts'
import { sessionOf, tokenIn, type AccountKind, type Session } from './sessions.ts'
import type { World } from './world.ts'

/** What a call gets: the world, what was sent, and who sent it. */
export interface Call<Body = unknown> extends World {
  /** The address's parameters as texts, '' when missing. Letter case doesn't matter: one call is asked with `UserId`
   *  here and `userid` there. */
  query: Record<string, string>
  /** the JSON body, a form's fields as texts, or the FormData of an upload; {} when there is none */
  body: Body
  /** the member behind the token: who acts is never read from the query or the body */
  user?: User
  /** the page that was asked for; `size` counts when the request names none */
  page: <Row>(rows: Row[], size?: number) => Row[]
  request: Request
}

type Handler<Body, More, Reply> = (call: Call<Body> & More) => Reply | Response | Promise<Reply | Response>
type Verb<More, Reply> = <Body = unknown>(path: string, handler: Handler<Body, More, Reply>) => void
export interface Verbs<More, Reply> {
  get: Verb<More, Reply>
  post: Verb<More, Reply>
}
export interface Routes<Reply> extends Verbs<unknown, Reply> {
  /** calls of a signed-in member; others get the backend's "expired" reply */
  signedIn: Verbs<{ user: User }, Reply>
  /** calls of the backend's own accounts; those of another backend are strangers here */
  accounts: Verbs<{ accountId: number }, Reply>
}

export type Server = Hono<{ Bindings: World }>
export type Install = (server: Server) => void

export type StatusReply = ReturnType<typeof status.ok | typeof status.refuse>

const backend =
  <Reply extends object>(prefix: string, own: AccountKind, expired: Reply, refuse?: (text: string) => Reply) =>
  (define: (routes: Routes<Reply>) => void): Install =>
  server => {
    const answer = async <Answer>(work: () => Answer) => {
      try {
        return await work()
      } catch (error) {
        if (refuse && error instanceof Refusal) return refuse(error.message)
        throw error
      }
    }
    const verbs = <More>(admit: (call: Call & Session) => boolean): Verbs<More, Reply> => {
      const on =
        (method: string): Verb<More, Reply> =>
        (path, handler) => {
          const address = prefix + path
          if (server.routes.some(route => route.method === method && route.path === address))
            throw new Error(`Two files answer ${method} ${address}`)
          server.on(method, address, async context => {
            const call = await read(context)
            const known = { ...call, accountId: call.account?.id }
            const reply = admit(call) ? await answer(() => handler(known as never)) : expired
            return reply instanceof Response ? reply : context.json(reply)
          })
        }
      return { get: on('GET'), post: on('POST') }
    }
    define({
      ...verbs(() => true),
      signedIn: verbs(call => Boolean(call.user)),
      accounts: verbs(call => call.account?.of === own),
    })
  }

export const content = backend<object>('', 'member', { statuscode: 401, message: '登录失效', data: null })
const ofStatus = (prefix: string, own: AccountKind) =>
  backend<StatusReply>(prefix, own, status.refuse('登录失效', 401), status.refuse)
export const fleet = ofStatus('/fleet', 'member')
export const workshop = ofStatus('/workshop', 'workshop')
export const lease = ofStatus('/lease', 'lease')

async function read(context: Context<{ Bindings: World }>): Promise<Call & Session> {
  const request = context.req.raw
  const sent = new Map([...new URL(request.url).searchParams].map(([name, value]) => [name.toLowerCase(), value]))
  const query = new Proxy<Record<string, string>>({}, { get: (_, name) => sent.get(String(name).toLowerCase()) ?? '' })
  const body = await bodyOf(request)
  const asked = (...names: string[]) => names.map(name => Number((body as never)[name] ?? query[name])).find(n => n > 0)
  return {
    ...context.env,
    ...sessionOf(context.env, tokenIn(request)),
    query,
    body,
    request,
    page(rows, size = 10) {
      const length = asked('pageSize', 'size') ?? size
      const start = ((asked('pageIndex', 'page') ?? 1) - 1) * length
      return rows.slice(start, start + length)
    },
  }
}

async function bodyOf(request: Request): Promise<object> {
  if (request.method !== 'POST') return {}
  const type = request.headers.get('Content-Type')
  if (type?.startsWith('multipart/')) return request.formData()
  if (type?.includes('form-urlencoded')) return Object.fromEntries(new URLSearchParams(await request.text()))
  return JSON.parse((await request.text()) || '{}') ?? {}
}
