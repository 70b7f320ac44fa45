import type { Measure } from '../bench.ts'

const at = 'qmDriver/pages/home/home'

export default [
  { name: 'what a driver owes', as: 'driver', at, reply: 'GetCarNum', shows: '.owed strong', text: '180', within: 100 },
  { name: 'the instalments that a driver owes', as: 'driver', at, reply: 'GetRepaymentList', rows: 10, within: 100 },
] satisfies Measure[]
