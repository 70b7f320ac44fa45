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
