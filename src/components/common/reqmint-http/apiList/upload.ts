import { Refused, toast, uploadFile } from '@/runtime'
import { settings } from '@/settings'
import { content } from '@/store/backends'
import type { ContentStateReply } from './replies'

export type UploadResult = ContentStateReply<{
  /** 0, or nothing, when the file is kept */
  state?: number
  /** the stored path; of a video also the cover that the backend has made */
  data: string | { videoUrl: string; coverImg: string }
}>

/** A file that a backend keeps. */
export interface StoredFile {
  /** relative path */
  path: string
  /** a video's cover, a relative path */
  cover?: string
}
export type StoreFile = (file: File, onProgress?: (share: number) => void, signal?: AbortSignal) => Promise<StoredFile>

interface UploadOptions {
  onProgress?: (share: number) => void
  signal?: AbortSignal
  host?: string
  /** the file's name in the form */
  name?: string
  headers?: Record<string, string>
}

/** Sends one file to the content backend; nobody needs to be signed in. */
export async function uploadFill(file: File, options: UploadOptions = {}): Promise<UploadResult> {
  const { host = settings.apiUrl, headers = {}, ...rest } = options
  const reply = await uploadFile<UploadResult>(content, `${host}/api/UpLoad/UploadFile`, file, { headers, ...rest })
  if (reply.state !== 'OK' || Number(reply.data?.state ?? 0) !== 0 || !reply.data.data)
    throw new Refused(reply, '上传失败')
  return reply
}

const storeWith =
  (options: UploadOptions): StoreFile =>
  async (file, onProgress, signal) => {
    const { data } = (await uploadFill(file, { ...options, onProgress, signal })).data
    return typeof data === 'string' ? { path: data } : { path: data.videoUrl, cover: data.coverImg }
  }

export const storeFile = storeWith({})
/** The same through the picture host. */
export const storePublicPicture = storeWith({ host: settings.imgUrl })
/** The older way, through the picture host and with its fixed credential. */
export const storePicture = storeWith({ host: settings.imgUrl, name: 'image', headers: { auth: settings.httpauth } })

/** The same, with a page's own words for a file that was turned down, and for one that didn't get through. */
export const orTell =
  (store: StoreFile, refused: string, lost = refused): StoreFile =>
  async (file, onProgress, signal) => {
    try {
      return await store(file, onProgress, signal)
    } catch (error) {
      if (!signal?.aborted) toast(error instanceof Refused ? refused : lost, 1500, false, 'fail')
      throw error
    }
  }
