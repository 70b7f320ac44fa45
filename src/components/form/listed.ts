import { Failure } from '@/runtime'
import { isSameValue } from './sameValue'

type Row = { id?: unknown }
export type Rows = readonly object[] | null | undefined
/** the reply of a call that lists records, a page at a time or all */
export interface ListReply {
  data?: Rows | { data?: Rows }
  /** further rows, which `listed` has compared already: they say something else than what was sent */
  others?: Rows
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

/** Thrown by a look that has read all there is, and can't tell. `isForNow`: what a slow backend still stores would show. */
export class CantTell extends Failure {
  readonly isForNow: boolean
  constructor({ isForNow = false } = {}) {
    super('')
    this.isForNow = isForNow
  }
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
  async function find(form: F) {
    const list = await listed(form)
    const all: Row[] = [...rowsOf(list), ...rowsOf((list as ListReply | undefined)?.others)]
    return { ids: all.map(({ id }) => id), alike: findAllListed(list, listedAs(form)) as Row[] }
  }
  return {
    standing: form => find(form).then(({ ids, alike }) => ({ ids, alike: alike.length })),
    async arrived(sent, before: { ids: unknown[]; alike: number }) {
      const { ids, alike } = await find(sent)
      const isNew = (id: unknown) => !!id && !before.ids.includes(id)
      const it = alike.find(({ id }) => isNew(id)) ?? (alike.length > before.alike && alike[0])
      // A new row that says something else may be it, after a colleague's work.
      if (!it && ids.some(isNew)) throw new CantTell({ isForNow: true })
      return it
    },
  }
}

function rowsOf(list: ListReply | Rows): readonly object[] {
  if (Array.isArray(list)) return list as readonly object[]
  return list && 'data' in list ? rowsOf(list.data) : []
}
