import { workshopSession } from '@/maintenance/api/session'
import { companySession, driverSession, freightSession } from '@/qm/api/session'
import { navigateTo, preload, reLaunch, withLoading, type QueryValues } from '@/runtime'
import { useStore } from '@/store'

/** Turns the signed-in member into staff, driver or workshop account, and opens their part of the app. */

const FREIGHT_DESK = '/freight/pages/issue-order/issue-order'
const FREIGHT_RIGHT = 'AppCargo'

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

export const loginDriver = (enter?: Enter, route = DRIVER_START): Promise<void> =>
  enterWith(driverSession, route, enter)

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
    ? enterWith(freightSession, FREIGHT_DESK, enter)
    : navigateTo('/qm/pages/company/binding', { redirect: FREIGHT_DESK })

type Open = (route: string, query?: QueryValues) => Promise<void>

/** The entries of my centre and of the chooser: bound members go in, others bind an account first. */
export const enterCompany = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  useStore().user_info.accountBinding ? loginCompany(enter) : open('/qm/pages/company/binding')
export const enterDriver = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  useStore().user_info.bindQmDriverId ? loginDriver(enter) : open('/qmDriver/pages/bind/bind')
export const enterWorkshop = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  useStore().user_info.bindWXId ? loginWx(enter) : open('/maintenance/pages/Auth/binding')
