import { expect, test } from 'vitest'
import { multiply, sum, yuan } from './money'

test('amounts are exact, and what is no amount counts as 0', () => {
  expect(sum([0.1, '0.2', '', null, '-', NaN]).toString()).toBe('0.3')
  expect(yuan(multiply('1.005', 1))).toBe('1.01')
  expect(yuan(undefined)).toBe('0.00')
})
