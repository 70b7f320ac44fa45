import { Refused, uploadFile, type Backend } from '@/runtime'
import type { StoreFile } from '$ajax/upload'

/** Where a backend keeps the files of one kind of record. */
export interface FileStore {
  store: StoreFile
  /** Stored paths only: whatever stands in a record leads to no other host. */
  address: (path: string) => string
}

/** What a record holds of its files: their paths joined with ",", or a list of them. */
export type StoredFiles = string | readonly string[] | null | undefined
export const filePaths = (stored: StoredFiles): string[] =>
  String(stored ?? '')
    .split(',')
    .filter(Boolean)

export const fileName = (path: string): string => path.slice(path.lastIndexOf('/') + 1)
export const isPicture = (path: string): boolean => /\.(png|jpe?g)$/i.test(path)

/** A backend that answers an upload with its stored files: `[{ filePath }]`. `headers` replace its own. */
export function fileStore(
  backend: Backend,
  call: string,
  query: object,
  headers?: () => Record<string, string>,
): FileStore {
  return {
    async store(file, onProgress) {
      const reply = await uploadFile<{ data?: { filePath?: string }[] }>(backend, backend.base() + call, file, {
        query,
        headers: headers?.(),
        onProgress,
      })
      const path = reply.data?.[0]?.filePath
      if (!path) throw new Refused(reply, '上传失败')
      return { path }
    },
    address: path => `${backend.base()}/${path.replace(/^[\s/\\]+/, '').replace(/[?#]/g, encodeURIComponent)}`,
  }
}
