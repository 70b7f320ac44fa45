/** A file that waits on the phone until it is sent. */
export interface KeptFile {
  file: File
  video: boolean
}

const open = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('drafts', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('files')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function inStore(work: (store: IDBObjectStore) => IDBRequest): Promise<unknown> {
  let database: IDBDatabase | undefined
  try {
    database = await open()
    const request = work(database.transaction('files', 'readwrite').objectStore('files'))
    return await new Promise((resolve, reject) => {
      request.transaction!.oncomplete = () => resolve(request.result)
      request.transaction!.onabort = () => reject(request.transaction!.error)
    })
  } catch {
    return undefined // a full phone keeps nothing: the files then last as long as their page
  } finally {
    database?.close()
  }
}

export const loadFiles = async (name: string): Promise<KeptFile[]> =>
  ((await inStore(store => store.get(name))) as KeptFile[] | undefined) ?? []

export const saveFiles = (name: string, files: KeptFile[]): Promise<unknown> =>
  inStore(store => (files.length ? store.put(files, name) : store.delete(name)))

export async function forgetFiles(which: (name: string) => boolean): Promise<void> {
  const names = ((await inStore(store => store.getAllKeys())) as string[] | undefined) ?? []
  await Promise.all(names.filter(which).map(name => saveFiles(name, [])))
}
