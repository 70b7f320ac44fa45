/** The frame's side, in px; what lies in it becomes the picture. */
export const FRAME = 250
/** pixels of the picture that is made */
const RESULT = 100

/** The photo as it lies over the frame. */
export interface View {
  /** its size at scale 1, whose short side fills the frame */
  width: number
  height: number
  /** from the frame's centre to its own */
  x: number
  y: number
  scale: number
}

export function fit(width: number, height: number): View {
  const ratio = FRAME / Math.min(width, height)
  return { width: width * ratio, height: height * ratio, x: 0, y: 0, scale: 1 }
}

/** The photo covers the frame, but for `slack` px on each side. */
function held({ width, height, scale, ...view }: View, slack = 0): View {
  const within = (value: number, size: number) => {
    const reach = Math.max(0, (size * scale - FRAME) / 2) + slack
    return Math.min(reach, Math.max(-reach, value))
  }
  return { width, height, scale, x: within(view.x, width), y: within(view.y, height) }
}

/** It runs ahead of the finger, so that the ends of a long photo are in reach. */
export const drag = (view: View, x: number, y: number): View =>
  held({ ...view, x: view.x + 2 * x, y: view.y + 2 * y }, 50)

/** `spread`: how much further the two fingers are apart, in px. */
export function pinch(view: View, spread: number): View {
  const scale = view.scale + spread / 100
  return scale < 0.6 || scale > 2 ? view : { ...view, scale }
}

/** Once the fingers are gone it fills the frame again. */
export const rest = (view: View): View => held({ ...view, scale: Math.max(1, view.scale) })

export async function cut(photo: CanvasImageSource, { width, height, x, y, scale }: View): Promise<File> {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = RESULT
  const pen = canvas.getContext('2d')!
  pen.fillStyle = '#fff' // a JPEG has no transparency
  pen.fillRect(0, 0, RESULT, RESULT)
  const ratio = (RESULT / FRAME) * scale
  const [w, h] = [width * ratio, height * ratio]
  const offset = RESULT / FRAME
  pen.drawImage(photo, RESULT / 2 + x * offset - w / 2, RESULT / 2 + y * offset - h / 2, w, h)
  const blob = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.9))
  if (!blob) throw new Error('the canvas gives no picture')
  return new File([blob], 'avatar.jpg', { type: blob.type })
}
