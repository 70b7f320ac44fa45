import { user, type AppRelease } from '$ajax/user'
import { getStorage, navigateTo, setStorage } from '@/runtime'
import { appVersion } from '@/store/version'

/** the version that the user has put off */
const PUT_OFF = 'updateLater'

/** Tells of a newer version, once; nobody with the current one hears anything. */
export async function checkVersion(): Promise<void> {
  const release = await user.UserGetIsAppUpdate().then(
    reply => reply.data,
    () => undefined, // no answer is no reason to bother anybody
  )
  if (!release || !(Number(release.versionCode) > Number(appVersion.code))) return
  if (release.isForce !== 1 && getStorage(PUT_OFF) === Number(release.versionCode)) return
  await navigateTo('pages/update/update', {}, release)
}

export const putOff = ({ versionCode }: AppRelease): void => setStorage(PUT_OFF, Number(versionCode))
