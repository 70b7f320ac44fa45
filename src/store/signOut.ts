import { nextChance, Refused } from '@/runtime'
import { my } from '$ajax/my'
import { useStore } from '.'
import { clearTraces } from './traces'

/** The phone has forgotten the token by now; the backend hears of it as soon as it can be reached, while the app runs. */
async function tellBackend(token: string) {
  const options = { quiet: true, headers: { Authorization: `Bearer ${token}` } }
  for (let tries = 0; tries < 10; tries++) {
    try {
      await my.ExitLgoin(undefined, options)
      return
    } catch (error) {
      if (error instanceof Refused) return
      await nextChance()
    }
  }
}

/** The user leaves this phone: at once, with all that was theirs, network or not. */
export async function signOut(): Promise<void> {
  const store = useStore()
  const { id, access_token } = store.user_info
  store.logOut()
  if (access_token) void tellBackend(access_token)
  await clearTraces(id)
}
