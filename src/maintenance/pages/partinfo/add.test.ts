/*
 * Fills in the page that adds a part, then reads both the request it sends and the rows the
 * backend holds. The first test runs into the missing category before it completes the form; the
 * second loses the answer and counts the requests.
 */
import { expect, test, vi } from 'vitest'
import { parts } from '#backend/workshop/stock/parts'
import { openPage } from '#tests/openPage'

test('a part that is missing in the shop’s books is added, with a code of its own', async () => {
  vi.setSystemTime(new Date('2024-03-05T18:07:09'))
  const app = await openPage('maintenance/pages/partinfo/add', { as: 'workshop' })
  await app.tap('保存')
  expect(app.text()).toContain('配件分类不能为空')
  await app.tap('请选择配件分类')
  await app.tap('减震')
  await app.type('配件名称', '后减震器（加强）')
  await app.tap('生成')
  // The code is PJ, the frozen clock as 20240305180709, then one to five digits that don't begin
  // with 0.
  expect((app.find('[placeholder=配件编码]') as HTMLInputElement).value).toMatch(/^PJ20240305180709[1-9]\d{0,4}$/)
  await app.type('配件编码', 'PJ1')
  await app.type('售价', '268.5')
  await app.tap('保存')
  expect(app.sent('AppPartinfo/Add')[0]!.body).toEqual({
    partcategoryId: 31,
    partName: '后减震器（加强）',
    partNo: 'PJ1',
    basicunit: '个',
    ckprice: 268.5,
    vipprice: 0,
    pfprice: 0,
    yjcgprice: 0,
  })
  expect(app.backend.rows(parts)).toContainEqual(expect.objectContaining({ partNo: 'PJ1', partCategoryId: 31 }))
})

test('a part whose answer got lost isn’t added twice', async () => {
  const app = await openPage('maintenance/pages/partinfo/add', { as: 'workshop' })
  await app.tap('请选择配件分类')
  await app.tap('减震')
  await app.type('配件名称', '减震器护套')
  await app.type('配件编码', 'PJ2')
  await app.type('售价', '20')
  app.fail('AppPartinfo/Add', 'unanswered')
  await app.tap('保存')
  await app.wait(100)
  // One request and no form left: the lost answer was taken for a success.
  expect([app.sent('AppPartinfo/Add').length, app.find('.form-page')]).toEqual([1, null])
})
