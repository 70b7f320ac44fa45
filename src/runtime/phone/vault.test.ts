/*
 * Runs the vault against a key store in memory that can answer late or fail, and looks at the
 * record that ends up there. The tests share this store, and `afterEach` resets only timers, vault
 * and `localStorage`, so a test sets the record and the answer itself before it opens the vault.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { getStorage, removeStorage, setStorage, useVault } from '../storage'
import { openVault } from './vault'

const keyStore = vi.hoisted(() => ({ record: {} as unknown, answer: async () => {}, isBroken: false }))
vi.mock('@aparajita/capacitor-secure-storage', () => ({
  KeychainAccess: {},
  SecureStorage: {
    setDefaultKeychainAccess: () => keyStore.answer(),
    get: async () => {
      if (keyStore.isBroken) throw new Error('no key')
      return keyStore.record
    },
    set: async (_: string, record: unknown) => {
      if (keyStore.isBroken) throw new Error('no key')
      keyStore.record = record
    },
    // Removing mends the store as well: the vault's second `set` after a failed one works only
    // because the record has gone in between.
    remove: async () => void Object.assign(keyStore, { record: null, isBroken: false }),
  },
}))

afterEach(() => {
  vi.useRealTimers()
  useVault(undefined)
  localStorage.clear()
})

const session = (id: number) => JSON.stringify({ id, access_token: `token-${id}` })
const kept = { user_info: session(1001), qm_user_info: '{"id":7}' }

test.each([
  ['who signs in again has their work back', 1001, { user_info: session(1001), qm_user_info: '{"id":7}' }],
  ['somebody else gets nothing of theirs', 1002, { user_info: session(1002) }],
])('a key store that answers late loses no session: %s', async (_, id, expected) => {
  vi.useFakeTimers()
  localStorage.setItem('vaultOpened', 'true')
  keyStore.record = kept
  let answer = () => {}
  keyStore.answer = () => new Promise<void>(resolve => (answer = resolve))
  const opened = openVault()
  await vi.advanceTimersByTimeAsync(3000)
  await opened
  expect(getStorage('user_info')).toBeUndefined()

  setStorage('user_info', JSON.parse(session(id)))
  await vi.advanceTimersByTimeAsync(0)
  expect(keyStore.record).toEqual(kept)
  // Only now can the write that waited behind the reading run. For 1001 the ids match, so
  // `qm_user_info` joins what is held; for 1002 they differ, and the late sessions are dropped
  // before the new record is written.
  answer()
  await vi.advanceTimersByTimeAsync(0)
  expect(keyStore.record).toEqual(expected)
  removeStorage('user_info', 'qm_user_info')
  await vi.advanceTimersByTimeAsync(0)
  expect(keyStore.record).toBeNull()
})

test('whose phone has lost its key signs in once more, not at every start', async () => {
  localStorage.setItem('vaultOpened', 'true')
  Object.assign(keyStore, { record: kept, answer: async () => {}, isBroken: true })
  await openVault()
  expect(getStorage('user_info')).toBeUndefined()
  setStorage('user_info', JSON.parse(session(1001)))
  await vi.waitFor(() => expect(keyStore.record).toEqual({ user_info: session(1001) }))
})
