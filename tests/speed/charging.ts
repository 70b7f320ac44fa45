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
] satisfies Measure[]
