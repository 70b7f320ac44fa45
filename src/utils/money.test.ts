import { expect, test } from 'vitest'
import { multiply, sum, wan, yuan } from './money'

test('amounts are exact, and what is no amount counts as 0', () => {
  expect(sum([0.1, '0.2', '', null, '-', NaN]).toString()).toBe('0.3')
  expect(yuan(multiply('1.005', 1))).toBe('1.01')
  expect(yuan(undefined)).toBe('0.00')
})

test('prices in 万', () => {
  expect([wan(12.5), wan('12.50', 15), wan(12, '12.0'), wan(0, 15), wan(null, 0)]).toEqual([
    '12.5万',
    '12.5-15万',
    '12万',
    '15万',
    '',
  ])
})
