import { parseDate, type DateLike } from './dates'

/* Lengths between two days, as contracts and records count them. Hours don't matter. */

const DAY = 86_400_000
/** the day's number, whatever the clocks do in between; NaN for no date */
function dayOf(value: DateLike): number {
  const date = parseDate(value)
  return date ? Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY : NaN
}
function monthsApart(from: DateLike, to: DateLike): number {
  const [a, b] = [parseDate(from), parseDate(to)]
  return a && b ? 12 * (b.getFullYear() - a.getFullYear()) + b.getMonth() - a.getMonth() : NaN
}

/** whole days between them */
export const intervalDay = (from: DateLike, to: DateLike): number => Math.abs(dayOf(to) - dayOf(from))

/** Days from the first to the last, both counted. With `clamp` none when the last lies before the first. */
export function intervalDay2(from: DateLike, to: DateLike, clamp = false): number {
  const days = dayOf(to) - dayOf(from)
  return clamp && days < 0 ? 0 : days + 1
}

/** weeks begun; the same day is one */
export const intervalWeek = (from: DateLike, to: DateLike): number => Math.max(1, Math.ceil(intervalDay(from, to) / 7))

/** calendar months touched */
export const intervalMonth = (from: DateLike, to: DateLike): number => monthsApart(from, to) + 1

/** Full months from the first day on, a remainder counting as one more. The same day is one. */
export function countMonths(from: DateLike, to: DateLike): number {
  if (dayOf(from) === dayOf(to)) return 1
  const more = Number(parseDate(to)?.getDate() ?? 0) > Number(parseDate(from)?.getDate() ?? 0)
  return monthsApart(from, to) + Number(more)
}
