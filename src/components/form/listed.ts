import { isSameValue } from './sameValue'

type Rows = readonly object[] | null | undefined
/** the reply of a call that lists records, a page at a time or all */
export interface ListReply {
  data?: Rows | { data?: Rows }
}

/** Whose a record is, and which it is, the backend says, whatever the form knew of that. */
const GIVEN = /^(id|companyId|fleetId)$/
const isGiven = (name: string, value: unknown) => GIVEN.test(name) || (/id$/i.test(name) && !Number(value ?? 0))

/** Does the stored record hold what was sent, as far as it tells of it? */
export function holds(stored: unknown, sent: object): boolean {
  if (!stored || typeof stored !== 'object') return false
  return Object.entries(sent).every(([name, value]) => {
    if (isGiven(name, value) || !(name in stored)) return true
    const kept = stored[name as keyof typeof stored] as unknown
    if (!Array.isArray(value)) return Object(value) === value ? holds(kept, value as object) : isSameValue(value, kept)
    return holdsAll((kept ?? []) as unknown[], value)
  })
}
/** Backends answer rows in an order of their own; only that of plain values says something. */
function holdsAll(stored: readonly unknown[], sent: readonly unknown[]): boolean {
  const left = [...stored]
  const take = (row: unknown) => {
    const at =
      Object(row) === row ? left.findIndex(one => holds(one, row as object)) : isSameValue(row, left[0]) ? 0 : -1
    return at >= 0 && left.splice(at, 1).length > 0
  }
  return stored.length === sent.length && sent.every(take)
}

/**
 * The listed record that is the one that was sent, by all that its row tells of it. A row that tells nothing of it is another
 * thing, unless it is only an id: then `listed` has compared it already.
 */
export function findListed(list: ListReply | Rows, sent: object): object | undefined {
  const flat = Object.fromEntries(Object.entries(sent).filter(([, value]) => Object(value) !== value))
  const isAbout = (row: object) =>
    Object.keys(row).every(name => name === 'id') || Object.keys(row).some(name => name in flat && !GIVEN.test(name))
  return rowsOf(list).find(row => isAbout(row) && holds(row, flat))
}

function rowsOf(list: ListReply | Rows): readonly object[] {
  if (Array.isArray(list)) return list as readonly object[]
  return list && 'data' in list ? rowsOf(list.data) : []
}
