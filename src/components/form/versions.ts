import { toRaw } from 'vue'
import { filePaths, type StoredFiles } from './files'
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
  /** the same, with what the page has filled in by itself: what differs from it is the user's */
  found: Texts
}

/** The fields that the user has changed. */
export const changedIn = (mine: Texts, { found }: Pick<Known, 'found'>): string[] =>
  Object.keys({ ...found, ...mine }).filter(
    key => mine[key] !== found[key] && !isSame(valueOf(mine[key]), valueOf(found[key])),
  )

export interface Laid {
  mine: Texts
  found: Texts
  /** where a colleague has changed the same as the user: these fields with the colleague's version */
  theirs: Texts
}

/**
 * The record is `now` another one than the form knows. What only one side has changed counts; where both have changed the
 * same, the user's does. What `wasSent` may be in it already, with new rows that have got their ids.
 */
export function laidOver(
  mine: Texts,
  { base, found }: Known,
  now: Texts,
  { wasSent = false, single = [] }: { wasSent?: boolean; single?: readonly string[] } = {},
): Laid {
  const laid: Laid = { mine: { ...mine }, found: { ...found }, theirs: {} }
  for (const key of Object.keys({ ...base, ...mine, ...now })) {
    if (now[key] === base[key]) continue
    const versions = [found[key], mine[key], now[key]].map(valueOf) as Versions
    const way = { wasSent, isSingle: single.includes(key) }
    let isClash = false
    laid.mine[key] = textOf(lay(versions, { ...way, clash: (user: unknown) => ((isClash = true), user) }))
    laid.found[key] = now[key]
    if (isClash) laid.theirs[key] = textOf(lay(versions, { ...way, clash: (_, colleague) => colleague }))
  }
  return laid
}
const valueOf = (text: string | undefined) => (text === undefined ? undefined : (JSON.parse(text) as unknown))
const textOf = (value: unknown) => JSON.stringify(value) as string | undefined

type Row = Readonly<Record<string, unknown>>
/** One value as it was, as the user has it, and as the backend has it by now. */
type Versions<T = unknown> = [was: T, mine: T, is: T]
interface Way {
  wasSent: boolean
  /** there is room for one photo */
  isSingle: boolean
  /** both have changed the same: which one is it? */
  clash: (mine: unknown, is: unknown) => unknown
}

/** Backends name the fields of a row in an order of their own. */
const inOrder = (value: unknown) =>
  JSON.stringify(value, (_, part: unknown) =>
    Object(part) === part && !Array.isArray(part)
      ? Object.fromEntries(Object.entries(part as object).sort(([one], [other]) => (one < other ? -1 : 1)))
      : part,
  )
const isSame = (one: unknown, other: unknown) =>
  one === other || JSON.stringify(one) === JSON.stringify(other) || inOrder(one) === inOrder(other)
const isRows = (value: unknown): value is Row[] | null | undefined =>
  value == null || (Array.isArray(value) && value.every(row => Object(row) === row && !Array.isArray(row)))

/** Rows that the backend doesn't tell apart, such as the points of a way, are one value: their order counts. */
const areMerged = (...lists: unknown[]): boolean =>
  lists.every(list => isRows(list) && (list ?? []).every(({ id }) => !!id))

function lay(versions: Versions, way: Way): unknown {
  const [was, mine, is] = versions
  if (isSame(is, was) || isSame(is, mine)) return mine
  // What was sent is there, in the backend's own way of writing it.
  if (isSame(mine, was) || holds({ is }, { is: mine })) return is
  // A draft keeps as null what the record lacks: that is nobody's change.
  if (was == null && is == null) return mine
  if (areMerged(was, is) && isRows(mine) && (mine ?? is))
    return mergeRows(versions.map(rows => rows ?? []) as Versions<Row[]>, way)
  return (way.isSingle ? undefined : mergeFiles(versions)) ?? way.clash(mine, is)
}

/**
 * A list that the user has changed while it changed in the backend: nobody's rows are lost.
 */
function mergeRows([was, mine, is]: Versions<readonly Row[]>, way: Way): Row[] {
  const before = partners(mine, was, [hasSameId])
  const stored = partners(mine, is, storedWays(was, way.wasSent))
  const rows = mine.flatMap(row => {
    const [first, there] = [before.get(row), stored.get(row)]
    if (there) return [mergeRow([first ?? row, row, there], way)]
    // A new one, or one that a colleague has taken out.
    const kept = !first ? row : isSame(first, row) ? undefined : way.clash(row, undefined)
    return kept ? [kept as Row] : []
  })
  const taken = new Set(stored.values())
  const gone = new Map([...partners(was, is, storedWays(was))].map(([row, there]) => [there, row]))
  const others = is.filter(there => {
    const row = gone.get(there)
    if (taken.has(there)) return false
    // A colleague's new one, or one that the user has taken out.
    return !row || (!isSame(row, there) && !!way.clash(undefined, there))
  })
  return [...rows, ...others]
}

function mergeRow(versions: Versions<Row>, way: Way): Row {
  const keys = Object.keys({ ...versions[2], ...versions[1] })
  return Object.fromEntries(keys.map(key => [key, lay(versions.map(row => row[key]) as Versions, way)]))
}

/** Photos and papers, as a list of their paths or joined with ",": each counts for itself. */
function mergeFiles(versions: Versions): unknown {
  const lists = versions.map(value => filePaths(value as StoredFiles))
  const [was, mine, is] = lists as Versions<string[]>
  const areFiles = lists.flat().every(path => /^\S+\.[a-z]\w{1,4}$/i.test(path))
  if (!areFiles || !lists.flat().length) return undefined
  const left = mine.filter(path => is.includes(path) || !was.includes(path))
  const all = [...left, ...is.filter(path => !mine.includes(path) && !was.includes(path))]
  return Array.isArray(versions[1]) ? all : all.join()
}

/**
 * The value `now`, in which each row stays the object that it `was`: whoever edits one in a sheet meanwhile, or chooses
 * something for it, writes into that.
 */
export function keepRows(was: unknown, now: unknown): unknown {
  if (!Array.isArray(was) || !Array.isArray(now) || !isRows(was) || !isRows(now)) return now
  const rows = toRaw(was).map(toRaw)
  const places = new Map(
    [...partners(rows, now, [hasSameId, says, areNew])].map(([row, next]) => [next, rows.indexOf(row)]),
  )
  return now.map(next => {
    const at = places.get(next)
    if (at === undefined) return next
    const row = was[at] as Record<string, unknown>
    for (const key of Object.keys({ ...rows[at], ...next }))
      if (!isSame(rows[at]![key], next[key])) row[key] = keepRows(row[key], next[key])
    return rows[at]
  })
}

type IsIt = (row: Row, other: Row) => boolean
const isNew = ({ id }: Row) => !id || id === '0'
const hasSameId: IsIt = (row, other) => !isNew(row) && String(row.id) === String(other.id)
const says: IsIt = (row, there) => holds(there, row)
/** the same part, labour or person, whatever else was changed since */
const namesSame: IsIt = (row, there) => {
  const names = Object.keys(row).filter(key => /(.Id|name)$/i.test(key) && row[key] && there[key])
  return names.length > 0 && names.every(key => String(row[key]) === String(there[key]))
}
const areNew: IsIt = (row, other) => isNew(row) && isNew(other)

/** Some backends give all rows new ids with each save. One that has none yet is there only if it was sent. */
function storedWays(was: readonly Row[], wasSent = false): IsIt[] {
  const known = new Set(was.map(({ id }) => String(id)))
  const mayBe = (row: Row, there: Row) => !known.has(String(there.id)) && (wasSent || !isNew(row))
  return [
    hasSameId,
    ...[says, namesSame].map(
      (isIt): IsIt =>
        (row, there) =>
          mayBe(row, there) && isIt(row, there),
    ),
  ]
}

/** Which row of the `others` each one is: the first way that finds one counts. */
function partners(rows: readonly Row[], others: readonly Row[], ways: IsIt[]): Map<Row, Row> {
  const left = new Set(others)
  const pairs = new Map<Row, Row>()
  for (const isIt of ways)
    for (const row of rows) {
      const other = pairs.has(row) ? undefined : [...left].find(each => isIt(row, each))
      if (!other) continue
      pairs.set(row, other)
      left.delete(other)
    }
  return pairs
}
