import type { CityGroup } from '@/utils/cities'
import { LETTERS } from '@/utils/plates'
import { cityCodeList, type CityRow } from './cityCodeList'

/** A city as it was picked: from the table, or from those that many look for. */
export type PickedCity = Pick<CityRow, 'name' | 'code'> & Partial<CityRow>

/** under this name the picker hands a city to the list; an empty code is wherever the phone is */
export const PICKED = 'restrictedCity'

const all: readonly CityRow[] = cityCodeList.flatMap(({ city }) => city)

/** Codes are texts here and numbers there. */
export const isSameCity = (one: PickedCity, code: unknown): boolean => String(one.code) === String(code)
export const cityOf = (code: unknown): CityRow | undefined => all.find(city => isSameCity(city, code))
/** The city that a phone has found, which may call it "深圳". */
export const cityNamed = (name: string): CityRow | undefined =>
  name ? all.findLast(city => city.name.includes(name)) : undefined
/** The cities that a text may mean: "州", or a whole address. */
export const citiesLike = (text: string): readonly CityRow[] =>
  text ? all.filter(({ name }) => name.includes(text) || text.includes(name)) : []

/** Every letter has its heading, also without a city. */
export const cityGroups: CityGroup<CityRow>[] = [...LETTERS, '#'].map(tag => ({
  tag,
  textArray: all.filter(({ py }) => py.startsWith(tag)),
}))

export const hotCityList: readonly PickedCity[] = [
  { name: '北京市', code: '110099' },
  { name: '上海市', code: '310099' },
  { name: '广州市', code: '440100' },
  { name: '成都市', code: '510100' },
  { name: '杭州市', code: '330100' },
  { name: '深圳市', code: '440300' },
]
