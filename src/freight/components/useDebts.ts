import { useRecords, type RecordsOptions } from '@/components/list/useRecords'
import type { Rows } from '../api/paging'
import type { MoneySearch } from '../api/payables'

/**
 * What the company owes its drivers, or its customers owe the company: both lists begin with what is still open. An address
 * with an empty `status` asks for all.
 */
export const useDebts = <Row extends { id: number }, Sums>({
  label,
  states,
  load,
  ...options
}: {
  /** what the filter by state is called, and the states by their codes */
  label: string
  states: Record<number, string>
  load: (asked: MoneySearch) => Promise<Rows<Row, Sums>>
} & Pick<RecordsOptions<Row, object, object, Sums>, 'add' | 'open'>) =>
  useRecords({
    filter: { keywords: '', status: '0,1' },
    filters: {
      status: { label, type: 'tags', options: states, multiple: true },
      time: { label: '用车时间', type: 'dateTimeRange', fields: ['useCarTimeStart', 'useCarTimeEnd'] },
    },
    load: ({ keywords, status = '', useCarTimeStart = '', useCarTimeEnd = '', pageIndex, pageSize }) =>
      load({ keywords, status, useCarTimeStart, useCarTimeEnd, pageIndex, pageSize }),
    ...options,
  })
