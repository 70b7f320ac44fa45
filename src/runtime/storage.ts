/** The phone's key-value storage. What it can't keep or read costs the memory of a choice, never the action. */
export function getStorage<T>(key: string): T | undefined {
  try {
    return JSON.parse(localStorage.getItem(key) || 'null') ?? undefined
  } catch {
    return undefined
  }
}

export function setStorage(key: string, value: unknown): void {
  try {
    localStorage.setItem(key, JSON.stringify(value) ?? '')
  } catch {
    // the app goes on with what it holds in memory
  }
}

export function removeStorage(...keys: string[]): void {
  try {
    for (const key of keys) localStorage.removeItem(key)
  } catch {
    // a browser that blocks the storage has kept nothing
  }
}

export function storedKeys(): string[] {
  try {
    return Object.keys(localStorage)
  } catch {
    return []
  }
}
