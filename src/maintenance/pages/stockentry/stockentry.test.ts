/*
 * Plays the taking in of ordered goods from the list through the form and back, mostly with the
 * brake fluid of purchase 802. `count` taps amounts into the list, `takeIn` stores a colleague's
 * delivery straight in the backend behind the open page, and `deliveries` reads what the backend
 * holds for that order line. What the page claims can thus be held against what was stored. Each
 * test opens an app of its own.
 */
import { expect, test } from 'vitest'
import { purchases, store } from '#backend/workshop/buying/purchases'
import { entries } from '#backend/workshop/stock/stock'
import { openPage, type TestApp } from '#tests/openPage'

const LIST = 'maintenance/pages/stockentry/stockentry'
const CALL = 'PlProcureStockentry'
const open = () => openPage(LIST, { as: 'workshop' })

/** 24 制动液 were ordered with purchase 802, none has come; 806 is the one 电机控制器. */
async function count(app: TestApp, name: string, times = 1) {
  // The row is looked up once, so repeated taps go to the same index.
  const row = app.all('.count-row').findIndex(each => each.textContent.includes(name))
  for (let time = 0; time < times; time++) await app.tap('.count-row .van-stepper__plus', row)
}
/**
 * The id of the order line is what ties a stock-in to it, through `procureitemId`.
 */
const brakeFluid = ({ backend }: TestApp) => backend.find(purchases, 802)!.lines[2]!.id
/** of which so many have come by now, each time */
const deliveries = (app: TestApp) =>
  app.backend
    .rows(entries)
    .flatMap(({ lines }) => lines)
    .filter(({ procureitemId }) => procureitemId === brakeFluid(app))
    .map(line => line.count)
/** A colleague is quicker. */
const takeIn = (app: TestApp, number: number) =>
  store(app.backend, [
    {
      purchase: app.backend.find(purchases, 802)!,
      entrytime: '2026-12-01T08:00:00',
      entryuserId: 7,
      aepotId: 1,
      allDiscount: 0,
      freightprcie: 0,
      remarks: '',
      came: [
        {
          lineId: brakeFluid(app),
          number,
          aepotholdingsId: 0,
        },
      ],
    },
  ])

test('what was counted comes in, an entry for each purchase order, and is no longer awaited', async () => {
  const app = await open()
  await count(app, '电机控制器')
  await count(app, '制动液', 2)
  await app.tap('确定')
  expect(app.text()).toMatch(/802.*制动液 数量 2 .*806.*电机控制器 数量 1/)

  // A place lies in a warehouse: that is asked for first, and another one has other places.
  await app.tap('请选择仓位')
  await app.tap('主仓库')
  await app.tap('请选择仓位')
  await app.tap('A1货架')
  await app.tap('保存')
  expect(app.text()).toContain('请选择入库人')
  await app.tap('.link-field')
  await app.tap('戴月明')
  await app.tap('保存')
  // By now 802 has its warehouse, so the complaint has to name the order number of 806.
  expect(app.text()).toContain(`${app.backend.find(purchases, 806)!.procureNo}采购单的仓库不能为空`)
  expect(app.sent(CALL)).toEqual([])
  await app.tap('请选择仓库')
  await app.tap('主仓库')
  await app.tap('请选择仓位')
  await app.tap('A2货架')
  // Both orders show this warehouse now; the tap reaches that of 802, as `aepotinfoId: 2` in its
  // body shows. Its shelf must go with the old warehouse, while 806 keeps its own, 102.
  await app.tap('主仓库')
  await app.tap('轮胎油品库')
  expect(app.text()).not.toContain('A1货架')

  await app.type('运费', '12.5')
  // A discount can't exceed the price of the goods: two bottles come to 36, so 99999 is sent as
  // 36. Freight and discount were typed for 802 alone and stay 0 for 806.
  await app.type('整单优惠', '99999')
  await app.tap('保存')
  expect(app.sent(CALL)[0]!.body).toMatchObject([
    { id: 802, entryuserId: 6, aepotinfoId: 2, rkNumber: 2, allprice: 36, freightprcie: 12.5, allDiscount: 36 },
    { id: 806, aepotinfoId: 1, rkNumber: 1, freightprcie: 0, allDiscount: 0, rukuinfo: [{ aepotholdingsId: 102 }] },
  ])
  expect([app.route(), app.query().tabs, app.text()]).toEqual([LIST, '1', expect.stringContaining('电机控制器')])
  await app.tap('待入库')
  // Of the 24 ordered 2 have come, which leaves 22. The controller was awaited once and has come,
  // so its row is gone.
  expect(app.text()).toContain('制动液 待入库：22瓶')
  expect(app.text()).not.toContain('电机控制器')
  expect(app.find('.count-bar .pale')).toBeTruthy()
})

test('goods whose answer got lost come in once; earlier ones and a colleague’s aren’t taken for them', async () => {
  const app = await open()
  const send = async (how: 'offline' | 'unanswered') => {
    await app.tap('待入库')
    await count(app, '制动液', 3)
    await app.tap('确定')
    for (const what of ['.link-field', '戴月明', '请选择仓库', '主仓库']) await app.tap(what)
    await app.choose('入库时间')
    // With 'unanswered' the backend stores the goods and just the reply is lost; with 'offline'
    // nothing is stored. `deliveries` tells them apart.
    app.fail(CALL, how)
    await app.tap('保存')
  }
  await send('unanswered')
  // One call and still a success: the page must have found the stored entry instead of sending it
  // again.
  expect([app.text(), app.sent(CALL).length, app.route()]).toEqual([expect.stringContaining('提交成功'), 1, LIST])
  expect(deliveries(app)).toEqual([3])

  // The same once more, in the same minute.
  await send('offline')
  // The same goods in the same number, but with another entry time, which is what keeps this one
  // from being taken for the lost one.
  takeIn(app, 3)
  await app.wait(9000)
  expect(app.text()).toContain('没有查到记录')
  await app.tap('再次提交')
  // The first delivery, the colleague's, and the one sent again: three times 3.
  expect(deliveries(app)).toEqual([3, 3, 3])
})

test('more than is still to come is refused, and the list knows by how much', async () => {
  const app = await open()
  await count(app, '制动液', 3)
  await app.tap('确定')
  await app.tap('.link-field')
  await app.tap('戴月明')
  await app.tap('请选择仓库')
  await app.tap('主仓库')
  // This leaves 24 - 22 = 2, fewer than the 3 counted, while the form is already open.
  takeIn(app, 22)
  await app.tap('保存')
  expect(app.text()).toContain('【制动液】超出待入库数量2')
  await app.back()
  await app.tap('返回')
  expect(app.text()).toContain('制动液 待入库：2瓶')
  // A count is dropped once its row has another amount to come than when it was counted: 24 then,
  // 2 now.
  expect(app.find('.count-bar .pale')).toBeTruthy()
})

test('what was counted stays through searches, until somebody else has taken it in', async () => {
  const app = await open()
  await count(app, '制动液', 2)
  await app.type('请输入配件名称', '电机')
  await app.wait(600)
  expect(app.sent('GetDrStockentryList').at(-1)!.body).toEqual({
    keyword: '电机',
    entrytype: '',
    pageIndex: 1,
    pageSize: 1e3,
  })
  // `setAll` replaces the counts of the rows shown and keeps those elsewhere, so the 2 brake fluid
  // survive although the search hides them.
  await app.tap('全选最大')
  await app.tap('确定')
  expect(app.text()).toMatch(/制动液 数量 2 .*电机控制器 数量 1/)
  await app.back()

  // The answer to a word comes while that is being taken back.
  const answer = app.hold('GetDrStockentryList')
  await app.type('请输入配件名称', '前减震器')
  await app.wait(600)
  await app.type('请输入配件名称', '')
  // These rows lack the counted goods, and the field is already empty. The counts must be judged
  // by the word the rows were found by; judged by the field, the missing rows would look taken in
  // and both counts would be lost.
  await answer()
  expect(app.text()).toContain('确定(2)')

  // Now the whole list is read: brake fluid went from 24 to 20 and must be counted anew, the
  // controller is unchanged and stays.
  takeIn(app, 4)
  await app.wait(600)
  await app.tap('确定')
  expect(app.text()).toMatch(/电机控制器 数量 1/)
  expect(app.text()).not.toContain('制动液')
})

test('no more than is awaited; "全选最大" follows the rows', async () => {
  const app = await open()
  const isTicked = () => app.find('.count-bar [role="checkbox"]')!.getAttribute('aria-checked')
  await app.tap('全选最大')
  expect(isTicked()).toBe('true')
  await app.tap('.van-stepper__plus')
  expect(app.text()).toContain('超出待入库数量')
  // The tick isn't a state of its own: it compares each shown row with its amount to come, so one
  // less clears it and one more sets it again.
  await app.tap('.van-stepper__minus')
  expect(isTicked()).toBe('false')
  await app.tap('.van-stepper__plus')
  expect(isTicked()).toBe('true')
  await app.tap('全选最大')
  expect([isTicked(), app.find('.count-bar .pale')]).toEqual(['false', expect.anything()])
})

test('kinds of stock-ins are chosen for the records alone, words for both', async () => {
  const app = await openPage(`${LIST}?tabs=1`, { as: 'workshop' })
  await app.tap('筛选')
  for (const choice of ['盘点入库', '入库借调', '确定']) await app.tap(choice)
  // Several kinds travel as one text, joined by a comma.
  expect(app.sent('GetStockentryList').at(-1)!.body).toMatchObject({ keyword: '', entrytype: '4,3' })
  await app.type('请输入配件名称', '制动')
  await app.wait(600)
  await app.tap('待入库')
  // `toMatchObject` also compares the length of the array, so this list must have been asked just
  // once, with the word but without the kinds.
  expect(app.sent('GetDrStockentryList').map(({ body }) => body)).toMatchObject([{ keyword: '制动', entrytype: '' }])
})
