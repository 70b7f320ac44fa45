/*
 * Checks both orders on dealers with mixed data: a distance of 0 means unknown, and `isCertified`
 * may be a number, a boolean or absent.
 */
import { expect, test } from 'vitest'
import { certifiedFirst, nearestFirst } from './dealers'

const dealers = [
  { dealerId: 1, dealerName: '', distance: 0 as const },
  { dealerId: 2, dealerName: '', distance: '12.50', isCertified: 0 },
  { dealerId: 3, dealerName: '', distance: '9.80' },
  { dealerId: 4, dealerName: '', distance: 0 as const, isCertified: true },
  { dealerId: 5, dealerName: '', distance: '12.50', isCertified: 1 },
]
const ids = (list: { dealerId: number | string }[]) => list.map(dealer => dealer.dealerId)

test('certified dealers come first, else all stay as they were', () =>
  expect(ids(certifiedFirst(dealers))).toEqual([4, 5, 1, 2, 3]))

// 9.80 comes before 12.50 as a number, though not as text. Equal distances keep certified ones
// first, so 5 precedes 2, and 4 precedes 1 among the unknown.
test('a dealer is never near only because nobody knows where it is', () =>
  expect(ids(nearestFirst(dealers))).toEqual([3, 5, 2, 4, 1]))
