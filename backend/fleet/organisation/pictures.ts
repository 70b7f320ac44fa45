/*
 * Draws the icons of the fleet pages as SVG and registers a route for each, though the paths end
 * in .png. Drawings are kept as path text on a 48 × 48 field and are put into a picture when their
 * route is asked for. A drawing's place in its list becomes the number in its path, so inserting
 * or reordering entries changes which picture an existing address shows.
 */
import { circle, fade, icon, line, path, sendDrawing, rect, svg } from '../../pictures/svg.ts'
import { tile, type Tone } from '../../pictures/tile.ts'
import type { Server } from '../../routes.ts'
import { tiles } from '../vehicles/tiles.ts'

// Drawings of 48 × 48, in lines.
const person = 'M24 10a7 7 0 1 0 0 14a7 7 0 1 0 0-14M11 38c1-8 6-11 13-11s12 3 13 11'
/**
 * Set left of the middle, which leaves room on the right for a second sign such as `plus`, drawn
 * from x 30 to 40.
 */
const smallPerson = 'M20 12a6 6 0 1 0 0 12a6 6 0 1 0 0-12M9 37c1-8 5-10 11-10s10 2 11 10'
/**
 * Each of these pieces begins with an absolute M, so they can be joined end to end into one path.
 */
const plus = 'M35 16v10M30 21h10'
/**
 * The wheels are arcs that end .1 beside their start: an arc ending exactly where it began draws
 * nothing.
 */
const truck = 'M7 14h19v18H7zM26 20h8l7 7v5H26zM14 35.500a3 3 0 1 0 .1 0M33 35.500a3 3 0 1 0 .1 0'
const paper = 'M14 10h14l7 7v21H14zM28 10v7h7'
/**
 * A full circle from two half arcs, from (24,10) down to (24,38) and back, around the centre
 * (24,24).
 */
const coin = 'M24 10a14 14 0 1 0 0 28a14 14 0 1 0 0-28'
const yuan = 'M19 17l5 7l5-7M24 24v8M19 25h10M19 29h10'

/**
 * The first entry becomes tab 1. The person gets a closing z here, which joins the ends of the
 * shoulders along the bottom.
 */
const tabs = [
  'M24 8a13 13 0 0 0-13 13c0 9 13 19 13 19s13-10 13-19A13 13 0 0 0 24 8zM24 16a5 5 0 1 0 0 10a5 5 0 1 0 0-10',
  'M10 40h28M12 30h5v10h-5zM21.500 20h5v20h-5zM31 11h5v29h-5z',
  'M10 10h11v11H10zM27 10h11v11H27zM10 27h11v11H10zM27 27h11v11H27z',
  truck,
  `${person}z`,
]

/**
 * Takes the second item of a vehicle tile. The `!` checks nothing at run time, so a name missing
 * from `tiles` throws while this module loads.
 */
const drawn = (name: string) => tiles[name]![1]
/**
 * Ends without a keyhole; its users append one as a short stroke.
 */
const lock = 'M14 22h20v15H14zM18 22v-4a6 6 0 0 1 12 0v4'
/** The tools of the workbench: a colour a group, and their drawings in the order of the group. */
const tools: [tone: Tone, drawings: string[]][] = [
  [
    'blue',
    [
      'M21 11a10 10 0 1 0 0 20a10 10 0 1 0 0-20M28.500 28.500L38 38M21 16v6M21 26v.1',
      `M20 10a10 10 0 0 0-10 10c0 7 10 16 10 16s10-9 10-16A10 10 0 0 0 20 10zM20 17a3 3 0 1 0 .1 0M37 28v10M32 33h10`,
      `${smallPerson}M32 13a6 6 0 0 1 0 11M35 28c3 1 4 4 4 9`,
      drawn('device'),
      `${lock}M24 27v5`,
      'M24 10a14 14 0 1 0 0 28a14 14 0 1 0 0-28M24 16v8l6 4',
    ],
  ],
  [
    'green',
    [
      `${truck}M7 9h14`,
      `M7 16h18v16H7zM25 22h7l7 6v4H25zM14 35.500a3 3 0 1 0 .1 0M32 35.500a3 3 0 1 0 .1 0M35 8v10M30 13h10`,
      smallPerson + plus,
      drawn('change'),
      drawn('giveBack'),
      'M9 30l6 6h12l12-9c-2-3-5-2-7-1l-5 3M9 30v8M17 30h9c3 0 3-4 0-4h-6l-5-2M20 11h14v10H20z',
      drawn('repair'),
      drawn('accident'),
      drawn('checkup'),
      drawn('insure'),
      truck,
      'M24 9l4.500 9l10 1.500l-7 7l1.500 10l-9-4.500l-9 4.500l1.500-10l-7-7l10-1.500z',
      'M11 15h26M19 15v-4h10v4M14 15l2 23h16l2-23M21 21v11M27 21v11',
      'M8 34h32M12 34V22h14v12M26 26h6l5 8M12 16l6 6M16 38.500a2 2 0 1 0 .1 0M32 38.500a2 2 0 1 0 .1 0',
    ],
  ],
  [
    'amber',
    [
      coin + yuan,
      `${paper}M20 25h9M24.500 20.500v9M20 34h9`,
      'M16 14l-5 5l5 5M11 19h17a8 8 0 0 1 0 16H16',
      `${paper}M20 26l4 4l7-8`,
      `${paper}M20 23h9M20 28h9M20 33h5`,
      'M9 14h30v20H9zM9 20h30M14 28h7M29 28l2 2l4-4',
    ],
  ],
  [
    'violet',
    [
      smallPerson + plus,
      'M10 12h28v19H24l-8 7v-7h-6zM17 19h14M17 24h9',
      `${paper}M19 31l9-9l4 4l-9 9h-4z`,
      'M37 18a14 14 0 1 0 1 9M38 10v9h-9M24 17v8l5 3',
      `${paper}M20 23h9M20 28h9M20 33h9`,
      `M16 11a5 5 0 1 0 .1 0M8 31c1-7 3-8 8-8M32 21a5 5 0 1 0 .1 0M24 40c1-7 3-8 8-8s7 1 8 8M26 12h8v5M22 36h-8v-5`,
    ],
  ],
]

/** small signs beside a line of text */
const signs: Record<string, string> = {
  user: person,
  password: `${lock}M24 27v5`,
  'password-2': `${lock}M24 27v5`,
  notice: 'M14 33V22a10 10 0 0 1 20 0v11l4 4H10zM21 41h6',
  'customer-s': 'M11 27v-4a13 13 0 0 1 26 0v4M11 25h5v9h-5zM32 25h5v9h-5zM36 34c0 4-4 5-9 5',
  change: 'M12 19h24M29 12l7 7M36 30H12M19 37l-7-7',
}

/**
 * The square is filled through url(#logo), so the first argument of `fade` has to stay 'logo'. The
 * wheels come after the body so that they lie on top of it.
 */
const logo = (tint: string) => {
  const wheels = circle(58, 106, 11, '#fff') + circle(112, 106, 11, '#fff')
  const body = path('M28 54h62v46H28zM96 66h24l16 18v16H96z', '#fff')
  return svg(160, 160, fade('logo', '#3aa8ff', tint) + rect(0, 0, 160, 160, 'url(#logo)', 'rx="36"') + body + wheels)
}

const ROOT = '/main_image/app-image/qm'

/** What the fleet half of the app shows on its workbench, in its tabs and at its door. */
export default (server: Server): void => {
  tabs.forEach((drawing, index) => {
    server.get(`${ROOT}/tab-bar2/${index + 1}.png`, () => sendDrawing(icon(drawing, '#6b6f76')))
    // The -a variant has the same number and drawing, in blue with a third colour added.
    server.get(`${ROOT}/tab-bar2/${index + 1}-a.png`, () => sendDrawing(icon(drawing, '#008efa', '#cfe8ff')))
  })
  // Both counts start at 1 in the path: the first drawing of the second group is
  // home-icon3/2-1.png, in green.
  tools.forEach(([tone, drawings], group) =>
    drawings.forEach((drawing, index) =>
      server.get(`${ROOT}/home-icon3/${group + 1}-${index + 1}.png`, () => sendDrawing(tile(tone, drawing))),
    ),
  )
  // The key is the file name, so 'password-2' is served as icons/password-2.png.
  for (const [name, drawing] of Object.entries(signs))
    server.get(`${ROOT}/icons/${name}.png`, () => sendDrawing(svg(48, 48, line(drawing, '#4a4f57', 3))))
  server.get(`${ROOT}/logo.png`, () => sendDrawing(logo('#0a63d8')))
  // The same picture as logo.png under a second name.
  server.get(`${ROOT}/logo-2.png`, () => sendDrawing(logo('#0a63d8')))
}
