/*
 * Lists four timings for a fleet user: three long lists of 5,000 rows and one contract with many
 * payment lines.
 */
import type { Measure } from '../bench.ts'

export default [
  {
    name: '5,000 customers to pick from',
    as: 'fleet',
    at: 'qm/pages/search/searchSjDriver',
    reply: 'GetSjDriverPhoneXlList',
    rows: 5000,
    within: 100,
    frame: 50,
  },
  {
    name: '5,000 devices',
    as: 'fleet',
    at: 'qm/pages/tboxDevice/tboxDevice',
    reply: 'ApptboxDevice/List',
    rows: 5000,
    within: 1000,
  },
  {
    name: 'a contract that is paid daily for three years',
    as: 'fleet',
    at: 'qm/pages/contractInfo/detail?id=10',
    reply: 'GetContractDetail',
    shows: '.pay-line + .pay-line',
    within: 100,
  },
  {
    name: 'one of 5,000 vehicles, after the last letter and half a second',
    as: 'fleet',
    at: 'qm/pages/carinfo/search',
    reply: 'GetAutoAppCarinfoList',
    rows: 5000,
    // Row 0 gets 粤B10000 and row 4999 gets 粤B14999, so 13617 fits a single row, the one with index
    // 3617.
    row: index => ({ carNumber: `粤B${10_000 + index}` }),
    first: phone => phone.sees('粤B10000'),
    // Fills in the whole number at once, so there is one change to react to.
    act: phone => phone.page.locator('input').first().fill('13617'),
    text: '13617',
    within: 550,
  },
] satisfies Measure[]
