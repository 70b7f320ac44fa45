/*
 * Checks how recordings map to the minutes of a day, and which one a time picks, with times in the
 * local zone.
 */
import { expect, test } from 'vitest'
import { clipAt, minutesOn } from './clips'

const day = new Date(2024, 4, 1).getTime()
const at = (text: string, on = 1) => new Date(`2024-05-0${on}T${text}`).getTime()
const clip = (from: string, until: string, days = [1, 1]) => ({ from: at(from, days[0]), until: at(until, days[1]) })

// The third recording ends 7.5 minutes after midnight, so minute 7 is its last. One that ends
// exactly at midnight doesn't touch the day.
test.each([
  [clip('09:05:30', '09:35:10'), [545, 575]],
  [clip('23:50:00', '00:10:00', [1, 2]), [1430, 1439]],
  [{ from: day - 600_000, until: day + 450_000 }, [0, 7]],
  [{ from: day - 600_000, until: day }, undefined],
  [clip('00:00:00', '00:10:00', [2, 2]), undefined],
])('which minutes of a day a recording takes', (recording, minutes) => {
  expect(minutesOn(day, recording)).toEqual(minutes)
})

test('a time finds the recording that holds it, or that begins right after it', () => {
  const night = { from: day - 600_000, until: day + 450_000 }
  const [first, second, last] = [
    clip('09:05:10', '09:35:10'),
    clip('09:35:10', '09:36:20'),
    clip('23:58:00', '00:10:00', [1, 2]),
  ]
  const found = (text: string) => {
    const [hours = 0, minutes = 0, seconds = 0] = text.split(':').map(Number)
    return clipAt([night, first, second, last], day, hours * 3600 + minutes * 60 + seconds)
  }
  expect(found('00:03:00')).toBe(night)
  // The next minute, 09:04, is still empty; from 09:04:48 the next one is 09:05, where `first`
  // begins.
  expect(found('09:03:59')).toBeUndefined()
  expect(found('09:04:48')).toBe(first)
  expect(found('09:35:40')).toBe(second)
  // Past its end at 09:36:20, but within the same minute.
  expect(found('09:36:50')).toBe(second)
  expect(found('12:00:00')).toBeUndefined()
  // The following midnight, which this recording still holds.
  expect(found('24:00:00')).toBe(last)
})
