import type { PageOptions, Query } from '@/runtime'
import type { useStore, UserInfo } from '@/store'

declare module '@/runtime/page' {
  interface PageOptions {
    /** Whose page it is, where its package doesn't say so; `crew` are the drivers and the staff of freight alike. */
    for?: 'everybody' | 'members' | 'merchant' | 'driver' | 'crew'
    /** It leads members to a session at work, and needs none itself. */
    leadsIn?: boolean
  }
}

type Store = ReturnType<typeof useStore>
export interface Page {
  route: string
  query: Query
  options: PageOptions
}
type Visitor = Pick<Store, 'user_info' | 'hy_user_info'>

/** Somebody in whose name a member works with this app. */
export interface Employer {
  serves: (page: Page, visitor: Visitor) => boolean
  /** the member's session, a record without an id while there is none */
  session: (store: Store) => { id?: number }
  /** An account is bound: its session opens without a question. */
  isBound: (member: UserInfo) => boolean
  open: () => Promise<unknown>
  /** where members bind an account */
  binding: string
}

/** Whoever has none may be told to have account "0". */
const isStaff = ({ accountBinding }: UserInfo) => !!accountBinding && accountBinding !== '0'
const isDriver = (member: UserInfo) => Number(member.bindQmDriverId) > 0

/** Some pages of freight serve drivers and staff alike. Whoever hasn't been there yet comes as what they have bound. */
const drives = ({ hy_user_info: { type }, user_info }: Visitor) =>
  type ? type === 1 : isDriver(user_info) && !isStaff(user_info)

/** All of them, in the order in which they are asked. */
export const employers = {
  fleet: {
    serves: ({ route }) => route.startsWith('qm/'),
    session: store => store.qm_user_info,
    isBound: isStaff,
    open: async () => (await import('@/qm/api/session')).companySession(),
    binding: 'qm/pages/company/binding',
  },
  driver: {
    serves: ({ route, options }, visitor) =>
      route.startsWith('qmDriver/') || options.for === 'driver' || (options.for === 'crew' && drives(visitor)),
    session: store => store.qm_sj_user_info,
    isBound: isDriver,
    open: async () => (await import('@/qm/api/session')).driverSession(),
    binding: 'qmDriver/pages/bind/bind',
  },
  /** staff of a fleet who send its drivers out */
  freight: {
    serves: ({ route }) => route.startsWith('freight/'),
    session: store => (store.hy_user_info.type === 2 ? store.qm_user_info : {}),
    isBound: isStaff,
    open: async () => (await import('@/qm/api/session')).freightSession(),
    binding: 'qm/pages/company/binding',
  },
  workshop: {
    serves: ({ route }) => route.startsWith('maintenance/'),
    session: store => store.wx_user_info,
    isBound: member => Number(member.bindWXId) > 0,
    open: async () => (await import('@/maintenance/api/session')).workshopSession(),
    binding: 'maintenance/pages/Auth/binding',
  },
  /** whose vehicles the lease store rents out; its other pages are for every member */
  merchant: {
    serves: ({ options, query }) => options.for === 'merchant' && !query.isUser,
    session: store => store.zl_user_info,
    isBound: member => Number(member.bindzlid) > 0,
    open: async () => (await import('@/TavrinLease/api/session')).merchantSession(),
    binding: 'TavrinLease/pages/login/login',
  },
} satisfies Record<string, Employer>
export type EmployerName = keyof typeof employers

const names = Object.keys(employers) as EmployerName[]
/** Whose page this is. Most pages are for everybody. */
export const employerOf = (page: Page, visitor: Visitor): EmployerName | undefined =>
  names.find(name => (employers[name] as Employer).serves(page, visitor))
