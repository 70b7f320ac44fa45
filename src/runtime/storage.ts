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

/** What a full phone had no room for: it lasts as long as the app runs. */
const unkept = new Map<string, string>()

/** The phone's key-value storage. What it can't keep or read costs the memory of a choice, never the action. */
export function getStorage<T>(key: string): T | undefined {
  try {
    return JSON.parse((unkept.get(key) ?? shelf.getItem(key)) || 'null') ?? undefined
  } catch {
    return undefined
  }
}

export function setStorage(key: string, value: unknown): void {
  const text = JSON.stringify(value) ?? ''
  try {
    shelf.setItem(key, text)
    unkept.delete(key)
  } catch {
    unkept.set(key, text)
  }
}

export function removeStorage(...keys: string[]): void {
  for (const key of keys) unkept.delete(key)
  try {
    for (const key of keys) shelf.removeItem(key)
  } catch {
    // a browser that blocks the storage has kept nothing
  }
}

export function storedKeys(): string[] {
  const held = [...(vault?.held.keys() ?? []), ...unkept.keys()]
  try {
    return [...new Set([...Object.keys(localStorage), ...held])]
  } catch {
    return held
  }
}
