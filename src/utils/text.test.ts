/*
 * Checks the short forms of counts, the patterns for phone and ID card numbers, the masking of
 * personal data, the search filter and the texts for absent values.
 */
import { expect, test } from 'vitest'
import { desensitization, formatNumberText, holding, isPhone, joined, shown, verifyIdCard } from './text'

test('counts', () => {
  expect([0, 999, 1000, '2345', 10_000, 123_456, null].map(formatNumberText)).toEqual([
    '0',
    '999',
    '1.0k',
    '2.3k',
    '1.0w',
    '12.3w',
    '0',
  ])
})

test('mobile numbers', () => {
  expect(['13800138000', 19912345678].every(isPhone)).toBe(true)
  expect(['12800138000', '1380013800', '138001380001', '138 0013 8000', '', undefined].some(isPhone)).toBe(false)
})

test('ID card numbers', () => {
  expect(['11010119900307123X', '440301200002291234', '11010119900331123x'].every(verifyIdCard)).toBe(true)
  // In turn these have 15 digits, a leading 0, month 13, day 32, day 00 and 19 digits.
  expect(
    [
      '110101900307123',
      '010101199003071234',
      '110101199013071234',
      '110101199003321234',
      '110101199003001234',
      '1101011990030712341',
    ].some(verifyIdCard),
  ).toBe(false)
})

test('personal data is masked where it has the expected form', () => {
  const { phoneHide, emailHide, cardHide } = desensitization
  expect(['13812341234', '12812341234', '1381234123', ''].map(phoneHide)).toEqual([
    '138****1234',
    '12812341234',
    '1381234123',
    '',
  ])
  // Half of the name stays, here three of six letters, and three asterisks follow however long the
  // rest is.
  expect(emailHide('abcdef@mail.com')).toBe('abc***@mail.com')
  // Only the form with 18 characters is masked; the one with 15 comes back unchanged.
  expect(['44030120000229123X', '440301000229123'].map(cardHide)).toEqual(['440301******123X', '440301000229123'])
})

test('a search ignores case and outer blanks', () => {
  const plates = ['粤BD90986', '粤BD1234', undefined]
  expect(plates.filter(holding(' bd909 '))).toEqual(['粤BD90986'])
  // A blank search trims to nothing and lets everything through, even a missing plate.
  expect(plates.filter(holding(' '))).toEqual(plates)
})

// Zero is a value in both functions, though it is falsy; an empty string is none.
test('a value that isn’t there reads "-", and joins nothing', () => {
  expect(['粤B1', 0, '', null, undefined, NaN, {}].map(shown)).toEqual(['粤B1', 0, '-', '-', '-', '-', '-'])
  expect([joined('-', '粤B1', null), joined('-', null, ''), joined('/', 0, 3)]).toEqual(['粤B1', '', '0/3'])
})
