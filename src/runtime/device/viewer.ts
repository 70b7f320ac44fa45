import { openLayer } from '../feedback'
import { send } from '../transport'
import { device } from './device'

/** Shows pictures full-screen, to swipe and zoom. `current` is the place or the address of the first one. */
export async function previewImage(urls: string[], current: number | string = 0): Promise<void> {
  if (!urls.length) return
  const start = typeof current === 'string' ? urls.indexOf(current) : current
  const { default: ImageViewer } = await import('./ImageViewer.vue')
  openLayer(ImageViewer, { images: urls, start: Math.min(Math.max(start, 0), urls.length - 1) })
}

/** The file behind a picture's address, with a name of its own. */
export async function pictureFile(url: string): Promise<File> {
  const { status, body } = await send({ url, binary: true })
  if (status !== 200) throw new Error(`no picture: ${status}`)
  const blob = body as Blob
  const type = blob.type.match(/^image\/(\w+)/)?.[1] ?? 'jpeg'
  return new File([blob], `zorvane-${Date.now()}.${type === 'jpeg' ? 'jpg' : type}`, { type: blob.type })
}

/** Keeps a picture in the phone's album. */
export const saveImage = async (url: string): Promise<void> => device.save(await pictureFile(url))
