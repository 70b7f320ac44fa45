import {
  isRoute,
  isTab,
  navigateBack,
  parseAddress,
  redirectTo,
  reopen,
  report,
  routeBelow,
  switchTab,
  useLivePage,
  usePage,
} from '@/runtime'
import { takeUp } from '@/store/leftOff'
import { isWebView } from '@/store/links'

const SALES_PAGE = 'pages/user/go_login_page'
const MY_CENTER = 'pages/my/my_center'

/** Leaves a sign-in page, unless the user has, for where they were going, or else for where they came from. */
export function useWayOn(): () => Promise<void> {
  const { depth, query } = useLivePage()
  const { isCurrent } = usePage()
  return async () => {
    const left = takeUp()
    if (!isCurrent()) return
    const wanted = parseAddress(query.redirect ?? '').route
    const route = isWebView(wanted) ? '' : wanted // nobody's page gets to greet who has just signed in
    if (isTab(route)) return switchTab(route)
    if (route) {
      // An address that can't be opened is told, and must not hold the user here.
      if (await isRoute(route)) return redirectTo(query.redirect!)
      await redirectTo(query.redirect!).catch(report)
    }
    if (depth > 0 && routeBelow() !== SALES_PAGE) return navigateBack()
    await switchTab(MY_CENTER)
    await reopen(left)
  }
}
