import type { PayItem, PlanRow } from '../../../src/qm/api/contracts.ts'
import { isMoney as isTypedMoney, multiply } from '../../../src/utils/money.ts'
import { DAY } from '../../time.ts'

/** Days are texts such as "2024-05-07": they compare as they stand, and no time zone moves them. */
type Day = string

const parts = (day: Day) => day.slice(0, 10).split('-').map(Number) as [number, number, number]
const text = (time: number): Day => new Date(time).toISOString().slice(0, 10)
const lastOf = (year: number, month: number) => new Date(Date.UTC(year, month, 0)).getUTCDate()

export function addDays(day: Day, days: number): Day {
  const [year, month, date] = parts(day)
  return text(Date.UTC(year, month - 1, date + days))
}
/** The same day of a later month; a short month's last day where it has none. */
export function addMonths(day: Day, months: number, date = parts(day)[2]): Day {
  const [year, month] = parts(day)
  const first = new Date(Date.UTC(year, month - 1 + months, 1))
  const last = lastOf(first.getUTCFullYear(), first.getUTCMonth() + 1)
  return text(first.setUTCDate(Math.min(date, last)))
}
export const daysBetween = (from: Day, to: Day): number => {
  const [a, b] = [parts(from), parts(to)].map(([year, month, date]) => Date.UTC(year, month - 1, date))
  return Math.round((b! - a!) / DAY)
}

/** When a payment method's periods begin, after the first. The last begins before the contract ends. */
const nextStarts: Record<number, (start: Day, number: number) => Day> = {
  2: addMonths,
  3: (start, number) => addMonths(start, number, 1),
  4: (start, number) => addMonths(start, number * 3),
  5: (start, number) => addMonths(start, number * 12),
  6: (start, number) => addDays(start, number * 7),
  7: addMonths,
  8: (start, number) => addMonths(start, number, 1),
  9: (start, number) => addDays(start, number * 7),
  10: addDays,
}
const CALENDAR = [3, 8, 10] // a period that begins on the contract's last day counts

interface Period {
  start: Day
  /** its last day */
  end: Day
}
function periods(method: number, start: Day, end: Day): Period[] {
  const next = nextStarts[method]
  if (!next) return [{ start, end }]
  const starts = [start]
  for (let number = 1; ; number++) {
    const day = next(start, number)
    if (CALENDAR.includes(method) ? day > end : day >= end) break
    starts.push(day)
  }
  return starts.map((first, index) => ({
    start: first,
    end: starts[index + 1] ? addDays(starts[index + 1]!, -1) : end,
  }))
}

/** The first due day from a day on. */
function dueFrom(day: Day, dueDay: number): Day {
  const here = addMonths(day, 0, dueDay)
  return here >= day ? here : addMonths(day, 1, dueDay)
}
function dueOf(method: number, { start, end }: Period, dueDay: number): Day {
  if ([6, 10].includes(method)) return start
  if (method === 9) return end
  if (method === 7) return dueFrom(end, dueDay)
  // A first part of a month may have no due day in it: it is paid as it begins.
  const due = dueFrom(start, dueDay)
  return due <= end ? due : start
}

/** A part of a month costs its days' share. */
function shareOf(amount: number, { start, end }: Period): number {
  const [year, month] = parts(start)
  const days = daysBetween(start, end) + 1
  return multiply(amount, days).div(lastOf(year, month)).toDecimalPlaces(2).toNumber()
}

/** What a customer pays and when: one row for each instalment, in the order of the days. */
export function planOf(terms: {
  startTime: Day
  endTime: Day
  paymentTime: number
  item: Omit<PayItem, 'stage'>[]
}): PlanRow[] {
  const [start, end] = [terms.startTime.slice(0, 10), terms.endTime.slice(0, 10)]
  return terms.item
    .flatMap(({ type, payMethod, amount, firstPayTime, splitList }) => {
      if (payMethod === 1)
        return [{ type, payMethod, amount, stage: 0, ysPayTime: (firstPayTime || start).slice(0, 10) }]
      const split = splitList.flatMap(row => Array<number>(row.stage).fill(row.amount))
      return periods(payMethod, start, end).map((period, index) => ({
        type,
        payMethod,
        amount: payMethod === 8 ? shareOf(amount, period) : (split[index] ?? amount),
        stage: index + 1,
        ysPayTime: dueOf(payMethod, period, terms.paymentTime),
      }))
    })
    .sort((a, b) => a.ysPayTime.localeCompare(b.ysPayTime))
}

/** Money goes over the wire as a number, of which no part is smaller than a fen. */
export const isMoney = (amount: unknown): amount is number => typeof amount === 'number' && isTypedMoney(amount)
