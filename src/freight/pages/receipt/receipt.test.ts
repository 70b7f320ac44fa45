/*
 * Covers the bills for freight from the list and its filter to making and deleting them, and the
 * receipts of money that came in. Several tests compare the page with the backend's rows, because
 * the point is what gets stored and not just what is displayed. Where data changes behind an open
 * page, the change is made after the page has loaded it.
 */
import { expect, test } from 'vitest'
import { bill } from '#backend/fleet/freight/money'
import { cargos, receipts, receivables } from '#backend/fleet/freight/rows'
import { openPage } from '#tests/openPage'

const LIST = 'freight/pages/receipt/receipt'

test.each([
  ['', '0,1', ['未支付', '部分收款']],
  ['?status=', '', []],
  ['?status=0,1,3', '0,1,3', ['未支付', '部分收款', '坏账']],
])('the list at "%s" asks for "%s"', async (query, status, tags) => {
  const app = await openPage(LIST + query, { as: 'freight' })
  expect(app.sent('AppReceipt/QueryPageList')[0]!.body).toMatchObject({ keywords: '', status, useCarTimeStart: '' })
  await app.tap('筛选')
  expect(app.all('[aria-pressed="true"]').map(tag => tag.textContent!.trim())).toEqual(tags)
})

test('what has been ticked and is no longer shown is billed no more', async () => {
  const app = await openPage('freight/pages/receipt/add', { as: 'freight' })
  await app.tap('.record-card')
  await app.type('请输入货源编号', '东江')
  // Gives the typed word time to replace the list, which takes the ticked card away. Confirming
  // earlier would still find it there.
  await app.wait(500)
  await app.tap('确定')
  expect(app.text()).toContain('请选择需要生成的货源')
})

test('a bill says what is due by now, though the freight was changed or a colleague was faster', async () => {
  const app = await openPage('freight/pages/receipt/add', { as: 'freight' })
  await app.tap('.record-card', 0)
  await app.tap('.record-card', 1)
  // The cards are matched to their backend rows by the source number in their headings, in the
  // order in which they were ticked.
  const [changed, billed] = app
    .all('.record-card h3')
    .slice(0, 2)
    .map(({ textContent }) => app.backend.rows(cargos).find(({ sourceNo }) => sourceNo === textContent!.trim())!)
  // Both rows change while the page still holds the old figures: one gets a new price, the other
  // is billed already. Confirming must therefore drop from two orders to one and show 1234.5.
  changed!.allPrice = 1234.5
  bill(app.backend, billed!)
  await app.tap('确定(2)')
  await app.tap('确定')
  expect(app.text()).toContain('共1单，1234.5元')
  await app.tap('确定')
  expect(app.backend.rows(receivables)[0]).toMatchObject({ cargoId: changed!.id, amount: 1234.5 })
  expect(app.text()).toContain('生成成功')
})

// `times` is the number of delete calls expected. Where it is 0 the refusal comes at once, so
// there is no question to confirm.
test.each([
  [0, '删除成功', 1],
  [1, '请先删除实收', 0],
  [2, '请先删除实收', 0],
])('a bill at %i is deleted: "%s"', async (status, text, times) => {
  const app = await openPage(`${LIST}?status=${status}`, { as: 'freight' })
  await app.tap('.record-card')
  await app.tap('删除')
  if (times) await app.tap('确定')
  expect(app.text()).toContain(text)
  expect(app.sent('AppReceipt/Del')).toHaveLength(times)
})

test('a receipt says how money came in, and is taken back', async () => {
  const app = await openPage('freight/pages/receiptYs/receiptYs', { as: 'freight' })
  // Counted before the deletion, so the test doesn't depend on how many receipts the backend
  // starts with.
  const known = app.backend.rows(receipts).length
  await app.tap('2000元')
  expect(app.text()).toMatch(/支付类型 银行转账 .* 备注 先付一部分/)
  await app.tap('删除')
  await app.tap('确定')
  expect(app.backend.rows(receipts)).toHaveLength(known - 1)
  // The id goes out in an array even when a single receipt is deleted.
  expect(app.sent('AppReceiptYS/Del')[0]!.body).toEqual({ id: [expect.any(Number)] })
})
