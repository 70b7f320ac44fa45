/*
 * Draws square map tiles of the made-up country as SVG, each on its own and without keeping
 * anything between requests. A tile's number gives its borders in degrees, pixel turns positions
 * into places on the tile, and shapes and labels gather until they are joined at the end. Later
 * shapes cover earlier ones, so the order of drawing is the order of layers. Whatever crosses a
 * border is drawn by both tiles, so everything must follow from its position and the zoom, never
 * from where a tile begins.
 */
import { cities, type City } from '../catalogue/cities.ts'
import type { Server } from '../routes.ts'
import type { World } from '../world.ts'
import { BEND, BLOCK, eastward, MAIN, northward, place, type Position } from './streets.ts'

const SIZE = 256
type Pixel = [x: number, y: number]

/** The colours of the plain map and of the one from above. */
const styles = {
  plain: {
    country: '#e8f0dc',
    town: '#f5f3ee',
    water: '#a9d3f0',
    park: '#cfe8c0',
    yard: '#e9e6f2',
    house: '#e6e1d8',
    edge: '#d9d3c7',
    street: '#ffffff',
    main: '#fde293',
    text: '#5f6368',
    halo: '#ffffff',
  },
  satellite: {
    country: '#3f5538',
    town: '#5d6258',
    water: '#24465c',
    park: '#2f4a2b',
    yard: '#767a74',
    house: '#8d8f8a',
    edge: '#4b5047',
    street: '#a3a59c',
    main: '#c9bf94',
    text: '#ffffff',
    halo: '#26301f',
  },
}
type Style = (typeof styles)['plain']

/** the same for the same place, from 0 to below 1 */
function chance(east: number, north: number, salt = 0): number {
  // The salt gives one place several independent values. Math.imul keeps to 32 bits, and ">>> 0"
  // makes the result unsigned, so dividing by 2 ** 32 stays below 1.
  let mixed = Math.imul(east ^ 0x9e3779b9, 0x85ebca6b) ^ Math.imul(north + salt * 7919, 0xc2b2ae35)
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x2c1b3c6d)
  return ((mixed ^ (mixed >>> 13)) >>> 0) / 4294967296
}

/**
 * Rivers lie 0.45 degrees apart and sway by at most 0.075, so two of them never meet.
 */
const riverAt = (row: number, longitude: number) =>
  row * 0.45 + 0.1 + 0.06 * Math.sin(longitude * 9 + row * 1.9) + 0.015 * Math.sin(longitude * 41 + row)

function drawTile(towns: City[], zoom: number, column: number, row: number, style: Style): string {
  const across = 360 / 2 ** zoom
  // Web Mercator backwards, from a row to its latitude. It has to remain the inverse of pixel
  // below, or the tile's upper border would no longer fall on y = 0.
  const latitudeOf = (y: number) => (Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / 2 ** zoom))) * 180) / Math.PI
  const [west, north, south] = [column * across - 180, latitudeOf(row), latitudeOf(row + 1)]
  const pixel = ([longitude, latitude]: Position): Pixel => {
    const turn = Math.asinh(Math.tan((latitude * Math.PI) / 180)) / Math.PI
    return [((longitude - west) / across) * SIZE, (((1 - turn) / 2) * 2 ** zoom - row) * SIZE]
  }
  const path = (points: Position[]) =>
    `M${points
      .map(point =>
        pixel(point)
          .map(value => value.toFixed(1))
          .join(' '),
      )
      .join('L')}`
  // Pixels for each block decide what is shown: about 3.6 at zoom 10, 14.6 at 12, 29 at 13 and 117
  // at 15.
  const perBlock = (BLOCK / across) * SIZE
  const shapes: string[] = []
  const fill = (colour: string, paths: string[]) =>
    paths.length && shapes.push(`<path fill="${colour}" d="${paths.join('')}"/>`)
  const stroke = (colour: string, width: number, paths: string[]) =>
    paths.length &&
    shapes.push(
      `<path fill="none" stroke="${colour}" stroke-width="${width.toFixed(1)}" stroke-linecap="round" stroke-linejoin="round" d="${paths.join('')}"/>`,
    )
  const labels: string[] = []
  const label = (text: string, at: Position, size: number, weight = 400, more = '') => {
    const [x, y] = pixel(at)
    // Text that is centred a little outside can still reach in, so it is kept and cut off by the
    // border.
    if (x > -120 && x < SIZE + 120 && y > -60 && y < SIZE + 60)
      labels.push(
        `<text x="${x.toFixed(1)}" y="${y.toFixed(1)}" font-size="${size}" font-weight="${weight}"${more}>${text}</text>`,
      )
  }

  // blocks that the tile shows, with what bends into it
  const margin = BEND + 40 / perBlock
  // Gives whole multiples of step, not steps counted from the tile's border: from 10.3 with a
  // margin of 1.87 and a step of 4, the first is 12. Neighbouring tiles thus choose the same
  // streets and the same points on them.
  const range = (from: number, to: number, step = 1) => {
    const first = Math.ceil((from - margin) / step) * step
    const count = Math.max(0, Math.floor((to + margin - first) / step) + 1)
    return Array.from({ length: count }, (_, index) => first + index * step)
  }
  const [left, right, low, high] = [west / BLOCK, (west + across) / BLOCK, south / BLOCK, north / BLOCK]

  for (const { longitude, latitude } of towns) {
    const [x, y] = pixel([longitude, latitude])
    const radius = (0.21 / across) * SIZE
    // Tests the circle's reach and not its centre, as the ground of a town can fill a tile that
    // its centre is far from.
    if (x > -radius && x < SIZE + radius && y > -radius * 1.2 && y < SIZE + radius * 1.2)
      shapes.push(`<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="${radius.toFixed(1)}" fill="${style.town}"/>`)
  }

  if (perBlock > 20) {
    const [parks, yards, ponds, houses]: string[][] = [[], [], [], []]
    // A block is counted from its south-west crossing, so one that begins before the border can
    // still reach in.
    for (const i of range(left - 1, right))
      for (const j of range(low - 1, high)) {
        // One draw decides the use: 11% parks, 16% yards, 2% ponds. The rest gets houses, but only
        // from zoom 15 on, where a block is over 90 pixels wide.
        const kind = chance(i, j)
        const inner = (a: number, b: number) => place(i + a, j + b)
        const box = (a: number, b: number, c: number, d: number) =>
          `${path([inner(a, b), inner(c, b), inner(c, d), inner(a, d)])}Z`
        if (kind < 0.11) parks!.push(box(0.06, 0.06, 0.94, 0.94))
        else if (kind < 0.27) yards!.push(box(0.06, 0.06, 0.94, 0.94))
        else if (kind < 0.29) ponds!.push(box(0.2, 0.25, 0.8, 0.7))
        else if (perBlock > 90)
          for (let house = 0; house < 16; house++) {
            // Sixteen plots in a grid of four by four: house 6 begins at 0.53 and 0.30 of the
            // block. Houses are at most 0.17 wide and 0.13 deep, less than the 0.23 between plots,
            // so they don't touch.
            const [a, b] = [0.07 + (house % 4) * 0.23, 0.07 + Math.floor(house / 4) * 0.23]
            const size = 0.08 + chance(i, j, house + 1) * 0.09
            // Swapped coordinates give a draw apart from the one for the size; about 72% of the
            // plots are built on.
            if (chance(j, i, house) < 0.72) houses!.push(box(a, b, a + size, b + 0.13))
          }
      }
    fill(style.park, parks!)
    fill(style.yard, yards!)
    fill(style.water, ponds!)
    fill(style.house, houses!)
  }

  if (zoom > 6) {
    // Begins one river below the tile and ends above it, since rivers lie off their rows and sway.
    const first = Math.floor(south / 0.45) - 1
    const rivers = Array.from({ length: Math.ceil((north - south) / 0.45) + 2 }, (_, index) =>
      path(
        Array.from({ length: 33 }, (_, step) => {
          // Runs from two steps before the tile to two beyond it, so the round ends of the line
          // stay out of sight.
          const longitude = west + ((step - 2) / 28) * across
          return [longitude, riverAt(first + index, longitude)]
        }),
      ),
    )
    stroke(style.water, Math.max(1, (0.0045 / across) * SIZE), rivers)
  }

  // Streets: the fewer, the farther away.
  const streets = (step: number, skip: number) => {
    // Distance between a street's points, in blocks: 1.5 at zoom 10, 0.5 at 13 and 0.125 at 15,
    // where the bends show. It depends on the zoom alone, so neighbours draw the same line.
    const fine = Math.max(1, Math.round(12 / perBlock)) / (perBlock > 60 ? 8 : 2)
    // A skip of 4 leaves out the main streets, which are drawn separately. With a step of 0.5 and
    // a skip of 1 only the lanes halfway between streets remain; 0 keeps all.
    const isOwn = (line: number) => !skip || line % skip !== 0
    const lines = [
      ...range(left, right, step)
        .filter(isOwn)
        .map(i => range(low, high, fine).map(j => place(i, j))),
      ...range(low, high, step)
        .filter(isOwn)
        .map(j => range(left, right, fine).map(i => place(i, j))),
    ]
    return lines.filter(line => line.length > 1).map(path)
  }
  if (zoom > 7) {
    // Takes the steps whose streets are at least 26 pixels apart. Zoom 11 gives 4 and 16, zoom 10
    // gives 16 and 64, and zoom 8 only 64, which leaves small undefined.
    const [main = 4, small] = [4, 16, 64].flatMap(step => (perBlock * step >= 26 ? [step] : []))
    const width = Math.min(16, Math.max(1.4, perBlock * 0.06))
    if (perBlock > 60) {
      const lanes = streets(0.5, 1)
      stroke(style.edge, width * 0.5 + 1.4, lanes)
      stroke(style.street, width * 0.5, lanes)
    }
    const common = perBlock >= 12 ? streets(1, 4) : []
    const wide = streets(main, 0)
    // Both edges come before both fills. An edge of a main street drawn after the common fill
    // would put a line across every side street that joins it.
    stroke(style.edge, width + 1.6, common)
    const wider = perBlock < 5 ? 1 : width * 1.5
    stroke(style.edge, wider + 1.2, wide)
    stroke(style.street, width, common)
    stroke(perBlock < 5 ? style.street : style.main, wider, wide)
    // Far out, the sparser net is drawn once more in the main colour, so that the biggest roads
    // stand out.
    if (small && perBlock < 12) stroke(style.main, 3, streets(small, 0))

    if (perBlock > 20) {
      // The names need multiples of MAIN, as eastward and northward divide by it to find their
      // place in the list. Labels repeat every 8 blocks, begin early enough for text from outside,
      // and stand off the crossings.
      for (const j of range(low, high, MAIN))
        for (const i of range(left - 6, right + 6, 8)) label(eastward(j), place(i + 2.5, j), 11)
      for (const i of range(left, right, MAIN))
        for (const j of range(low - 6, high + 6, 8))
          label(northward(i), place(i, j + 5.5), 11, 400, ' writing-mode="vertical-rl"')
    }
  } else {
    const near = (town: City) =>
      towns
        .filter(other => other !== town)
        .sort(
          (a, b) =>
            Math.hypot(a.longitude - town.longitude, a.latitude - town.latitude) -
            Math.hypot(b.longitude - town.longitude, b.latitude - town.latitude),
        )
        .slice(0, 3)
    // Each town is joined to its three nearest, measured in plain degrees. Two towns that choose
    // each other get their road twice, in the same place.
    const roads = towns.flatMap(town =>
      near(town).map(other =>
        path([
          [town.longitude, town.latitude],
          [other.longitude, other.latitude],
        ]),
      ),
    )
    stroke(style.main, 2, roads)
  }

  for (const { cityName, longitude, latitude, districts } of towns) {
    if (zoom < 13) label(cityName, [longitude, latitude], zoom < 8 ? 12 : 15, 600)
    // The offsets match those of the suggestions in service.ts, so a district that is found there
    // lies under its name here.
    if (zoom > 9 && zoom < 16)
      districts.forEach((name, index) =>
        label(name, [longitude + 0.05 * (index + 1), latitude + 0.04 * (index + 1)], 13, 600),
      )
  }

  // Labels come after all shapes, so no street covers them; paint-order puts the halo behind the
  // letters.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}" width="${SIZE}" height="${SIZE}"><rect width="${SIZE}" height="${SIZE}" fill="${style.country}"/>${shapes.join('')}<g font-family="PingFang SC,Noto Sans CJK SC,sans-serif" text-anchor="middle" dominant-baseline="central" fill="${style.text}" stroke="${style.halo}" stroke-width="3" paint-order="stroke">${labels.join('')}</g></svg>`
}

/** Tiles as map services number them: "/map/tiles/plain/12/3345/1785.svg". */
export default (server: Server): void => {
  server.get('/map/tiles/:style/:zoom/:column/:row', context => {
    const world: World = context.env
    const { style: name, zoom, column, row } = context.req.param()
    // Any other style name gets the plain map.
    const style = name === 'satellite' ? styles.satellite : styles.plain
    // parseInt stops at the first character that is no digit, so "1785.svg" gives 1785.
    const [z, x, y] = [zoom, column, row].map(text => Number.parseInt(text)) as [number, number, number]
    // Written as a negated whole because text without a number gives NaN, which fails every
    // comparison and so ends in 404. Zoom 3 has columns 0 to 7; column 8 is refused.
    if (!(z >= 0 && z <= 22 && x >= 0 && y >= 0 && x < 2 ** z && y < 2 ** z)) return context.text('Not found', 404)
    return context.body(drawTile(world.rows(cities), z, x, y, style), 200, {
      'Content-Type': 'image/svg+xml',
      'Cache-Control': 'max-age=3600',
    })
  })
}
