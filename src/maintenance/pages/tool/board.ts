import type { PointGroup } from 'signature_pad'

/**
 * A signature is long: on an upright phone it is written along the phone, from the top down, by somebody who holds it
 * sideways. What they read as "right" is then the phone's "down".
 */
export interface Size {
  width: number
  height: number
}
export const isUpright = ({ width, height }: Size) => height > width

const turned = ({ width, height }: Size): Size => ({ width: height, height: width })
const asRead = (size: Size) => (isUpright(size) ? turned(size) : size)

/** What was written before the phone was turned, where it belongs now. */
export function moved(strokes: PointGroup[], from: Size, to: Size): PointGroup[] {
  const [before, now] = [asRead(from), asRead(to)]
  const scale = Math.min(now.width / before.width, now.height / before.height)
  return strokes.map(stroke => ({
    ...stroke,
    points: stroke.points.map(point => {
      const read = isUpright(from) ? { x: point.y, y: from.width - point.x } : point
      const [x, y] = [read.x * scale, read.y * scale]
      return { ...point, ...(isUpright(to) ? { x: to.width - y, y: x } : { x, y }) }
    }),
  }))
}

/** What is written, with room around it. */
export function inked(strokes: PointGroup[], { width, height }: Size, room = 24): Size & { x: number; y: number } {
  const points = strokes.flatMap(stroke => stroke.points)
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)]
  const x = Math.max(0, Math.min(...xs) - room)
  const y = Math.max(0, Math.min(...ys) - room)
  return {
    x,
    y,
    width: Math.min(width, Math.max(...xs) + room) - x,
    height: Math.min(height, Math.max(...ys) + room) - y,
  }
}
