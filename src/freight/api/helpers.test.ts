/*
 * Checks day offsets over month and year ends, distances against worked figures, and stored
 * pictures mixed with a new one. The dates run on a fake clock that is put back after each test;
 * the pictures need an opened page first.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { settings } from '@/settings'
import { uploadDataReduction, UploadImagesList } from './files'
import { GetDateStr, getDistance } from './helpers'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2024-12-30', 2, '2025-01-01'],
  ['2024-03-01', -1, '2024-02-29'],
  ['2025-06-05', 0, '2025-06-05'],
])('from %s, %d days on, it is %s', (today, days, then) => {
  // Without a zone this is local time, as GetDateStr reads the clock. So late in the day, a result
  // taken from the UTC date would be a day ahead west of Greenwich.
  vi.useFakeTimers({ now: new Date(`${today}T23:30:00`) })
  expect(GetDateStr(days)).toBe(then)
})

test('distances are those of a sphere', () => {
  expect(getDistance(39.9, 116.4, 39.9, 116.4)).toBe(0)
  // One degree along the equator: π / 180 × 6378.137 = 111.3195.
  expect(getDistance(0, 0, 0, 1)).toBe(111.3195)
  expect(getDistance(39.9, 116.4, 31.2, 121.5)).toBe(1072.4859)
})

test('stored pictures keep their paths, new ones are stored, in their order', async () => {
  await openPage('pages/home/home', { user: 1002 })
  const stored = uploadDataReduction('a/1.jpg,a/2.jpg')
  expect(stored).toEqual([1, 2].map(number => ({ url: `${settings.qmApiUrl}/a/${number}.jpg`, old: true })))
  // It lacks `old`, so it takes the upload path. Standing between two stored ones, it shows that
  // results keep the order of the items, whichever finishes first.
  const photo = { url: `${settings.imgUrl}/main_image/app-image/qmDriver/tabbar-1.png` }
  const [first, second, third] = (
    await UploadImagesList([stored[0]!, photo, stored[1]!], { folderName: 'cargo' })
  ).split(',')
  expect([first, third]).toEqual(['a/1.jpg', 'a/2.jpg'])
  expect(second).toMatch(/^\/uploads\/files\//)
  // An empty string must give no items, not one item with an empty path.
  expect([uploadDataReduction(''), await UploadImagesList([], {})]).toEqual([[], ''])
})
