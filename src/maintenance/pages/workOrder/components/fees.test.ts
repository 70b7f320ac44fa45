/*
 * Runs `feeAfter` through one table, to fix which fields follow from the one that was typed, and
 * that the typed one isn't handed back unless it was `manageZk`.
 */
import { expect, test } from 'vitest'
import { feeAfter, noFee } from './fees'

// A price of 99.6 against a full fee of 100 gives 0.996, which rounds to 1.00; that is no
// reduction, so the ratio becomes 9.96 instead.
test.each([
  ['manageRatio', { manageRatio: 10 }, 1000, { manageZk: 100, managePrice: 100 }],
  ['manageZk', { manageRatio: 10, manageZk: 80 }, 1000, { manageZk: 80, managePrice: 80 }],
  ['managePrice', { manageRatio: 10, managePrice: 85 }, 1000, { manageZk: 85 }],
  ['managePrice', { manageRatio: 10, managePrice: 100 }, 1200, { manageZk: 83 }],
  ['managePrice', { manageRatio: 10, managePrice: 99.6 }, 1000, { manageRatio: 9.96 }],
  ['managePrice', { manageRatio: 10, managePrice: 150 }, 1000, { manageRatio: 15 }],
  ['managePrice', { managePrice: 50 }, 400, { manageRatio: 12.5 }],
  ['managePrice', { manageRatio: 10, managePrice: null }, 400, { manageRatio: 0 }],
  ['manageRatio', { manageRatio: null, manageZk: 80, managePrice: 8 }, 100, { manageZk: 100, managePrice: 0 }],
  ['manageZk', { manageRatio: 10, manageZk: null, managePrice: 8 }, 100, { manageZk: null, managePrice: 0 }],
  ['manageRatio', { manageRatio: 3 }, 33.33, { manageZk: 100, managePrice: 1 }],
] as const)('a fee after %s was typed: %o of %d', (typed, fee, base, after) =>
  expect(feeAfter(typed, { ...noFee, ...fee }, base)).toEqual(after),
)
