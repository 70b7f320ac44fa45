import { computed, reactive, toValue, type MaybeRefOrGetter } from 'vue'
import { onShow, toast, usePage, usePageQuery } from '@/runtime'
import { onLateAnswer } from '../form/lostReply'
import { useAddButton, type AddButton } from './addButton'
import type { Filters, Results } from './filters'
import { usePaging, type Paging, type PagingOptions } from './usePaging'

/** What the backends tell beside the rows of a page. */
interface Beside<Sums> {
  totalcount?: number
  data2?: Sums | null
}
type Reply<Row, Sums> = Row[] | { data: Row[] | ({ data?: Row[] | null } & Beside<Sums>) | null }
/** the filter, with whatever the address named besides its own fields */
type Asked<Filter> = Filter & { pageIndex: number; pageSize: number } & Record<string, unknown>

export interface RecordsOptions<Row, Filter, All, Sums> extends PagingOptions<Row> {
  /** what the list asks for at first; the address's query is laid over it */
  filter?: Filter
  /** what the user may choose in the panel behind "筛选": by the names under which it stands in `filter` and in the address */
  filters?: MaybeRefOrGetter<All>
  load: (asked: Asked<Filter & Results<All>>) => Promise<Reply<Row, Sums>>
  pageSize?: number
  /** the title bar's button for a new record */
  add?: AddButton<[filter: Filter]>
  /** whoever comes back finds the rows as they were; otherwise they are fresh each time the page shows */
  still?: boolean
  /** a tap on a record */
  open?: { right?: boolean; tap: (row: Row) => unknown }
}

export interface Records<Row, Filter = Record<string, unknown>, Sums = unknown> extends Paging<Row> {
  /** Change it and call `reload`. */
  filter: Filter
  filters?: Filters
  /** Takes over what was chosen in the panel. */
  choose(texts: Record<string, string>): Promise<void>
  beside: Beside<Sums> & Record<string, unknown>
  /** a new record, for those who may add one */
  add?: { text: string; tap: () => unknown }
  /** a tap on a record leads somewhere */
  opens: boolean
  open(row: Row): unknown
}

export const NO_RIGHT = '无权限访问'

/** The records of a page, asked for by a filter. `RecordList` draws them. */
export function useRecords<
  Row extends { id: unknown },
  Filter extends object = object,
  const All extends Filters = object & Filters,
  Sums = unknown,
>(options: RecordsOptions<Row, Filter, All, Sums>): Records<Row, Filter & Results<All>, Sums>
export function useRecords<
  Row,
  Filter extends object = object,
  const All extends Filters = object & Filters,
  Sums = unknown,
>(options: RecordsOptions<Row, Filter, All, Sums> & { key: unknown }): Records<Row, Filter & Results<All>, Sums>
export function useRecords<Row extends { id: unknown }, Filter extends object>({
  filter: first,
  filters,
  load,
  pageSize = 10,
  add,
  still = false,
  open,
  ...paging
}: RecordsOptions<Row, Filter, Filters, unknown>): Records<Row, Filter> {
  const filter = reactive({ ...first, ...usePageQuery() }) as Filter
  const list = usePaging<Row>(
    async pageIndex => {
      const words = Object.entries(filter).map(([name, value]) => [
        name,
        typeof value === 'string' ? value.trim() : value,
      ])
      const reply = await load({ ...(Object.fromEntries(words) as Filter), pageIndex, pageSize })
      return Array.isArray(reply) ? reply : reply.data
    },
    pageSize,
    paging,
  )
  if (!still) {
    onShow(() => list.update())
    onLateAnswer(() => list.update())
  }
  const addOne = () => add?.tap({ ...filter })
  useAddButton(() => add && { ...add, tap: addOne })

  const { keepQuery } = usePage()
  return Object.assign(list, {
    filter,
    filters: computed(() => toValue(filters)) as unknown as Filters | undefined, // `list` is reactive
    choose(texts: Record<string, string>) {
      Object.assign(filter, texts)
      keepQuery(texts)
      return list.reload()
    },
    add: add && add.right !== false ? { text: add.text ?? '新增', tap: addOne } : undefined,
    opens: !!open && open.right !== false,
    open: (row: Row) => (open?.right === false ? toast(NO_RIGHT) : open?.tap(row)),
  })
}
