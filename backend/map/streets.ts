/**
 * The streets of the made-up country: a net of crossings, bent a little so that it doesn't look like a chessboard.
 * Vehicles drive along them, and the tiles show them. Positions are GCJ-02.
 */
export type Position = [longitude: number, latitude: number]

/** degrees between two streets that vehicles use */
export const BLOCK = 0.005

/** Where a place of the unbent net lies; both count in blocks. */
export function place(east: number, north: number): Position {
  const [u, v] = [east * BLOCK, north * BLOCK]
  return [
    u + 0.0016 * Math.sin(v * 130) + 0.0007 * Math.sin(v * 410 + 1),
    v + 0.0014 * Math.sin(u * 150 + 2) + 0.0006 * Math.sin(u * 370),
  ]
}

/** as far as a bent street can lie from its unbent line, in blocks */
export const BEND = 0.5

/** The crossing near a position. */
export const crossingNear = ([longitude, latitude]: Position): Position => [
  Math.round(longitude / BLOCK),
  Math.round(latitude / BLOCK),
]

const names =
  '迎宾大道 建设路 工业大道 人民路 物流大道 科技路 港湾大道 环城路 机场路 新能路 创业路 北环大道 滨河路 仓储路 光明路'.split(
    ' ',
  )
/** Every fourth street is a main one, with a name: those that run from west to east, and those from south to north. */
export const MAIN = 4
export const eastward = (north: number): string => names[Math.abs(north / MAIN) % names.length]!
export const northward = (east: number): string => names[Math.abs(east / MAIN + 7) % names.length]!
