import { expect, test } from 'vitest'
import { parts } from '#backend/workshop/stock/parts'
import { entries } from '#backend/workshop/stock/stock'
import { openPage, type TestApp } from '#tests/openPage'
import { setPrePage } from '@/runtime'

const CALL = 'PutCGStorage'
/** "入库" */
const SEND = '.sum-bar .van-button'

/** From the page with the shop's parts: which, how many, at what price. */
async function pick(app: TestApp, ...picked: [id: number, number: number, yjcgprice: number][]) {
  await app.tap('添加配件')
  const data = picked.map(([id, number, yjcgprice]) => ({ ...app.backend.find(parts, id)!, number, yjcgprice }))
  await setPrePage({ data, selectKey: '' }, 'selectPartinfoData')
  await app.wait(1)
}
async function open() {
  const app = await openPage('maintenance/pages/stockentry/add', { as: 'workshop' })
  const choose = async (field: string, ...choice: string[]) => {
    for (const what of [field, ...choice]) await app.tap(what)
  }
  await choose('请选择供应商', '联泰线束')
  await choose('.link-field.empty', '温晓玲')
  await choose('.link-field.empty', '戴月明')
  return { ...app, choose }
}

test('parts are bought and come in with one tap, to their places; every cent counts', async () => {
  const app = await open()
  await app.tap(SEND)
  expect(app.text()).toContain('入库仓库不能为空')
  await app.choose('请选择仓库', '主仓库')
  await app.tap(SEND)
  expect(app.text()).toContain('请选择配件')

  await pick(app, [1001, 2, 12.5], [1002, 3, 10])
  await app.choose('请选择仓位', 'A1货架')
  await app.choose('请选择仓位', '不选择仓位')
  await app.type('运费', '20')
  await app.type('整单优惠', '80')
  expect(app.text()).toContain('金额： ￥0 ')
  await app.type('整单优惠', '5')
  expect(app.text()).toContain('金额： ￥50 ')
  await app.tap(SEND)
  const { itemlist, entrytime, ...sent } = app.sent(CALL)[0]!.body as Record<string, unknown>
  expect(sent).toEqual({
    supplierId: 5,
    supplierIdName: '联泰线束',
    contacts: '曹敏',
    contactsTel: expect.any(String),
    userId: 2,
    userIdName: '温晓玲',
    entryuserId: 6,
    entryuserIdName: '戴月明',
    entrystockId: 1,
    entrystockIdName: '主仓库',
    manufacturerDB: '',
    remarks: '',
    procureType: 0,
    invoiceType: 0,
    partprice: 55,
    includingTax: 55,
    taxation: 0,
    entryallcount: 5,
    freightprcie: 20,
    allDiscount: 5,
    allprice: 50,
  })
  expect(entrytime).toMatch(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d$/)
  expect(itemlist).toMatchObject([
    { partId: 1001, aepotholdingsId: 101, amount: 25 },
    { partId: 1002, aepotholdingsId: null, amount: 30 },
  ])
  const id = String(app.backend.rows(entries).find(entry => entry.freightprcie === 20)!.id)
  expect([app.route(), app.query()]).toEqual(['maintenance/pages/stockentry/detail', { id }])
})

test('a discount can’t be more than what is left of the lines; another warehouse has other places', async () => {
  const app = await open()
  await app.choose('请选择仓库', '主仓库')
  await pick(app, [1001, 1, 30], [1002, 1, 5])
  await app.choose('请选择仓位', 'A1货架')
  await app.choose('主仓库', '轮胎油品库')
  expect(app.text()).not.toContain('A1货架')
  await app.type('整单优惠', '20')
  for (const what of ['.van-stepper__minus', '确定', SEND]) await app.tap(what)
  expect(app.text()).toMatch(/本单最多优惠5元[^]*金额： ￥0/)
  expect(app.sent(CALL)).toEqual([])
})

test('goods whose answer got lost are bought once', async () => {
  const app = await open()
  await pick(app, [1001, 2, 12.5])
  await app.choose('请选择仓库', '主仓库')
  const before = app.backend.rows(entries).length
  app.fail(CALL, 'unanswered')
  await app.tap(SEND)
  expect([app.sent(CALL).length, app.backend.rows(entries).length - before]).toEqual([1, 1])
  // Nobody has asked for a place.
  expect(app.sent(CALL)[0]!.body).toMatchObject({ itemlist: [{ aepotholdingsId: 0 }] })
  expect(app.route()).toBe('maintenance/pages/stockentry/detail')
})
