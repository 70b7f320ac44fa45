/** What the app has laid by to load faster. Sessions and settings live elsewhere and stay. */
const all = async () => globalThis.caches?.keys() ?? []

export async function cacheSize(): Promise<number> {
  let size = 0
  for (const name of await all()) {
    const kept = await caches.open(name)
    for (const response of await kept.matchAll()) size += (await response.blob()).size
  }
  return size
}

export async function clearCache(): Promise<void> {
  await Promise.all((await all()).map(name => caches.delete(name)))
}

/** "1023B", "1.5KB", "2M": cut to two decimals, not rounded. */
export function sizeText(bytes: number): string {
  const [unit, size] = bytes < 1024 ? ['B', 1] : bytes < 1024 ** 2 ? ['KB', 1024] : ['M', 1024 ** 2]
  return `${Math.floor((bytes / Number(size)) * 100) / 100}${unit}`
}
