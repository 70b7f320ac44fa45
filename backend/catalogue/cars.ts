/*
 * Builds the vehicle catalogue from one text table. The table is parsed into ten levels, 200
 * series are spread over them in turn, and each series gets a few models whose figures lie between
 * the level's smallest and largest. Series are then summed up from their finished models, so the
 * models have to be built first. Both collections give out copies of arrays that are made once,
 * when the module loads.
 */
import { picture } from '../pictures/paths.ts'
import type { VehicleKind } from '../pictures/vehicles.ts'
import { random } from '../random.ts'
import { collection } from '../world.ts'
import { makers } from './brands.ts'

/** A vehicle class of the catalogue; the ids are those of the app's own table of series types. */
export interface Level {
  id: number
  name: string
  kind: VehicleKind
  /** from the smallest to the largest of the class */
  price: [number, number]
  range: [number, number]
  volume: [number, number]
  load: [number, number]
  battery: [number, number]
  power: [number, number]
  /** length, width and height in mm */
  size: number[]
  /** what the series are called, and their sub-types */
  names: string[]
  subTypes: string[]
}

// id, name, drawing; from the smallest to the largest: price (万), range (km), volume (m³), load (kg), battery (kWh),
// power (kW); length × width × height (mm); what the series are called; sub-types
const told = `42 中面 van 7.98-11.98 230-320 5-6.8 900-1250 38-50 60-80 4495×1680×1985 E5/城运/V6/快送宝 封闭货车/客货两用
48 轻卡 lighttruck 14.88-23.8 200-380 15-22 1495-3200 81-132 115-160 5995×2260×3160 EL9/重载王/K7/干线通 厢式/仓栅式/平板
46 小卡 smalltruck 8.38-13.2 210-300 8-12 1000-1600 41-66 60-90 5160×1765×2450 X3/小金牛/T5/运达 仓栅式/厢式
43 大面 bigvan 9.98-15.6 260-400 7-9.5 1100-1600 42-66 70-100 5150×1820×2060 E7/城配王/V8/大力士 封闭货车/客货两用
41 微面 microvan 4.98-7.58 180-260 3-4.6 600-900 22-35 30-50 4050×1610×1900 E3/小蜜蜂/M2/乐送 两座/五座
47 微卡 minitruck 5.58-8.2 180-250 4-6 700-1100 28-42 40-60 4600×1620×1960 T2/农夫/X1/小力士 栏板/厢式
44 宽体轻客 highvan 16.8-27.9 280-420 10-14.5 1200-1800 70-106 100-150 5990×2070×2690 V90/旗舰/EV80/行者 短轴/长轴/加长轴
9 冷藏车 reefer 17.9-29.8 200-330 12-19 1200-2400 81-132 115-150 5995×2300×3220 鲜行/C9/冰运/冷链通 冷藏/保温
90 MINI卡 minitruck 3.68-5.38 120-200 2-3.5 400-650 13-24 20-35 3650×1480×1780 迷你/Q1/豆豆/小跑 栏板/厢式
50 重卡 heavytruck 46.8-78 180-420 38-62 15000-32000 282-423 360-480 11980×2550×3980 H9/巨力/GT/长途王 换电/充电`

/**
 * Fields are split at spaces, so no name in the table may contain one. After the drawing come six
 * ranges, the size, the names and the sub-types: "7.98-11.98" becomes [7.98, 11.98] and
 * "4495×1680×1985" becomes three numbers. The last two turn into NaN in `numbers` and are
 * therefore read from `more`.
 */
export const levels: Level[] = told.split('\n').map(line => {
  const [id, name = '', kind, ...more] = line.split(' ')
  const numbers = more.map(text => text.split(/[-×]/).map(Number))
  const [price, range, volume, load, battery, power] = numbers as Level['price'][]
  return {
    id: Number(id),
    name,
    kind: kind as VehicleKind,
    price: price!,
    range: range!,
    volume: volume!,
    load: load!,
    battery: battery!,
    power: power!,
    size: numbers[6]!,
    names: more[7]!.split('/'),
    subTypes: more[8]!.split('/'),
  }
})

export interface Series {
  seriesID: number
  seriesName: string
  /** the name under which series no longer on sale are listed */
  categoryName: string
  brandID: number
  /**
   * The same id that a model carries as `jiBie`.
   */
  levelId: number
  usageName: string
  hxType: string
  picPath: string
  kind: VehicleKind
  /** 1 = no model is built any more */
  stopProduction: number
  /** 万 */
  minCompanyPrice: number
  maxCompanyPrice: number
  /**
   * Both shop prices are 0 when no model of the series is on sale.
   */
  minShopPrice: number
  maxShopPrice: number
  minXuHang: number
  maxXuHang: number
  minvolume: number
  maxvolume: number
  minLoadWeight: number
  maxLoadWeight: number
  minBattery: number
  maxBattery: number
}

/** One configuration of a series, as lists and the detail page name its fields. */
export interface Model {
  /**
   * Ten times the series id plus the place of the trim: the second trim of series 12 is 121.
   */
  carID: number
  carName: string
  seriesID: number
  brandID: number
  /** level id */
  jiBie: number
  carPhoto: string
  kind: VehicleKind
  stopProduction: number
  /** 万 */
  minCompanyPrice: number
  maxCompanyPrice: number
  /**
   * This, `maxShopPrice` and `vipMinShopPrice` are 0 for a model that is no longer built.
   */
  minShopPrice: number
  maxShopPrice: number
  vipMinShopPrice: number
  /** km, m³, kg, kWh, kW */
  avgMileage: number
  volume: number
  loadWeight: number
  capacity: number
  powerrating: number
  dimensionsLength: number
  dimensionsWidth: number
  dimensionsHeight: number
  /** hours */
  chargingTime: number
}

/**
 * Twenty rounds through the ten levels. nameOf has exactly twenty names for each level, so more
 * series would repeat names.
 */
const seriesCount = 200
const trims = ['标准版', '舒适版', '长续航版', '旗舰版']
/**
 * A straight line from the smallest to the largest, rounded: for [7.98, 11.98] a share of 0.5
 * gives 9.98. The result goes back through Number because toFixed returns text.
 */
const between = ([from, to]: [number, number], share: number, digits = 0) =>
  Number((from + (to - from) * share).toFixed(digits))

const levelOf = (index: number) => levels[index % levels.length]!
/** Well-known makers build more series. */
const brandOf = (index: number) =>
  1 + ((Math.floor(index / levels.length) * 7 + (index % levels.length) * 3) % (index < 80 ? 12 : 40))

/**
 * Makes the trims of one series. All draws come from a source named after the series, in the order
 * written here, so an added or moved draw changes the figures that follow it.
 */
function modelsOf(index: number): Model[] {
  const level = levelOf(index)
  // For index 23 this is 1 + (2 × 7 + 3 × 3) % 12 = 12. From index 80 on the remainder is taken by
  // 40, which brings in the lesser makers.
  const brandID = brandOf(index)
  const seriesID = index + 1
  const chance = random(`series${seriesID}`)
  const start = chance.share() * 0.6
  // Decided once for the whole series, so that all its trims end together.
  const over = chance.share() < 0.06
  return Array.from({ length: chance.whole(2, 4) }, (_, trim) => {
    // Each trim sits 0.13 further along every range than the one before, so price, range and
    // battery grow together. The cap keeps a late start from passing the level's largest figures.
    const share = Math.min(1, start + trim * 0.13)
    const guide = between(level.price, share, 2)
    // The lowest shop price is 90 to 96 percent of the guide price: for 9.98 that is 8.98 to 9.58.
    const shop = Number((guide * (0.9 + chance.share() * 0.06)).toFixed(2))
    const carID = seriesID * 10 + trim
    // A discontinued series is three years old. Otherwise only the first trim can be an old one,
    // from two years ago, and the rest carry the current year. The year is read when the module
    // loads.
    const year = new Date().getFullYear() - (over ? 3 : trim === 0 && chance.share() < 0.4 ? 2 : 0)
    const stopped = over || year < new Date().getFullYear() ? 1 : 0
    // Kept in a variable because the charging time depends on it: 50 kWh gives 50 / 60 + 0.3,
    // rounded to 1.1 hours.
    const capacity = between(level.battery, share, 1)
    return {
      carID,
      carName: `${makers[brandID - 1]}${nameOf(index)} ${year}款 ${between(level.range, share)}km ${trims[trim]}`,
      seriesID,
      brandID,
      jiBie: level.id,
      carPhoto: picture.car(level.kind, seriesID),
      kind: level.kind,
      stopProduction: stopped,
      minCompanyPrice: guide,
      maxCompanyPrice: guide,
      minShopPrice: stopped ? 0 : shop,
      maxShopPrice: stopped ? 0 : guide,
      vipMinShopPrice: stopped ? 0 : shop,
      avgMileage: between(level.range, share),
      volume: between(level.volume, share, 1),
      loadWeight: between(level.load, share),
      capacity,
      powerrating: between(level.power, share),
      dimensionsLength: level.size[0]!,
      dimensionsWidth: level.size[1]!,
      dimensionsHeight: level.size[2]!,
      chargingTime: Number((capacity / 60 + 0.3).toFixed(1)),
    }
  })
}

/**
 * Goes through the level's four names first and then starts over with the next suffix. Index 43 is
 * level 3 in round 4, so it takes the first name again and becomes "E7 Plus".
 */
const nameOf = (index: number) => {
  const level = levelOf(index)
  const turn = Math.floor(index / levels.length)
  return (
    level.names[turn % level.names.length]! +
    ['', ' Plus', ' Pro', ' 新款', ' Max'][Math.floor(turn / level.names.length) % 5]
  )
}

/**
 * Has to stay above `allSeries`, since seriesOf reads it, and below `levels` and `nameOf`, which
 * modelsOf needs.
 */
const allModels = Array.from({ length: seriesCount }, (_, index) => modelsOf(index)).flat()
const allSeries = Array.from({ length: seriesCount }, (_, index) => seriesOf(index))

/**
 * Rows are copied on each build, so a change to a row does not reach the shared arrays, from which
 * the next build starts.
 */
export const models = collection<Model>('carID', () => allModels.map(model => ({ ...model })))
export const series = collection<Series>('seriesID', () => allSeries.map(each => ({ ...each })))

function seriesOf(index: number): Series {
  const level = levelOf(index)
  const own = allModels.filter(model => model.seriesID === index + 1)
  // Can be empty, and Math.min of nothing is Infinity; that is why the shop prices below fall back
  // to 0. The other ranges use `own`, which also counts stopped models.
  const onSale = own.filter(model => !model.stopProduction)
  // The highest guide price is taken from `minCompanyPrice` too, because modelsOf gives a model
  // the same lowest and highest guide price.
  const of = (field: 'minCompanyPrice' | 'avgMileage' | 'volume' | 'loadWeight' | 'capacity') =>
    own.map(model => model[field])
  const seriesName = `${makers[brandOf(index) - 1]}${nameOf(index)}`
  return {
    seriesID: index + 1,
    seriesName,
    categoryName: seriesName,
    brandID: brandOf(index),
    levelId: level.id,
    usageName: level.name,
    hxType: level.subTypes[Math.floor(index / levels.length) % level.subTypes.length]!,
    picPath: picture.car(level.kind, index + 1),
    kind: level.kind,
    stopProduction: onSale.length ? 0 : 1,
    minCompanyPrice: Math.min(...of('minCompanyPrice')),
    maxCompanyPrice: Math.max(...of('minCompanyPrice')),
    minShopPrice: onSale.length ? Math.min(...onSale.map(model => model.minShopPrice)) : 0,
    maxShopPrice: onSale.length ? Math.max(...onSale.map(model => model.maxShopPrice)) : 0,
    minXuHang: Math.min(...of('avgMileage')),
    maxXuHang: Math.max(...of('avgMileage')),
    minvolume: Math.min(...of('volume')),
    maxvolume: Math.max(...of('volume')),
    minLoadWeight: Math.min(...of('loadWeight')),
    maxLoadWeight: Math.max(...of('loadWeight')),
    minBattery: Math.min(...of('capacity')),
    maxBattery: Math.max(...of('capacity')),
  }
}
