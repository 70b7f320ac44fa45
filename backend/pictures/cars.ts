/*
 * Draws a vehicle as an SVG of 640 by 427 in one of eight views. car chooses the paint from the id
 * and runs the drawing function that belongs to the view; that function returns a string of
 * shapes, which svg wraps. The views from outside stand on the shared studio backdrop, while
 * cabin, chassis and cargo fill the whole picture themselves. Later shapes cover earlier ones, so
 * the order in which the strings are joined is the order of depth.
 */
import { at, circle, fade, label, line, path, rect, svg } from './svg.ts'
import { paints, vehicle, vehicles, type Paint, type VehicleKind } from './vehicles.ts'

const width = 640
const height = 427

/** How a vehicle is photographed: the views follow the photo page's categories. */
export type View = 'side' | 'right' | 'front' | 'rear' | 'cabin' | 'chassis' | 'cargo' | 'charging'

/**
 * The floor starts at 318 and is 109 high, which fills the height of 427. The gradients wall and
 * floor are defined here, so shapes added to these views need other ids for theirs.
 */
const studio = `<defs>${fade('wall', '#d6e2ec', '#edf3f7')}${fade('floor', '#c3d0db', '#e6edf2')}</defs>${rect(0, 0, width, height, 'url(#wall)')}${rect(0, 318, width, 109, 'url(#floor)')}`

const side = (kind: VehicleKind, paint: Paint, mirrored: boolean): string => {
  const { length, height: tall } = vehicles[kind]
  // Takes the length at which the vehicle is 300 high, but at most 540. One 500 long and 200 high
  // would come to 750 and is cut to 540; one 500 long and 300 high stays at 500.
  const size = Math.min(540, (300 / tall) * length)
  return studio + vehicle(kind, paint, (width - size) / 2, 366, size, mirrored)
}

/** from the front or from behind; wide and tall as the vehicle is */
const end = (kind: VehicleKind, paint: Paint, back: boolean): string => {
  // reefer is named apart because its name doesn't contain "truck".
  const truck = kind.includes('truck') || kind === 'reefer'
  // A truck may be 330 high from behind but 236 from the front; other kinds stop at 268 either
  // way.
  const tall = Math.min(vehicles[kind].height, truck ? (back ? 330 : 236) : 268)
  const half = truck ? 104 : 90
  // The ground is 0 and y grows downwards, so heights are negative: 200 tall puts the roof at -200
  // and the belt, where the windows end, at -104.
  const roof = -tall
  const belt = roof * 0.52
  const lamps = back ? '#d9443a' : '#fff7d6'
  const body =
    `<defs>${fade('end', paint.body, paint.shade)}</defs><ellipse cx="0" cy="2" rx="${half + 22}" ry="10" fill="#0b1b2b" opacity=".2"/>` +
    rect(-half + 6, -44, 30, 44, '#23272d', 'rx="7"') +
    rect(half - 36, -44, 30, 44, '#23272d', 'rx="7"') +
    path(
      `M${-half} -28V${belt}Q${-half + 2} ${roof + 6} ${-half + 26} ${roof}H${half - 26}Q${half - 2} ${roof + 6} ${half} ${belt}V-28z`,
      back && truck ? '#eef3f7' : 'url(#end)',
    ) +
    (back
      ? line(`M0 ${roof + 12}V-52M${-half + 10} ${roof + 14}H${half - 10}V-52H${-half + 10}z`, 'rgba(20,35,50,.3)', 3) +
        (truck
          ? ''
          : path(
              `M${-half + 18} ${belt}V${roof + 24}H-8V${belt}zM8 ${belt}V${roof + 24}H${half - 18}V${belt}z`,
              '#2c3e50',
            ))
      : path(`M${-half + 12} ${belt}L${-half + 26} ${roof + 22}H${half - 26}L${half - 12} ${belt}z`, '#2c3e50') +
        path(`M-40 ${belt}l18 ${roof + 22 - belt}h22l-18 ${belt - roof - 22}z`, '#fff', 'opacity=".2"') +
        rect(-half - 16, belt - 34, 14, 38, '#2b323a', 'rx="4"') +
        rect(half + 2, belt - 34, 14, 38, '#2b323a', 'rx="4"')) +
    rect(-half + 8, -82, 36, 18, lamps, 'rx="6" stroke="#9fb0bf"') +
    rect(half - 44, -82, 36, 18, lamps, 'rx="6" stroke="#9fb0bf"') +
    rect(-half - 2, -50, half * 2 + 4, 24, '#3a444e', 'rx="7"') +
    rect(-32, -50, 64, 20, '#7fd19b', 'rx="3"') +
    label(0, -36, 10, '粤B·D8866', 'fill="#12301f" font-weight="700"')
  // Scales the drawing to 300 high, but never by more than 1.45: 330 tall shrinks to 300, while
  // 200 tall grows only to 290.
  return studio + at(width / 2, 368, Math.min(1.45, 300 / tall), body)
}

/**
 * Built from far to near: the view outside, then the dashboard over its lower edge, then screens
 * and wheel. The hub's ring takes the accent colour, or the body colour where the accent is white.
 */
const cabin = (paint: Paint): string =>
  `<defs>${fade('out', '#bfe3ff', '#eef8ff')}${fade('dash', '#4a545f', '#262c33')}</defs>` +
  rect(0, 0, width, height, '#20262c') +
  path('M60 26H580L628 214H12z', 'url(#out)') +
  path('M12 214Q150 150 300 176T628 190V214z', '#8ecb9f') +
  path('M292 214L314 176H330L362 214z', '#67737f') +
  path('M0 206Q320 172 640 206V427H0z', 'url(#dash)') +
  rect(356, 222, 170, 100, '#0d141b', 'rx="9" stroke="#5d6976" stroke-width="3"') +
  path('M368 306L424 268L462 292L514 240', 'none', 'stroke="#45d483" stroke-width="5"') +
  label(396, 248, 15, '导航中', 'fill="#d7e6f2"') +
  rect(116, 186, 140, 44, '#0d141b', 'rx="8"') +
  label(186, 217, 26, '286 km', 'fill="#5dffa8" font-weight="700"') +
  circle(186, 348, 92, 'none', 'stroke="#11161b" stroke-width="20"') +
  line('M98 350H150M222 350H274M186 376V424', '#11161b', 16) +
  circle(
    186,
    340,
    34,
    '#1b2229',
    `stroke="${paint.accent === '#ffffff' ? paint.body : paint.accent}" stroke-width="4"`,
  ) +
  line('M370 350h60m20 0h60', '#5d6976', 10)

const chassis = (kind: VehicleKind, paint: Paint): string => {
  // Two axles, each with a wheel at both edges of the frame, which spans y 108 to 320.
  const wheels = [120, 470].flatMap(x => [
    rect(x, 92, 70, 34, '#23272d', 'rx="8"'),
    rect(x, 302, 70, 34, '#23272d', 'rx="8"'),
  ])
  // Battery and motor come after the beams so that they lie on top of them. Vehicles longer than
  // 500 get the more exact battery label.
  return (
    rect(0, 0, width, height, '#eaf1f6') +
    rect(60, 108, 520, 212, 'none', `rx="40" stroke="${paint.shade}" stroke-width="6" stroke-dasharray="12 9"`) +
    rect(80, 158, 480, 16, '#6a7784') +
    rect(80, 254, 480, 16, '#6a7784') +
    rect(146, 110, 18, 208, '#8b98a5') +
    rect(496, 110, 18, 208, '#8b98a5') +
    wheels.join('') +
    rect(206, 150, 250, 128, '#37c07f', 'rx="12"') +
    line('M268 150v128m62 -128v128m62 -128v128M206 214h250', '#1f8c59', 4) +
    rect(470, 186, 74, 56, '#f2a03d', 'rx="10"') +
    label(331, 222, 24, vehicles[kind].length > 500 ? '磷酸铁锂电池组' : '动力电池', 'fill="#fff" font-weight="700"') +
    label(507, 221, 18, '电机', 'fill="#fff" font-weight="700"')
  )
}

/**
 * The side walls and the floor narrow towards a back wall between x 190 and 450. Two boxes end at
 * y 298 (214 + 84 and 236 + 62), and the third ends at 214, on top of the first; move one and its
 * tape lines must move too.
 */
const cargo = (kind: VehicleKind): string =>
  `<defs>${fade('in', '#f4f6f7', '#c9d2d9')}</defs>` +
  rect(0, 0, width, height, '#8f9ca8') +
  path('M20 20H620V400H20z', 'url(#in)') +
  path('M20 20L190 110V300L20 400z', '#dbe2e7') +
  path('M620 20L450 110V300L620 400z', '#c6d0d8') +
  path('M20 400L190 300H450L620 400z', '#8c7a63') +
  line(
    'M80 52V366M136 82V332M560 52V366M504 82V332M232 300L130 400M320 300V400M408 300L510 400',
    'rgba(40,60,80,.25)',
    4,
  ) +
  rect(220, 214, 76, 84, '#d2a66c') +
  rect(296, 236, 84, 62, '#c29256') +
  rect(236, 158, 66, 56, '#dfb880') +
  line('M258 214v84M338 236v62M269 158v56', '#a87a42', 5) +
  label(320, 80, 22, kind === 'reefer' ? '聚氨酯保温厢体 -18℃' : '平整大空间', 'fill="#5b6873" font-weight="700"')

/**
 * The vehicle starts at -260 and is 620 long, so its left part is cut off and its right end is at
 * 360, short of the charger at 430. The cable is drawn last to cross that gap.
 */
const charging = (kind: VehicleKind, paint: Paint): string =>
  studio +
  vehicle(kind, paint, -260, 372, 620) +
  rect(430, 112, 110, 258, '#f6fafc', 'rx="14" stroke="#c3d0da" stroke-width="3"') +
  rect(430, 112, 110, 52, '#19a974', 'rx="14"') +
  label(485, 146, 22, '快充', 'fill="#fff" font-weight="700"') +
  rect(450, 182, 70, 52, '#243644', 'rx="6"') +
  label(485, 216, 22, '82%', 'fill="#5dffa8" font-weight="700"') +
  line('M430 262Q380 350 330 280', '#2c3a45', 10)

export function car(kind: VehicleKind, id: number, view: View = 'side'): string {
  // Depends on the id alone, so all views of one vehicle share a paint. Id 12 gives 84 + 3 = 87,
  // taken modulo the number of paints; ids should be whole and not negative, or the index may
  // miss.
  const paint = paints[(id * 7 + Math.floor(id / 10) * 3) % paints.length]!
  // Functions, not finished strings, so that only the view asked for is drawn. The Record type
  // demands an entry for each View.
  const views: Record<View, () => string> = {
    side: () => side(kind, paint, false),
    right: () => side(kind, paint, true),
    front: () => end(kind, paint, false),
    rear: () => end(kind, paint, true),
    cabin: () => cabin(paint),
    chassis: () => chassis(kind, paint),
    cargo: () => cargo(kind),
    charging: () => charging(kind, paint),
  }
  return svg(width, height, views[view]())
}
