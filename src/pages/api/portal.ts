import { employers, type EmployerName } from '@/employers'
import { workshopSession } from '@/maintenance/api/session'
import { companySession, driverSession, freightSession } from '@/qm/api/session'
import { navigateTo, preload, reLaunch, withLoading, type QueryValues } from '@/runtime'
import { useStore } from '@/store'

/** Turns the signed-in member into staff, driver or workshop account, and opens their part of the app. */

const FREIGHT_DESK = '/freight/pages/issue-order/issue-order'
const FREIGHT_RIGHT = 'AppCargo'

/** Whether the member has bound an account there. */
export const isBoundTo = (name: EmployerName): boolean => employers[name].isBound(useStore().user_info)

/** How a business module opens once its session is there. */
export type Enter = (route: string) => Promise<void>
async function enterWith(session: () => Promise<unknown>, route: string, enter: Enter = reLaunch): Promise<void> {
  preload(route)
  await withLoading(session())
  await enter(route)
}

export const loginCompany = (enter?: Enter): Promise<void> => enterWith(companySession, '/qm/pages/home/home', enter)

/** Where a driver begins, unless they were on their way to another page. */
export const DRIVER_START = '/freight/pages/index/index'

export const loginDriver = (enter?: Enter, route = DRIVER_START): Promise<void> =>
  enterWith(driverSession, route, enter)

export const loginWx = (enter?: Enter): Promise<void> =>
  enterWith(workshopSession, '/maintenance/pages/home/home', enter)

/** What the last fleet session allows; that of yesterday promises nothing. */
export const mayDispatch = (): boolean =>
  useStore().qm_auth_button.some(right => right.controllerName === FREIGHT_RIGHT)

/** Whether my centre shows the way into freight. Nobody has asked, so it neither shows an indicator nor tells a refusal. */
export async function checkHyAuth(): Promise<boolean> {
  if (!isBoundTo('fleet')) return false
  try {
    await companySession()
  } catch {
    return false
  }
  return mayDispatch()
}

export const gohyPage = (enter?: Enter): Promise<void> =>
  isBoundTo('freight')
    ? enterWith(freightSession, FREIGHT_DESK, enter)
    : navigateTo(employers.freight.binding, { redirect: FREIGHT_DESK })

type Open = (route: string, query?: QueryValues) => Promise<void>

/** The entries of my centre and of the chooser: bound members go in, others bind an account first. */
export const enterCompany = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  isBoundTo('fleet') ? loginCompany(enter) : open(employers.fleet.binding)
export const enterDriver = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  isBoundTo('driver') ? loginDriver(enter) : open(employers.driver.binding)
export const enterWorkshop = (open: Open = navigateTo, enter?: Enter): Promise<void> =>
  isBoundTo('workshop') ? loginWx(enter) : open(employers.workshop.binding)
