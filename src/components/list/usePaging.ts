import { onBeforeUnmount, reactive } from 'vue'
import { hush, reading, report, textOf } from '@/runtime'

type Page<Row> = Row[] | null | undefined | { data?: Row[] | null }

export interface PagingOptions {
  /** the list goes on until a page is empty; otherwise a page shorter than `pageSize` is the last */
  untilEmpty?: boolean
}

export interface Paging<Row> {
  rows: Row[]
  state: 'waiting' | 'loading' | 'ready' | 'failed'
  /** why the last page didn't come, for the user */
  problem: string
  ended: boolean
  /** Empties the list and loads page 1: another choice was made. */
  reload(): Promise<void>
  /** Loads page 1 and keeps the old rows until it is there: the same choice, fresh. */
  refresh(): Promise<void>
  /** Loads all pages anew that are there, so that whoever comes back to the list finds their place. */
  update(): Promise<void>
  /** Loads the next page, or the one that failed. */
  more(): Promise<void>
  /** Loads page 1 unless it is there or on its way. */
  start(): Promise<void>
}

/**
 * Rows that come page by page. `load` gets 1-based page numbers and answers rows, or a reply whose `data` they are.
 * With `pageSize` 0 one reply is the whole list. A reply that a newer load has replaced is dropped.
 */
export function usePaging<Row>(
  load: (page: number) => Promise<Page<Row>>,
  pageSize = 10,
  { untilEmpty = false }: PagingOptions = {},
): Paging<Row> {
  let arrived = 0
  let failed = 0
  let current: AbortController | undefined
  let work: Promise<void> = Promise.resolve()

  async function fetchPages(page: number, last: number) {
    current?.abort()
    const mine = (current = new AbortController())
    list.state = 'loading'
    list.problem = ''
    try {
      const pages = Array.from({ length: last - page + 1 }, (_, index) => page + index)
      const answers = await reading(mine.signal, () => Promise.all(pages.map(each => load(each))))
      if (current !== mine) return
      const arrivals = answers.map(answer => (Array.isArray(answer) ? answer : answer?.data) ?? [])
      const rows = arrivals.at(-1)!
      // What is new at the top pushes rows onto the next page: a record that is there already isn't shown twice.
      list.rows = [...new Set([...(page === 1 ? [] : list.rows), ...arrivals.flat()])]
      list.ended = pageSize === 0 || rows.length === 0 || (!untilEmpty && rows.length < pageSize)
      list.state = 'ready'
      arrived = last
    } catch (error) {
      if (current !== mine) return
      list.state = 'failed'
      failed = page
      list.problem = textOf(error)
      // Rows on the screen would hide the failure of a refresh; an empty list shows it in their place.
      if (page === 1 && list.rows.length) report(error)
      else if (error instanceof Error) hush(error)
    }
  }
  const go = (page: number, last = page) => (work = fetchPages(page, last))

  const list = reactive({
    rows: [],
    state: 'waiting',
    problem: '',
    ended: false,
    reload() {
      list.rows = []
      list.ended = false
      arrived = 0
      return go(1)
    },
    refresh: () => go(1),
    update: () => (arrived > 0 ? go(1, arrived) : work),
    more() {
      if (list.state === 'failed') return go(failed)
      return list.state === 'loading' || list.ended ? work : go(arrived + 1)
    },
    start: () => (arrived > 0 || list.state === 'loading' ? work : go(1)),
  }) as Paging<Row>

  onBeforeUnmount(() => {
    const last = current
    current = undefined
    last?.abort()
  })
  return list
}
