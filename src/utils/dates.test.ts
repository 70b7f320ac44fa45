/*
 * Pins down how backend dates are read, printed and compared with the present. Where the result
 * depends on the present, a test first sets the clock with `at`; the other tests use fixed dates.
 * Many rows sit on either side of a limit, so a changed comparison shows up at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as dates from './dates'

const { format, formatDate, formatPast, getDiffTime, parseDate } = dates
const at = (text: string) => vi.setSystemTime(parseDate(text)!)

// Only Date is replaced; timers keep running as usual.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['2024-05-07T08:09:10.987', '2024-05-07 08:09:10'],
  ['2024-05-07T23:59:59Z', '2024-05-07 23:59:59'],
  ['2024-05-07', '2024-05-07 00:00:00'],
  ['2024/5/7 8:09', '2024-05-07 08:09:00'],
  ['2024-05', '2024-05-01 00:00:00'],
  ['2024-02-29', '2024-02-29 00:00:00'],
  ['0001-01-01T00:00:00', ''],
  ['2023-02-29', ''],
  ['2024-05-00', ''],
  ['2024-13-01', ''],
  ['长期', ''],
  ['', ''],
  [null, ''],
  [new Date(NaN), ''],
])('%s is read as local time', (text, expected) => {
  // The row ending in Z keeps its 23:59:59 in every time zone, because the zone is ignored. Days
  // and months that don't exist give an empty text instead of rolling over.
  expect(format(text, 'yyyy-MM-dd hh:mm:ss')).toBe(expected)
})

test('patterns', () => {
  // Months count from 0 here, so 4 is May.
  const date = new Date(2024, 4, 7, 18, 9, 3, 45)
  expect(format(date, 'yy/M/d h:m:s.S q yyyy年MM月dd日')).toBe('24/5/7 18:9:3.45 2 2024年05月07日')
  expect(formatDate(date)).toBe('2024-05-07')
  // The letters swap their meaning between the two functions: here m is the month and M the
  // minute.
  expect(formatDate(date, 'YYYY年m月d日 HH:MM:SS qq')).toBe('2024年5月7日 18:09:03 02')
  expect(formatDate(date, 'W WW WWW Q QQQQ Z ZZZ')).toBe('二 周二 星期二 二 第二季度 19 第19周')
  // Weeks begin on Monday, and week 1 begins on 1 January however short it is. 1 January 2023 was
  // a Sunday, so 2 January is already in week 2.
  expect(
    ['2024-01-01', '2024-01-07', '2024-01-08', '2023-01-01', '2023-01-02'].map(day => formatDate(day, 'Z')),
  ).toEqual(['1', '1', '2', '1', '2'])
})

test.each([
  ['2024-05-07T12:00:05', '刚刚', ''],
  ['2024-05-07T11:59:51', '刚刚', '刚刚'],
  ['2024-05-07T11:59:50', '10秒前', '刚刚'],
  ['2024-05-07T11:01:00', '59分钟前', '59分钟前'],
  ['2024-05-07T00:00:00', '12小时前', '12小时前'],
  ['2024-05-06T23:59:59', '12小时前', '昨天23:59'],
  ['2024-05-06T12:00:00', '1天前', '昨天12:00'],
  ['2024-05-06T11:59:59', '1天前', '05-06 11:59'],
  ['2024-05-04T12:00:00', '2024-05-04', '05-04 12:00'],
  ['2024-04-30T12:00:00', '2024-04-30', '2024-04-30 12:00'],
  ['', '', ''],
])('%s, seen on 7 May at noon', (time, past, diff) => {
  at('2024-05-07 12:00')
  // Exactly one day ago is still "yesterday" for getDiffTime, one second more gives the date. Five
  // seconds ahead of the clock, formatPast says 刚刚 and getDiffTime nothing.
  expect([formatPast(time), getDiffTime(time)]).toEqual([past, diff])
})

test('getDiffTime with the year, and without the time of day', () => {
  at('2024-01-02 12:00')
  expect(getDiffTime('2023-12-30T08:00:00', true)).toBe('2023-12-30 08:00')
  // Thirteen days are past the week, so mode 2 drops the time of day.
  expect(getDiffTime('2023-12-20T08:00:00', false, 2)).toBe('2023-12-20')
})

test('date cutters', () => {
  const cut = (text: string | null) =>
    [
      dates.getTowCatTime,
      dates.getTowCatTime2,
      dates.getTowCatTime3,
      dates.getTowCatTime6,
      dates.timeall,
      dates.timewhole,
    ].map(cutter => cutter(text))
  expect(cut('2024-05-07T08:09:10.123')).toEqual([
    '2024年05月',
    '2024-05-07',
    '2024-05',
    '2024.05.07',
    '2024-05-07 08:09',
    '2024-05-07 08:09:10',
  ])
  // The cutters work on the text without parsing it, so a word passes through unchanged.
  expect(cut('长期')).toEqual(Array(6).fill('长期'))
  expect(cut(null)).toEqual(Array(6).fill(''))
})

test('days count from midnight to midnight', () => {
  at('2025-01-01 00:30')
  const { getTowCatTime4: notOver, getTowCatTime5: days } = dates
  // The first date is only 31 minutes back, yet it lies on the day before and counts as over.
  expect(['2024-12-31T23:59:59', '2025-01-01T00:00:00', '2025-01-02', ''].map(notOver)).toEqual([
    false,
    true,
    true,
    false,
  ])
  // 2024 had 366 days, and the first day counts itself: 367.
  expect(['2025-01-01T00:00:00', '2024-12-31T23:59:59', '2024-01-01'].map(days)).toEqual([1, 2, 367])
})
