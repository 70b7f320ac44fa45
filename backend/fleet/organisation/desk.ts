import type { StaffMember } from '../../../src/qm/api/staff.ts'
import type { User } from '../../catalogue/users.ts'
import { deskOf, type Desk as AnyDesk, type Right } from '../../desk.ts'
import { fleet, type Call } from '../../routes.ts'
import { tokenIn } from '../../sessions.ts'
import { collection, type World } from '../../world.ts'
import { jobs, needsRight } from './jobs.ts'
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

/** Calls of fleet staff. What their job doesn't allow is refused, by the name in the call's path:
 *
 *   export default desk(({ post }) => {
 *     post<{ id: number }>('/api/AppCarBrand/Delete', ({ body, me, remove }) => …)   // needs [AppCarBrand, Delete]
 *   })
 */
export const desk = deskOf(fleet, {
  door: routes => routes.signedIn,
  who: call => staffOf(call, call.user, call.request),
  gone: '企业账号绑定已失效，请重新绑定',
  rights: rightsOf,
  needsRight,
  owns: me => {
    const theirs = me.dataAuthority.split(',').map(Number)
    return (row: { companyId: number }) => theirs.includes(row.companyId)
  },
})

export type Desk = AnyDesk<StaffMember, { companyId: number }> & { user: User }
export type StaffCall<Body = Record<string, unknown>> = Call<Body> & Desk

/** What is enough to read the rows that someone may see. */
export type Eye = World & Pick<Desk, 'sees'>
