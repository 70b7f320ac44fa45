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
  /** the fields of it that the user had changed */
  theirs?: string[]
}

/** The fields that the user has changed. */
export const changedIn = (mine: Texts, { found }: Pick<Known, 'found'>): string[] =>
  Object.keys({ ...found, ...mine }).filter(key => mine[key] !== found[key])

/**
 * The record is `now` another one than the form knows: what the user has changed stays, and what they have sent as long as
 * it isn't there. All else is as the backend tells it. Where somebody else's stands in place of what they have sent, it
 * `gaveWay`.
 */
export function laidOver(mine: Texts, known: Known, now: Texts): { mine: Texts; found: Texts; gaveWay: string[] } {
  const [fields, found] = [{ ...mine }, { ...known.found }]
  const gaveWay = new Set<string>()
  for (const key of Object.keys({ ...known.base, ...mine, ...now })) {
    const [was, is] = [known.base[key], now[key]]
    if (is === was) continue
    const versions = [was, known.found[key], mine[key], is].map(valueOf) as Versions
    fields[key] = textOf(lay(key, versions, () => gaveWay.add(key)))
    found[key] = is
  }
  return { mine: fields, found, gaveWay: [...gaveWay] }
}
export const valueOf = (text: string | undefined) => (text === undefined ? undefined : (JSON.parse(text) as unknown))
const textOf = (value: unknown) => JSON.stringify(value) as string | undefined

type Row = Readonly<Record<string, unknown>>
/** One value as the backend told it, as the user found or sent it, as they have it, and as it is by now. */
type Versions<T = unknown> = [was: T, found: T, mine: T, is: T]
type OnLoss = () => unknown

const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other)
const isRows = (value: unknown): value is Row[] | null | undefined =>
  value == null || (Array.isArray(value) && value.every(row => Object(row) === row && !Array.isArray(row)))

/**
 * Lists of records are merged row by row. One of texts is one value, and so are rows that the backend doesn't tell apart, such
 * as the points of a way, whose order counts.
 */
export const areMerged = (...lists: unknown[]): boolean =>
  lists.every(list => isRows(list) && (list ?? []).every(({ id }) => !!id))

function lay(key: string, versions: Versions, onLoss: OnLoss): unknown {
  const [was, found, mine, is] = versions
  if (isSame(is, was)) return mine
  if (isSame(mine, found) && isSame(found, was)) return is
  if (areMerged(was, is) && isRows(found) && isRows(mine) && (mine ?? is))
    return mergeRows(...(versions.map(rows => rows ?? []) as Versions<Row[]>), onLoss)
  if (!isSame(mine, found)) return mine
  const isThere = (value: unknown) => holds({ [key]: value }, { [key]: mine })
  if (!isThere(was) && !isThere(is)) onLoss()
  return is
}

/**
 * A list that the user has changed while it changed in the backend. What they did to a row counts, all else is as it is there
 * by now, and nobody's new rows are lost. Rows are known by their `id`; one that got its id only when it was stored, or a
 * new one, by what it says.
 */
export function mergeRows(...[was, found, mine, is, onLoss]: [...Versions<readonly Row[]>, onLoss?: OnLoss]): Row[] {
  const before = partners(found, was, isSame)
  const stored = partners(found, is, says)
  const begun = partners(mine, found, isSame, true)
  const rows = mine.flatMap(row => {
    const old = begun.get(row)
    const [first, there] = [old && before.get(old), old && stored.get(old)]
    if (there) return [mergeRow([first ?? {}, old!, row, there], onLoss)]
    // It was there, and a colleague has taken it out.
    return first && isSame(old, row) ? [] : [row]
  })
  const known = new Set([...stored.values(), ...partners(was, is, says).values()])
  return [...rows, ...is.filter(row => !known.has(row))]
}

const says = (row: Row, there: Row) => holds(there, row)

function mergeRow(versions: Versions<Row>, onLoss: OnLoss = () => {}): Row {
  const keys = Object.keys({ ...versions[3], ...versions[2] })
  return Object.fromEntries(keys.map(key => [key, lay(key, versions.map(row => row[key]) as Versions, onLoss)]))
}

/**
 * The value `now`, in which each row stays the object that it `was`: whoever edits one in a sheet meanwhile, or chooses
 * something for it, writes into that.
 */
export function keepRows(was: unknown, now: unknown): unknown {
  if (!Array.isArray(was) || !Array.isArray(now) || !isRows(was) || !isRows(now)) return now
  const rows = toRaw(was).map(toRaw)
  const places = new Map([...partners(rows, now, says, true)].map(([row, next]) => [next, rows.indexOf(row)]))
  return now.map(next => {
    const at = places.get(next)
    if (at === undefined) return next
    const row = was[at] as Record<string, unknown>
    for (const key of Object.keys({ ...rows[at], ...next }))
      if (!isSame(rows[at]![key], next[key])) row[key] = keepRows(row[key], next[key])
    return rows[at]
  })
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
