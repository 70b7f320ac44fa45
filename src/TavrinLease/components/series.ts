import type { LeaseSeries, Offer } from '../api/offers'

type Bounds = readonly [label: string, from: number | null, to: number | null, unit: string]
const boundsOf = (series: LeaseSeries): Bounds[] => [
  ['续航', series.minxuhang, series.maxxuhang, '/km'],
  ['电量', series.minBattery, series.maxBattery, 'kWh'],
  ['载重', series.minLoadWeight, series.maxLoadWeight, 'kg'],
]
/** how far it goes, what it stores and carries: "230-320/km" */
export const figuresOf = (series: LeaseSeries): [label: string, text: string][] =>
  boundsOf(series).map(([label, from, to, unit]) => [label, `${from || 0}-${to || 0}${unit}`])

/** What belongs to one store stands together, in the order in which its first row comes. Two stores may be called alike. */
export function groupByStore<Row extends { storeId: number }>(rows: readonly Row[]): [Row, ...Row[]][] {
  const groups = new Map<string, [Row, ...Row[]]>()
  for (const row of rows) {
    const group = groups.get(String(row.storeId))
    if (group) group.push(row)
    else groups.set(String(row.storeId), [row])
  }
  return [...groups.values()]
}

/** A store with what it offers. */
export interface StoreOffers extends Pick<Offer, 'storeId' | 'name' | 'address'> {
  carList: Offer[]
}
export const byStore = (offers: readonly Offer[]): StoreOffers[] =>
  groupByStore(offers).map(carList => {
    const [{ storeId, name, address }] = carList
    return { storeId, name, address, carList }
  })
