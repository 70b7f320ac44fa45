/*
 * Opens pages through links whose JSON record has been altered or made up, and expects them to go
 * by the backend's data instead.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const linkTo = (page: string, key: string, record: object) =>
  `qm/pages/${page}?${key}=${encodeURIComponent(JSON.stringify(record))}`

test.each([
  ['repaymentYs/repaymentYsList', 'financeIncome/add', 'form'],
  ['financeIncome/financeIncome', 'financeIncome/detail', 'form'],
  ['contractAccounts/contractAccounts', 'contractAccounts/detail', 'item'],
  ['tboxDevice/tboxDevice', 'tboxDevice/detail', 'detail'],
])('from %s: whatever a link says, %s shows what the backend tells', async (list, page, key) => {
  const app = await openPage(`qm/pages/${list}`, { as: 'fleet' })
  await app.tap('.record-card')
  expect(app.route()).toBe(`qm/pages/${page}`)
  // The last line of the page's text, cut to 60 characters, is the sample that the altered link
  // must show again.
  const shown = app.text().split('\n').at(-1)!.slice(0, 60)
  const told = JSON.parse(app.query()[key]!) as object
  // Spread after `told`, these replace the values that the list itself put into the link.
  const lies = { fullName: '某人', driverName: '某人', typeName: '租金-1元', dsAmount: 1, sjAmount: 1, imei: '1' }
  const later = await openPage(linkTo(page, key, { ...told, ...lies }), { as: 'fleet' })
  expect(later.text()).toContain(shown)
})

test('a receivable that isn’t the contract’s is none to take money for', async () => {
  const made = { contractId: 3, repaymentYsId: 5, carNumber: '粤B00000', typeName: '租金-1元' }
  const app = await openPage(linkTo('financeIncome/add', 'form', made), { as: '财务' })
  expect(app.text()).toMatch(/车牌 请选择/)
})
