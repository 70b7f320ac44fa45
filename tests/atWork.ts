import { users } from '../backend/catalogue/users.ts'
import { staff } from '../backend/fleet/organisation/staff.ts'
import type { Backend } from '../backend/index.ts'

/**
 * Who is at work on a phone. `fleet` is the manager of the whole group, who may do everything; a job ("财务") or a name is
 * one of their colleagues, with the rights of the job; `freight` is the manager at the freight desk.
 */
export type Role = 'fleet' | '车管' | '财务' | '销售' | 'driver' | 'workshop' | 'freight' | (string & {})

const MEMBERS: Record<string, number> = { driver: 1003, workshop: 1004 }
const MANAGER = { member: 1002, job: '管理员' }

/** Signs a member in and lets them go to work: what their phone has stored by then, as the backends answer it. */
export async function atWork(backend: Backend, as: Role, userId = MEMBERS[as] ?? MANAGER.member) {
  const member = backend.find(users, userId)!
  if (!MEMBERS[as]) {
    const wanted = ['fleet', 'freight'].includes(as) ? MANAGER.job : as
    const colleague = backend.rows(staff).find(({ jobName, fullName }) => [jobName, fullName].includes(wanted))
    if (!colleague) throw new Error(`nobody in the fleet's staff is "${as}"`)
    Object.assign(member, { bindQmId: colleague.id, accountBinding: colleague.userName })
  }
  const user_info = backend.signIn(userId)
  const ask = async (path: string, body?: object, token = user_info.access_token) => {
    const headers = { Authorization: `Bearer ${token}` }
    const init = body ? { method: 'POST', headers, body: JSON.stringify(body) } : { headers }
    const { status, message, data } = await (await backend.fetch(new Request(`http://localhost${path}`, init))).json()
    if (status !== 200) throw new Error(`${path}: ${message}`)
    return data
  }

  if (as === 'workshop') {
    const sent = { id: member.bindWXId, accountBinding: member.wxAccountBinding }
    const wx_user_info = await ask('/workshop/api/Auth/AccessToken2', sent)
    const wx_auth_button = await ask('/workshop/api/AppJobrelation/GetButton', undefined, wx_user_info.token)
    return { user_info, wx_user_info, wx_auth_button }
  }
  if (as === 'driver') {
    const driver = await ask('/fleet/api/AppAuth/AccessDiriverToken', { driverId: member.bindQmDriverId })
    return { user_info, qm_sj_user_info: driver, hy_user_info: { id: driver.id, type: 1 } }
  }
  const me = await ask('/fleet/api/AppAuth/AccessToken', { id: member.bindQmId, accountBinding: member.accountBinding })
  const session = { user_info, qm_user_info: me, qm_auth_button: await ask('/fleet/api/AppJobrelation/GetButton') }
  return as === 'freight' ? { ...session, hy_user_info: { id: me.id, type: 2, companyId: me.companyId } } : session
}
