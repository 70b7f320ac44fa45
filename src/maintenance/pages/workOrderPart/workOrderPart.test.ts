/*
 * Plays a storeman who hands out parts for one work order, and compares what the page shows and
 * sends with the rows of the backend it talks to. Six of the tests begin with confirmPads, which
 * ends where each batch has its number field; count fills those fields and a tap on 领料出库 sends
 * them. left and given read the backend afresh at each call, so a stock to compare with has to be
 * read before the tap. The last test opens the page itself and looks only at the requests for the
 * list of records.
 */
import { expect, test } from 'vitest'
import { orders } from '#backend/workshop/orders/orders'
import { issue, partsOf } from '#backend/workshop/stock/issuing'
import { batchesOf, FOR_ORDERS, removals, stockOf } from '#backend/workshop/stock/stock'
import { openPage, type TestApp } from '#tests/openPage'

const CALL = 'PartsExpor'
const storeman = { as: 'workshop 仓管' }
/** Order 21 needs ten brake pads, which lie in three batches and two warehouses. */
const PADS = 21
const lineOf = ({ backend }: TestApp) => partsOf(backend.find(orders, PADS)!)[0]!
/**
 * The line's projectId is what a batch calls partId, as takeFirst shows, so the stock is looked up
 * by it.
 */
const left = (app: TestApp) => stockOf(app.backend, 1).get(lineOf(app).projectId)
const given = ({ backend }: TestApp) =>
  backend.rows(removals).filter(({ workOrderId, exporttype }) => workOrderId === PADS && exporttype === FOR_ORDERS)

/**
 * Goes the whole way from the list through the order to the number fields. It taps 去领料 once with
 * nothing chosen, so every test that starts here also relies on that being turned down without
 * leaving the order.
 */
async function confirmPads() {
  const app = await openPage('maintenance/pages/workOrderPart/workOrderPart', storeman)
  await app.tap(app.backend.find(orders, PADS)!.workOrderNo)
  await app.tap('去领料')
  expect(app.text()).toContain('请先选择配件')
  await app.tap('前刹车片(微面)')
  await app.tap('去领料(1)')
  return app
}
const numbers = (app: TestApp) => app.all('.wanted-part input').map(input => (input as HTMLInputElement).value)
/**
 * Texts go to the fields by position: an empty one clears its field, and fields beyond the last
 * text keep the number that was proposed.
 */
async function count(app: TestApp, ...typed: string[]) {
  for (const [at, text] of typed.entries()) await app.type('出库数量', text, at)
}

test('parts are taken from several batches, and every page counts the same', async () => {
  const app = await confirmPads()
  const before = left(app)!
  // The ten pads are spread over the batches beforehand: 4 + 5 + 1.
  expect(numbers(app)).toEqual(['4', '5', '1'])
  // 99 is cut to the 4 that the first batch has, 1 is below what is proposed and stays, and the
  // cleared field counts as nothing, which makes 5 in all.
  await count(app, '99', '1', '')
  expect(numbers(app)).toEqual(['4', '1', ''])
  await app.tap('领料人')
  await app.tap('郭志军')
  await app.tap('领料出库')
  // toMatchObject compares arrays by length too, so two items mean that the cleared third batch is
  // left out rather than sent as 0.
  expect(app.sent(CALL)[0]!.body).toMatchObject({
    workOrderId: PADS,
    receiveUserId: 3,
    receiveUserIdName: '郭志军',
    exportuserId: 6,
    remarks: '',
    receiveTime: expect.stringMatching(/^[\d-]{10} [\d:]{8}$/),
    allExportNumber: 5,
    exportstockId: [1],
    items: [{ exportNumber: 4 }, { exportNumber: 1 }],
  })
  expect(app.text()).toMatch(/领料成功.*已领数量： 5 配件状态： 部分领料/s)
  expect(left(app)).toBe(before - 5)

  await app.back()
  await app.tap('领料记录')
  expect(app.all('.record-card').some(card => /前刹车片\(微面\) ?x 4/.test(card.textContent))).toBe(true)
  // Order 21 starts without removals, so the first row is the one just made; its number is only
  // known from the backend.
  await app.tap(given(app)[0]!.exportNo)
  expect(app.text()).toMatch(/领料人 郭志军.*前刹车片\(微面\) x4.*B2货架/s)
})

/** A colleague hands out the first pads that there are. */
function takeFirst({ backend }: TestApp, number: number) {
  const order = backend.find(orders, PADS)!
  const [line] = partsOf(order)
  const { batch } = batchesOf(backend, 1).find(each => each.left > 0 && each.batch.partId === line!.projectId)!
  const handover = { receiveUserId: 3, exportuserId: 6, exporttime: '2026-12-01T08:00:00', remarks: '' }
  issue(backend, order, [{ lineId: line!.id, batchId: batch.id, number }], handover)
}

test('two hand out the last boxes: the second is refused, and can take others', async () => {
  const app = await confirmPads()
  // The page has already proposed 4 from the first batch, and this empties that batch behind its
  // back. The 4 typed next still pass the page's own limit, so it is the backend that has to
  // refuse them.
  takeFirst(app, 4)
  await count(app, '4', '', '')
  await app.tap('领料出库')
  expect(app.text()).toContain('【前刹车片(微面)】库存不足，仅剩0')
  // The one row is the colleague's; the refused handover left none.
  expect(given(app)).toHaveLength(1)
  await count(app, '', '2', '')
  await app.tap('领料出库')
  expect(
    given(app)
      .map(({ lines }) => lines[0]!.number)
      .sort(),
  ).toEqual([2, 4])
})

test('parts leave once: a second tap does nothing, and a lost answer is looked for', async () => {
  const app = await confirmPads()
  const before = left(app)!
  const answer = app.hold(CALL)
  await app.tap('领料出库')
  await app.tap('.van-button')
  // Set while the request is held, so the parts do leave and only the answer is lost. One request
  // and ten pads fewer show that the page found the handover instead of sending it again.
  app.fail(CALL, 'unanswered')
  await answer()
  expect(app.text()).toContain('提交成功')
  expect([app.sent(CALL).length, left(app), app.route()]).toEqual([
    1,
    before - 10,
    'maintenance/pages/workOrderPart/partsExpor',
  ])
})

test('whoever steps back before the parts are out sees them go', async () => {
  const app = await confirmPads()
  const answer = app.hold(CALL)
  await app.tap('领料出库')
  await app.back()
  // The order is on screen before the answer is there, so it has to be refreshed by a page that
  // has been left: 0 becomes 4 + 5 + 1 = 10.
  expect(app.text()).toContain('已领数量： 0')
  await answer()
  expect(app.text()).toMatch(/领料成功.*已领数量： 10/s)
})

test('what a colleague has handed out, or oneself in the same minute, isn’t taken for what never arrived', async () => {
  const app = await confirmPads()
  await count(app, '2', '', '')
  await app.tap('领料出库')

  await app.tap('前刹车片(微面)')
  await app.tap('去领料(1)')
  await count(app, '', '2', '')
  app.fail(CALL)
  await app.tap('领料出库')
  // Now two rows for two pads each exist, one's own and the colleague's, and both resemble the
  // request that got lost. Had either been taken for it, there would be no third row.
  takeFirst(app, 2)
  await app.wait(9000)
  await app.tap('再次提交')
  expect(given(app)).toHaveLength(3)
  const times = app.sent(CALL).map(({ body }) => (body as { exporttime: string }).exporttime)
  // All three requests carry the same exporttime, so the time can't tell one handover from
  // another.
  expect([times.length, new Set(times).size]).toEqual([3, 1])
})

test('a number that is none is told, and nothing is sent', async () => {
  const app = await confirmPads()
  // Number would read both texts, as 1000 and as -5, so a check for NaN alone wouldn't stop them.
  // Unlike 99 they aren't cut to the stock but refused.
  for (const typed of ['1e3', '-5']) {
    await count(app, typed)
    await app.tap('领料出库')
    expect(app.text()).toContain('出库数量：请输入正确的数字')
  }
  expect(app.sent(CALL)).toEqual([])
})

test('both tabs are asked with the times of both', async () => {
  const app = await openPage(
    'maintenance/pages/workOrderPart/workOrderPart?tabs=0&strCreateTime=2026-12-01 08:00:00',
    storeman,
  )
  const asked = { keyWords: '', strExporttime: '', endExporttime: '', pageIndex: 1, pageSize: 10 }
  await app.tap('领料记录')
  expect(app.sent('GetPartExportList')[0]!.body).toEqual({
    ...asked,
    strCreateTime: '2026-12-01 08:00:00',
    status: 2,
  })
  await app.tap('待领料')
  // The times are cleared on the first tab, yet the request of the second must follow. Both then
  // go out as empty texts, whereas endCreateTime was absent while the address gave only a start.
  for (const what of ['筛选', '[aria-label=清空]', '确定', '领料记录']) await app.tap(what)
  expect(app.sent('GetPartExportList').at(-1)!.body).toEqual({
    ...asked,
    strCreateTime: '',
    endCreateTime: '',
    status: 2,
  })
})
