import { my } from '$ajax/my'
import { untilAnswered } from '@/utils/untilAnswered'
import { useStore } from '.'
import { clearTraces } from './traces'

/** The phone has forgotten the token by now; the backend hears of it as soon as it can be reached. */
const tellBackend = (token: string) =>
  untilAnswered(() => my.ExitLgoin(undefined, { quiet: true, headers: { Authorization: `Bearer ${token}` } }))

/** The user leaves this phone: at once, with all that was theirs, network or not. */
export async function signOut(): Promise<void> {
  const store = useStore()
  const { id, access_token } = store.user_info
  store.logOut()
  if (access_token) void tellBackend(access_token)
  await clearTraces(id)
}
