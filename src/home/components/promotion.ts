import { navigateTo } from '@/runtime'
import { day, format, parseDate, startOfDay } from '@/utils/dates'

type Time = string | null | undefined

/** When it is over. An end without a time of day is the end of that day. */
export function endOf(endTime: Time): Date | undefined {
  const end = parseDate(endTime)
  return end && end.getTime() === startOfDay(end).getTime() ? new Date(end.getTime() + day) : end
}
export const isOpen = (endTime: Time): boolean => Number(endOf(endTime) ?? 0) > Date.now()

/** "2024.03.01~2024.06.30" */
export const periodOf = (startTime: Time, endTime: Time, end = 'yyyy.MM.dd'): string =>
  `${format(startTime, 'yyyy.MM.dd')}~${format(endTime, end)}`

export const openWorkshop = (id: number): Promise<void> => navigateTo('maintain/pages/shop_detail/shop_detail', { id })
