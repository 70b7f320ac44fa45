/*
 * Builds a portrait of 200 by 200 as an SVG, choosing colours and features from a random source
 * seeded with the id. The draws share one sequence, so their order is part of the result: adding,
 * moving or skipping one changes the features drawn after it.
 */
import { random } from '../random.ts'
import { circle, fade, line, path, rect, svg } from './svg.ts'

const backs = [
  ['#ffd6a5', '#ffb27a'],
  ['#a8d8ff', '#6fb1f2'],
  ['#b8ecd0', '#7fcfa5'],
  ['#d8ccff', '#ab9af0'],
  ['#ffc9c9', '#f59a9a'],
  ['#cfe3ea', '#9dbdca'],
]
const skins = ['#f6cfb0', '#eebf99', '#e3ab82', '#fbd9be']
const hairs = ['#2a2320', '#3b2d26', '#171a1f', '#5b4a42']
const clothes = ['#2f80ed', '#19a974', '#39495a', '#f2694a', '#8a5cd0', '#e3b341']

/** A driver's portrait; the same id always shows the same face. */
export function portrait(id: string, woman = false): string {
  const chance = random(`portrait${id}`)
  const [from, to] = chance.pick(backs)
  const skin = chance.pick(skins)
  const hair = chance.pick(hairs)
  const shirt = chance.pick(clothes)
  // For a woman the test stops before the draw, so her later features come from other values than
  // a man's with the same id.
  const cap = !woman && chance.share() < 0.3
  const glasses = chance.share() < 0.3
  // Long hair goes in before shirt and face, which leave only its edges showing.
  const top = woman ? path('M58 96Q54 40 100 40T142 96V142Q150 150 132 152H68Q50 150 58 142z', hair) : ''
  // Only a man without a cap draws a hairstyle here, which moves his mouth one draw further on.
  const fringe = cap
    ? path('M62 82Q62 44 100 44T138 82z', shirt) +
      path('M58 80H134Q150 82 154 90H60z', shirt, 'stroke="rgba(0,0,0,.15)" stroke-width="2"')
    : woman
      ? path('M64 92Q64 52 100 52T136 92Q126 70 104 68Q84 84 64 92z', hair)
      : path(
          chance.pick([
            'M62 88Q58 46 100 46T138 88L130 72Q100 80 72 70z',
            'M62 90Q56 44 104 44T138 90L131 74Q112 66 92 74T68 76z',
            'M64 84Q64 50 100 50T136 84L128 74H72z',
          ]),
          hair,
        )
  // The order is the layering: face and ears first, then the fringe or cap over the forehead, and
  // glasses last, over the eyes.
  return svg(
    200,
    200,
    `<defs>${fade('back', from!, to!)}</defs>${rect(0, 0, 200, 200, 'url(#back)')}${top}` +
      path('M28 204Q30 152 76 146H124Q170 152 172 204z', shirt) +
      path('M84 124H116V148Q100 164 84 148z', skin, 'filter="brightness(.94)"') +
      path('M78 146L100 168L122 146L130 150L106 184H94L70 150z', '#fff', 'opacity=".85"') +
      path('M64 90Q64 56 100 56T136 90Q136 138 100 140T64 90z', skin) +
      circle(63, 98, 8, skin) +
      circle(137, 98, 8, skin) +
      fringe +
      circle(85, 98, 4.2, '#2b2b2b') +
      circle(115, 98, 4.2, '#2b2b2b') +
      line('M78 88q7 -5 14 -1M108 87q7 -4 14 1', hair, 3) +
      line(chance.pick(['M88 118q12 11 24 0', 'M90 119q10 7 20 0']), '#a9553f', 3) +
      circle(76, 112, 6, '#f08c7a', 'opacity=".3"') +
      circle(124, 112, 6, '#f08c7a', 'opacity=".3"') +
      (glasses
        ? line(
            'M74 98a11 11 0 1 0 22 0a11 11 0 1 0 -22 0M104 98a11 11 0 1 0 22 0a11 11 0 1 0 -22 0M96 97h8',
            '#30363d',
            2.5,
          )
        : ''),
  )
}
