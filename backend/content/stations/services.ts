/*
 * Holds the eight free services and draws a picture for each. Everything comes from `told`: the
 * service list takes name, file and praise, and the picture map takes colours and sign. The two
 * are joined by position, and coverImg is both the path a service hands out and the key of its
 * picture.
 */
import { circle, fade, line, rect, svg } from '../../pictures/svg.ts'

/** What stations do for drivers, free of charge. */
export interface Service {
  /**
   * Offerings, claims, comments and complaints refer to a service by this number.
   */
  id: number
  name: string
  /**
   * Also the route under which the picture is served, so it has to stay a path from the root.
   */
  coverImg: string
  /** what drivers say of it */
  praise: string[]
}

/**
 * Signs are drawn small and enlarged by `tile`: three times 96 is 288, which with 96 on either
 * side fills 480. A width of 5 thus comes out as 15.
 */
const stroke = (d: string) => line(d, '#fff', 5)
/**
 * Unfilled, so the tile's colours show through and rings can lie inside one another.
 */
const ring = (x: number, y: number, radius: number) => circle(x, y, radius, 'none', 'stroke="#fff" stroke-width="5"')

/** name, file, colours, a white sign on a field of 96, praise */
const told: [string, string, [string, string], string, string[]][] = [
  [
    '胎压检测与补气',
    'tyre',
    ['#4a7bf0', '#7fb2ff'],
    ring(48, 48, 23) + ring(48, 48, 9) + stroke('M48 25v-5M48 76v-5M25 48h-5M76 48h-5'),
    ['六个轮子都量了一遍，后轮少了半个压，补完开着稳多了。', '补气很快，顺手还把气门嘴换了。'],
  ],
  [
    '外观冲洗',
    'wash',
    ['#19a6c9', '#74dcec'],
    stroke('M24 66V46h30v20M54 52h9l9 8v6H24') + stroke('M32 36v-6M44 34v-8M56 36v-6M68 40v-6'),
    ['跑完工地一身泥，冲完像新车一样。', '车头和货厢都冲了，不是随便糊弄两下。'],
  ],
  [
    '玻璃水加注',
    'fluid',
    ['#2f9e74', '#86dcae'],
    stroke('M48 22q20 24 20 35a20 20 0 0 1-40 0q0-11 20-35z') + stroke('M40 58a9 9 0 0 0 8 9'),
    ['加得满满的，雨刮也帮着试了试。', '夏天虫子多，加的是去虫胶的，好用。'],
  ],
  [
    '三电系统检测',
    'battery',
    ['#7a55e6', '#b79cff'],
    rect(22, 32, 46, 32, 'none', 'rx="6" stroke="#fff" stroke-width="5"') + stroke('M75 42v12M47 38l-8 11h12l-8 11'),
    ['电池每个单体的压差都打印出来给我看，心里有底了。', '查出来冷却液少了，提醒我尽快去补。'],
  ],
  [
    '空调滤芯清洁',
    'filter',
    ['#e07b28', '#ffc37a'],
    stroke('M28 24h40v48H28zM38 24v48M48 24v48M58 24v48'),
    ['吹出来一盆灰，清完驾驶室没那股味了。', '十分钟搞定，风明显大了。'],
  ],
  [
    '刹车片检查',
    'brake',
    ['#d8453c', '#ff9a86'],
    ring(48, 48, 24) + ring(48, 48, 7) + stroke('M66 32q14 16 0 32'),
    ['量了厚度，说还能跑一万多公里，没有忽悠我换。', '拆了轮子看的，很认真。'],
  ],
  [
    '热水热饭',
    'meal',
    ['#c2573a', '#f5ab7c'],
    stroke('M22 48h52q-2 24-26 24T22 48zM38 38q-5-6 0-12M50 38q-5-6 0-12M62 38q-5-6 0-12'),
    ['大半夜能吃上口热的，真不容易。', '阿姨多给了一勺菜，谢谢。'],
  ],
  [
    '淋浴与休息',
    'rest',
    ['#3d5a9e', '#8fa9e0'],
    stroke('M22 66V34M22 58h52v8M74 58v-6q0-6-8-6H38v12') + ring(30, 47, 4),
    ['热水足，毛巾是一次性的，洗完睡了一个钟头。', '床铺干净，还有插座可以充手机。'],
  ],
]

/**
 * The id is the position plus one, so an entry put in the middle of `told` renumbers all that
 * follow; one added at the end leaves the others alone.
 */
export const services: Service[] = told.map(([name, file, , , said], index) => ({
  id: index + 1,
  name,
  coverImg: `/main_image/driverStation/item-${file}.png`,
  praise: said,
}))

/** A white sign, drawn on a field of 96, on a coloured tile. */
export const tile = ([from, to]: [string, string], sign: string): string =>
  svg(
    480,
    480,
    `<defs>${fade('back', from, to)}</defs>${rect(0, 0, 480, 480, 'url(#back)')}` +
      circle(420, 80, 130, '#fff', 'opacity=".12"') +
      circle(60, 430, 170, '#fff', 'opacity=".1"') +
      `<g transform="translate(96 96) scale(3)">${sign}</g>`,
  )
/** By the path that they are served under. */
export const servicePictures = Object.fromEntries(
  told.map(([, , colours, sign], index) => [services[index]!.coverImg, tile(colours, sign)]),
)
