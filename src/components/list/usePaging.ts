import { onBeforeUnmount, reactive, toRaw } from 'vue'
import { hush, reading, report, textOf } from '@/runtime'

type Page<Row> = Row[] | null | undefined | { data?: Row[] | null }
type Load<Row> = (page: number) => Promise<Page<Row>>

/** Records that arrive at the top may fill a page with known ones. A backend that repeats itself is at its end. */
const MAX_BARREN = 3

export interface PagingOptions<Row> {
  /** what tells one row from another; a list of one page needs none */
  key?: keyof Row | ((row: Row) => PropertyKey)
  /** the list goes on until a page is empty; otherwise a page shorter than `pageSize` is the last */
  untilEmpty?: boolean
}

export interface Paging<Row> {
  rows: Row[]
  /** what a row is drawn under, so that it stays itself when others come and go */
  keys: PropertyKey[]
  state: 'waiting' | 'loading' | 'ready' | 'failed'
  /** why the first or the next page didn't come, for the user */
  problem: string
  ended: boolean
  /** the rows are those of other words; the new ones are on their way */
  outdated: boolean
  /** what the last reply told beside its rows */
  beside: Record<string, unknown>
  /** Empties the list and loads page 1: another choice was made. */
  reload(): Promise<void>
  /** The same for words that are still being typed: the old rows stay until the new ones are there. */
  search(): Promise<void>
  /** Page 1 of the same choice, fresh. If it doesn't come, everything stays as it is. */
  refresh(): Promise<void>
  /** Whoever comes back to the list finds their place, and fresh rows: at once on the screen, elsewhere when they scroll there. */
  update(): Promise<void>
  /** Loads the next page, or the one that failed. */
  more(): Promise<void>
  /** Loads page 1 unless it is there or on its way. */
  start(): Promise<void>
  /** Puts a changed row in its old one's place. */
  replace(row: Row): void
  remove(key: unknown): void
  /** Told by whoever draws the list: these rows are on the screen. */
  look(first: number, last: number): void
}

/**
 * Rows that come page by page. `load` gets 1-based page numbers and answers rows, or a reply whose `data` they are.
 * With `pageSize` 0 one reply is the whole list. A reply that a newer load has replaced is dropped.
 */
export function usePaging<Row>(load: Load<Row>, pageSize: 0, options?: PagingOptions<Row>): Paging<Row>
export function usePaging<Row extends { id: unknown }>(
  load: Load<Row>,
  pageSize?: number,
  options?: PagingOptions<Row>,
): Paging<Row>
export function usePaging<Row>(
  load: Load<Row>,
  pageSize: number,
  options: PagingOptions<Row> & { key: unknown },
): Paging<Row>
export function usePaging<Row>(
  load: Load<Row>,
  pageSize = 10,
  { untilEmpty = false, key = 'id' as keyof Row }: PagingOptions<Row> = {},
): Paging<Row> {
  /** replies in the order of their pages, and where in the list their rows begin */
  let replies: { page: number; rows: Row[]; start: number }[] = []
  /** pages that may have changed since they came */
  const old = new Set<number>()
  let screen = { first: 0, last: Infinity }
  /** A row was removed, so the first row of the next page has moved up to the last that is there. */
  let gap = false
  let current: AbortController | undefined
  /** so many pages in a row brought nothing new */
  let barren = 0
  /** pages that are on their way */
  let asked: number[] = []
  /** what asks for page 1 now: a fresh look at the same choice, or other words */
  let starting: 'anew' | 'instead' | undefined
  let work: Promise<void> = Promise.resolve()

  const keyOf = (row: Row): unknown =>
    (typeof key === 'function' ? key(row) : (row as Partial<Row> | null)?.[key]) ?? toRaw(row)
  const lastPage = () => replies.at(-1)?.page ?? 0

  /** What is new at the top pushes rows onto the next page: a record that is there already isn't shown twice. */
  function show() {
    const above = new Set<unknown>()
    const rows: Row[] = []
    const keys: PropertyKey[] = []
    for (const reply of replies) {
      reply.start = rows.length
      const here = new Set<unknown>()
      for (const row of reply.rows) {
        const its = keyOf(row)
        if (above.has(its)) continue
        const plain = typeof its === 'number' || typeof its === 'string'
        keys.push(plain && !here.has(its) ? its : `#${rows.length}`)
        here.add(its)
        rows.push(row)
      }
      if (reply !== replies.at(-1)) for (const its of here) above.add(its)
    }
    list.rows = rows
    list.keys = keys
  }

  function arrive(page: number, rows: Row[]) {
    const ended = pageSize === 0 || rows.length === 0 || (!untilEmpty && rows.length < pageSize)
    if (ended || page >= lastPage()) list.ended = ended
    if (gap && page === lastPage()) {
      const fresh = new Set(rows.map(keyOf))
      rows = [...replies.at(-1)!.rows.filter(row => !fresh.has(keyOf(row))), ...rows]
      gap = false
    }
    const after = ended ? [] : replies.filter(reply => reply.page > page)
    // An empty page only says that the list has ended: once a row is added, that is old, and nobody would look again.
    const here = rows.length || page === 1 ? [{ page, rows, start: 0 }] : []
    replies = [...replies.filter(reply => reply.page < page), ...here, ...after]
  }

  function forget() {
    replies = []
    gap = false
    old.clear()
  }
  function clear() {
    forget()
    show()
    list.ended = false
    list.beside = {}
  }

  async function fetchPages(pages: number[], given: 'anew' | 'instead' | 'more' | 'renew') {
    current?.abort()
    const mine = (current = new AbortController())
    asked = pages
    starting = given === 'anew' || given === 'instead' ? given : undefined
    // Renewed rows come quietly: nobody waits for them.
    if (given !== 'renew') list.state = 'loading'
    list.outdated = given === 'instead'
    list.problem = ''
    try {
      const answers = await reading(mine.signal, () => Promise.all(pages.map(page => load(page))))
      if (current !== mine) return
      if (starting) forget()
      for (const [at, answer] of answers.entries()) {
        const { data, ...beside } = Array.isArray(answer) ? { data: answer } : (answer ?? {})
        arrive(pages[at]!, data ?? [])
        list.beside = beside
      }
      const before = list.rows.length
      show()
      if (given !== 'renew') barren = given === 'more' && list.rows.length <= before ? barren + 1 : 0
      if (barren >= MAX_BARREN) list.ended = true
      list.state = 'ready'
    } catch (error) {
      if (current !== mine) return
      if (given === 'instead') clear()
      // Rows on the screen hide that they couldn't be renewed; an empty list and the end of one say it themselves.
      const kept = given !== 'more' && replies.length > 0
      list.state = kept ? 'ready' : 'failed'
      list.problem = textOf(error)
      if (kept) report(error)
      else if (error instanceof Error) hush(error)
    }
    for (const page of pages) old.delete(page)
    asked = []
    starting = undefined
    list.outdated = false
  }
  const go = (...what: Parameters<typeof fetchPages>) => (work = fetchPages(...what))

  /** Renews what is on the screen, if it is old. */
  function renew() {
    if (!old.size) return work
    const { first, last } = screen
    const pages = replies
      .filter(({ page, rows, start }) => old.has(page) && start <= last && start + rows.length >= first)
      .map(({ page }) => page)
    return pages.every(page => asked.includes(page)) ? work : go(pages, 'renew')
  }

  const list = reactive({
    rows: [],
    keys: [],
    state: 'waiting',
    problem: '',
    ended: false,
    outdated: false,
    beside: {},
    reload() {
      clear()
      return go([1], 'anew')
    },
    search: () => go([1], 'instead'),
    refresh: () => go([1], 'anew'),
    update() {
      if (starting) return replies.length ? go([1], starting) : work
      gap = false
      for (const { page } of replies) old.add(page)
      asked = []
      return renew()
    },
    more() {
      if (list.state === 'loading' || list.ended) return work
      const last = lastPage()
      return go(gap ? [last, last + 1] : [last + 1], 'more')
    },
    start: () => (replies.length || list.state === 'loading' ? work : go([1], 'anew')),
    replace(row) {
      const its = keyOf(row)
      for (const reply of replies) reply.rows = reply.rows.map(each => (keyOf(each) === its ? row : each))
      show()
    },
    remove(its) {
      for (const reply of replies) reply.rows = reply.rows.filter(row => keyOf(row) !== its)
      gap = !list.ended
      show()
    },
    look(first, last) {
      screen = { first, last }
      if (list.state === 'ready') void renew()
    },
  } as Paging<Row>) as Paging<Row>

  onBeforeUnmount(() => {
    const last = current
    current = undefined
    last?.abort()
  })
  return list
}
