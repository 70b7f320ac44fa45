import { KeychainAccess, SecureStorage } from '@aparajita/capacitor-secure-storage'
import { getStorage, setStorage, useVault } from '../storage'

const RECORD = 'sessions'
/** Says that this app has kept sessions here before. An iPhone's key store outlives the app: a new one starts without. */
const OPENED = 'vaultOpened'
/** A key store that doesn't answer means signed out, not a dead start. */
const PATIENCE = 3000

async function read(): Promise<Record<string, string>> {
  await SecureStorage.setDefaultKeychainAccess(KeychainAccess.whenUnlockedThisDeviceOnly)
  if (!getStorage(OPENED)) {
    await SecureStorage.remove(RECORD)
    setStorage(OPENED, true)
  }
  return ((await SecureStorage.get(RECORD, false)) ?? {}) as Record<string, string>
}

/** Reads the sessions of this phone, and keeps them from now on where no backup and no other app finds them. */
export async function openVault(): Promise<void> {
  const late = new Promise<Record<string, string>>(resolve => setTimeout(resolve, PATIENCE, {}))
  const held = new Map(Object.entries(await Promise.race([read(), late]).catch(() => ({}))))
  let writing = Promise.resolve()
  useVault({
    held,
    keep() {
      // One after the other, or an older record could arrive last. Each writes what is held by then.
      writing = writing
        .then(async () => {
          if (held.size) await SecureStorage.set(RECORD, Object.fromEntries(held), false)
          else await SecureStorage.remove(RECORD)
        })
        .catch(() => {}) // signed out at the next start
    },
  })
}
