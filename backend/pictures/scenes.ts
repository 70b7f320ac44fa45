/*
 * Draws scenes of 640 by 420 as SVG strings, from streets and halls to a workshop shelf. scene
 * seeds one random source with the name and id and hands it to the matching entry of scenes, and
 * helpers such as sky, skyline and some draw from that same source. The same name and id therefore
 * give the same picture, and reordering calls within an entry changes it. Pieces are joined from
 * back to front, so what comes later covers what came before.
 */
import { random } from '../random.ts'
import { at, circle, fade, label, line, path, rect, svg } from './svg.ts'
import { paints, vehicle, type VehicleKind } from './vehicles.ts'

const width = 640
const height = 420
/**
 * The line where houses and hills end. The road begins 14 above it and vehicles stand 12 below it,
 * at 362, which puts them on the road.
 */
const ground = 350

const skies = [
  ['#bfe3ff', '#f3faff'],
  ['#ffd9b0', '#fff4e3'],
  ['#a9d8f5', '#e6f6f1'],
  ['#c9c9f5', '#fbeaf2'],
  ['#8fc7ee', '#dff1fb'],
]
/**
 * The kinds a scene may choose at random; heavytruck isn't among them and appears only where heavy
 * asks for it.
 */
const kinds: VehicleKind[] = ['van', 'bigvan', 'highvan', 'minitruck', 'smalltruck', 'lighttruck', 'reefer', 'microvan']

type Chance = ReturnType<typeof random>

/**
 * Has to come first in a scene, since its background fills the whole picture.
 */
const sky = (chance: Chance): string => {
  const [from, to] = chance.pick(skies)
  const x = chance.whole(80, 560)
  // Separate ranges keep the clouds apart: the base of the left one ends at 200 + 86 = 286 at
  // most, and the right one starts at 330 or later.
  return `<defs>${fade('sky', from!, to!)}</defs>${rect(0, 0, width, height, 'url(#sky)')}${circle(x, 86, 30, '#fff', 'opacity=".75"')}
    ${cloud(chance.whole(40, 200), chance.whole(50, 110))}${cloud(chance.whole(330, 560), chance.whole(40, 100))}`
}
/**
 * The point given is the left end of the flat base; the four arcs run back to it from the right.
 */
const cloud = (x: number, y: number): string =>
  path(
    `M${x} ${y}h86a16 16 0 0 0 -6 -31a24 24 0 0 0 -44 -9a18 18 0 0 0 -28 12a15 15 0 0 0 -8 28z`,
    '#fff',
    'opacity=".8"',
  )

const skyline = (chance: Chance, colour = '#8fb0c9'): string => {
  let x = -10
  let houses = ''
  // Starts a little outside the left edge and goes on until the right edge is passed, so no gap is
  // left at either side. Each house advances x by at least 34, which ends the loop.
  while (x < width) {
    const wide = chance.whole(34, 70)
    const tall = chance.whole(60, 190)
    // Drawn 5 narrower than its plot, which leaves a gap before the next house.
    houses += rect(x, ground - tall, wide - 5, tall, colour, `opacity="${chance.pick([0.35, 0.5, 0.65])}"`)
    // One row of windows for each full 22 of height: a house 100 tall gets four, at y 264, 286,
    // 308 and 330.
    const windows = Array.from(
      { length: Math.floor(tall / 22) },
      (_, row) => `M${x + 8} ${ground - tall + 14 + row * 22}h${wide - 22}`,
    )
    // The dashes break each row into separate windows, 12 apart.
    houses += line(windows.join(''), '#fff', 5, 'opacity=".35" stroke-dasharray="1 11"')
    x += wide
  }
  return houses
}

/**
 * The far hills are drawn first so that the near ones overlap them.
 */
const hills = (near: string, far: string): string =>
  path(`M0 ${ground}V250Q90 170 190 230T400 200T640 240V${ground}z`, far) +
  path(`M0 ${ground}V300Q120 230 260 290T520 270T640 300V${ground}z`, near)

/**
 * As high as the whole picture although it starts at 336; the surplus falls below the edge.
 */
const road = (): string =>
  rect(0, ground - 14, width, height, '#596673') +
  rect(0, ground - 14, width, 5, '#dfe6ec') +
  line(`M10 ${ground + 38}h${width}`, '#f5d76e', 5, 'stroke-dasharray="46 30"')

/**
 * Drawn around the foot of the trunk as 0, so a change of size leaves the tree standing on the
 * road's upper edge.
 */
const tree = (x: number, size: number): string =>
  at(
    x,
    ground - 14,
    size,
    rect(-4, -44, 8, 44, '#7a5a3c') +
      circle(0, -62, 28, '#4fae7b') +
      circle(-16, -48, 20, '#43996b') +
      circle(17, -50, 19, '#5fbd89'),
  )

/**
 * Its 0 is at the foot too, a little lower than a tree's, so scenes must draw it after the road.
 */
const charger = (x: number): string =>
  at(
    x,
    ground - 10,
    1,
    rect(-30, -150, 60, 150, '#f6fafc', 'rx="9"') +
      rect(-30, -150, 60, 32, '#19a974', 'rx="9"') +
      rect(-20, -108, 40, 30, '#243644', 'rx="4"') +
      path('M3 -104l-11 14h8l-4 10l13 -15h-8l5 -9z', '#5dffa8') +
      line('M30 -84q26 4 22 46t26 28', '#2c3a45', 6) +
      rect(-36, -6, 72, 10, '#b6c3cd', 'rx="3"'),
  )

/**
 * The default kind is drawn only when the caller gives none, and before paint and direction.
 * Naming a kind in a scene therefore shifts every later draw in it.
 */
const some = (chance: Chance, x: number, size: number, kind = chance.pick(kinds)): string =>
  vehicle(kind, chance.pick(paints), x, ground + 12, size, chance.share() < 0.5)

/** what lies on a workshop's shelf; each stands on its own 0 */
const spares = [
  // a tyre
  circle(0, -75, 75, '#2b3238') +
    circle(0, -75, 46, '#dbe3e9') +
    [0, 72, 144, 216, 288]
      .map(turn => rect(-5, -44, 10, 32, '#9aa8b3', `transform="translate(0 -75) rotate(${turn})"`))
      .join('') +
    circle(0, -75, 13, '#5b6873'),
  // a brake disc in its calliper
  circle(0, -68, 68, '#b4c0c9') +
    circle(0, -68, 56, '#cbd5dc') +
    circle(0, -68, 30, '#7d8a94') +
    circle(0, -68, 12, '#eef3f6') +
    path('M34 -128a76 76 0 0 1 42 84l-30 -8a46 46 0 0 0 -26 -50z', '#d9483b'),
  // a battery
  rect(-52, -112, 22, 16, '#8a97a1') +
    rect(30, -112, 22, 16, '#d9483b') +
    rect(-80, -100, 160, 100, '#2f4858', 'rx="8"') +
    rect(-80, -100, 160, 24, '#19a974', 'rx="8"') +
    path('M8 -66l-24 30h16l-8 22l28 -32h-17l11 -20z', '#5dffa8'),
  // a box
  rect(-70, -92, 140, 92, '#dca76d', 'rx="3"') + rect(-12, -92, 24, 92, '#c98f50') + rect(26, -34, 34, 22, '#fff'),
]

/**
 * satisfies checks each entry's type but keeps the exact keys, from which SceneName is made; a new
 * entry here is at once a valid name and part of sceneNames.
 */
const scenes = {
  road: chance =>
    sky(chance) +
    hills('#8ecb9f', '#b9dfc6') +
    tree(chance.whole(20, 80), 1) +
    tree(600, 0.8) +
    road() +
    some(chance, 130, 390),
  // The vehicles cover x 60 to 360 and 400 to 610, so they don't overlap.
  city: chance =>
    sky(chance) +
    skyline(chance) +
    tree(60, 0.9) +
    tree(590, 1.1) +
    road() +
    some(chance, 60, 300) +
    some(chance, 400, 210, 'microvan'),
  // The pillars reach down to 342 and the road, drawn afterwards from 336, hides their feet. The
  // charger follows the road so that it stands in front.
  charge: chance =>
    sky(chance) +
    skyline(chance, '#9cc7b5') +
    path(`M30 130H610L580 98H60z`, '#19a974') +
    rect(30, 130, 580, 12, '#0f7d55') +
    rect(64, 142, 10, 200, '#c5d3dc') +
    rect(566, 142, 10, 200, '#c5d3dc') +
    road() +
    charger(130) +
    some(chance, 220, 340),
  // Each door is 140 wide, and its slats are one path that steps back by 140 and down by 26 after
  // each stroke. The sign is one of the picture's random draws.
  depot: chance =>
    sky(chance) +
    path(`M0 ${ground}V150L320 96L640 150V${ground}z`, '#dbe5ec') +
    path('M0 150L320 96L640 150V166L320 112L0 166z', '#3d7ea6') +
    [70, 250, 430]
      .map(
        x =>
          rect(x, 206, 140, 134, '#f5f8fa', 'stroke="#9fb2c0" stroke-width="3"') +
          line(`M${x} 232h140m-140 26h140m-140 26h140m-140 26h140`, '#c8d5de', 3),
      )
      .join('') +
    label(
      320,
      158,
      26,
      chance.pick(['城配物流园', '电商分拨中心', '冷链集散仓', '绿色货运站']),
      'fill="#2c4a5e" font-weight="700"',
    ) +
    road() +
    some(chance, 40, 280) +
    some(chance, 350, 260),
  // Has no road: the vehicle stands on two ellipses 7 apart, the darker one showing below as the
  // platform's edge.
  expo: chance =>
    `<defs>${fade('hall', '#15283f', '#2f5d86')}</defs>` +
    rect(0, 0, width, height, 'url(#hall)') +
    [90, 240, 400, 550]
      .map(x => path(`M${x} 0L${x - 90} 330H${x + 90}z`, '#fff', 'opacity=".07"') + circle(x, 6, 12, '#fff8d8'))
      .join('') +
    rect(130, 70, 380, 66, '#ffffff', 'opacity=".12" rx="8"') +
    label(
      320,
      114,
      32,
      chance.pick(['新车发布会', '商用车展', '全新上市', '实车到店']),
      'fill="#fff" font-weight="700" letter-spacing="6"',
    ) +
    `<ellipse cx="320" cy="352" rx="290" ry="38" fill="#5f8fb8"/><ellipse cx="320" cy="345" rx="290" ry="36" fill="#a8cbe6"/>` +
    some(chance, 120, 400),
  chart: chance => {
    // Each bar gains 16 over the last plus up to 60 at random, so the chart climbs overall though
    // a bar may be lower than its neighbour. The tallest possible is 50 + 128 + 60 = 238.
    const bars = Array.from({ length: 9 }, (_, index) => ({
      x: 74 + index * 58,
      tall: 50 + index * 16 + chance.whole(0, 60),
    }))
    // The curve uses 322 where the bars use 350, which keeps it 28 above their tops. The small
    // vehicle ends at x 150 and y 96, clear of both.
    return (
      `<defs>${fade('paper', '#f2f8ff', '#dfeaf5')}${fade('bar', '#4b9ff0', '#2f6fd0')}</defs>` +
      rect(0, 0, width, height, 'url(#paper)') +
      line('M50 90h550m-550 65h550m-550 65h550m-550 65h550m-550 65h550', '#c3d3e2', 2, 'stroke-dasharray="6 8"') +
      bars.map(({ x, tall }) => rect(x, 350 - tall, 34, tall, 'url(#bar)', 'rx="5"')).join('') +
      line(`M${bars.map(({ x, tall }) => `${x + 17} ${322 - tall}`).join('L')}`, '#f2694a', 5) +
      bars.map(({ x, tall }) => circle(x + 17, 322 - tall, 7, '#fff', 'stroke="#f2694a" stroke-width="4"')).join('') +
      vehicle(chance.pick(kinds), chance.pick(paints), 40, 96, 110)
    )
  },
  // The pod is drawn by hand around its own 0 on the road, as no vehicle kind is used here. Only
  // its stripe is random, besides the sky and the houses.
  driverless: chance =>
    sky(chance) +
    skyline(chance, '#a7a9d8') +
    road() +
    line(
      'M190 300q-60 -40 -120 0m110 -34q-60 -40 -110 -6M450 300q60 -40 120 0m-110 -34q60 -40 110 -6',
      '#38c6d9',
      5,
      'opacity=".75"',
    ) +
    at(
      190,
      362,
      1,
      `<defs>${fade('pod', '#ffffff', '#cfdbe6')}</defs><ellipse cx="130" cy="2" rx="140" ry="9" fill="#0b1b2b" opacity=".25"/>` +
        path('M6 -30V-130Q8 -176 54 -178H236Q256 -178 256 -156V-30z', 'url(#pod)') +
        path('M6 -92V-130Q8 -168 48 -170L62 -92z', '#22384a') +
        rect(84, -158, 152, 92, '#eef4f8', 'rx="6" stroke="#b7c6d3" stroke-width="3"') +
        line('M135 -158v92m50 -92v92M84 -112h152', '#b7c6d3', 3) +
        rect(6, -52, 250, 9, chance.pick(['#19a974', '#2f80ed', '#f2694a'])) +
        rect(108, -198, 36, 20, '#2b3a46', 'rx="6"') +
        circle(126, -200, 9, '#38c6d9') +
        [58, 206].map(x => circle(x, -24, 25, '#23272d') + circle(x, -24, 14, '#c9d1d9')).join(''),
    ),
  // The index makes the turbines differ: sizes 0.8, 0.95 and 1.1, with the blades turned by 0, 25
  // and 50 degrees. Blades rotate around the hub at 0 -130, so that point must stay the top of the
  // mast.
  heavy: chance =>
    sky(chance) +
    hills('#c9b58f', '#e2d4b5') +
    [70, 200, 520]
      .map((x, index) =>
        at(
          x,
          250,
          0.8 + index * 0.15,
          rect(-3, -130, 6, 130, '#f4f7f9') +
            [0, 120, 240]
              .map(
                turn =>
                  `<path d="M0 -130q6 -40 0 -66q-7 26 0 66" fill="#fff" transform="rotate(${turn + index * 25} 0 -130)"/>`,
              )
              .join(''),
        ),
      )
      .join('') +
    road() +
    some(chance, 50, 540, 'heavytruck'),
  // The glass front and its glare come before the vehicles, which thus stand outside the shop.
  shop: chance =>
    sky(chance) +
    skyline(chance) +
    rect(60, 120, 520, 226, '#f7fafc') +
    rect(60, 120, 520, 52, chance.pick(['#1f6fb5', '#19a974', '#d9483b', '#2b3a67'])) +
    label(
      320,
      157,
      30,
      chance.pick(['新能源商用车', '电动货车体验中心', '城配用车生活馆']),
      'fill="#fff" font-weight="700" letter-spacing="3"',
    ) +
    rect(80, 190, 480, 150, '#bcd9ea') +
    line('M200 190v150M320 190v150M440 190v150', '#f7fafc', 7) +
    path('M90 330L150 196h30L120 330z', '#fff', 'opacity=".3"') +
    road() +
    some(chance, 100, 260) +
    some(chance, 390, 190),
  // The shelf's top is at 340, where the parts stand with their own 0, 200 apart. The widest, the
  // battery, is 160 × 1.15 = 184, so neighbours don't touch.
  spares: chance =>
    rect(0, 0, width, height, chance.pick(['#e3edf3', '#e9efe6', '#f3ece2'])) +
    line(`M0 90h${width}M0 180h${width}M0 270h${width}M110 0v90M330 0v90M550 0v90M220 90v90M440 90v90`, '#fff', 4) +
    rect(0, ground - 10, width, 18, '#6f808d') +
    rect(0, ground + 8, width, height, '#a9b7c2') +
    chance
      .some(spares, 3)
      .map((spare, index) => at(120 + index * 200, ground - 10, 1.15, spare))
      .join(''),
  // The beam is fixed at the left end of the vehicle, so vehicle is called directly here: some
  // might turn it round. Stars come before the skyline, which hides the low ones.
  night: chance =>
    `<defs>${fade('dusk', '#101d3a', '#3b4f86')}</defs>` +
    rect(0, 0, width, height, 'url(#dusk)') +
    circle(520, 80, 26, '#ffeeb8') +
    Array.from({ length: 26 }, () =>
      circle(chance.whole(0, width), chance.whole(0, 170), 1.6, '#fff', 'opacity=".8"'),
    ).join('') +
    skyline(chance, '#7288c4') +
    rect(0, ground - 14, width, height, '#2a3350') +
    path('M130 322L-60 300V392L130 346z', '#ffeeb8', 'opacity=".35"') +
    vehicle(chance.pick(kinds), chance.pick(paints), 120, ground + 12, 400),
} satisfies Record<string, (chance: Chance) => string>

export type SceneName = keyof typeof scenes
/**
 * Object.keys is typed as plain strings, hence the cast.
 */
export const sceneNames = Object.keys(scenes) as SceneName[]

/**
 * The name is part of the seed, so the same id draws differently in another scene.
 */
export const scene = (name: SceneName, id: string): string => svg(width, height, scenes[name](random(`${name}${id}`)))
