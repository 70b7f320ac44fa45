import type { RestrictionDetail } from '$ajax/regulations'
import type { Line, Position } from '@/components/map/positions'
import { bMapTransQQMap, isOnEarth } from '@/utils/geo'
import { fromJson } from '@/utils/json'

interface Point {
  lng: number | string
  lat: number | string
}

/** Nothing for what is no position: a map that is led there hangs. */
function positionOf(point: Point | null, isBD09 = false): Position[] {
  const [lng, lat] = [Number(point?.lng), Number(point?.lat)]
  if (!lng || !lat || !isOnEarth(lat, lng)) return []
  const place = isBD09 ? bMapTransQQMap(lng, lat) : { lng, lat }
  return [{ latitude: place.lat!, longitude: place.lng! }]
}

/** The roads of a restriction, as a map draws them. */
export function linesOf({ restrictedPolyline, dataId }: RestrictionDetail): Line[] {
  const told = fromJson(restrictedPolyline ?? '')
  const lines: Line[] = []
  const add = (points: Position[], color: string) => points.length && lines.push({ points, color, width: 5 })
  /** single points since the last road */
  let loose: Position[] = []
  for (const part of Array.isArray(told) ? (told as (Point | Point[] | null)[]) : []) {
    if (Array.isArray(part)) {
      add(loose, 'transparent') // these only have to be in sight
      loose = []
      add(
        part.flatMap(point => positionOf(point, !dataId)),
        '#0000FFDD',
      )
    } else loose.push(...positionOf(part))
  }
  add(loose, '#ce3544')
  return lines
}
