// Tables that several packages offer for choice. A page that adds to one works on its own copy.

interface SeriesType {
  readonly id: number
  readonly name: string
  /** room for the series of this type */
  readonly data: readonly never[]
}

export const car_series_type: readonly SeriesType[] = [
  { id: 42, name: '中面', data: [] },
  { id: 48, name: '轻卡', data: [] },
  { id: 46, name: '小卡', data: [] },
  { id: 43, name: '大面', data: [] },
  { id: 41, name: '微面', data: [] },
  { id: 47, name: '微卡', data: [] },
  { id: 44, name: '宽体轻客', data: [] },
  { id: 9, name: '冷藏车', data: [] },
  { id: 90, name: 'MINI卡', data: [] },
  { id: 50, name: '重卡', data: [] },
]

/** Rent in yuan a month, both ends included */
export const wl_rent_price: readonly { readonly name: string; readonly min: string; readonly max: string }[] = [
  { name: '全部', min: '0', max: '9999999' },
  { name: '2k以内', min: '0', max: '1999' },
  { name: '2k-3k', min: '2000', max: '2999' },
  { name: '3k-4k', min: '3000', max: '3999' },
  { name: '4k-5k', min: '4000', max: '4999' },
  { name: '5k-6k', min: '5000', max: '5999' },
  { name: '6k以上', min: '6000', max: '9999999' },
]

/** Lease periods in months */
export const wl_rent_periods: readonly number[] = [12, 36, 48, 60, 72]

interface SalaryBand {
  readonly title: string
  readonly type: 0
  /** yuan a month */
  readonly minSalary: number
  /** 0: no upper bound */
  readonly maxSalary: number
}

export const recruitmentSalaryList: readonly SalaryBand[] = [
  { title: '5千以下', type: 0, minSalary: 0, maxSalary: 5000 },
  { title: '5千-6千', type: 0, minSalary: 5000, maxSalary: 6000 },
  { title: '6千-8千', type: 0, minSalary: 6000, maxSalary: 8000 },
  { title: '8千-1万', type: 0, minSalary: 8000, maxSalary: 10000 },
  { title: '1万-1.2万', type: 0, minSalary: 10000, maxSalary: 12000 },
  { title: '1.2万-1.5万', type: 0, minSalary: 12000, maxSalary: 15000 },
  { title: '1.5万-2万', type: 0, minSalary: 15000, maxSalary: 20000 },
  { title: '2万-3万', type: 0, minSalary: 20000, maxSalary: 30000 },
  { title: '3万以上', type: 0, minSalary: 30000, maxSalary: 0 },
]
