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

export const removeStorage = (...keys: string[]): void => keys.forEach(key => localStorage.removeItem(key))

export const storedKeys = (): string[] => Object.keys(localStorage)
