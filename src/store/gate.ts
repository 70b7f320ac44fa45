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

/** What comes when the member who asked has signed out is nobody's: it is neither kept nor told. */
export async function forMember<T>(exchange: Promise<T>): Promise<T> {
  const { id } = useStore().user_info
  const [reply] = await Promise.allSettled([exchange])
  if (useStore().user_info.id !== id) throw hush(new Error('the member has left'))
  if (reply.status === 'rejected') throw reply.reason
  return reply.value
}
