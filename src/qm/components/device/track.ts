import type { Position } from '@/components/map/positions'
import type { DateLike } from '@/utils/dates'
import { positionOf } from './useDevice'

/** A point as a device has reported it, in WGS-84. */
export interface RawPoint {
  x: number | string
  y: number | string
  time: DateLike
  /** km/h */
  speed?: number
}
/** `dir`: where the vehicle heads, in degrees from north */
export type TrackPoint = Place & Pick<RawPoint, 'time' | 'speed'>

/** Something that can be followed along a line. */
export type Place = Position & { dir: number }

const headingTo = (from: Position, to: Position) => {
  const east = (to.longitude - from.longitude) * Math.cos((from.latitude * Math.PI) / 180)
  return (Math.atan2(east, to.latitude - from.latitude) * 180) / Math.PI
}

const isSame = (a: Position, b: Position) => a.latitude === b.latitude && a.longitude === b.longitude

/** Tells each point of a line where it leads on; the last ones, where it came from. */
function headed<Point extends Position>(line: readonly Point[]): (Point & Place)[] {
  const turns = line.map((here, index) => {
    const next = line[index + 1]
    return next && !isSame(here, next) ? headingTo(here, next) : undefined
  })
  let dir = turns.findLast(turn => turn !== undefined) ?? 0
  for (let index = turns.length - 1; index >= 0; index--) turns[index] = dir = turns[index] ?? dir
  return line.map((here, index) => ({ ...here, dir: turns[index]! }))
}

/** The points that have a position, each with the way it leads on. */
export const trackOf = (points: readonly RawPoint[]): TrackPoint[] =>
  headed(
    points.flatMap(({ x, y, time, speed }) => {
      const position = positionOf({ x, y })
      return position ? [{ ...position, time, speed }] : []
    }),
  )

const METRES = 111_320
/** The same line with a point every so many metres, however unevenly its own lie. */
export function evenly(line: readonly Position[], metres: number): Place[] {
  const places: Position[] = line.slice(0, 1)
  let left = metres
  line.forEach((to, index) => {
    const from = line[index - 1]
    if (!from) return
    const north = (to.latitude - from.latitude) * METRES
    const east = (to.longitude - from.longitude) * METRES * Math.cos((from.latitude * Math.PI) / 180)
    const length = Math.hypot(north, east)
    for (; left <= length; left += metres) places.push(between(from, to, left / length))
    left -= length
  })
  const last = line.at(-1)
  if (last && !isSame(last, places.at(-1)!)) places.push(last)
  return headed(places)
}

const between = (from: Position, to: Position, share: number): Position => ({
  latitude: from.latitude + (to.latitude - from.latitude) * share,
  longitude: from.longitude + (to.longitude - from.longitude) * share,
})

/** A place on a line: 2.5 is half way from the third point to the fourth. */
export function placeAt(line: readonly Place[], at: number): Place {
  const from = line[Math.floor(at)]!
  const to = line[Math.ceil(at)]
  return to && at % 1 ? { ...between(from, to, at % 1), dir: from.dir } : from
}
