import { getWxAuthButton, session as workshop } from '@/maintenance/api/session'
import { openCompany, session as fleet } from '@/qm/api/session'
import { navigateTo, preload, redirectTo, reLaunch, withLoading, type QueryValues } from '@/runtime'
import { useStore, type QmUserInfo } from '@/store'
import { bindFor, forMember, type Package } from '@/store/gate'

/** Turns the signed-in member into staff, driver or workshop account, and opens their part of the app. */

const FREIGHT_DESK = '/freight/pages/issue-order/issue-order'
const FREIGHT_RIGHT = 'AppCargo'

/** My centre asks by itself when it opens, and its user taps on the way in meanwhile: both wait for one session. */
let opening: { store: object; as: string; session: Promise<QmUserInfo> } | undefined
function companySession(): Promise<QmUserInfo> {
  const store = useStore()
  const { access_token, bindQmId, accountBinding = '' } = store.user_info
  const as = `${access_token} ${accountBinding}`
  if (opening?.store !== store || opening.as !== as) {
    const mine = {
      store,
      as,
      session: openCompany(() => fleet.AuthAccessToken({ id: Number(bindQmId), accountBinding })),
    }
    const forget = () => void (opening === mine && (opening = undefined))
    mine.session.then(forget, forget)
    opening = mine
  }
  return opening.session
}

/** How a business module opens once its session is there. */
export type Enter = (route: string) => Promise<void>
async function enterWith(session: () => Promise<unknown>, route: string, enter: Enter = reLaunch): Promise<void> {
  preload(route)
  await withLoading(session())
  await enter(route)
}

export const loginCompany = (enter?: Enter): Promise<void> => enterWith(companySession, '/qm/pages/home/home', enter)

/** Where a driver begins, unless they were on their way to another page. */
export const DRIVER_START = '/qmDriver/pages/home/home'

/** Signs in the driver whom the member has bound. */
export async function driverSession(): Promise<void> {
  const store = useStore()
  const driverId = Number(store.user_info.bindQmDriverId)
  const { data } = await forMember(fleet.AuthAccessDiriverToken({ driverId }))
  store.SetQmSjUserInfo(data)
}
export const loginDriver = (enter?: Enter, route = DRIVER_START): Promise<void> =>
  enterWith(driverSession, route, enter)

async function workshopSession(): Promise<void> {
  const store = useStore()
  const { bindWXId, wxAccountBinding = '', access_token } = store.user_info
  const { data } = await forMember(
    workshop.apiAuthAccessToken2ByPost(
      { id: Number(bindWXId), accountBinding: wxAccountBinding },
      { headers: { Authorization: `Bearer ${access_token}` } },
    ),
  )
  store.wxLogOut()
  store.setWxUserInfo(data)
  await forMember(getWxAuthButton())
}
export const loginWx = (enter?: Enter): Promise<void> =>
  enterWith(workshopSession, '/maintenance/pages/home/home', enter)

/** What the last fleet session allows; that of yesterday promises nothing. */
export const mayDispatch = (): boolean =>
  useStore().qm_auth_button.some(right => right.controllerName === FREIGHT_RIGHT)

/** Whether my centre shows the way into freight. Nobody has asked, so it neither shows an indicator nor tells a refusal. */
export async function checkHyAuth(): Promise<boolean> {
  if (!useStore().user_info.accountBinding) return false
  try {
    await companySession()
  } catch {
    return false
  }
  return mayDispatch()
}

export const gohyPage = (enter?: Enter): Promise<void> =>
  useStore().user_info.accountBinding
    ? enterWith(companySession, FREIGHT_DESK, enter)
    : navigateTo('/qm/pages/company/binding', { redirect: FREIGHT_DESK })

/** Gives the member the session that a package's pages need; whoever hasn't bound one does so first, and `false` comes. */
export async function openSession(name: Package): Promise<boolean> {
  const { accountBinding, bindQmDriverId } = useStore().user_info
  const isBound = name === 'qm' ? accountBinding : Number(bindQmDriverId)
  if (isBound) await withLoading<unknown>(name === 'qm' ? companySession() : driverSession())
  else await bindFor(name, redirectTo)
  return !!isBound
}

type Open = (route: string, query?: QueryValues) => Promise<void>

/** The entries of my centre and of the chooser: bound members go in, others bind an account first. */
export const enterCompany = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  useStore().user_info.accountBinding ? loginCompany(enter) : open('/qm/pages/company/binding')
export const enterDriver = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  useStore().user_info.bindQmDriverId ? loginDriver(enter) : open('/qmDriver/pages/bind/bind')
export const enterWorkshop = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  useStore().user_info.bindWXId ? loginWx(enter) : open('/maintenance/pages/Auth/binding')
