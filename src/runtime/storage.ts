/** The phone's key-value storage. A full or forbidden storage costs the memory of a choice, never the action. */
export function getStorage<T>(key: string): T | undefined {
  const text = localStorage.getItem(key)
  if (text === null || text === '') return undefined
  try {
    return JSON.parse(text) as T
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
