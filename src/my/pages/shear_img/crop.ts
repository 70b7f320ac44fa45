import { drawJpeg } from '@/runtime'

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

/** Where a finger is, from the frame's centre. */
export interface Point {
  x: number
  y: number
}
const middle = ([one, other = one]: Point[]): Point => ({ x: (one!.x + other!.x) / 2, y: (one!.y + other!.y) / 2 })
const spread = ([one, other = one]: Point[]) => Math.hypot(one!.x - other!.x, one!.y - other!.y)

/** What lies under one finger stays under it; two also pinch. */
export function follow(view: View, before: Point[], after: Point[]): View {
  const [from, to] = [middle(before), middle(after)]
  const scale = Math.min(2, Math.max(0.6, view.scale * (spread(after) / spread(before) || 1)))
  const growth = scale / view.scale
  const x = to.x + (view.x - from.x) * growth
  const y = to.y + (view.y - from.y) * growth
  return held({ ...view, scale, x, y }, 50)
}

/** Once the fingers are gone it fills the frame again. */
export const rest = (view: View): View => held({ ...view, scale: Math.max(1, view.scale) })

export async function cut(photo: CanvasImageSource, { width, height, x, y, scale }: View): Promise<File> {
  const ratio = (RESULT / FRAME) * scale
  const [w, h] = [width * ratio, height * ratio]
  const offset = RESULT / FRAME
  const blob = await drawJpeg(RESULT, RESULT, 0.9, pen =>
    pen.drawImage(photo, RESULT / 2 + x * offset - w / 2, RESULT / 2 + y * offset - h / 2, w, h),
  )
  if (!blob) throw new Error('the canvas gives no picture')
  return new File([blob], 'avatar.jpg', { type: blob.type })
}
