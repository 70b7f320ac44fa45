/*
 * Runs the five ways of counting a period over the same pairs of dates, so that their differences
 * stand side by side in one row.
 */
import { expect, test } from 'vitest'
import { countMonths, intervalDay, intervalDay2, intervalMonth, intervalWeek } from './intervals'

test.each([
  // from, to, days between, days counted, weeks, calendar months, full months
  ['2024-06-10', '2024-06-10', 0, 1, 1, 1, 1],
  ['2024-06-10 23:59:59', '2024-06-11 00:00:01', 1, 2, 1, 1, 1],
  ['2019-08-25', '2019-09-01', 7, 8, 1, 2, 1],
  ['2019-08-25', '2019-09-26', 32, 33, 5, 2, 2],
  ['2023-12-31', '2024-02-29', 60, 61, 9, 3, 2],
])('from %s to %s', (from, to, ...lengths) => {
  // From 25 August to 26 September the months differ by 1, and 26 > 25 adds a begun one: 2 full
  // months.
  expect([intervalDay, intervalDay2, intervalWeek, intervalMonth, countMonths].map(count => count(from, to))).toEqual(
    lengths,
  )
})

test('days run backwards too, unless they may not', () => {
  // Two days back is -2, and counting both ends makes it -1; clamped it is 0.
  expect([intervalDay2('2024-06-10', '2024-06-08'), intervalDay2('2024-06-10', '2024-06-08', true)]).toEqual([-1, 0])
})
