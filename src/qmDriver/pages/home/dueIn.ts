import { daysBetween, parseDate, type DateLike } from '@/utils/dates'

/** How long there is still time to pay. */
export function dueIn(day: DateLike): { note: string; isLate: boolean } {
  const date = parseDate(day)
  if (!date) return { note: '', isLate: false }
  const days = daysBetween(new Date(), date)
  const note = days < 0 ? `已逾期${-days}天` : days === 0 ? '今天到期' : `还剩${days}天`
  return { note, isLate: days < 0 }
}
