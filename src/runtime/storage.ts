/** What holds a token. */
const isSession = (key: string) => /user_info$|^sourseWx/.test(key)

/** The sessions of a package lie in the phone's key store, which is read once, before the start: see `phone/vault.ts`. */
interface Vault {
  held: Map<string, string>
  /** called after each change */
  keep: () => void
}
let vault: Vault | undefined
export const useVault = (opened?: Vault): void => void (vault = opened)

const shelf: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> = {
  getItem: key => (vault && isSession(key) ? (vault.held.get(key) ?? null) : localStorage.getItem(key)),
  setItem(key, text) {
    if (!vault || !isSession(key)) return localStorage.setItem(key, text)
    vault.held.set(key, text)
    vault.keep()
  },
  removeItem(key) {
    if (!vault || !isSession(key)) return localStorage.removeItem(key)
    if (vault.held.delete(key)) vault.keep()
  },
}

/** The phone's key-value storage. What it can't keep or read costs the memory of a choice, never the action. */
export function getStorage<T>(key: string): T | undefined {
  try {
    return JSON.parse(shelf.getItem(key) || 'null') ?? undefined
  } catch {
    return undefined
  }
}

export function setStorage(key: string, value: unknown): void {
  try {
    shelf.setItem(key, JSON.stringify(value) ?? '')
  } catch {
    // the app goes on with what it holds in memory
  }
}

export function removeStorage(...keys: string[]): void {
  try {
    for (const key of keys) shelf.removeItem(key)
  } catch {
    // a browser that blocks the storage has kept nothing
  }
}

export function storedKeys(): string[] {
  try {
    return [...Object.keys(localStorage), ...(vault?.held.keys() ?? [])]
  } catch {
    return []
  }
}
