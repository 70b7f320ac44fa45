import { Failure } from '@/runtime'
import { type DateLike, formatDate } from '@/utils/dates'

/** The rows of a reply, with these times as days. So the page that is handed a row shows what its card has shown. */
export function withDays<Row extends object>(rows: Row[] | null | undefined, ...times: (keyof Row)[]): Row[] {
  if (!Array.isArray(rows)) throw new Failure('加载失败')
  const dayOf = (row: Row, time: keyof Row) => formatDate((row[time] as DateLike) || '')
  return rows.map(row => ({ ...row, ...Object.fromEntries(times.map(time => [time, dayOf(row, time)])) }))
}
