import { fromJson } from '@/utils/json'
import type { CarModel, CarModelOption } from './cargo'

const texts = (value: unknown) => (Array.isArray(value) ? value.filter(text => typeof text === 'string') : [])

/** What was chosen for a cargo; nothing when its `carType` is empty or can't be read. */
export function carModelOf(carType: string | null | undefined): CarModel | undefined {
  const read = fromJson(carType ?? '') as Partial<CarModel> | null | undefined
  if (typeof read !== 'object' || !read) return undefined
  const { value, activeTag, activeType } = read
  return { value: value ? String(value) : '', activeTag: texts(activeTag), activeType: texts(activeType) }
}

/** "4.2米/带尾板,纯电动/厢式" */
export function carTypeName(carType: string | null | undefined): string {
  const { value = '', activeTag = [], activeType = [] } = carModelOf(carType) ?? {}
  return [value, ...[activeTag, activeType].filter(chosen => chosen.length).map(chosen => chosen.join())].join('/')
}

/** What a cargo needs, as lists show it. */
export function truckTags({ useCarType, carType }: { useCarType: number | string; carType: string }): string[] {
  const { value = '', activeTag = [], activeType = [] } = carModelOf(carType) ?? {}
  return [wayOfUse(useCarType), value, activeTag.join(), activeType.join()].filter(Boolean)
}
export const wayOfUse = (useCarType: number | string): string => (Number(useCarType) === 1 ? '整车' : '零担')

/** What can be chosen, from the dictionary cargoCarModel: an entry that can't be read isn't offered. */
export const carModelOptions = (values: readonly string[]): CarModelOption[] =>
  values.flatMap(value => {
    const read = fromJson(value) as CarModelOption | null | undefined
    return typeof read === 'object' && read?.value ? [read] : []
  })
