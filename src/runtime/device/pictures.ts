import { toast, withLoading } from '../feedback'
import { device } from './device'
import { requestPermissions } from './permissions'
import type { FileWish } from './types'

export interface PickedFile {
  /** what to upload */
  file: File
  /** what to show it by */
  url: string
  /** bytes */
  size: number
  width?: number
  height?: number
  /** seconds, of a video */
  duration?: number
}

/** Files as the user may pick them: a refused camera leaves the album. */
async function pick(wish: FileWish): Promise<File[]> {
  if (await requestPermissions('camera')) return device.pickFiles(wish)
  return wish.source === 'camera' ? [] : device.pickFiles({ ...wish, source: 'album' })
}

/**
 * Lets the user pick pictures, `count` at most, made small enough to upload. None when the user turns back, or has picked
 * more and `tooMany` tells them so: which to leave out is then for them to say.
 */
export async function chooseImage({
  count = 1,
  source,
  original = false,
  tooMany,
}: { count?: number; source?: FileWish['source']; original?: boolean; tooMany?: string } = {}): Promise<PickedFile[]> {
  const files = await pick({ kind: 'image', source, multiple: count > 1 })
  if (files.length > count) {
    toast(tooMany ?? `最多选择${count}张图片`)
    if (tooMany) return []
  }
  // Touches wait too: a form could be sent without the pictures that were just picked.
  return files.length ? withLoading(reduceAll(files.slice(0, count), original), { mask: true }) : []
}

async function reduceAll(files: File[], original: boolean): Promise<PickedFile[]> {
  const picked: PickedFile[] = []
  const { reduceImage } = await import('./reduce')
  // One after another: a phone's memory holds few photos at full size.
  for (const chosen of files) {
    const { file, ...size } = original ? { file: chosen } : await reduceImage(chosen)
    picked.push({ file, url: URL.createObjectURL(file), size: file.size, ...size })
  }
  return picked
}

/** Lets the user record or pick one video, as it is. Nothing when the user turns back. */
export async function chooseVideo({
  source,
  maxSeconds,
}: { source?: FileWish['source']; maxSeconds?: number } = {}): Promise<PickedFile | undefined> {
  const [file] = await pick({ kind: 'video', source, maxSeconds })
  if (!file) return undefined
  const url = URL.createObjectURL(file)
  return { file, url, size: file.size, ...(await measure(url, file.type)) }
}

/** Length and size of a video, if this browser can play it. */
function measure(url: string, type: string): Promise<Partial<PickedFile>> {
  const video = document.createElement('video')
  if (!video.canPlayType(type)) return Promise.resolve({})
  return new Promise(resolve => {
    const timer = setTimeout(() => resolve({}), 5000)
    const done = () => {
      clearTimeout(timer)
      const { duration, videoWidth: width, videoHeight: height } = video
      resolve(Number.isFinite(duration) ? { duration, width, height } : {})
    }
    video.onloadedmetadata = done
    video.onerror = done
    video.preload = 'metadata'
    video.src = url
  })
}

/** The same reduction for files that came another way. */
export const compressImage = async (file: File): Promise<File> =>
  (await (await import('./reduce')).reduceImage(file)).file
