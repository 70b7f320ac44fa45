/*
 * Flattens the library's region lists into rows once per process; later calls get the same array.
 */
import type { AreaInfoRow } from '../../../src/qm/api/company.ts'

let rows: AreaInfoRow[] | undefined

/** The region table: provinces first, then their cities and districts. */
export async function areaRows(): Promise<AreaInfoRow[]> {
  if (rows) return rows
  const { areaList } = await import('@vant/area-data')
  const levels = [areaList.province_list, areaList.city_list, areaList.county_list]
  // The level decides how much of the code is used: 440000 gives 44/0/0, 440300 gives 44/03/0,
  // 440305 gives 44/03/05.
  return (rows = levels.flatMap((names, level) =>
    Object.entries(names).map(([code, name]) => ({
      province: code.slice(0, 2),
      city: level > 0 ? code.slice(2, 4) : '0',
      area: level > 1 ? code.slice(4) : '0',
      town: '0',
      name,
    })),
  ))
}
