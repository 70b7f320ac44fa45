import type { ChargeOrder } from '$ajax/electricPile'
import { parseDate } from '@/utils/dates'

/** How long a charge took: "25小时0分", "12分". Nothing while its bill, which knows the end, is on its way. */
export function lengthOf({ startTime, endTime }: Pick<ChargeOrder, 'startTime' | 'endTime'>): string | undefined {
  const minutes = Math.floor((Number(parseDate(endTime)) - Number(parseDate(startTime))) / 60_000)
  if (!(minutes >= 0)) return undefined
  const hours = Math.floor(minutes / 60)
  return `${hours ? `${hours}小时` : ''}${minutes % 60}分`
}
