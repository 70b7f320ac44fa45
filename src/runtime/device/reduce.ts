import { shrink, type Shrunk } from './shrink'

let worker: Worker | undefined
let hasWorker = 'Worker' in globalThis && 'OffscreenCanvas' in globalThis

/** Has it done beside the page: a photo of 12 megapixels would stop the screen for a quarter of a second, a slow phone's for one. */
async function shrinkAside(photo: Blob): Promise<Shrunk | null> {
  if (!hasWorker) return null
  try {
    const made = (worker ??= new Worker(new URL('./reducer.ts', import.meta.url), { type: 'module' }))
    const { port1, port2 } = new MessageChannel()
    return await new Promise<Shrunk | null>((resolve, reject) => {
      made.addEventListener('error', reject, { once: true })
      port1.addEventListener('message', ({ data }) => resolve(data as Shrunk | null), { once: true })
      port1.start()
      made.postMessage(photo, [port2])
    }).finally(() => port1.close())
  } catch {
    hasWorker = false // its file didn't come
    return null
  }
}

/** A photo as it is uploaded: see `shrink`. */
export async function reduceImage(file: File): Promise<{ file: File; width?: number; height?: number }> {
  const { small, ...size } = (await shrinkAside(file)) ?? (await shrink(file))
  const name = file.name.replace(/(\.\w+)?$/, '.jpg')
  return { file: small ? new File([small], name, { type: 'image/jpeg' }) : file, ...size }
}
