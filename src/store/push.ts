import { PushNotifications } from '@capacitor/push-notifications'
import { watch } from 'vue'
import { setStorage } from '@/runtime'
import { useStore } from '.'
import { pushHandler } from './launch'

/** by which the backends find this phone */
export const PUSH_CLIENT = 'pushClientId'

/** Lets messages reach this phone; a tap on one opens its page. */
export async function receivePush(): Promise<void> {
  await PushNotifications.addListener('registration', ({ value }) => setStorage(PUSH_CLIENT, value))
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    pushHandler((notification.data ?? {}) as { pageUrl?: string }),
  )
  const store = useStore()
  watch(
    () => store.signedIn,
    signedIn => signedIn && subscribe().catch(() => {}), // no messages, then
    { immediate: true },
  )
}

/** Whoever is signed in has agreed to the policies; stores refuse apps that ask sooner, or again after a no. */
async function subscribe() {
  let { receive } = await PushNotifications.checkPermissions()
  if (receive === 'prompt') ({ receive } = await PushNotifications.requestPermissions())
  if (receive === 'granted') await PushNotifications.register()
}
