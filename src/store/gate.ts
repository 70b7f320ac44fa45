import { currentAddress, hush, navigateTo, redirectTo } from '@/runtime'
import { useStore } from '.'

export const SIGN_IN_PAGE = 'pages/user/login_page'

/**
 * The sign-in gate: goes on for a signed-in user; anybody else gets the sign-in page, and the action ends here. With
 * `replace` the page itself is only for members: it gives way, and opens again once its visitor has signed in.
 */
export async function pageOnLoad(replace = false): Promise<void> {
  if (useStore().signedIn) return
  void (replace ? redirectTo(SIGN_IN_PAGE, { redirect: currentAddress() }) : navigateTo(SIGN_IN_PAGE))
  throw hush(new Error('nobody is signed in'))
}

/** Packages for members at work: the session that their pages need, and where members bind what it takes. */
const packages = {
  qm: { session: 'qm_user_info', binding: 'qm/pages/company/binding' },
  qmDriver: { session: 'qm_sj_user_info', binding: 'qmDriver/pages/bind/bind' },
} as const
export type Package = keyof typeof packages

export const packageOf = (route: string): Package | undefined => {
  const [name = ''] = route.split('/')
  return Object.hasOwn(packages, name) ? (name as Package) : undefined
}

/** These pages lead to a session, or are read before there is one. */
const BEFORE = /^qm\/pages\/(company\/binding|agreement\/)|^qmDriver\/pages\/(autoLogin|bind)\//

/** Whether the page needs a session that its visitor doesn't have. */
export function lacksSession(route: string): boolean {
  const name = packageOf(route)
  return !!name && !BEFORE.test(route) && !useStore()[packages[name].session].id
}

/** Leads to the package's binding page, and from there back to the page in front. */
export const bindFor = (name: Package, open = navigateTo): Promise<void> =>
  open(packages[name].binding, { redirect: currentAddress() })

/** What helps against a failure: another try, or a new binding in place of one that has ended. */
export function remedy(problem: string, retry: () => unknown): { text: string; tap: () => unknown } {
  const name = packageOf(currentAddress())
  return name && problem.includes('重新绑定')
    ? { text: '去绑定', tap: () => bindFor(name) }
    : { text: '重新加载', tap: retry }
}

/** What comes when the member who asked has signed out is nobody's: it is neither kept nor told. */
export async function forMember<T>(exchange: Promise<T>): Promise<T> {
  const { id } = useStore().user_info
  const [reply] = await Promise.allSettled([exchange])
  if (useStore().user_info.id !== id) throw hush(new Error('the member has left'))
  if (reply.status === 'rejected') throw reply.reason
  return reply.value
}
