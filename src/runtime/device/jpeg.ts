/** Draws a picture of this size, in pixels, as a JPEG; nothing where the phone can't. */
export async function drawJpeg(
  width: number,
  height: number,
  quality: number,
  draw: (pen: CanvasRenderingContext2D) => void,
): Promise<Blob | null> {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width, height })
  const pen = canvas.getContext('2d')
  if (!pen) return null
  pen.fillStyle = '#fff' // a JPEG has no transparency
  pen.fillRect(0, 0, width, height)
  draw(pen)
  return new Promise(resolve => canvas.toBlob(resolve, 'image/jpeg', quality))
}
