import { drawJpeg } from './jpeg'

/** longest side of an uploaded photo, in pixels */
const LONGEST = 1920
/** bytes that need no reducing */
const SMALL = 600_000

export interface Shrunk {
  /** nothing when the photo is good as it is */
  small?: Blob
  width?: number
  height?: number
}

/** A large photo as a JPEG of reasonable size, the right way up. Small pictures and animations stay as they are. */
export async function shrink(photo: Blob): Promise<Shrunk> {
  let picture: ImageBitmap
  try {
    picture = await createImageBitmap(photo)
  } catch {
    return {} // a kind of picture that only the backend may know
  }
  const { width, height } = picture
  const scale = Math.min(1, LONGEST / Math.max(width, height))
  try {
    if (/gif|svg/.test(photo.type) || (scale === 1 && photo.size <= SMALL)) return { width, height }
    const size = { width: Math.round(width * scale), height: Math.round(height * scale) }
    const small = await drawJpeg(size.width, size.height, 0.85, pen =>
      pen.drawImage(picture, 0, 0, size.width, size.height),
    )
    return small && small.size < photo.size ? { small, ...size } : { width, height }
  } finally {
    picture.close()
  }
}
