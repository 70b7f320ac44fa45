import { expect, test } from 'vitest'
import { isSameValue } from './sameValue'

test.each([
  ['陈志远 ', '陈志远', true],
  [400, 80, false],
  [400, '400.00', true],
  [0, null, true],
  ['', undefined, true],
  ['2026-01-02', '2026-01-02T00:00:00', true],
  ['2026-01-02', '2026-01-03T00:00:00', false],
  ['2026-01-02', new Date(2026, 0, 2).getTime(), true],
  ['轮胎', '轮毂', false],
])('%j sent, %j stored: the same is %j', (sent, stored, same) => expect(isSameValue(sent, stored)).toBe(same))
