import { daysBetween, format, parseDate, startOfDay, type DateLike } from './dates'

// Days and months as rents count them, in local time. A date that is none counts nothing.

const month = (date: Date) => 12 * date.getFullYear() + date.getMonth()
const both = (from: DateLike, to: DateLike, count: (from: Date, to: Date) => number): number => {
  const [begin, end] = [parseDate(from), parseDate(to)]
  return begin && end ? count(begin, end) : 0
}

/** Days between two dates, whichever comes first. */
export const intervalDay = (from: DateLike, to: DateLike): number =>
  both(from, to, (a, b) => Math.abs(daysBetween(a, b)))

/** Days from one date to another, both counted: 1 for the same day. With `clamp`, an end before the start is 0. */
export const intervalDay2 = (from: DateLike, to: DateLike, clamp = false): number =>
  both(from, to, (a, b) => (clamp && daysBetween(a, b) < 0 ? 0 : daysBetween(a, b) + 1))

/** Calendar months that a period touches, both ends counted. */
export const intervalMonth = (from: DateLike, to: DateLike): number => both(from, to, (a, b) => month(b) - month(a) + 1)

/** Weeks between two dates; one that has begun counts. */
export const intervalWeek = (from: DateLike, to: DateLike): number =>
  both(from, to, (a, b) => Math.ceil(Math.abs(daysBetween(a, b)) / 7) || 1)

/** Months from one date to another; one that has begun counts, also by a single day. */
export const countMonths = (from: DateLike, to: DateLike): number =>
  both(from, to, (a, b) => (daysBetween(a, b) === 0 ? 1 : month(b) - month(a) + (b.getDate() > a.getDate() ? 1 : 0)))

/** "2027-05-06": so many years and days after a date. */
export function dayAfter(value: DateLike, { years = 0, days = 0 }): string {
  const date = parseDate(value)
  return date ? format(new Date(date.getFullYear() + years, date.getMonth(), date.getDate() + days), 'yyyy-MM-dd') : ''
}

/** "2024-02-29" a month after 31 January: the same day of a later month, or the last one where that month is shorter. */
export function monthsAfter(value: DateLike, months: number): string {
  const date = parseDate(value)
  if (!date) return ''
  const last = new Date(date.getFullYear(), date.getMonth() + months + 1, 0)
  last.setDate(Math.min(date.getDate(), last.getDate()))
  return format(last, 'yyyy-MM-dd')
}

/** The first and the last day of a date's month. */
export function getMonthStartAndEndTime(value: DateLike): { start: Date; end: Date } {
  const date = parseDate(value) ?? new Date()
  const [year, month] = [date.getFullYear(), date.getMonth()]
  return { start: new Date(year, month, 1), end: new Date(year, month + 1, 0) }
}

/** "2天3时", "3时5分", "5分8秒", "8秒" */
export function calculateTimePassedDifference(duration: number): string {
  const seconds = Math.floor(duration / 1000)
  const minutes = Math.floor(seconds / 60)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (days > 0) return `${days}天${hours % 24}时`
  if (hours > 0) return `${hours}时${minutes % 60}分`
  if (minutes > 0) return `${minutes}分${seconds % 60}秒`
  return seconds > 0 ? `${seconds}秒` : ''
}

/** So many seconds in full: "1时2分5秒", without what is 0. */
export function lastingText(seconds: number): string {
  const parts = [
    [Math.floor(seconds / 86_400), '天'],
    [Math.floor(seconds / 3600) % 24, '时'],
    [Math.floor(seconds / 60) % 60, '分'],
    [seconds % 60, '秒'],
  ] as const
  return parts.map(([count, unit]) => (count ? `${count}${unit}` : '')).join('')
}

/** How long ago a moment is; empty when it is none. */
export const calculateTimePassed = (moment: number): string =>
  Number.isFinite(moment) ? calculateTimePassedDifference(Date.now() - moment) : ''

export interface Expiry {
  dayNums: number
  /** 1 over, 2 within 30 days, 3 later or never */
  daysToExpireType: 1 | 2 | 3
  daysToExpire: string
}

export function computeExpireDay(value: DateLike): Expiry {
  const expiry = value ? parseDate(value) : undefined
  if (!expiry) return { dayNums: 0, daysToExpireType: 3, daysToExpire: '-' }
  const today = startOfDay(new Date())
  const dayNums = intervalDay(today, expiry)
  if (today > expiry) return { dayNums, daysToExpireType: 1, daysToExpire: `已到期${dayNums}天` }
  return { dayNums, daysToExpireType: dayNums < 30 ? 2 : 3, daysToExpire: `还剩${dayNums}天` }
}
