import { employerOf, employers, type EmployerName, type Page } from '@/employers'
import { currentAddress, hush, navigateTo, redirectTo, withLoading } from '@/runtime'
import { topPage } from '@/runtime/livePages'
import { useStore } from '.'
import { needsBinding } from './backends'

const SIGN_IN_PAGE = 'pages/user/login_page'

/**
 * The sign-in gate: goes on for a signed-in user; anybody else gets the sign-in page, and the action ends here. With
 * `replace` the page gives way, and opens again once its visitor has signed in. One that is for members alone says so:
 * `defineOptions({ page: { for: 'members' } })`.
 */
export async function pageOnLoad(replace = false): Promise<void> {
  if (useStore().signedIn) return
  void (replace ? redirectTo(SIGN_IN_PAGE, { redirect: currentAddress() }) : navigateTo(SIGN_IN_PAGE))
  throw hush(new Error('nobody is signed in'))
}

/** Whether the page is for people whose session its visitor doesn't have. */
export function lacksSession(page: Page): boolean {
  const store = useStore()
  const { for: whom, leadsIn } = page.options
  if (whom === 'everybody') return false
  const name = leadsIn ? undefined : employerOf(page, store)
  return name ? !employers[name].session(store).id : !!(whom ?? leadsIn) && !store.signedIn
}

/** Drivers read freight's pages as they read their own; the lease store's customers and merchants share a package. */
const colours: Partial<Record<EmployerName, string>> = { driver: 'qmDriver', merchant: 'merchant' }
export const coloursFor = (page: Page): string | undefined => colours[employerOf(page, useStore())!]

/** Leads to where members bind an account of this employer, and from there back to the page in front. */
const bindFor = (name: EmployerName, open = navigateTo): Promise<void> =>
  open(employers[name].binding, { redirect: currentAddress() })

/** Gives the member the session that a page needs; whoever hasn't bound an account does so first, and `false` comes. */
export async function openSession(page: Page): Promise<boolean> {
  const store = useStore()
  const name = employerOf(page, store)
  if (!name || page.options.leadsIn) return true
  const { isBound, open } = employers[name]
  const bound = isBound(store.user_info)
  await (bound ? withLoading<unknown>(open()) : bindFor(name, redirectTo))
  return bound
}

/** What helps against a failure: another try, or a new binding in place of one that has ended. */
export function remedy(problem: string, retry: () => unknown): { text: string; tap: () => unknown } {
  const name = needsBinding(problem) && topPage.value && employerOf(topPage.value, useStore())
  return name ? { text: '去绑定', tap: () => bindFor(name) } : { text: '重新加载', tap: retry }
}
