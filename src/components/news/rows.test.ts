/*
 * Checks how the lists write lengths and times.
 */
import { expect, test } from 'vitest'
import { durationText, withDate, withPast } from './rows'

test.each([
  [0, ''],
  [undefined, ''],
  [59, '00:59'],
  [61, '01:01'],
  [3599, '59:59'],
  [3661, '01:01:01'],
])('a video of %s s shows "%s"', (seconds, text) => expect(durationText(seconds)).toBe(text))

test('times are told in the form of the list, and texts that are ready stay', () => {
  const row = { newsId: 1, type: 0, title: '', source: '', createTime: '2024-05-07T08:09:10.123' }
  expect(withDate(row).createTime).toBe('2024-05-07')
  // The date is long past, so `withPast` shows it as a date too.
  expect(withPast(row).createTime).toBe('2024-05-07')
  // Without a "T" the text counts as ready and is passed on.
  expect(withPast({ ...row, createTime: '3小时前' }).createTime).toBe('3小时前')
  expect(withDate({ ...row, createTime: '昨天' }).createTime).toBe('昨天')
})
