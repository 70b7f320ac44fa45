/*
 * Pins down how numbers are shortened: where each unit begins, how decimals are rounded, and what
 * is returned for text, blanks and null.
 */
import { expect, test } from 'vitest'
import { shortenNumber } from './shortenNumber'

// A unit starts just above its threshold, so 1000 stays whole and 1001 is the first to become 1千.
// Negative numbers exceed no threshold and stay as they are.
test.each([
  [999, '999'],
  [1000, '1000'],
  [1001, '1千'],
  [1500, '1.5千'],
  [10_000, '10千'],
  [10_001, '1万'],
  [123_456, '12.35万'],
  [10_000_000, '1000万'],
  [12_345_678, '1.23千万'],
  [1005, '1.01千'], // 1.005 is a little less in a floating number
  [-5000, '-5000'],
  [0.125, '0.125'],
  ['12.50', '12.5'],
  ['0.00', '0'],
  ['-', '-'],
  ['', ''],
  [null, null],
])('%j is shown as %j', (value, text) => expect(shortenNumber(value)).toBe(text))

test('its options', () => {
  expect(shortenNumber(123_456, { format: 'en', fixedNum: 1 })).toBe('12.3w')
  expect(shortenNumber(1500, { format: 'en', fixedNum: 0 })).toBe('2k')
  expect(shortenNumber('20000000', { format: 'en', join: false })).toEqual({ value: 2, unit: 'kw' })
  expect(shortenNumber('暂无', { join: false })).toEqual({ value: '暂无', unit: '' })
})
