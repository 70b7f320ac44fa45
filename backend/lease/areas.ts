import { areaList } from '@vant/area-data'
import type { Area } from '../../src/TavrinLease/api/common.ts'

const { province_list, city_list, county_list } = areaList
const listed = (names: Record<string, string>): Area[] =>
  Object.entries(names).map(([id, areaName]) => ({ areaID: Number(id), areaName }))
const [provinces, cities, districts] = [province_list, city_list, county_list].map(listed) as [Area[], Area[], Area[]]

/** how many codes an area spans: 440000 a province, 440300 a city, 440306 a district */
const spanOf = (area: number) => (area % 10_000 === 0 ? 10_000 : area % 100 === 0 ? 100 : 1)
/**
 * A `wider` of 0 holds everything; 440306 is within 440300, as both give 4403 at a span of 100.
 */
export const isWithin = (area: number, wider: number): boolean =>
  !wider || Math.floor(area / spanOf(wider)) === Math.floor(wider / spanOf(wider))

export function areasIn(parent: number): Area[] {
  if (!parent) return provinces
  const below = parent % 10_000 === 0 ? cities : districts
  return below.filter(({ areaID }) => isWithin(areaID, parent))
}

/** province, city and district; empty where a store has told none */
export const namesOf = (district: number) => ({
  provinceName: province_list[district - (district % 10_000)] ?? '',
  cityName: city_list[district - (district % 100)] ?? '',
  areaName: county_list[district] ?? '',
})
export const isDistrict = (area: number): boolean => area in county_list
