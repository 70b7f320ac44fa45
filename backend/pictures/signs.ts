import { random } from '../random.ts'
import { circle, fade, label, line, path, rect, svg } from './svg.ts'
import { paints, vehicle, type VehicleKind } from './vehicles.ts'

const inks = [
  '#1f6fb5',
  '#19a974',
  '#d9483b',
  '#2b3a67',
  '#e08a1e',
  '#6a4bc4',
  '#0f8b9d',
  '#b3365b',
  '#3f6b3a',
  '#333c47',
]

/** A maker's badge: two letters in a shape of their own. */
export function badge(letters: string, id: string): string {
  const chance = random(`badge${letters}${id}`)
  const ink = chance.pick(inks)
  const shape = chance.whole(0, 5)
  const frames = [
    circle(100, 100, 78, ink) + circle(100, 100, 66, 'none', 'stroke="#fff" stroke-width="4"'),
    path('M100 22L172 60V128Q150 170 100 182Q50 170 28 128V60z', ink),
    `<ellipse cx="100" cy="100" rx="86" ry="58" fill="none" stroke="${ink}" stroke-width="12"/>`,
    path('M100 18L171 59V141L100 182L29 141V59z', ink),
    rect(26, 44, 148, 112, ink, 'rx="26"'),
    path('M18 132L58 62H182L142 132z', ink) + line('M30 152H136', ink, 9),
  ]
  const y = [120, 122, 117, 120, 120, 115][shape]!
  const colour = shape === 2 ? ink : '#fff'
  return svg(
    200,
    200,
    rect(0, 0, 200, 200, '#fff') +
      frames[shape] +
      label(100, y, letters.length > 2 ? 44 : 56, letters, `fill="${colour}" font-weight="800" letter-spacing="2"`),
  )
}

/** A wide advert with a headline, a line under it and a vehicle. */
export function banner(title: string, text: string, id: string, height = 320, button = '立即查看'): string {
  const chance = random(`banner${title}${id}`)
  const [from, to] = chance.pick([
    ['#ff4b52', '#ff9a5a'],
    ['#1668d6', '#3cc0f0'],
    ['#0e9f6e', '#6fd68d'],
    ['#3a3f9e', '#8b6ff0'],
    ['#f0762b', '#ffc857'],
  ])
  const kind = chance.pick<VehicleKind>(['van', 'bigvan', 'highvan', 'lighttruck', 'reefer', 'smalltruck'])
  return svg(
    750,
    height,
    `<defs>${fade('back', from!, to!, false)}</defs>${rect(0, 0, 750, height, 'url(#back)')}` +
      `<g transform="translate(0 ${height - 320})">` +
      circle(640, 60, 190, '#fff', 'opacity=".1"') +
      circle(560, 300, 130, '#fff', 'opacity=".1"') +
      path('M0 276Q360 236 750 286V320H0z', '#fff', 'opacity=".22"') +
      vehicle(kind, paints[chance.whole(0, 3)]!, 410, 284, 310) +
      label(40, 128, title.length > 8 ? 40 : 50, title, 'fill="#fff" font-weight="800" style="text-anchor:start"') +
      (text && label(42, 182, 26, text, 'fill="#fff" opacity=".95" style="text-anchor:start"')) +
      (button &&
        rect(42, 212, 132, 42, '#fff', 'rx="21"') + label(108, 241, 21, button, `fill="${from}" font-weight="700"`)) +
      '</g>',
  )
}

/** A certificate, licence or other paper. */
export function paper(title: string, id: string): string {
  const chance = random(`paper${title}${id}`)
  const ink = chance.pick(['#9f2d2d', '#24568c', '#2c6b4f'])
  const rows = Array.from({ length: 7 }, (_, row) => `M70 ${168 + row * 32}h${chance.whole(190, 300)}`)
  return svg(
    600,
    420,
    rect(0, 0, 600, 420, '#dfe4e0') +
      rect(18, 18, 564, 384, '#fdfbf3', 'rx="10"') +
      rect(32, 32, 536, 356, 'none', `rx="6" stroke="${ink}" stroke-width="4" opacity=".6"`) +
      label(300, 104, 42, title, `fill="${ink}" font-weight="800" letter-spacing="8"`) +
      line(rows.join(''), '#9aa3a8', 7, 'opacity=".55"') +
      rect(424, 150, 108, 136, '#cfdbe4', 'rx="4"') +
      vehicle('van', paints[chance.whole(0, 8)]!, 430, 244, 96) +
      circle(462, 326, 44, 'none', 'stroke="#d0342c" stroke-width="5" opacity=".7"') +
      label(462, 338, 32, '★', 'fill="#d0342c" opacity=".7"'),
  )
}

/** A name as its owner has written it. */
export const signature = (name: string): string =>
  svg(
    600,
    200,
    rect(0, 0, 600, 200, '#fff') +
      `<g transform="rotate(-6 300 100) skewX(-16)">${label(330, 138, 118, name, 'fill="#16181c" style="font-family:STXingkai,KaiTi,STKaiti,cursive"')}</g>` +
      line('M150 176Q330 140 500 158T420 172', '#16181c', 4),
  )

/** What stands in where a picture is missing. */
export const blank = (text: string): string =>
  svg(
    400,
    300,
    rect(0, 0, 400, 300, '#eef2f5') +
      vehicle('van', { body: '#d5dee6', shade: '#c0ccd6', accent: '#b3c1cd' }, 110, 180, 180) +
      label(200, 236, 20, text, 'fill="#9aa8b4"'),
  )

/** a member without a portrait */
export const head = (): string =>
  svg(
    200,
    200,
    rect(0, 0, 200, 200, '#e3e9ee') +
      circle(100, 80, 36, '#b6c3ce') +
      path('M30 200Q34 128 100 128T170 200z', '#b6c3ce'),
  )
