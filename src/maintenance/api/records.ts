import { settings } from '@/settings'

/** What pages do to the workshop's records before they show or save them. */

type Fields = Record<string, unknown>
const pick = <Key extends string, T>(keys: readonly Key[], value: (key: Key) => T) =>
  Object.fromEntries(keys.map(key => [key, value(key)])) as Record<Key, T>
/** A field that isn't there is no number; an empty one counts as 0. */
const numberOf = (value: unknown) => (value === undefined ? NaN : Number(value))

/** These fields as numbers, 0 for what is none. */
export const ObjectKeyToNumber = <Key extends string>(record: object, keys: readonly Key[]): Record<Key, number> =>
  pick(keys, key => numberOf((record as Fields)[key]) || 0)

/** These fields as numbers, null for those left empty. */
export const ObjectKeyToNumberOrNull = <Key extends string>(
  record: object,
  keys: readonly Key[],
): Record<Key, number | null> =>
  pick(keys, key => ((record as Fields)[key] === '' ? null : numberOf((record as Fields)[key])))

/** These fields as texts, null for those that hold nothing. */
export const ObjectKeyToStringOrNull = <Key extends string>(
  record: object,
  keys: readonly Key[],
): Record<Key, string | null> =>
  pick(keys, key => {
    const value = (record as Fields)[key]
    return !value || (Array.isArray(value) && !value.length) ? null : String(value)
  })

/** A stored photo field as a list of pictures: their addresses, and that they are stored already. */
export const WxuploadDataReduction = (
  paths: string | null | undefined,
  separator = ',',
): { url: string; old: true }[] =>
  paths ? paths.split(separator).map(path => ({ url: `${settings.wxApiUrl}/${path}`, old: true })) : []

/** A row with its depth, the top ones at 1, and the rows below it. */
export type Branch<Row> = Row & { $leve: number; children: Branch<Row>[] }

/**
 * Puts rows under those that their `parentKey` names, the top ones under `rootValue`. The rows stay the same objects.
 * Nothing hangs under itself, or under a row without an id.
 */
export function oneToTree<Row extends object>(
  list: readonly Row[],
  idKey?: keyof Row & string,
  parentKey?: keyof Row & string,
  rootValue?: unknown,
  level?: number,
): Branch<Row>[] {
  if (!Array.isArray(list)) return list as never
  const rows = list as (Row & Fields)[]
  const above = new Set<Row>()
  const below = (parent: unknown, $leve: number): Branch<Row>[] =>
    rows
      .filter(row => row[parentKey || 'pid'] === parent && !above.has(row))
      .map(row => {
        above.add(row)
        const id = row[idKey || 'id']
        const children = id ? below(id, $leve + 1) : []
        above.delete(row)
        return Object.assign(row, { $leve, children })
      })
  return below(rootValue || 0, level || 1)
}
