import { getWxCategory } from '@/store/dictionaries'
import { fromJson } from '@/utils/json'
import type { InspectionItem } from '../../api/reception'

export const [NORMAL, ABNORMAL] = [1, 2] as const

/** The five lists of a walk around the car: where a reception keeps each, and the dictionary of what is looked at. */
export const CHECKS = [
  { name: '外观', field: 'outExamine', read: 'outExamine', code: 'VisualInspection' },
  { name: '内饰', field: 'inExamine', read: 'inExamine', code: 'InteriorInspection' },
  { name: '电池', field: 'batteryCheck', read: 'batteryCheck', code: 'BatteryCheck' },
  { name: '电机', field: 'motorCheck', read: 'motorCheck', code: 'MotorCheck' },
  { name: '电控', field: 'eCUCheck', read: 'ecuCheck', code: 'ECUCheck' },
] as const
export type Inspection = Record<(typeof CHECKS)[number]['field'], InspectionItem[]>

/** All as it should be. */
const unchecked = async (code: string): Promise<InspectionItem[]> =>
  Object.entries(await getWxCategory(code)).map(([value, label], at) => ({
    index: at + 1,
    label,
    value,
    desc: '',
    status: NORMAL,
    code: [],
  }))

/** The lists as they were stored; those that weren't are new. */
export async function initInspection(
  stored: Partial<Record<(typeof CHECKS)[number]['read'], string | null>> = {},
): Promise<Inspection> {
  const lists = await Promise.all(
    CHECKS.map(async ({ field, read, code }) => {
      const list = fromJson(stored[read] ?? '') as InspectionItem[] | undefined
      return [
        field,
        Array.isArray(list) ? list.map(item => ({ ...item, code: item.code ?? [] })) : await unchecked(code),
      ]
    }),
  )
  return Object.fromEntries(lists) as Inspection
}

export const inspectionTexts = (lists: Inspection) =>
  Object.fromEntries(CHECKS.map(({ field }) => [field, JSON.stringify(lists[field])])) as Record<
    keyof Inspection,
    string
  >

/** What isn't as it should be, list by list. */
export const examineDangerList = (lists: Inspection): { name: string; data: InspectionItem[] }[] =>
  CHECKS.map(({ name, field }) => ({ name, data: lists[field].filter(({ status }) => status === ABNORMAL) })).filter(
    ({ data }) => data.length,
  )
