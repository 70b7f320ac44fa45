import { circle, fade, line, path, rect } from './svg.ts'

/** Vehicles from the side, front at the left, standing on y = 0; one unit is a centimetre. */
export type VehicleKind =
  'microvan' | 'van' | 'bigvan' | 'highvan' | 'minitruck' | 'smalltruck' | 'lighttruck' | 'reefer' | 'heavytruck'

interface Drawing {
  length: number
  height: number
  draw: (paint: Paint) => string
}
export interface Paint {
  body: string
  shade: string
  accent: string
}

export const paints: Paint[] = [
  { body: '#ffffff', shade: '#d5dde6', accent: '#19a974' },
  { body: '#f7f9fb', shade: '#cbd5df', accent: '#2f80ed' },
  { body: '#e8f1f8', shade: '#b5c8d8', accent: '#0f62a8' },
  { body: '#fefefe', shade: '#d8dde2', accent: '#f2694a' },
  { body: '#dfe5ea', shade: '#aab6c2', accent: '#20343f' },
  { body: '#46a6e8', shade: '#2478b8', accent: '#ffffff' },
  { body: '#3fb98a', shade: '#23885f', accent: '#ffffff' },
  { body: '#fbc64a', shade: '#d99a1c', accent: '#3a3f47' },
  { body: '#e2564a', shade: '#ae342b', accent: '#ffffff' },
  { body: '#3d5a80', shade: '#263c59', accent: '#9fd3ff' },
]

/** several vehicles of different colours may stand in one picture */
const tint = (colour: string) => `body${colour.slice(1)}`
const glass = '#2c3e50'
const gleam = 'rgba(255,255,255,.22)'
const dark = '#2b323a'

const wheel = (x: number, radius: number): string =>
  circle(x, -radius, radius, '#23272d') +
  circle(x, -radius, radius * 0.64, '#c9d1d9') +
  circle(x, -radius, radius * 0.52, '#8d99a5') +
  [0, 60, 120]
    .map(
      turn =>
        `<rect x="${x - radius * 0.5}" y="${-radius - 2}" width="${radius}" height="4" fill="#dfe5ea" transform="rotate(${turn} ${x} ${-radius})"/>`,
    )
    .join('') +
  circle(x, -radius, radius * 0.16, '#eef2f5')

const arch = (x: number, radius: number): string =>
  path(
    `M${x - radius - 7} -28v-${radius - 22}a${radius + 7} ${radius + 7} 0 0 1 ${2 * radius + 14} 0v${radius - 22}z`,
    '#1c2025',
  )

const shadow = (length: number): string =>
  `<ellipse cx="${length / 2}" cy="1" rx="${length * 0.54}" ry="9" fill="#0b1b2b" opacity=".2"/>`

/** One box from bumper to tailgate. `nose` is how far the bonnet reaches before the windscreen. */
function van(length: number, height: number, nose: number, sideWindows: boolean): Drawing {
  const roof = -height
  const belt = -height * 0.56
  const radius = 31
  const front = nose + 52
  const rear = length - 82
  const post = nose + (height + belt) * 0.62
  const doorEnd = post + 82
  const panel = (from: number, to: number) => `M${from} ${belt}V${roof + 22}H${to}V${belt}z`
  return {
    length,
    height,
    draw: ({ body, shade, accent }) => `
      <defs>${fade(tint(body), body, shade)}</defs>${shadow(length)}
      ${path(`M10 -24Q0 -26 1 -44L4 -74Q6 -${height * 0.44} ${nose * 0.55 + 6} ${belt + 6}L${nose + 8} ${belt}L${post - 6} ${roof + 12}Q${post + 6} ${roof} ${post + 34} ${roof}H${length - 26}Q${length - 6} ${roof} ${length - 4} ${roof + 22}L${length} -60V-34Q${length} -24 ${length - 12} -24z`, `url(#${tint(body)})`)}
      ${path(`M${nose + 18} ${belt}L${post + 4} ${roof + 20}H${post + 16}V${belt}z`, glass)}
      ${path(`M${post + 22} ${belt}V${roof + 20}H${doorEnd}V${belt}z`, glass)}
      ${path(`M${post + 30} ${belt}l20 ${roof + 20 - belt}h14l-20 ${belt - roof - 20}z`, gleam)}
      ${sideWindows ? path(panel(doorEnd + 14, doorEnd + 14 + (length - doorEnd - 40) * 0.48), glass) + path(panel(doorEnd + 22 + (length - doorEnd - 40) * 0.48, length - 18), glass) : ''}
      ${rect(doorEnd + 8, belt + 14, length - doorEnd - 14, 9, accent, 'opacity=".9"')}
      ${rect(6, -42, length - 8, 18, shade, 'opacity=".75" rx="6"')}
      ${line(`M${post + 16} ${belt}V-44M${doorEnd + 7} ${roof + 16}V-30M${doorEnd + 10 + (length - doorEnd) * 0.5} ${roof + 16}V${belt + 30}`, 'rgba(20,35,50,.28)', 2)}
      ${line(`M${doorEnd - 20} ${belt + 16}h12M${doorEnd + 16} ${belt + 34}h12`, dark, 4)}
      ${path(`M5 -78l${nose * 0.4 + 16} -10l4 16l-22 7z`, '#fff7d6', 'stroke="#9fb0bf" stroke-width="1.5"')}
      ${rect(length - 9, belt + 8, 9, 34, '#d9443a', 'rx="3"')}
      ${path(`M${nose + 22} ${belt - 4}h-15v-22q0 -5 6 -5h9z`, dark)}
      ${arch(front, radius)}${arch(rear, radius)}${wheel(front, radius)}${wheel(rear, radius)}`,
  }
}

type Cargo = 'box' | 'fence' | 'reefer' | 'sides'

/** A cab with its load behind it; the battery hangs between the axles. */
function truck(
  length: number,
  height: number,
  cab: number,
  cabHeight: number,
  cargo: Cargo,
  radius: number,
  rearAxles = 1,
): Drawing {
  const floor = -radius * 2 - 14
  const start = cab + 16
  const cabRoof = -cabHeight
  const belt = floor + (cabRoof - floor) * 0.42
  const front = cab * 0.52
  const rear = length - (cab > 190 ? 130 : 95)
  const axles = [front, ...Array.from({ length: rearAxles }, (_, index) => rear - index * (radius * 2 + 12))]
  const load = (paint: Paint): string => {
    const top = -height
    const width = length - start
    if (cargo === 'sides' || cargo === 'fence') {
      const bars = Array.from(
        { length: Math.floor(width / 34) },
        (_, index) => `M${start + 14 + index * 34} ${floor - 40}V${top + 6}`,
      )
      return (
        (cargo === 'fence'
          ? rect(start + 6, top + 4, width - 12, floor - top - 44, '#f0e2c4') +
            line(
              `${bars.join('')}M${start + 3} ${top + 4}H${length - 3}M${start + 3} ${(top + floor - 40) / 2}H${length - 3}`,
              paint.shade,
              7,
            )
          : '') +
        rect(start, floor - 46, width, 46, `url(#${tint(paint.body)})`, 'rx="3"') +
        line(
          `M${start + width / 3} ${floor - 44}v42M${start + (width / 3) * 2} ${floor - 44}v42`,
          'rgba(20,35,50,.3)',
          3,
        )
      )
    }
    const ribs = Array.from(
      { length: Math.floor(width / 42) },
      (_, index) => `M${start + 30 + index * 42} ${top + 12}V${floor - 8}`,
    )
    return (
      rect(start, top, width, floor - top, 'url(#load)', 'rx="4"') +
      line(ribs.join(''), 'rgba(40,60,80,.12)', 3) +
      rect(start, floor - 10, width, 10, '#9aa7b3') +
      path(
        `M${start} ${floor - 52}H${length}v16H${start}z`,
        paint.accent === '#ffffff' ? paint.body : paint.accent,
        'opacity=".92"',
      ) +
      (cargo === 'reefer'
        ? rect(start - 26, top + 8, 30, 56, '#e9eef2', 'rx="5" stroke="#a9b6c2" stroke-width="2"') +
          line(`M${start - 20} ${top + 22}h16m-16 10h16m-16 10h16`, '#7d8b98', 3) +
          [0, 60, 120]
            .map(
              turn =>
                `<g transform="rotate(${turn} ${start + width / 2} ${(top + floor) / 2 - 16})">${line(`M${start + width / 2 - 34} ${(top + floor) / 2 - 16}h68m-12 -9l-9 9l9 9m-44 -18l9 9l-9 9`, '#4aa8e0', 6)}</g>`,
            )
            .join('')
        : '')
    )
  }
  return {
    length,
    height: Math.max(height, cabHeight),
    draw: paint => `
      <defs>${fade(tint(paint.body), paint.body, paint.shade)}${fade('load', '#ffffff', '#dce4eb')}</defs>${shadow(length)}
      ${rect(cab * 0.5, floor - 2, length - cab * 0.5 - 6, 14, '#39424c')}
      ${rect(front + radius + 22, floor + 10, Math.max(46, axles.at(-1)! - radius - front - radius - 46), -floor - 36, '#4d5965', 'rx="6"')}
      ${path(`M${(cab + rear) / 2} ${floor + 16}l-12 18h10l-6 15l18 -21h-10l6 -12z`, '#45d483')}
      ${load(paint)}
      ${path(`M6 ${floor + 34}Q0 ${floor + 30} 1 ${floor + 14}L5 ${belt}L${cab * 0.17} ${cabRoof + 16}Q${cab * 0.2} ${cabRoof} ${cab * 0.34} ${cabRoof}H${cab - 8}Q${cab} ${cabRoof} ${cab} ${cabRoof + 10}V${floor + 34}z`, `url(#${tint(paint.body)})`)}
      ${path(`M13 ${belt}L${cab * 0.21} ${cabRoof + 24}H${cab * 0.3}V${belt}z`, glass)}
      ${path(`M${cab * 0.37} ${belt}V${cabRoof + 24}H${cab * 0.8}V${belt}z`, glass)}
      ${path(`M${cab * 0.46} ${belt}l14 ${cabRoof + 24 - belt}h12l-14 ${belt - cabRoof - 24}z`, gleam)}
      ${line(`M${cab * 0.335} ${cabRoof + 18}V${floor + 30}M${cab * 0.86} ${cabRoof + 18}V${floor + 16}`, 'rgba(20,35,50,.28)', 2)}
      ${line(`M${cab * 0.7} ${belt + 16}h12`, dark, 4)}
      ${rect(2, floor + 16, cab * 0.3, 20, dark, 'rx="5"')}
      ${path(`M4 ${floor - 2}l${cab * 0.15} -6v14h-${cab * 0.15}z`, '#fff7d6', 'stroke="#9fb0bf" stroke-width="1.5"')}
      ${path(`M${cab * 0.12} ${belt - 6}h-15v-34q0 -5 5 -5h10z`, dark)}
      ${rect(length - 8, floor + 2, 8, 18, '#d9443a', 'rx="2"')}
      ${arch(front, radius)}${axles.map(x => wheel(x, radius)).join('')}`,
  }
}

export const vehicles: Record<VehicleKind, Drawing> = {
  microvan: van(405, 186, 34, true),
  van: van(460, 190, 44, false),
  bigvan: van(515, 205, 48, false),
  highvan: van(590, 268, 62, false),
  minitruck: truck(410, 120, 148, 178, 'sides', 28),
  smalltruck: truck(480, 232, 152, 188, 'fence', 30),
  lighttruck: truck(600, 312, 176, 226, 'box', 38),
  reefer: truck(600, 318, 176, 226, 'reefer', 38),
  heavytruck: truck(900, 385, 228, 330, 'box', 50, 2),
}

/** The vehicle scaled to `width`, its wheels on the line `ground`. */
export function vehicle(
  kind: VehicleKind,
  paint: Paint,
  x: number,
  ground: number,
  width: number,
  mirrored = false,
): string {
  const { length, draw } = vehicles[kind]
  const scale = width / length
  return `<g transform="translate(${mirrored ? x + width : x} ${ground}) scale(${mirrored ? -scale : scale} ${scale})">${draw(paint)}</g>`
}
