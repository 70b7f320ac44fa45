import { KeychainAccess, SecureStorage } from '@aparajita/capacitor-secure-storage'
import { getStorage, setStorage, useVault } from '../storage'

const RECORD = 'sessions'
/** Says that this app has kept sessions here before. An iPhone's key store outlives the app: a new one starts without. */
const OPENED = 'vaultOpened'
/** A key store that doesn't answer means signed out, not a dead start. */
const PATIENCE = 3000

type Sessions = Record<string, string>

async function read(): Promise<Sessions> {
  await SecureStorage.setDefaultKeychainAccess(KeychainAccess.whenUnlockedThisDeviceOnly)
  if (!getStorage(OPENED)) {
    await SecureStorage.remove(RECORD)
    setStorage(OPENED, true)
  }
  return ((await SecureStorage.get(RECORD, false)) ?? {}) as Sessions
}

/** Whom these sessions belong to: all others nest in the member's. */
const memberOf = ({ user_info: text = '{}' }: Sessions): unknown => JSON.parse(text).id

/** Reads the sessions of this phone, and keeps them from now on where no backup and no other app finds them. */
export async function openVault(): Promise<void> {
  const reading = read().catch((): Sessions => ({}))
  const inTime = await Promise.race([reading, new Promise<void>(resolve => setTimeout(resolve, PATIENCE))])
  const held = new Map(Object.entries(inTime ?? {}))
  /** What came too late for this start. It waits for its member, and goes when another signs in. */
  let late: Sessions = {}
  // One after the other, or an older record could arrive last. Each writes what is held by then.
  let writing = inTime ? Promise.resolve() : reading.then(found => void (late = found))
  async function write() {
    if (memberOf(late) === memberOf(Object.fromEntries(held))) {
      for (const [key, text] of Object.entries(late)) if (!held.has(key)) held.set(key, text)
    }
    late = {}
    const store = () => SecureStorage.set(RECORD, Object.fromEntries(held), false)
    const remove = () => SecureStorage.remove(RECORD)
    if (!held.size) await remove()
    // Some Android phones lose the key with an update: the next one is made once the record has gone.
    else await store().catch(() => remove().then(store))
  }
  useVault({
    held,
    keep() {
      writing = writing.then(write).catch(() => {}) // signed out at the next start
    },
  })
}
