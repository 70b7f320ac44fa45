import { ADMINISTRATOR, jobs } from '#backend/fleet/organisation/jobs'
import { staff } from '#backend/fleet/organisation/staff'
import { createWorld } from '#backend/world'
import { openPage, type TestApp } from './openPage'

type Options = Parameters<typeof openPage>[1]

/** Opens a page as somebody who works for a fleet and may do what their job allows; without one, everything. */
export function openAsStaff(
  address: string,
  { job = ADMINISTRATOR, storage, prepare, ...options }: Options & { job?: number } = {},
): Promise<TestApp> {
  const world = createWorld()
  const me = { ...world.find(staff, 1)!, jobId: job }
  return openPage(address, {
    user: 1002,
    storage: { qm_user_info: me, qm_auth_button: world.find(jobs, job)!.rights, ...storage },
    prepare(backend) {
      backend.find(staff, me.id)!.jobId = job
      prepare?.(backend)
    },
    ...options,
  })
}
