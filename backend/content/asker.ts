import type { User } from '../catalogue/users.ts'
import { refuse } from '../replies.ts'
import type { Call, Verbs } from '../routes.ts'

/* Calls name the member who sends them, each in its own spelling, or leave them out. The token knows who it is. */
const OWN_ID = /^(u|(create|wx|outer)?user)id$/i
const idsIn = (told: object): unknown[] =>
  Object.entries(told)
    .filter(([name, value]) => OWN_ID.test(name) && value !== null)
    .map(([, value]) => value)

/** For calls of a signed-in member: one that names somebody else is refused, and with `named` one that names nobody. */
export function byThemselves(
  { get, post }: Verbs<{ user: User }, object>,
  { named = false } = {},
): Verbs<{ user: User }, object> {
  type On = typeof get
  const checked = (on: On): On =>
    function (path, handler) {
      on(path, call => {
        const ids = idsIn({ ...Object.fromEntries(new URL(call.request.url).searchParams), ...(call.body as object) })
        const isRight = (ids.length > 0 || !named) && ids.every(id => Number(id) === call.user.id)
        return isRight ? handler(call as never) : refuse('用户与登录的账号不符')
      })
    }
  return { get: checked(get), post: checked(post) }
}

/** For calls that anybody may send: what is theirs (a like, a favourite) is told only to a member who is named. */
export const asNamed = <Asked extends Call>(call: Asked): Asked => ({
  ...call,
  user:
    Number(call.query.userid || (call.body as { userId?: number }).userId) === call.user?.id ? call.user : undefined,
})
