import type { Colleague } from '../../../src/maintenance/api/staff.ts'
import { must, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import { desk } from '../desk.ts'
import { workshopAccounts } from './accounts.ts'

const idsIn = (ids: unknown): string[] => String(ids ?? '').match(/\d+/g) ?? []

/** Colleagues of a shop as records keep them: their ids, joined with ",". They come joined in several ways. */
export function colleagues({ find }: World, companyId: number, ids: unknown): string {
  const asked = idsIn(ids)
  must(
    asked.every(id => find(workshopAccounts, id)?.companyId === companyId),
    '该员工不在本店',
  )
  return asked.join(',')
}
/** One of them, or whatever else is said of a missing one. */
export function colleague({ find }: World, companyId: number, id: unknown, missing: string): number {
  must(id, missing)
  const found = find(workshopAccounts, id)
  must(found?.companyId === companyId, '该员工不在本店')
  return found.id
}
export const namesOf = ({ find }: World, ids: unknown): string =>
  idsIn(ids)
    .flatMap(id => find(workshopAccounts, id)?.fullName ?? [])
    .join(',')

export default desk(({ get }) => {
  get('/api/User/GetUserByName', ({ rows, sees, query }) => {
    const found = rows(workshopAccounts).filter(row => sees(row) && row.fullName.includes(query.UserName?.trim() ?? ''))
    return status.ok(found.map(({ id, fullName, jobName }): Colleague => ({ id, fullName, jobName })))
  })
})
