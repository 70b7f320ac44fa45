import type { StaffMember } from '../../../src/qm/api/staff.ts'
import type { User } from '../../catalogue/users.ts'
import { status } from '../../replies.ts'
import { fleet, type Call, type Install } from '../../routes.ts'
import { tokenIn } from '../../sessions.ts'
import { collection, type World } from '../../world.ts'
import { holds, jobs, needsRight, type Right } from './jobs.ts'
import { staff } from './staff.ts'

/** Members who have entered a role that isn't bound to them. */
const roles = collection<{ token: string; staffId: number }>('token')

/** As whom a member's token acts from now on; without a role it is the account that they have bound. */
export function actAs(world: World, request: Request, staffId?: number): void {
  const token = tokenIn(request)
  world.remove(roles, role => role.token === token)
  if (staffId) world.rows(roles).push({ token, staffId })
}

export function staffOf(world: World, user: User, request: Request): StaffMember | undefined {
  const found = world.find(staff, world.find(roles, tokenIn(request))?.staffId ?? user.bindQmId)
  return found?.status === 3 ? undefined : found
}

export const rightsOf = (world: World, { jobId }: StaffMember): Right[] => world.find(jobs, jobId)?.rights ?? []

/** What a call of fleet staff knows besides what was sent. */
export interface Desk {
  user: User
  /** who acts */
  me: StaffMember
  may: (controller: string, action: string) => boolean
  /** Rows of companies that aren't theirs don't exist for them. */
  sees: (row: { companyId: number } | undefined) => boolean
}

/** What is enough to read the rows that someone may see. */
export type Eye = World & Pick<Desk, 'sees'>

type Reply = ReturnType<typeof status.ok | typeof status.refuse>
type Verb = <Body = unknown>(
  path: string,
  handler: (call: Call<Body> & Desk) => Reply | Promise<Reply>,
  /** where the call's own name isn't what must be allowed; `open` to all staff */
  needs?: [controller: string, action: string] | 'open',
) => void

/**
 * Calls of fleet staff. The token decides who acts, and whether their job allows what the call's path names:
 *
 *   export default desk(({ post }) => {
 *     post<{ id: number }>('/api/AppCarBrand/Delete', ({ body, me, remove }) => …)   // needs [AppCarBrand, Delete]
 *   })
 */
export function desk(define: (verbs: { get: Verb; post: Verb }) => void): Install {
  return fleet(({ signedIn }) => {
    const on =
      (verb: 'get' | 'post'): Verb =>
      (path, handler, needs) => {
        const [, , controller = '', action = ''] = path.split('/')
        const right = needs ?? (needsRight(controller, action) ? [controller, action] : 'open')
        signedIn[verb](path, call => {
          const me = staffOf(call, call.user, call.request)
          if (!me) return status.refuse('企业账号绑定已失效，请重新绑定', 403)
          const may = (...asked: [string, string]) => holds(rightsOf(call, me), ...asked)
          if (right !== 'open' && !may(right[0]!, right[1]!)) return status.refuse('无权限访问', 403)
          const theirs = me.dataAuthority.split(',').map(Number)
          const sees = (row?: { companyId: number }) => !!row && theirs.includes(row.companyId)
          return handler({ ...call, me, may, sees } as never)
        })
      }
    define({ get: on('get'), post: on('post') })
  })
}
