/*
 * Draws the artwork of the home page as SVG text and hands it out as one map from request path to
 * picture. Small tiles come from a table of two gradient colours and a white symbol, and a table
 * key becomes the file name. Carousel pictures share one template that takes its texts, gradient,
 * vehicle and a position in `paints`, which must exist there. Two round badges are drawn on their
 * own. All of it is built once, when the module loads. The values are SVG even under .png and .jpg
 * keys, and `repair.png` (tile) and `repair.jpg` (advert) are different pictures.
 */
import { at, circle, fade, label, line, path, rect, svg } from '../pictures/svg.ts'
import { paints, vehicle, type VehicleKind } from '../pictures/vehicles.ts'

/**
 * Gives the open lines of the symbols one colour and one width, so that the tiles look like a set.
 * Circles and rectangles that are outlined rather than filled do not pass through here: they
 * repeat `stroke="#fff" stroke-width="5"` in their own attributes, so a new width has to be
 * changed there as well. One string may hold several separate lines, since every `M` lifts the pen
 * and starts again; the two tick marks in `rent` are made that way. Coordinates are those of the
 * 96 by 96 tile.
 */
const stroke = (d: string) => line(d, '#fff', 5)

/** White signs on a coloured tile, drawn on a field of 96. */
const signs: Record<string, [from: string, to: string, sign: string]> = {
  charge: ['#2fc77f', '#12a06a', path('M53 20L31 53h14l-4 24 24-35H50z', '#fff')],
  dealer: [
    '#ff7a59',
    '#f0443c',
    stroke('M27 46v27h42V46M22 42l6-17h40l6 17') + stroke('M22 42q6 9 13 0 6 9 13 0 6 9 13 0 7 9 13 0M42 73V59h12v14'),
  ],
  calculator: [
    '#5b8df8',
    '#3563e0',
    rect(28, 21, 40, 54, 'none', 'rx="7" stroke="#fff" stroke-width="5"') +
      stroke('M38 34h20') +
      [38, 48, 58].map(x => circle(x, 49, 3.4, '#fff') + circle(x, 62, 3.4, '#fff')).join(''),
  ],
  used: [
    '#ffb03a',
    '#f58a12',
    stroke('M22 62V38h30v24M52 46h12l10 10v6') +
      circle(35, 65, 6, '#fff') +
      circle(63, 65, 6, '#fff') +
      stroke('M30 28h16l-6-6M46 28l-6 6'),
  ],
  rent: [
    '#32bfd6',
    '#1690b8',
    circle(38, 40, 13, 'none', 'stroke="#fff" stroke-width="5"') + stroke('M47 49l24 24M62 64l-7 7M70 72l-6 6'),
  ],
  van: [
    '#3fb6f0',
    '#1c86d8',
    stroke('M21 62V33h34l14 15v14') +
      circle(34, 64, 6, '#fff') +
      circle(58, 64, 6, '#fff') +
      stroke('M32 42h14M32 50h9'),
  ],
  job: [
    '#9a7bf5',
    '#6f4fe0',
    circle(48, 36, 12, 'none', 'stroke="#fff" stroke-width="5"') +
      stroke('M25 74q2-20 23-20t23 20') +
      stroke('M48 62v8'),
  ],
  station: [
    '#f2784b',
    '#d94a2b',
    stroke('M24 73V44l24-19 24 19v29z') + stroke('M40 47h12v10a6 6 0 0 1-12 0zM52 49h3a4 4 0 0 1 0 7h-3'),
  ],
  repair: [
    '#4aa3f0',
    '#2477cf',
    stroke('M70 33a14 14 0 0 1-19 17L33 69a6 6 0 0 1-8-8l19-18a14 14 0 0 1 17-19l-8 8 2 7 7 2z'),
  ],
  fine: ['#7d8cf0', '#4a5bd4', circle(48, 48, 23, 'none', 'stroke="#fff" stroke-width="5"') + stroke('M37 48h22')],
  filter: [
    '#f5655a',
    '#d9362f',
    stroke('M24 34h48M24 48h48M24 62h48') +
      circle(59, 34, 6, '#fff') +
      circle(36, 48, 6, '#fff') +
      circle(54, 62, 6, '#fff'),
  ],
  gift: [
    '#ff8a5c',
    '#f2543d',
    stroke('M27 45h42v28H27zM22 34h52v11H22zM48 34v39M48 33q-18-2-14-12 9-4 14 12 5-16 14-12 4 10-14 12'),
  ],
  guide: ['#43c6a2', '#1e9c7e', stroke('M48 31q-9-8-24-6v42q15-2 24 6 9-8 24-6V25q-15-2-24 6v42')],
  coupon: [
    '#ff6b7a',
    '#e92f55',
    stroke('M21 33h54v10a6 6 0 0 0 0 12v10H21V55a6 6 0 0 0 0-12z') + stroke('M41 41l7 8 7-8M48 49v9M42 51h12'),
  ],
  community: ['#5b9bff', '#2f6bf2', stroke('M22 28h38v25H40l-9 8v-8h-9zM68 40h7v25h-7v8l-9-8H46')],
  group: [
    '#3fc6c0',
    '#149a98',
    circle(38, 37, 9, 'none', 'stroke="#fff" stroke-width="5"') +
      stroke('M20 70q0-17 18-17t18 17zM59 29a9 9 0 0 1 0 17M64 54q12 3 12 16h-8'),
  ],
  board: ['#ffa04a', '#f2701d', stroke('M24 71V53h16v18M40 71V29h16v42M56 71V44h16v27M20 71h56')],
  cup: [
    '#f7b733',
    '#e08a0b',
    stroke('M35 25h26v17a13 13 0 0 1-26 0zM48 56v13M36 71h24M35 31h-10q0 14 12 15M61 31h10q0 14-12 15'),
  ],
}

/**
 * Takes a row of the table apart by position, so the order from, to, symbol matters. The coloured
 * square has to come before the symbol, because SVG paints later elements over earlier ones and
 * the square covers the whole field. Each tile calls its gradient `tile`; that works while every
 * picture is a document of its own, but two of them inlined in one page would share the id. For
 * `charge` the result is a gradient from #2fc77f to #12a06a with the bolt on top, filed under
 * /main_image/home/charge.png.
 */
const sign = ([from, to, drawn]: [string, string, string]) =>
  svg(96, 96, `<defs>${fade('tile', from, to)}</defs>${rect(0, 0, 96, 96, 'url(#tile)', 'rx="30"')}${drawn}`)

/** A carousel picture: a headline, a line under it, and a vehicle on the road. */
const advert = (title: string, text: string, [from, to]: [string, string], kind: VehicleKind, paint: number) =>
  svg(
    710,
    398,
    `<defs>${fade('sky', from, to, false)}${fade('road', '#fff', from)}</defs>${rect(0, 0, 710, 398, 'url(#sky)')}` +
      circle(600, 70, 210, '#fff', 'opacity=".1"') +
      circle(420, 390, 170, '#fff', 'opacity=".08"') +
      path('M0 350Q340 296 710 340V398H0z', 'url(#road)', 'opacity=".32"') +
      at(342, 352, 1, vehicle(kind, paints[paint]!, 0, 0, 340)) +
      label(36, 118, 50, title, 'fill="#fff" font-weight="800" style="text-anchor:start"') +
      label(38, 168, 26, text, 'fill="#fff" opacity=".92" style="text-anchor:start"') +
      rect(38, 200, 136, 46, '#fff', 'rx="23"') +
      label(106, 231, 22, '去看看', `fill="${from}" font-weight="700"`),
  )

/** What floats over the channels while a campaign runs. */
const floating = svg(
  150,
  143,
  `<defs>${fade('sun', '#ffd35c', '#ff9d2e')}${fade('ribbon', '#ff5a4f', '#e8262f', false)}</defs>` +
    circle(75, 60, 56, 'url(#sun)') +
    circle(75, 60, 45, '#fff', 'opacity=".28"') +
    path('M82 22L54 68h17l-5 30 30-44H77z', '#fff') +
    rect(6, 94, 138, 40, 'url(#ribbon)', 'rx="20"') +
    label(75, 122, 25, '充电五折', 'fill="#fff" font-weight="800"'),
)

/** What floats over the rentals: the way to the lease store. */
const store = svg(
  128,
  128,
  `<defs>${fade('store', '#ff7a59', '#e8262f')}</defs>${circle(64, 64, 62, 'url(#store)')}` +
    label(64, 60, 32, '租车', 'fill="#fff" font-weight="800"') +
    label(64, 94, 26, '商城', 'fill="#fff"'),
)

/** By the path that they are served under. */
export const homePictures: Record<string, string> = {
  ...Object.fromEntries(Object.entries(signs).map(([name, parts]) => [`/main_image/home/${name}.png`, sign(parts)])),
  '/main_image/home/trade-in.jpg': advert('以旧换新季', '旧车最高抵三万元', ['#f0443c', '#ff9a5a'], 'bigvan', 0),
  '/main_image/home/ranking.jpg': advert('销量榜更新', '看看同行都在开什么', ['#2b4ac2', '#4fa8f5'], 'lighttruck', 1),
  '/main_image/home/test-drive.jpg': advert('先试再买', '到店试驾送充电券', ['#0b8f63', '#62cf8a'], 'van', 3),
  '/main_image/home/freight.jpg': advert('货源天天有', '小程序接单更快', ['#5a3fc0', '#a184f7'], 'smalltruck', 7),
  '/main_image/home/repair.jpg': advert('三电免费检测周', '到店即查，不修也不收费', ['#1f6fd0', '#63b4f7'], 'van', 5),
  '/main_image/home/campaign.png': floating,
  '/uploads//20230823/20230823140528882729232.png': store,
  '/main_image/recruitment/zhaopin.jpg': advert('司机招聘', '好车好路等您来', ['#6f4fe0', '#a184f7'], 'van', 3),
}
