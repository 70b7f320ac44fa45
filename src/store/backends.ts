import { Refused, reLaunch, reopen, switchTab, toast, type Backend } from '@/runtime'
import { settings } from '@/settings'
import { useStore } from '.'
import { leaveOff, openUpdate } from './leftOff'
import { appVersion } from './version'

const bearer = (token: string | undefined): Record<string, string> =>
  token ? { Authorization: `Bearer ${token}` } : {}
const system = () => (/iPhone|iPad/.test(navigator.userAgent) ? 'ios' : 'android')

/** Several calls may be refused at once, and the user may have signed out or in again meanwhile: a session ends once, and
 *  only while the refused token is still its own. */
function expiry(text: string, token: () => string | undefined, end: () => void): Backend['expired'] {
  let ending: string | undefined
  return ({ Authorization }) => {
    const isCurrent = () => bearer(token()).Authorization === Authorization
    if (!isCurrent() || ending === (Authorization ?? '')) return
    ending = Authorization ?? ''
    toast(text, 2000)
    setTimeout(() => {
      ending = undefined
      if (isCurrent()) end()
    }, 2000)
  }
}

/** What was open was the last user's, the tabs included: it waits for them. Only an update stays in front. */
async function endContentSession(tab: string) {
  const update = leaveOff()
  useStore().logOut()
  await reLaunch(tab)
  await reopen(update)
}

const contentToken = () => useStore().user_info.access_token

/** News, cars, community, charging: the public half. */
export const content: Backend = {
  base: () => settings.apiUrl,
  headers: () => ({
    ...bearer(contentToken()),
    'XX-Mobile': system() === 'ios' ? '1' : '2',
    'App-osName': system(),
    'XX-Version': appVersion.code,
  }),
  judge(body, status) {
    if (typeof body !== 'object' || !body) return 'refused'
    const { statuscode, res, code, state } = body as Record<string, unknown>
    if (Number(statuscode) === 401) return 'expired'
    if (status !== 200) return 'refused'
    if (res !== undefined) return res === true || res === 1 ? 'ok' : 'refused'
    if (code !== undefined) return Number(code) === 0 ? 'ok' : 'refused'
    if (statuscode !== undefined) return Number(statuscode) === 200 ? 'ok' : 'refused'
    if (state !== undefined) return state === 'OK' || state === 1 ? 'ok' : 'refused'
    return 'ok'
  },
  expired: expiry('登录失效,请重新登录', contentToken, () => void endContentSession('pages/user/go_login_page')),
}

/** The same backend for what it tells everybody. It learns nothing of who asks, and no session depends on the answer. */
export const openContent: Backend = {
  base: content.base,
  headers: () => ({}),
  judge: (body, status) => (content.judge(body, status) === 'ok' ? 'ok' : 'refused'),
  expired: () => {},
}

/** The payment service, which members ask with the content backend's token. */
export const pay: Backend = { ...content, base: () => settings.payUrl }

/** The form in which the three business backends and the payment service answer. */
export interface StatusReply<T = unknown> {
  status: number
  message?: string
  data: T
}
/** What a business backend has refused with; nothing when it hasn't answered. */
export const statusOf = (error: unknown): number | undefined =>
  error instanceof Refused ? (error.reply as Partial<StatusReply> | null)?.status : undefined
/** A backend's words for a binding that has ended: only a new one helps. */
export const needsBinding = (problem: string): boolean => problem.includes('重新绑定')
const judgeStatus = (body: unknown) => {
  const { status } = (body ?? {}) as { status?: number }
  return status === 200 ? 'ok' : status === 401 ? 'expired' : 'refused'
}
const businessHeaders = () => ({ 'App-Version': appVersion.code, 'App-osName': system() })
/** What a business backend is asked with the content user's own token. */
export const memberHeaders = (): Record<string, string> => ({ ...businessHeaders(), ...bearer(contentToken()) })

/** Fleet staff, fleet drivers and freight act with that token. */
export const fleet: Backend = {
  base: () => settings.qmApiUrl,
  headers: memberHeaders,
  judge: judgeStatus,
  expired: expiry('登录失效', contentToken, () => void endContentSession('pages/my/my_center')),
}

/** A business backend as members ask it with their own token, before they have a session there. */
export const asMember = ({ base }: Backend): Backend => ({ ...fleet, base })

/** A refused workshop or lease-store token ends that session alone. */
async function endBusinessSession(end: () => void) {
  const update = openUpdate()
  end()
  await switchTab('pages/my/my_center')
  await reopen(update)
}

const workshopToken = () => useStore().wx_user_info.token
export const workshop: Backend = {
  base: () => settings.wxApiUrl,
  headers: () => ({ ...businessHeaders(), ...bearer(workshopToken()) }),
  judge: judgeStatus,
  expired: expiry('登录失效', workshopToken, () => void endBusinessSession(() => useStore().wxLogOut())),
}

const leaseToken = () => useStore().zl_user_info.access_token
export const lease: Backend = {
  base: () => settings.zlApiUrl,
  headers: () => ({ ...businessHeaders(), ...bearer(leaseToken()) }),
  judge: judgeStatus,
  expired: expiry('登录失效', leaseToken, () => void endBusinessSession(() => useStore().zlLogOut())),
}
/** The same store as customers ask it. A merchant's session on their phone has no say there. */
export const leaseForCustomers = asMember(lease)

/** Partners who are asked directly learn nothing of who is signed in here. What they answer counts, not its HTTP status. */
const partner = (base: () => string, good: number, headers: Record<string, string> = {}): Backend => ({
  base,
  headers: () => headers,
  judge: body => (Number((body as { code?: unknown } | null)?.code ?? NaN) === good ? 'ok' : 'refused'),
  expired() {},
})
/** Who hires drivers to supply restaurants. */
export const deliveryPartner = partner(() => settings.deliveryPartner.apiUrl, 200, {
  platform: '4',
  driverBizType: '1',
  uuid: settings.deliveryPartner.uuid,
})
/** Who has cars for freight drivers; its cities are asked elsewhere than its cars. */
export const freightCars = partner(() => settings.freightPartner.carUrl, 0)
export const freightCities = partner(() => settings.freightPartner.joinUrl, 0)
