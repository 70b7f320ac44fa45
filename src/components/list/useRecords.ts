import { reactive } from 'vue'
import { onShow, toast, usePageQuery, useTitleBar } from '@/runtime'
import { usePaging, type Paging, type PagingOptions } from './usePaging'

type Reply<Row> = Row[] | { data: { data?: Row[] | null } | null }
/** the filter, with whatever the address named besides its own fields */
type Asked<Filter> = Filter & { pageIndex: number; pageSize: number } & Record<string, unknown>

export interface RecordsOptions<Row, Filter> extends PagingOptions<Row> {
  /** what the list asks for at first; the address's query is laid over it */
  filter?: Filter
  load: (asked: Asked<Filter>) => Promise<Reply<Row>>
  pageSize?: number
  /** the title bar's button for a new record; nobody sees it without the right */
  add?: { right?: boolean; tap: (filter: Filter) => unknown }
  /** whoever comes back finds the rows as they were; otherwise they are fresh each time the page shows */
  still?: boolean
  /** a tap on a record */
  open?: { right?: boolean; tap: (row: Row) => unknown }
}

export interface Records<Row, Filter = Record<string, unknown>> extends Paging<Row> {
  /** Change it and call `reload`. */
  filter: Filter
  /** a tap on a record leads somewhere */
  opens: boolean
  open(row: Row): unknown
}

export const NO_RIGHT = '无权限访问'

/** The records of a page, asked for by a filter. `RecordList` draws them. */
export function useRecords<Row extends { id: unknown }, Filter extends object = object>(
  options: RecordsOptions<Row, Filter>,
): Records<Row, Filter>
export function useRecords<Row, Filter extends object = object>(
  options: RecordsOptions<Row, Filter> & { key: unknown },
): Records<Row, Filter>
export function useRecords<Row extends { id: unknown }, Filter extends object = object>({
  filter: first,
  load,
  pageSize = 10,
  add,
  still = false,
  open,
  ...paging
}: RecordsOptions<Row, Filter>): Records<Row, Filter> {
  const filter = reactive({ ...first, ...usePageQuery() }) as Filter
  const list = usePaging<Row>(
    async pageIndex => {
      const words = Object.entries(filter).map(([name, value]) => [
        name,
        typeof value === 'string' ? value.trim() : value,
      ])
      const reply = await load({ ...(Object.fromEntries(words) as Filter), pageIndex, pageSize })
      return Array.isArray(reply) ? reply : reply.data?.data
    },
    pageSize,
    paging,
  )
  onShow(() => still || list.update())

  if (add && add.right !== false)
    useTitleBar(() => ({ buttons: [{ icon: 'plus', label: '新增', tap: () => add.tap({ ...filter }) }] }))

  return Object.assign(list, {
    filter,
    opens: !!open && open.right !== false,
    open: (row: Row) => (open?.right === false ? toast(NO_RIGHT) : open?.tap(row)),
  })
}
