import { status } from '../../replies.ts'
import { fleet, type Call } from '../../routes.ts'
import type { User } from '../../catalogue/users.ts'
import { customers, type CustomerRow } from '../contracts/customers.ts'

type Reply = ReturnType<typeof status.ok | typeof status.refuse>
type Verb = <Body = unknown>(
  path: string,
  handler: (call: Call<Body> & { user: User; me: CustomerRow }) => Reply | Promise<Reply>,
) => void

/** Calls of drivers. The token says who asks: `me`, whom their member has bound. */
export const wheel = (define: (verbs: { get: Verb; post: Verb }) => void) =>
  fleet(({ signedIn }) => {
    const on =
      (verb: 'get' | 'post'): Verb =>
      (path, handler) =>
        signedIn[verb](path, call => {
          const me = call.find(customers, call.user.bindQmDriverId)
          if (!me) return status.refuse('司机账号绑定已失效，请重新绑定', 403)
          return handler({ ...call, me } as never)
        })
    define({ get: on('get'), post: on('post') })
  })
