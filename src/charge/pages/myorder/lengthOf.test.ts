/*
 * Checks that lengthOf() cuts to whole minutes, so 12 minutes 59 seconds read "12分", and counts
 * hours on past a day.
 */
import { expect, test } from 'vitest'
import { NO_BILL_YET } from '$ajax/electricPile'
import { lengthOf } from './lengthOf'

test.each([
  ['2026-03-08T09:12:59', '12分'],
  ['2026-03-08T11:05:00', '2小时5分'],
  ['2026-03-09T10:00:00', '25小时0分'],
  [NO_BILL_YET, undefined],
])('a charge from nine o’clock until %s takes %s', (endTime, text) => {
  expect(lengthOf({ startTime: '2026-03-08T09:00:00', endTime })).toBe(text)
})
