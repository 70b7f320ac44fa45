export type Amount = number | string | null | undefined

/** A vehicle series as the content backend lists it. Prices are in 万; a price, range or volume of 0 is missing. */
export interface SeriesRow {
  seriesID: number
  seriesName?: string
  picPath?: string
  brandID?: number
  /** sub-type words, joined by "|" */
  hxType?: string
  /** lowest dealer quote */
  minShopPrice?: Amount
  /** the maker's guide price */
  minCompanyPrice?: Amount
  maxCompanyPrice?: Amount
  /** driving range in km */
  minXuHang?: Amount
  maxXuHang?: Amount
  /** cargo volume in m³ */
  minvolume?: Amount
  maxvolume?: Amount
}

/** One value when only one end is known or both are equal, else both; empty when neither is. */
export function range(min: Amount, max: Amount): string {
  const ends = [min, max].filter(end => Number(end) !== 0 && end != null)
  const same = ends.length < 2 || String(ends[0]) === String(ends[1]) || Number(ends[0]) === Number(ends[1])
  return same ? String(ends[0] ?? '') : ends.join('-')
}

/** "12-15万", or that there is no quote. */
export function formatGuidePrice(min: Amount, max: Amount): string {
  const text = range(min, max)
  return text ? `${text}万` : '暂无报价'
}

/** "2500-3800元/月", or that there is no quote. */
export function formatRent(min: Amount, max: Amount): string {
  const text = range(min, max)
  return text ? `${text}元/月` : '暂无报价'
}

/** "180-260km", or "--". */
export function formatSpecRange(min: Amount, max: Amount, unit: string): string {
  const text = range(min, max)
  return text ? text + unit : '--'
}

/** What kind of dealer it is, by its code. */
export const operatorType: Record<number | string, string> = { 1: '厂家授权', 2: '综合展厅', 3: '其他', 4: '运力公司' }
