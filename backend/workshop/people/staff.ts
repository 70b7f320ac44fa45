import type { Colleague } from '../../../src/maintenance/api/staff.ts'
import { must, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import { desk, type Shop } from '../desk.ts'
import { workshopAccounts } from './accounts.ts'

const idsIn = (ids: unknown): string[] => String(ids ?? '').match(/\d+/g) ?? []

/** Colleagues as records keep them: their ids, joined with ",". */
export const colleagues = ({ rows, sees }: Shop, ids: unknown): string => {
  const asked = idsIn(ids)
  const found = rows(workshopAccounts).filter(row => sees(row) && asked.includes(String(row.id)))
  must(found.length === new Set(asked).size, '该员工不在本店')
  return asked.join(',')
}
export const namesOf = ({ find }: World, ids: unknown): string =>
  idsIn(ids)
    .map(id => find(workshopAccounts, id)?.fullName ?? '')
    .join(',')

export default desk(({ get }) => {
  get('/api/User/GetUserByName', ({ rows, sees, query }) => {
    const found = rows(workshopAccounts).filter(row => sees(row) && row.fullName.includes(query.UserName!.trim()))
    return status.ok(found.map(({ id, fullName, jobName }): Colleague => ({ id, fullName, jobName })))
  })
})
