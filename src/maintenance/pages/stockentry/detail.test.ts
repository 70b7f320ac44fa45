/*
 * Opens the stock-in's detail page on the test backend and reads the result off its text. One test
 * rewrites entry 8006 before the page loads it, so that the sums are known beforehand; the other
 * audits entry 8001 and takes that back, comparing the page with the backend's own row.
 */
import { expect, test } from 'vitest'
import { entries } from '#backend/workshop/stock/stock'
import { openPage } from '#tests/openPage'

const PAGE = 'maintenance/pages/stockentry/detail'

test('a stock-in tells what it cost to the cent, what was paid, and where it was bought', async () => {
  const app = await openPage(`${PAGE}?id=8006`, {
    as: 'workshop',
    prepare({ find }) {
      const entry = find(entries, 8006)!
      const paylist = [0.1, 0.2].map(ssPrice => ({ fkTime: '2026-12-23T10:00:00', ssPrice }))
      Object.assign(entry, { allDiscount: 14, paylist })
      // As floating point, 3 × 0.1 is 0.30000000000000004. The space after ￥0.3 in the first
      // pattern lets nothing but the rounded sum match.
      Object.assign(entry.lines[0]!, { count: 3, entryprice: 0.1, taxAmount: 1.2 })
      Object.assign(entry.lines[1]!, { taxAmount: 0.8 })
    },
  })
  expect(app.text()).toMatch(/前刹车片 x3副 ￥0.3 .*含税额：1.2/)
  expect(app.text()).toMatch(/整单优惠 -14 付款记录 2026-12-23 ￥0.1 2026-12-23 ￥0.2 税额： ?￥2 已付： ?￥0.3/)
  await app.tap('.purchase')
  expect([app.route(), app.query()]).toEqual(['maintenance/pages/Procure/add', { id: '802' }])
})

test('it is audited after a question, and that can be taken back', async () => {
  const app = await openPage(`${PAGE}?id=8001`, { as: 'workshop' })
  expect(app.text()).not.toMatch(/采购单号|供应商|付款记录|整单优惠/)
  await app.tap('审核')
  await app.tap('取消')
  expect(app.sent('SetAudittrue')).toEqual([])
  for (const text of ['审核', '确定']) await app.tap(text)
  expect(app.text()).toContain('已审核')
  // The reply is lost here, yet success must be told and the row must really be back at 0.
  app.fail('SetAuditfalse', 'unanswered')
  for (const text of ['撤销审核', '确定']) await app.tap(text)
  expect(app.text()).toContain('操作成功')
  expect([app.text(), app.backend.find(entries, 8001)!.audit]).toEqual([expect.stringContaining('未审核'), 0])
})
