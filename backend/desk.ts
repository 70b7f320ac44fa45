import { status } from './replies.ts'
import type { Call, Install, Routes, StatusReply, Verbs } from './routes.ts'
import type { World } from './world.ts'

/** What somebody at work may do. The backends write the names now in small letters, now in capitals. */
export interface Right {
  controllerName: string
  actionName: string
}
export const holds = (rights: Right[], controller: string, action: string): boolean =>
  rights.some(
    right =>
      right.controllerName.toLowerCase() === controller.toLowerCase() &&
      right.actionName.toLowerCase() === action.toLowerCase(),
  )

/** What a call at work knows besides what was sent. */
export interface Desk<Me, Row> {
  /** who acts */
  me: Me
  may: (controller: string, action: string) => boolean
  /** Rows that aren't theirs don't exist for them. */
  sees: (row: Row | undefined) => boolean
}

/** How an employer tells its people apart. */
interface House<Admitted, Me, Row> {
  /** whom a token admits: `signedIn` members, or the backend's own `accounts` */
  door: (routes: Routes<StatusReply>) => Verbs<Admitted, StatusReply>
  /** The token decides who acts, never what was sent. */
  who: (call: Call & Admitted) => Me | undefined
  /** what somebody hears who isn't one of them any more */
  gone: string
  rights?: (world: World, me: Me) => Right[]
  /** Calls outside this list are open to all of them. */
  needsRight?: (controller: string, action: string) => boolean
  owns: (me: Me, world: World) => (row: Row) => boolean
}

type Verb<Known> = <Body = unknown>(
  path: string,
  handler: (call: Call<Body> & Known) => StatusReply | Promise<StatusReply>,
  /** where the call's own name isn't what must be allowed; `open` to everybody at work there */
  needs?: [controller: string, action: string] | 'open',
) => void
type Desks<Known> = (define: (verbs: { get: Verb<Known>; post: Verb<Known> }) => void) => Install

/** Makes an employer's `desk`, on which its calls are installed: see `fleet/organisation/desk.ts`. */
export const deskOf =
  <Admitted, Me, Row>(
    backend: (define: (routes: Routes<StatusReply>) => void) => Install,
    { door, who, gone, rights = () => [], needsRight = () => false, owns }: House<Admitted, Me, Row>,
  ): Desks<Admitted & Desk<Me, Row>> =>
  define =>
    backend(routes => {
      const on =
        (verb: 'get' | 'post'): Verb<Admitted & Desk<Me, Row>> =>
        (path, handler, needs) => {
          const [, , controller = '', action = ''] = path.split('/')
          const right = needs ?? (needsRight(controller, action) ? [controller, action] : 'open')
          door(routes)[verb](path, call => {
            const me = who(call)
            if (!me) return status.refuse(gone, 403)
            const may = (...asked: [string, string]) => holds(rights(call, me), ...asked)
            if (right !== 'open' && !may(right[0]!, right[1]!)) return status.refuse('无权限访问', 403)
            const isTheirs = owns(me, call)
            return handler({ ...call, me, may, sees: (row?: Row) => !!row && isTheirs(row) } as never)
          })
        }
      define({ get: on('get'), post: on('post') })
    })
