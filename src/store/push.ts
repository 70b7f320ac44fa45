import { PushNotifications } from '@capacitor/push-notifications'
import { setStorage } from '@/runtime'
import { pushHandler } from './launch'

/** by which the backends find this phone */
export const PUSH_CLIENT = 'pushClientId'

/** Lets messages reach this phone; a tap on one opens its page. */
export async function receivePush(): Promise<void> {
  await PushNotifications.addListener('registration', ({ value }) => setStorage(PUSH_CLIENT, value))
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    pushHandler((notification.data ?? {}) as { pageUrl?: string }),
  )
  if ((await PushNotifications.requestPermissions()).receive === 'granted') await PushNotifications.register()
}
