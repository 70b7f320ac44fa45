import { toRaw } from 'vue'
import { holds } from './listed'

/** A record, each field as JSON. */
export type Texts = Record<string, string | undefined>
/** Read past Vue's proxies, which make a long record ten times slower. */
export const textsOf = (record: object): Texts =>
  Object.fromEntries(Object.entries(toRaw(record)).map(([key, value]) => [key, JSON.stringify(value)]))
export const recordOf = <F extends object>(texts: Texts): F =>
  Object.fromEntries(Object.entries(texts).flatMap(([key, text]) => (text ? [[key, JSON.parse(text)]] : []))) as F

/** What a form knows of its record besides what its fields show. */
export interface Known {
  /** as the backend last told it; a new record as it began */
  base: Texts
  /** The fields as the user has found them, or as they last sent them: what differs from it is theirs. */
  found: Texts
  /** it went out, and no answer came */
  sent?: Texts
}

/** The fields that the user has changed. */
export const changedIn = (mine: Texts, { found }: Pick<Known, 'found'>): string[] =>
  Object.keys({ ...found, ...mine }).filter(key => mine[key] !== found[key])

/**
 * The record is `now` another one than the form knows: what the user has changed stays, and what they have sent as long as
 * it isn't there. All else is as the backend tells it.
 */
export function laidOver(mine: Texts, known: Known, now: Texts): { mine: Texts; found: Texts } {
  const [fields, found] = [{ ...mine }, { ...known.found }]
  for (const key of Object.keys({ ...known.base, ...mine, ...now })) {
    const [was, is] = [known.base[key], now[key]]
    if (is === was) continue
    fields[key] = textOf(lay(valueOf(was), valueOf(known.found[key]), valueOf(mine[key]), valueOf(is)))
    found[key] = is
  }
  return { mine: fields, found }
}
const valueOf = (text: string | undefined) => (text === undefined ? undefined : (JSON.parse(text) as unknown))
const textOf = (value: unknown) => JSON.stringify(value) as string | undefined

type Row = Readonly<Record<string, unknown>>
const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other)
const isList = (value: unknown): value is Row[] | null | undefined =>
  value == null || (Array.isArray(value) && value.every(row => Object(row) === row && !Array.isArray(row)))

/** One value: as the backend told it, as the user found or sent it, as they have it, and as it is by now. */
function lay(was: unknown, found: unknown, mine: unknown, is: unknown): unknown {
  if (isSame(is, was)) return mine
  if (isSame(mine, found) && isSame(found, was)) return is
  if ([was, found, mine, is].every(isList) && (mine ?? is))
    return mergeRows((was ?? []) as Row[], (found ?? []) as Row[], (mine ?? []) as Row[], (is ?? []) as Row[])
  return isSame(mine, found) ? is : mine
}

/**
 * A list that the user has changed while it changed in the backend. What they did to a row counts, all else is as it is there
 * by now, and nobody's new rows are lost. Rows are known by their `id`; one that got its id only when it was stored, or a
 * new one, by what it says.
 */
export function mergeRows(was: readonly Row[], found: readonly Row[], mine: readonly Row[], is: readonly Row[]): Row[] {
  const before = partners(found, was, isSame)
  const stored = partners(found, is, says)
  const begun = partners(mine, found, isSame, true)
  const rows = mine.flatMap(row => {
    const old = begun.get(row)
    const [first, there] = [old && before.get(old), old && stored.get(old)]
    if (there) return [mergeRow(first ?? {}, old!, row, there)]
    // It was there, and a colleague has taken it out.
    return first && isSame(old, row) ? [] : [row]
  })
  const known = new Set([...stored.values(), ...partners(was, is, says).values()])
  return [...rows, ...is.filter(row => !known.has(row))]
}

const says = (row: Row, there: Row) => holds(there, row)

function mergeRow(was: Row, found: Row, mine: Row, is: Row): Row {
  const keys = Object.keys({ ...is, ...mine })
  return Object.fromEntries(keys.map(key => [key, lay(was[key], found[key], mine[key], is[key])])) as Row
}

/** Which row of the `others` each one is. */
function partners(
  rows: readonly Row[],
  others: readonly Row[],
  isAlike: (row: Row, other: Row) => boolean,
  inOrder?: boolean,
) {
  const left = new Set(others)
  const pairs = new Map<Row, Row>()
  const isNew = ({ id }: Row) => !id || id === '0'
  const ways: ((row: Row, other: Row) => boolean)[] = [
    (row, other) => !isNew(row) && String(row.id) === String(other.id),
    isAlike,
    // A new one that was changed since stands where it stood.
    (row, other) => !!inOrder && isNew(row) && isNew(other),
  ]
  for (const isIt of ways)
    for (const row of rows) {
      if (pairs.has(row)) continue
      const other = [...left].find(each => isIt(row, each))
      if (!other) continue
      pairs.set(row, other)
      left.delete(other)
    }
  return pairs
}
