import { drawJpeg } from './jpeg'

/** longest side of an uploaded photo, in pixels */
const LONGEST = 1920
/** bytes that need no reducing */
const SMALL = 600_000

/** A large photo as a JPEG of reasonable size, the right way up. Small pictures and animations stay as they are. */
export async function reduceImage(file: File): Promise<{ file: File; width?: number; height?: number }> {
  let picture: ImageBitmap
  try {
    picture = await createImageBitmap(file)
  } catch {
    return { file } // a kind of picture that only the backend may know
  }
  const { width, height } = picture
  const scale = Math.min(1, LONGEST / Math.max(width, height))
  try {
    const whole = { file, width, height }
    if (/gif|svg/.test(file.type) || (scale === 1 && file.size <= SMALL)) return whole
    const size = { width: Math.round(width * scale), height: Math.round(height * scale) }
    const small = await drawJpeg(size.width, size.height, 0.85, pen =>
      pen.drawImage(picture, 0, 0, size.width, size.height),
    )
    if (!small || small.size >= file.size) return whole
    const name = file.name.replace(/(\.\w+)?$/, '.jpg')
    return { file: new File([small], name, { type: 'image/jpeg' }), ...size }
  } finally {
    picture.close()
  }
}
