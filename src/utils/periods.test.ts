/*
 * Checks the counting of days, weeks and months, the shifting of dates, the texts for durations
 * and the state of an expiry. Most cases stand in tables whose rows are passed to the functions as
 * they are. Dates are counted in local time by calendar day, so the time of day in a row has no
 * effect on its result.
 */
import { expect, test, vi } from 'vitest'
import {
  calculateTimePassed,
  calculateTimePassedDifference,
  computeExpireDay,
  countMonths,
  dayAfter,
  getMonthStartAndEndTime,
  intervalDay,
  intervalDay2,
  intervalMonth,
  intervalWeek,
  lastingText,
  monthsAfter,
} from './periods'

// After the two dates the columns hold the results in the order in which the test calls the
// functions. From 2023-06-15 to 2024-06-14 there are 365 days, 366 with both ends, 13 months
// touched, 53 weeks as 365 / 7 is rounded up, and 12 months, since day 14 isn't past day 15 and so
// begins no further one.
test.each([
  ['2024-06-10', '2024-06-10', 0, 1, 1, 1, 1],
  ['2024-06-10', '2024-06-11', 1, 2, 1, 1, 1],
  ['2024-06-10', '2024-06-17', 7, 8, 1, 1, 1],
  ['2024-06-10', '2024-06-18', 8, 9, 1, 2, 1],
  ['2024-06-10', '2024-07-10', 30, 31, 2, 5, 1],
  ['2024-06-10', '2024-07-11', 31, 32, 2, 5, 2],
  ['2023-12-31', '2024-01-01', 1, 2, 2, 1, 1],
  ['2024-01-31', '2024-02-29', 29, 30, 2, 5, 1],
  ['2023-06-15', '2024-06-14', 365, 366, 13, 53, 12],
  ['2024-06-10T23:30:00', '2024-06-11T00:10:00', 1, 2, 1, 1, 1],
  ['2019-08-25', '2019-09-26', 32, 33, 2, 5, 2],
  ['2019-08-25', '2019-09-01T10:00:00', 7, 8, 2, 1, 1],
  ['2023-12-31', '2024-02-29', 60, 61, 3, 9, 2],
  ['2024-06-10', '2024-06-08', 2, -1, 1, 1, 0],
  ['', '2024-06-08', 0, 0, 0, 0, 0],
])('%s to %s', (from, to, days, counted, calendarMonths, weeks, months) => {
  expect([
    intervalDay(from, to),
    intervalDay2(from, to),
    intervalMonth(from, to),
    intervalWeek(from, to),
    countMonths(from, to),
  ]).toEqual([days, counted, calendarMonths, weeks, months])
  // Clamping changes only the reversed pair, where -2 + 1 = -1 becomes 0.
  expect(intervalDay2(from, to, true)).toBe(Math.max(0, counted))
})

test.each([
  ['2026-12-31T17:00:00', { days: 1 }, '2027-01-01'],
  ['2026-03-01', { years: 1, days: -1 }, '2027-02-28'],
  ['2028-02-29', { years: 1, days: -1 }, '2029-02-28'],
  ['', { years: 1 }, ''],
])('%s and %j more', (from, more, day) => expect(dayAfter(from, more)).toBe(day))

// Fourteen months after 2023-12-31 lie in February 2025, whose last day, 28, is less than 31 and
// is taken instead.
test.each([
  ['2024-01-31', 1, '2024-02-29'],
  ['2024-12-05', 12, '2025-12-05'],
  ['2023-12-31', 14, '2025-02-28'],
  ['2024-05-01', 0, '2024-05-01'],
])('%s and %i months more', (from, months, day) => expect(monthsAfter(from, months)).toBe(day))

test('a month has a first and a last day', () => {
  const { start, end } = getMonthStartAndEndTime('2024-02-10 08:00')
  expect([start, end]).toEqual([new Date(2024, 1, 1), new Date(2024, 1, 29)])
})

// Units are rounded down: 500 ms are 0 whole seconds and give no text, while a second unit of 0 is
// still written, as in 1分0秒.
test('time that has passed, in its two largest units', () => {
  const texts = [
    [59_000, '59秒'],
    [61_000, '1分1秒'],
    [60_000, '1分0秒'],
    [3_661_000, '1时1分'],
    [3_600_000, '1时0分'],
    [86_400_000, '1天0时'],
    [90_061_000, '1天1时'],
    [500, ''],
  ] as const
  expect(texts.map(([duration]) => calculateTimePassedDifference(duration))).toEqual(texts.map(([, text]) => text))
  expect(calculateTimePassed(NaN)).toBe('')
})

test.each([
  ['2024-06-09', 1, 1, '已到期1天'],
  ['2024-06-10', 0, 2, '还剩0天'],
  ['2024-07-09', 29, 2, '还剩29天'],
  ['2024-07-10', 30, 3, '还剩30天'],
  ['', 0, 3, '-'],
])('on 10 June, what runs out on %s', (expiry, dayNums, daysToExpireType, daysToExpire) => {
  // The clock stands at 15:00, yet an expiry at midnight of the same day still has 0 days left,
  // because it is compared with the start of today.
  vi.useFakeTimers({ now: new Date(2024, 5, 10, 15) })
  expect(computeExpireDay(expiry)).toEqual({ dayNums, daysToExpireType, daysToExpire })
})

// Unlike the text for time passed, this one may have more than two units and leaves out those that
// are 0.
test.each([
  [3725, '1时2分5秒'],
  [90_000, '1天1时'],
  [121, '2分1秒'],
])('%i s last %s', (seconds, text) => expect(lastingText(seconds)).toBe(text))
