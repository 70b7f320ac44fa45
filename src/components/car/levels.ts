import { vehicle } from '$ajax/vehicle'
import type { SeriesRow } from './series'

/** A vehicle class with its series, as one brand has them or the whole catalogue. */
export interface LevelSeries {
  name: string
  data: SeriesRow[]
}
export interface SeriesLevel extends LevelSeries {
  id: number
  /** sub-types that narrow the list; empty where there is nothing to choose */
  chips: string[]
  /** the chip under which a series falls; missing ones show under "全部" only */
  chipOf: Map<SeriesRow, string>
}

/** the type of series that have none */
const OTHERS = '其他'

type Catalogue = Awaited<ReturnType<typeof vehicle.getVehicleSeriesListNew>>

/** Every series there is, by level, in the order of the backend. */
export const loadLevels = async (): Promise<SeriesLevel[]> => buildLevels(await vehicle.getVehicleSeriesListNew())

export function buildLevels({ data, carType, dataZ }: Pick<Catalogue, 'data' | 'carType' | 'dataZ'>): SeriesLevel[] {
  const chipped = new Set(typeof carType === 'string' ? carType.split(',') : [])
  const levels = (data ?? []).map(({ id, name, list }): SeriesLevel => {
    const rows = list ?? []
    const chipOf = new Map(chipped.has(name) ? rows.map(row => [row, row.hxType?.replaceAll('|', '') || OTHERS]) : [])
    return { id, name, data: rows, chips: [...new Set(chipOf.values())].sort(numbersFirst), chipOf }
  })
  for (const { firstId, listz } of dataZ ?? []) {
    const level = levels.find(({ id }) => String(id) === String(firstId))
    if (!level) continue // staff may have removed the level since
    level.chips = (listz ?? []).map(({ name }) => name)
    level.chipOf = new Map()
    for (const { name, list } of listz ?? [])
      for (const { seriesID } of list ?? []) {
        const row = level.data.find(each => String(each.seriesID) === String(seriesID))
        if (row) level.chipOf.set(row, name)
      }
  }
  return levels
}

/** Lengths and tonnages stand before words, from small to large; the rest keeps its order. */
function numbersFirst(one: string, other: string): number {
  const [a, b] = [one, other].map(text => (/^\d+$/.test(text) ? Number(text) : Infinity)) as [number, number]
  return a === b ? 0 : a - b
}

/** The levels in which a brand has series, with these alone. */
export const levelsOfBrand = (levels: readonly LevelSeries[], brandId: number | string): LevelSeries[] =>
  levels
    .map(({ name, data }) => ({ name, data: data.filter(row => String(row.brandID) === String(brandId)) }))
    .filter(level => level.data.length)
