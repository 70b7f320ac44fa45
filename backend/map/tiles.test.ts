/*
 * Asks the backend for map tiles as a browser would and reads the SVG text. It checks that each
 * zoom draws valid numbers, that streets meet at the border of two neighbouring tiles, and that
 * places off the map give 404.
 */
import { expect, test } from 'vitest'
import { createBackend } from '../index.ts'

const { fetch } = createBackend({ print: () => {}, trouble: () => {} })
const tile = (path: string) => fetch(new Request(`http://localhost/map/tiles/${path}.svg`))

test('every zoom has a map, whose streets go on in the next tile', async () => {
  for (let zoom = 0; zoom < 20; zoom++) {
    const column = Math.floor(((114.06 + 180) / 360) * 2 ** zoom)
    const row = Math.floor(0.4361 * 2 ** zoom)
    const drawn = await (await tile(`plain/${zoom}/${column}/${row}`)).text()
    // The lookahead refuses a drawing in which a failed calculation has left its word among the
    // coordinates.
    expect(drawn, `zoom ${zoom}`).toMatch(/^<svg(?!.*(NaN|undefined|Infinity)).*<\/svg>$/s)
  }
  // the same street leaves one tile where it enters the other
  const crossings = async (column: number, edge: number) => {
    const drawn = await (await tile(`plain/13/${column}/3572`)).text()
    const wide = /stroke="#fde293"[^>]* d="([^"]+)"/.exec(drawn)![1]!
    return wide.split('M').flatMap(line => {
      const points = line.split('L').map(point => point.split(' ').map(Number) as [number, number])
      return points.flatMap(([x, y], at) => {
        // The last point is paired with itself and so never counts as a crossing.
        const [nextX, nextY] = points[at + 1] ?? [x, y]
        const isAcross = x <= edge && nextX > edge && y > 0 && y < 256
        // Finds the height at the edge between two points: from 250,100 to 262,112 it is 106 at
        // 256. Rounding absorbs the tenths in the drawn numbers.
        return isAcross ? [Math.round(y + ((edge - x) / (nextX - x)) * (nextY - y))] : []
      })
    })
  }
  const [here, there] = [await crossings(6691, 256), await crossings(6692, 0)]
  // Two empty lists would be equal too.
  expect(here.length).toBeGreaterThan(0)
  expect(here).toEqual(there)
})

test('there is nothing beyond the edge of the world', async () => {
  expect((await tile('plain/3/8/0')).status).toBe(404)
  expect((await tile('plain/3/x/0')).status).toBe(404)
})
