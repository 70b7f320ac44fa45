type Pen = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D

/** Draws a picture of this size, in pixels, as a JPEG; nothing where the phone can't. Workers, which have no document, may ask too. */
export async function drawJpeg(
  width: number,
  height: number,
  quality: number,
  draw: (pen: Pen) => void,
): Promise<Blob | null> {
  const canvas = globalThis.document
    ? Object.assign(document.createElement('canvas'), { width, height })
    : new OffscreenCanvas(width, height)
  const pen = canvas.getContext('2d') as Pen | null
  if (!pen) return null
  pen.fillStyle = '#fff' // a JPEG has no transparency
  pen.fillRect(0, 0, width, height)
  draw(pen)
  const type = 'image/jpeg'
  if ('convertToBlob' in canvas) return canvas.convertToBlob({ type, quality })
  return new Promise(resolve => canvas.toBlob(resolve, type, quality))
}
