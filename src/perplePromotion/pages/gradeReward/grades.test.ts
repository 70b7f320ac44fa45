import { expect, test } from 'vitest'
import { gradeOf } from './grades'

test.each([
  [0, 0, 0, 1],
  [799, 1, 99.875, 1],
  [800, 2, 53.33, 700],
  [2900, 5, 100, 0],
])('%i points', (points, level, progress, missing) => {
  expect(gradeOf(points)).toEqual({ level, progress: expect.closeTo(progress, 2), missing })
})
