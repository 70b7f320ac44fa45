import { users, type User } from '../backend/catalogue/users.ts'
import type { Right } from '../backend/desk.ts'
import { customers } from '../backend/fleet/contracts/customers.ts'
import { staff } from '../backend/fleet/organisation/staff.ts'
import type { Backend } from '../backend/index.ts'
import { merchants } from '../backend/lease/merchants.ts'
import { workshopAccounts } from '../backend/workshop/people/accounts.ts'
import type { EmployerName } from '../src/employers.ts'

/**
 * Who is at work on a phone: an employer's name for the one who may do most there, with a colleague's job or name behind
 * it for anybody else: 'workshop 施工员'. A job or name alone ("财务") is one of the fleet's.
 */
export type Role = EmployerName | '车管' | '财务' | '销售' | (string & {})

// oxlint-disable-next-line typescript/no-explicit-any -- whatever the backends answer is stored as it comes
type Ask = (path: string, body?: object, token?: string) => Promise<any>

/** what the phone has stored once a member is at work */
interface Stored {
  [key: string]: unknown
  qm_auth_button?: Right[]
}

interface House {
  /** the member who is bound to it from the start */
  member: number
  /** what binds a member to the colleague with this job or name */
  binding: (backend: Backend, wanted: string) => Partial<User> | undefined
  session: (ask: Ask, member: User) => Promise<Stored>
}

const named = <Row extends { fullName: string; jobName?: string }>(rows: Row[], wanted: string) =>
  rows.find(({ jobName, fullName }) => [jobName, fullName].includes(wanted))

const fleet: House = {
  member: 1002,
  binding({ rows }, wanted) {
    const colleague = named(rows(staff), wanted)
    return colleague && { bindQmId: colleague.id, accountBinding: colleague.userName }
  },
  async session(ask, { bindQmId: id, accountBinding }) {
    const qm_user_info = await ask('/fleet/api/AppAuth/AccessToken', { id, accountBinding })
    return { qm_user_info, qm_auth_button: await ask('/fleet/api/AppJobrelation/GetButton') }
  },
}

const houses: Record<EmployerName, House> = {
  fleet,
  freight: {
    ...fleet,
    async session(ask, member) {
      const session = await fleet.session(ask, member)
      const { id, companyId } = session.qm_user_info as { id: number; companyId: number }
      return { ...session, hy_user_info: { id, type: 2, companyId } }
    },
  },
  driver: {
    member: 1003,
    binding({ rows }, wanted) {
      const driver = named(rows(customers), wanted)
      return driver && { bindQmDriverId: driver.id }
    },
    async session(ask, { bindQmDriverId: driverId }) {
      const driver = await ask('/fleet/api/AppAuth/AccessDiriverToken', { driverId })
      return { qm_sj_user_info: driver, hy_user_info: { id: driver.id, type: 1 } }
    },
  },
  workshop: {
    member: 1004,
    binding({ rows }, wanted) {
      const colleague = named(rows(workshopAccounts), wanted)
      return colleague && { bindWXId: colleague.id, wxAccountBinding: colleague.account }
    },
    async session(ask, { bindWXId: id, wxAccountBinding: accountBinding }) {
      const wx_user_info = await ask('/workshop/api/Auth/AccessToken2', { id, accountBinding })
      const wx_auth_button = await ask('/workshop/api/AppJobrelation/GetButton', undefined, wx_user_info.token)
      return { wx_user_info, wx_auth_button }
    },
  },
  merchant: {
    member: 1007,
    binding({ rows }, wanted) {
      const merchant = named(rows(merchants), wanted)
      return merchant && { bindzlid: merchant.id }
    },
    session: async (ask, { bindzlid: id }) => ({
      zl_user_info: await ask('/lease/api/UserCenter/AccessToken', { id }),
    }),
  },
}
/** whom an employer's name alone stands for */
const HEADS: Partial<Record<EmployerName, string>> = {
  fleet: '管理员',
  freight: '管理员',
  workshop: '老板',
}

/** Signs a member in and lets them go to work: what their phone has stored by then, as the backends answer it. */
export async function atWork(backend: Backend, as: Role, userId?: number) {
  const [first = '', second] = as.split(' ')
  const name = Object.hasOwn(houses, first) ? (first as EmployerName) : 'fleet'
  const house = houses[name]
  const wanted = name === first ? (second ?? HEADS[name]) : first
  const member = backend.find(users, userId ?? house.member)!
  if (wanted) {
    const binding = house.binding(backend, wanted)
    if (!binding) throw new Error(`nobody of the ${name} is "${wanted}"`)
    Object.assign(member, binding)
  }
  const user_info = backend.signIn(member.id)
  const ask: Ask = async (path, body, token = user_info.access_token) => {
    const headers = { Authorization: `Bearer ${token}` }
    const init = body ? { method: 'POST', headers, body: JSON.stringify(body) } : { headers }
    const { status, message, data } = await (await backend.fetch(new Request(`http://localhost${path}`, init))).json()
    if (status !== 200) throw new Error(`${path}: ${message}`)
    return data
  }
  return { user_info, ...(await house.session(ask, member)) }
}
