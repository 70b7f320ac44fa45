/*
 * Lists three timings for a driver: two share the home page and differ in the reply, the third is
 * a list of 5,000 cargos.
 */
import type { Measure } from '../bench.ts'

/**
 * Shared by the first two entries.
 */
const at = 'qmDriver/pages/home/home'

export default [
  { name: 'what a driver owes', as: 'driver', at, reply: 'GetCarNum', shows: '.owed strong', text: '180', within: 100 },
  { name: 'the instalments that a driver owes', as: 'driver', at, reply: 'GetRepaymentList', rows: 10, within: 100 },
  {
    ...{ name: 'the cargo that a driver may take', as: 'driver', at: 'freight/pages/index/index' },
    ...{ reply: 'IndexQueryPageList', rows: 5000, within: 100, frame: 50 },
  },
] satisfies Measure[]
