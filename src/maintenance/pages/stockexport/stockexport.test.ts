/*
 * Runs stock-outs from the list and from their own page, mainly 9005, and checks that goods leave
 * once whatever happens to the answer. Colleagues and earlier stock-outs are played by changing
 * the backend's rows directly; lost replies and odd ids are made by interfering with single calls.
 * The last step is mostly to read the page and count the calls that were sent.
 */
import { expect, test } from 'vitest'
import { carryOut, removals } from '#backend/workshop/stock/stock'
import { openPage } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'

const LIST = 'maintenance/pages/stockexport/stockexport'
const PAGE = 'maintenance/pages/stockexport/add?id=9005'
const CALL = 'Stockexport/AddRk'

test('what is there goes out, once, and is no longer awaited', async () => {
  const app = await openPage(LIST, { as: 'workshop' })
  await app.tap('玻璃水')
  // 99 are asked for but 3 are in stock, so 3 go out below.
  expect(app.text()).toMatch(/玻璃水 x99 .*库存 3/)
  await app.tap('.van-button')
  // What is left may be written as 库存 0 or as 库存不足; the pattern takes either.
  expect(app.text()).toMatch(/出库成功[^]*玻璃水 x3 .*库存不?足? ?0?/)
  expect([app.find('.van-button'), app.sent(CALL).length]).toEqual([null, 1])
  await app.back()
  expect(app.text()).not.toContain('玻璃水')
  await app.tap('出库记录')
  expect(app.text()).toContain('戴月明-其他出库 玻璃水')
})

test('a colleague was faster: the page says so, and what has gone', async () => {
  const app = await openPage(PAGE, { as: 'workshop' })
  // This happens after the page was read, so its button is still there to be tapped.
  carryOut(app.backend, app.backend.find(removals, 9005)!, '2026-12-24T08:00:00')
  await app.tap('.van-button')
  expect(app.text()).toMatch(/不能重复出库[^]*玻璃水 x3/)
  expect(app.find('.van-button')).toBeNull()
})

test.each(['unanswered', 'offline'] as const)('a stock-out whose answer got lost is run once (%s)', async how => {
  const app = await openPage(PAGE, { as: 'workshop' })
  // 'andGone' keeps the connection away after the failed call, so the page can't find out what
  // became of it until `reconnect`.
  app.fail(CALL, how, 'andGone')
  await app.tap('.van-button')
  expect(app.text()).toContain('可能已经成功')
  await app.reconnect()
  await app.tap('.van-button')
  expect(app.text()).toMatch(/出库成功[^]*玻璃水 x3/)
  // Offline, the first call did nothing and a second is needed. Unanswered, the goods had gone, so
  // the second tap must notice that and send nothing.
  expect([app.sent(CALL).length, app.find('.van-button')]).toEqual([how === 'offline' ? 2 : 1, null])

  const other = await openPage(PAGE, { as: 'workshop' })
  // Here the connection stays, and the page settles the matter without another tap.
  other.fail(CALL, 'unanswered')
  await other.tap('.van-button')
  expect(other.text()).toMatch(/出库成功[^]*玻璃水 x3/)
})

test('one without stock isn’t run, unless some has come in, or nobody can tell', async () => {
  const open = () =>
    openPage(PAGE, {
      as: 'workshop',
      prepare({ find }) {
        const { lines } = find(removals, 9005)!
        // Another stock-out has used up the 3 in stock, so nothing is left for 9005. Setting
        // `isDone` back to false further down frees them again.
        Object.assign(find(removals, 9003)!, { lines: [{ ...lines[0]!, number: 3 }], isDone: true })
      },
    })
  const empty = await open()
  await empty.tap('.van-button')
  expect(empty.text()).toMatch(/^库存不足[^]*玻璃水 x99 .*库存不足/)
  expect(empty.sent(CALL)).toEqual([])
  empty.backend.find(removals, 9003)!.isDone = false
  await empty.tap('.van-button')
  expect(empty.text()).toMatch(/出库成功[^]*玻璃水 x3/)

  const blind = await open()
  // When the stock can't be read, the page must not refuse on its own: the call goes out and the
  // backend decides.
  blind.fail('Stockexport/GetDetail', 500)
  await blind.tap('.van-button')
  expect(blind.sent(CALL)).toHaveLength(1)
})

test('a kind is chosen for the records alone, a plate for both', async () => {
  const app = await openPage(`${LIST}?tabs=1`, { as: 'workshop' })
  const asked = (path: string) => app.sent(path).at(-1)!.body as { exporttype: unknown }
  expect(asked('QueryPageList').exporttype).toBeNull()
  for (const choice of ['筛选', '盘点出库', '确定']) await app.tap(choice)
  expect(asked('QueryPageList').exporttype).toBe(5)
  for (const choice of ['筛选', '重置', '确定']) await app.tap(choice)
  // An untouched filter sends null, one that was reset sends 0.
  expect(asked('QueryPageList').exporttype).toBe(0)
  for (const choice of ['筛选', '盘点出库', '确定']) await app.tap(choice)
  await app.type('请输入车牌号', '粤bd')
  await app.wait(600)
  await app.tap('待出库')
  // The plate is sent in capitals, and the kind chosen for the records doesn't reach this list.
  expect(asked('QueryStockexportList')).toEqual({ carNumber: '粤BD', exporttype: null, pageIndex: 1, pageSize: 10 })
})

test('a stock-out is audited after a question, and that can be taken back', async () => {
  const app = await openPage('maintenance/pages/stockexport/Detail?id=9010', { as: 'workshop' })
  await app.tap('审核')
  expect(app.text()).toContain('审核后无法撤销出库，是否确定审核?')
  await app.tap('确定')
  expect(app.text()).toContain('已审核')
  for (const text of ['撤销审核', '确定']) await app.tap(text)
  expect(app.text()).toContain('未审核')
})

test('one that never went out isn’t told as done by a list whose ids are texts', async () => {
  const app = await openPage(PAGE, { as: 'workshop' })
  // Turns each numeric id of the reply into a text, "9005" for 9005. The stock-out must still be
  // recognised as waiting, or the failed call would be told as a success.
  tellOtherwise(app, 'QueryStockexportList', reply =>
    JSON.parse(JSON.stringify(reply).replace(/"id":(\d+)/g, '"id":"$1"')),
  )
  app.fail(CALL)
  await app.tap('.van-button')
  expect(app.text()).toContain('可能已经成功')
})
