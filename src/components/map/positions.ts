/** GCJ-02, as maps draw it. */
export interface Position {
  latitude: number
  longitude: number
}

/** A vehicle on the map, seen from above. */
export interface Mark extends Position {
  id: number | string
  /** where it heads, in degrees from north */
  dir?: number
  /** stands above it */
  label?: string
}

/** A road, a border: drawn as it is, in its own colour. */
export interface Line {
  points: readonly Position[]
  color?: string
  /** in px */
  width?: number
}

/** A position on a map of the world that is 1 wide and 1 high. */
export function flatten({ latitude, longitude }: Position): [x: number, y: number] {
  return [(longitude + 180) / 360, 0.5 - Math.asinh(Math.tan((latitude * Math.PI) / 180)) / (2 * Math.PI)]
}
export const flattenAll = (positions: readonly Position[]): Float64Array<ArrayBuffer> => {
  const flat = new Float64Array(2 * positions.length)
  positions.forEach((position, index) => flat.set(flatten(position), 2 * index))
  return flat
}
