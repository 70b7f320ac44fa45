/*
 * Lists two timings around charging, one for the stations in a list and one for an unpaid bill.
 */
import { charges } from '../../backend/content/charging/charges.ts'
import type { Measure } from '../bench.ts'

export default [
  {
    name: 'charging stations near the user',
    user: 1002,
    at: 'charge/pages/charging/charging',
    reply: 'ElectricPile/ChargeList',
    shows: '.station-row',
    within: 100,
  },
  {
    name: 'the bill of a charge, counted',
    user: 1001,
    at: 'charge/pages/myorder/payment?id=unpaid&sourceType=4',
    // Changes the stored row in place, so that its number equals the `id=unpaid` in the address;
    // with no metered charge, `Object.assign` would throw.
    prepare: ({ rows }) =>
      Object.assign(
        rows(charges).find(({ meter }) => meter)!,
        { startChargeSeq: 'unpaid' },
      ),
    reply: 'UsetYhqList',
    shows: '.charge-facts',
    within: 100,
  },
] satisfies Measure[]
