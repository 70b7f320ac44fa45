import type { SeriesLevel } from '@/components/car/levels'
import type { Amount, SeriesRow } from '@/components/car/series'
import type { Query } from '@/runtime'

/** Where the price slider stops, in 万; its last stop has no upper end. */
export const stops = [0, 5, 8, 10, 15, 20, 30, 50, Infinity]

interface Span {
  name: string
  from: number
  to: number
}
const anything: Span = { name: '不限', from: 0, to: Infinity }

/** The slider's knobs keep a stop between them: the one that was moved onto the other gives way. */
export function apart([min, max]: [number, number], before: Conditions): [number, number] {
  if (min < max) return [min, max]
  return max === before.maxPrice ? [max - 1, max] : [min, min + 1]
}

/** driving range in km */
export const ranges: Span[] = [
  anything,
  { name: '100公里以下', from: 0, to: 100 },
  { name: '100-200公里', from: 100, to: 200 },
  { name: '200-300公里', from: 200, to: 300 },
  { name: '300-500公里', from: 300, to: 500 },
  { name: '500公里以上', from: 500, to: Infinity },
]
/* The catalogue knows neither of these yet. */
export const powers = ['不限', '纯电动', '插电式混合动力', '增程式混合动力', '燃料电池']
export const uses = ['不限', '私家车', '网约车']

/** What a buyer looks for; 0 is "不限". */
export interface Conditions {
  /** stops of the price slider */
  minPrice: number
  maxPrice: number
  /** a level's id */
  typeId: number
  /** places in the lists above */
  xuhangType: number
  dongliType: number
  yongtuType: number
}
export const noConditions = (): Conditions => ({
  minPrice: 0,
  maxPrice: stops.length - 1,
  typeId: 0,
  xuhangType: 0,
  dongliType: 0,
  yongtuType: 0,
})

/** The conditions that came with a route. What a link has wrong counts as no condition. */
export function conditionsFrom(query: Query): Conditions {
  const conditions = noConditions()
  for (const key of Object.keys(conditions) as (keyof Conditions)[]) {
    const value = Number(query[key] || NaN)
    if (Number.isInteger(value) && value >= 0) conditions[key] = value
  }
  return conditions
}

const priceOf = ({ minPrice, maxPrice }: Conditions): Span => {
  const [from = 0, to = Infinity] = [stops[minPrice], stops[maxPrice]]
  if (from >= to || (!from && to === Infinity)) return anything
  return { name: !from ? `${to}万以下` : to === Infinity ? `${from}万以上` : `${from}-${to}万`, from, to }
}
export const priceText = (conditions: Conditions): string => priceOf(conditions).name

/** Whether a series reaches into the span. An unknown value fits no condition, only none. */
function fits(span: Span, min: Amount, max: Amount): boolean {
  if (span === anything) return true
  const [low, high] = [Number(min) || Number(max), Number(max) || Number(min)]
  return !!low && low <= span.to && high >= span.from
}

export function matching(levels: readonly SeriesLevel[], conditions: Conditions): SeriesRow[] {
  const { typeId, xuhangType } = conditions
  const price = priceOf(conditions)
  const range = ranges[xuhangType] ?? anything
  return levels
    .filter(({ id }) => !typeId || Number(id) === typeId)
    .flatMap(({ data }) => data)
    .filter(row => fits(price, row.minCompanyPrice, row.maxCompanyPrice) && fits(range, row.minXuHang, row.maxXuHang))
}

/** The conditions in words: those that were applied, and those that the catalogue can't answer. */
export function inWords(levels: readonly SeriesLevel[], conditions: Conditions): { applied: string[]; left: string[] } {
  const { typeId, xuhangType, dongliType, yongtuType } = conditions
  const set = (name: string | undefined, prefix = '') => (name && name !== anything.name ? [prefix + name] : [])
  return {
    applied: [
      ...set(priceText(conditions), '指导价'),
      ...set(levels.find(({ id }) => Number(id) === typeId)?.name),
      ...set(ranges[xuhangType]?.name, '续航'),
    ],
    left: [...set(powers[dongliType]), ...set(uses[yongtuType])],
  }
}
