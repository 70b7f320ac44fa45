/*
 * Checks the ledger's date ranges and its amounts at their edges: a leap February, the end of a
 * year, and rounding.
 */
import { expect, test } from 'vitest'
import { DAYS, ledgerAmount, ledgerQuery, MONTHS } from './ledger'

test.each([
  [DAYS, '2024-02', '2024-02-01 00:00:00', '2024-02-29 00:00:00'],
  [DAYS, '2026-12', '2026-12-01 00:00:00', '2026-12-31 00:00:00'],
  [MONTHS, '2024-03', '2024-03-01 00:00:00', '2025-02-28 23:59:59'],
])('kind %i of %s runs from %s to %s', (dayType, month, startTime, endTime) =>
  expect(ledgerQuery(dayType, month)).toEqual({ dayType, startTime, endTime }),
)

// 999.95 rounds up to a fourth digit and so gains a comma. It keeps its ".0" because the amount
// itself is no whole number, unlike 1500.
test.each([
  [1_234_567.25, '1,234,567.3'],
  [1500, '1,500'],
  [999.95, '1,000.0'],
  [100.04, '100.0'],
  [null, '0'],
])('%j is written %s', (amount, text) => expect(ledgerAmount(amount)).toBe(text))
