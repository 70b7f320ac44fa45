/*
 * Checks the sums, the test for typed amounts and the display texts, mostly by running a whole
 * list of values through one function, so that a failing assertion shows the values concerned.
 */
import { expect, test } from 'vitest'
import { isMoney, money, multiply, sum, yuan } from './money'

test('amounts are exact, and what is no amount counts as 0', () => {
  expect(sum([0.1, '0.2', '', null, '-', NaN]).toString()).toBe('0.3')
  // As a double 1.005 lies just below its decimal value; the string reaches Decimal exactly, so
  // its half cent rounds up.
  expect(yuan(multiply('1.005', 1))).toBe('1.01')
  expect(yuan(undefined)).toBe('0.00')
})

test('a typed amount is money only as digits with at most two decimals, more than nothing', () => {
  expect(['0.5', '12.34', '0012', 300].filter(typed => !isMoney(typed))).toEqual([])
  const wrong = [
    '',
    '0',
    '0.00',
    '-5',
    '0.005',
    '1e3',
    '12.',
    '.5',
    '1 000',
    '１２',
    ' 5',
    0,
    1e21,
    '12345678901234567.89',
    '9'.repeat(400),
    NaN,
    null,
    undefined,
  ]
  expect(wrong.filter(isMoney)).toEqual([])
})

test('money is shown as the backend has it', () => {
  expect([118.5, '2600.10', 0, null, ''].map(money)).toEqual(['￥118.5', '￥2600.10', '￥0', '￥0', '￥0'])
  // the price of a piece, and a sum of doubles
  expect([0.1255, 355554.42000000004].map(money)).toEqual(['￥0.1255', '￥355554.42'])
})
