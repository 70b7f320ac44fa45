/*
 * Plays the purchase order page against a test backend, from an empty form to stock-in, returns
 * and the search that finds an order again. `open` adds readers for the stored purchases and for
 * the record given to the page on top, and `fill` taps together a complete order of two lines. The
 * tests compare what the page shows with what was sent or stored, and some change the backend
 * while the page is open.
 */
import { expect, test, vi } from 'vitest'
import type { Backend } from '#backend/index'
import { buy, purchases } from '#backend/workshop/buying/purchases'
import { deliver } from '#backend/workshop/scenes'
import { openPage } from '#tests/openPage'
import { topPage } from '@/runtime/livePages'
import type { StockInRow } from '../../components/goods/lines'

async function open(query = '', prepare?: (backend: Backend) => void) {
  const app = await openPage(`maintenance/pages/Procure/add${query}`, { as: 'workshop', prepare })
  const orders = () => app.backend.rows(purchases)
  return {
    ...app,
    orders,
    newest: () => orders().reduce((last, order) => (order.id > last.id ? order : last)),
    /** what the next page was given, as many of which line */
    handedOver: () =>
      (topPage.value!.record as StockInRow[]).map(({ partName, entryNumber }) => [partName, entryNumber]),
    // Leaves two lines with quantities 1 and 2: the plus button of the first is tapped once, that
    // of the second twice.
    async fill() {
      for (const what of ['请选择供应商', '联泰线束', '采购人', '戴月明']) await app.tap(what)
      await app.choose('采购类型', '常规采购')
      await app.tap('添加配件')
      for (const nth of [0, 1, 1]) await app.tap('.van-stepper__plus', nth)
      await app.tap('确定')
    },
  }
}

test('an order says what it lacks, is saved once, and is only read from then on', async () => {
  // The clock is set because the order carries the moment it was made, which is compared to the
  // second below.
  vi.setSystemTime(new Date('2026-03-05T18:07:09'))
  const app = await open()
  await app.tap('保存')
  expect(app.text()).toContain('供应商不能为空')
  await app.fill()
  expect(app.text()).toMatch(/联系人 曹敏 联系方式 13633004649/)
  await app.tap('保存')
  const [first, second] = app.newest().lines
  // Follows from the quantities `fill` taps in: one of the first part, two of the second.
  const amount = first!.entryprice + 2 * second!.entryprice
  expect(app.sent('Procure/Add')).toMatchObject([
    {
      body: {
        userId: 6,
        categoryId: 1,
        contacts: '曹敏',
        amount,
        number: 0,
        taxation: 0,
        procureTime: '2026-03-05 18:07:09',
      },
    },
  ])
  expect(app.query()).toEqual({ id: String(app.newest().id) })
  expect(app.text()).toMatch(new RegExp(`金额： ￥${amount} 未入库 入库$`))
  // A saved order is only read, so a tap on a line must not open its details.
  await app.tap('.goods-row')
  expect(app.text()).not.toContain('项目详情')
})

test('no answer to “保存”: the order is there once, and another one like it isn’t taken for it', async () => {
  vi.setSystemTime(new Date('2026-03-05T18:07:09'))
  const app = await open()
  await app.fill()
  const before = app.orders().length
  app.fail('Procure/Add', 'unanswered')
  await app.tap('保存')
  expect(app.orders()).toHaveLength(before + 1)
  expect(app.query()).toEqual({ id: String(app.newest().id) })

  // Same second as the first order, so that the time can't tell the two orders apart.
  vi.setSystemTime(new Date('2026-03-05T18:07:09'))
  // The backend already holds an order with the same supplier, buyer, category and time, and only
  // its parts differ. A page that compared just those four would take it for the one it failed to
  // save, and would not offer to submit again.
  const other = await open('', backend => {
    const { supplierId, userId, categoryId, procureTime } = app.newest()
    const itemlist = [{ partId: 1004, number: 1, entryprice: 9 }]
    buy(backend, 1, { supplierId, userId, categoryId, procureTime, itemlist })
  })
  await other.fill()
  other.fail('Procure/Add')
  await other.tap('保存')
  await other.wait(9000)
  expect(other.text()).toContain('再次提交')
})

test.each([
  ['801', /未入库 入库$/],
  ['802', /部分入库 入库$/],
  ['803', /已入库 退货$/],
  ['805', /已入库$/],
])('purchase %s ends with %s', async (id, foot) => {
  expect((await open(`?id=${id}`)).text()).toMatch(foot)
})

test('only what is still to come is taken in, and the order shows it when the user is back', async () => {
  const all = await open('?id=801')
  await all.tap('入库')
  expect(all.handedOver()).toHaveLength(4)

  const app = await open('?id=802')
  await app.tap('入库')
  expect(app.handedOver()).toEqual([
    ['后刹车片', 6],
    ['制动液', 24],
  ])
  const order = app.orders().find(({ id }) => id === 802)!
  // Amounts go by the order's lines: nothing more for the first, and the 6 and 24 still awaited
  // for the other two. That completes the order while the stock-in page is open.
  deliver(app.backend, order, '2026-12-25 10:00:00', [0, 6, 24])
  await app.back()
  expect(app.text()).toMatch(/已入库 退货$/)
  await app.tap('退货')
  const { procureNo, supplierId } = order
  expect(app.query()).toEqual({ procureId: '802', procureNo, returnCategory: '1', supplierId: String(supplierId) })
})

test('goods come in though nobody may read what is awaited; what a colleague has taken in isn’t offered', async () => {
  const app = await open('?id=802')
  // With the list of awaited goods refused, the page must still arrive at the same two lines.
  app.fail('GetDrStockentryList', 403)
  await app.tap('入库')
  expect(app.handedOver()).toEqual([
    ['后刹车片', 6],
    ['制动液', 24],
  ])
  await app.back()
  // Delivered after the user is back, so the page still shows the old state and offers 入库. The tap
  // has to find out that nothing is left.
  deliver(app.backend, app.backend.find(purchases, 802)!, '2026-12-25 10:00:00', [0, 6, 24])
  await app.tap('入库')
  expect(app.text()).toMatch(/配件已全部入库[^]*已入库 退货$/)
})

test('an order is found by its parts', async () => {
  const app = await openPage('maintenance/pages/Procure/Procure', { as: 'workshop' })
  await app.type('供应商名称/配件名称', '转向拉杆')
  await app.wait(500)
  expect(app.text()).toMatch(/找到2条内容 稳行底盘件批发 未入库/)
  await app.tap('稳行底盘件批发')
  expect(app.query()).toEqual({ id: '801' })
})
