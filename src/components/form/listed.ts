import { isSameValue } from './sameValue'

export type Rows = readonly object[] | null | undefined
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
export const findListed = (list: ListReply | Rows, sent: object): object | undefined => findAllListed(list, sent)[0]
function findAllListed(list: ListReply | Rows, sent: object): object[] {
  const flat = Object.fromEntries(Object.entries(sent).filter(([, value]) => Object(value) !== value))
  const isAbout = (row: object) =>
    Object.keys(row).every(name => name === 'id') || Object.keys(row).some(name => name in flat && !GIVEN.test(name))
  return rowsOf(list).filter(row => isAbout(row) && holds(row, flat))
}

/** How to find out whether something arrived. */
export interface Sought<F> {
  /** How things stand before it goes out, as far as `arrived` needs that: what is due, say. */
  standing?: (form: F) => Promise<unknown>
  /** Looks for what was sent, whatever else was done since. */
  arrived: (sent: F, before: never) => Promise<unknown>
}
/** In a list. An older record may say the same, such as last week's notice: what stands there before isn't it. */
export function soughtIn<F extends object>(
  listed: (form: F) => Promise<ListReply | Rows>,
  listedAs: (form: F) => object = form => form,
): Sought<F> {
  const find = async (form: F) => findAllListed(await listed(form), listedAs(form)) as { id?: unknown }[]
  return {
    standing: async form => (await find(form)).map(({ id }) => id),
    async arrived(sent, older: unknown[]) {
      const rows = await find(sent)
      return rows.find(({ id }) => id && !older.includes(id)) ?? (rows.length > older.length && rows[0])
    },
  }
}

function rowsOf(list: ListReply | Rows): readonly object[] {
  if (Array.isArray(list)) return list as readonly object[]
  return list && 'data' in list ? rowsOf(list.data) : []
}
