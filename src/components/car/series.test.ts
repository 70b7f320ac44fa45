/*
 * Checks how two ends of a range become one text, above all when an end is missing.
 */
import { expect, test } from 'vitest'
import { formatGuidePrice, formatSpecRange } from './series'

// 0 counts as missing, so 0 to 15 is 15万, and 12 equals the text '12'.
test.each([
  [12, 15, '12-15万'],
  [12, '12', '12万'],
  [0, 15, '15万'],
  [12, undefined, '12万'],
  [0, null, '暂无报价'],
  ['约12', '约12', '约12万'],
])('guide price %s to %s is %s', (min, max, text) => expect(formatGuidePrice(min, max)).toBe(text))

test('a spec without any value is told as missing', () => {
  expect(formatSpecRange(0, 0, 'km')).toBe('--')
  expect(formatSpecRange(180, 260, 'km')).toBe('180-260km')
})
