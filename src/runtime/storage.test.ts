/*
 * Checks that a value the phone has no room for stays readable from memory until a later write
 * succeeds.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { getStorage, removeStorage, setStorage, storedKeys } from './storage'

afterEach(() => void vi.unstubAllGlobals())

function fillPhone() {
  const full = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  const kept = localStorage
  vi.stubGlobal(
    'localStorage',
    new Proxy(kept, { get: (_, name) => (name === 'setItem' ? full : Reflect.get(kept, name)) }),
  )
}

test('a full phone keeps what is new as long as the app runs', () => {
  setStorage('sent', ['bill 7'])
  fillPhone()
  setStorage('sent', ['bill 8'])
  setStorage('typed', 'words')
  // 'sent' now lies in the storage as 'bill 7' and in memory as 'bill 8': memory wins, and the key
  // is listed once.
  expect([getStorage('sent'), getStorage('typed'), storedKeys().sort()]).toEqual([
    ['bill 8'],
    'words',
    ['sent', 'typed'],
  ])
  removeStorage('typed')
  vi.unstubAllGlobals()
  // A write that succeeds must drop 'bill 8' from memory, or it would go on hiding 'bill 9'.
  setStorage('sent', ['bill 9'])
  expect([getStorage('sent'), getStorage('typed'), storedKeys()]).toEqual([['bill 9'], undefined, ['sent']])
})
