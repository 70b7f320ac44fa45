/*
 * Lists one timing: the sheet of a rental series with 1,000 offers.
 */
import type { Measure } from '../bench.ts'

export default [
  {
    name: 'a series with 1,000 offers to rent',
    user: 1001,
    at: 'TavrinLease/pages/index/index',
    // Opens another series first, so the heading 泰驷E7 can't be left over from it.
    async first(phone) {
      await phone.tap('青骓E5')
      await phone.sees('日均')
      await phone.back()
    },
    act: phone => phone.tap('泰驷E7'),
    reply: 'NewAppDetailQueryPageList',
    rows: 1000,
    shows: '.series-sheet__head h2',
    text: '泰驷E7',
    within: 100,
  },
] satisfies Measure[]
