/*
 * Plays the return of purchased goods, which takes two requests: one writes the return, the next
 * lets its goods leave the stock. `open` starts at a purchase and counts both in the backend, and
 * `begin` goes on to a form that is ready to be confirmed. Most of the tests then break one of the
 * requests, or the reading back between them, and check through `made` that the goods leave once
 * at most, whoever finishes the job: the page or the user.
 */
import { expect, test } from 'vitest'
import { returns } from '#backend/workshop/buying/returns'
import { entries, removals, SENT_BACK } from '#backend/workshop/stock/stock'
import { openPage } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'

/** Purchase 803 has three parts in stock: 3 of 大灯总成, 4 of 尾灯总成, 12 of H4灯泡. */
async function open(id = 803) {
  const app = await openPage(`maintenance/pages/Procure/add?id=${id}`, { as: 'workshop' })
  const { rows } = app.backend
  // The backend may hold returns and removals from the start, so both are counted now and `made`
  // gives the difference: [1, 0] is a return that was written but whose goods are still here.
  const written = rows(returns).length
  const gone = () => rows(removals).filter(({ exporttype, isDone }) => isDone && exporttype === SENT_BACK).length
  const before = gone()
  return {
    ...app,
    /** returns that were written, and those whose goods have left */
    made: () => [rows(returns).length - written, gone() - before],
    async choose(field: string, choice: string) {
      await app.tap(field)
      await app.tap(choice)
    },
  }
}

test('some of what was delivered goes back, at its own price', async () => {
  const app = await open()
  await app.tap('退货')
  await app.tap('确定')
  expect(app.text()).toContain('请选择需要退货的配件')
  await app.tap('全选最大')
  // 全选最大 has set each line to its maximum, so four steps down bring the 4 of 尾灯总成 to zero, and the
  // line drops out of the return.
  for (let time = 0; time < 4; time++) await app.tap('.van-stepper__minus', 1)
  await app.tap('确定')
  expect(app.text()).not.toContain('尾灯总成')
  await app.tap('确认退货')
  expect(app.text()).toContain('出库人不能为空')
  await app.choose('出库人', '戴月明')
  await app.tap('确认退货')
  expect(app.text()).toContain('退货原因不能为空')
  await app.tap('损坏')
  // Changes the price of the first line only; the second stays at 11, the price it came with.
  await app.type('退货单价', '12.5')
  await app.type('整单优惠', '200')
  await app.tap('确认退货')
  // The limit is the value of the goods: 3 × 12.5 + 12 × 11 = 37.5 + 132 = 169.5.
  expect(app.text()).toContain('整单优惠最多169.5元')
  await app.type('整单优惠', '5')
  await app.tap('确认退货')

  expect(app.sent('AddReturnOrder')).toMatchObject([
    {
      body: {
        procureId: 803,
        returnCategory: 1,
        returnType: 2,
        userId: 6,
        amount: 169.5,
        number: 15,
        allDiscount: 5,
        itemlist: [
          {
            returnPrice: 12.5,
            number: 3,
            amount: 37.5,
          },
          {
            returnPrice: 11,
            number: 12,
            amount: 132,
          },
        ],
      },
    },
  ])
  expect(app.sent('AddReturnExpor')).toMatchObject([
    { body: { exportAllcount: 15, exportAllprice: 169.5, allDiscount: 5 } },
  ])
  expect(app.route()).toBe('maintenance/pages/Procure/add')
  await app.wait(4000)
  await app.tap('退货')
  // The other two parts went back completely, so only the 4 that were left out can still be
  // returned.
  expect(app.text()).toMatch(/^退货 尾灯总成 可退数量：4 批次：\w+ 全选最大 确定$/m)
})

async function begin() {
  const app = await open()
  for (const what of ['退货', '全选最大', '确定']) await app.tap(what)
  await app.choose('出库人', '戴月明')
  await app.tap('滞销')
  return app
}

test.each([
  ['gets no answer', 'unanswered', 'AddReturnExpor', undefined],
  ['gets no answer, and the network is gone', 'unanswered', 'AddReturnExpor', 'andGone'],
  ['isn’t read back', 'offline', 'GetNoReturnItmesList', 'andGone'],
] as const)(
  'a written return that %s goes on from there by itself: its goods leave once',
  async (_, how, call, gone) => {
    // Each case runs twice, with the app kept open and with it restarted, since what is known of
    // the written return must survive both.
    for (const hasEnded of [false, true]) {
      const app = await begin()
      app.fail(call, how, gone)
      await app.tap('确认退货')
      if (hasEnded) await app.restart()
      await app.reconnect()
      await app.wait(8000)
      expect([app.made(), app.route()]).toEqual([[1, 1], 'maintenance/pages/Procure/add'])
    }
  },
)

test.each([
  ['fails', 500, undefined],
  ['never arrives', 'offline', 'andGone'],
] as const)('a stock-out that %s goes out again only when the user says so', async (_, how, gone) => {
  for (const hasEnded of [false, true]) {
    const app = await begin()
    app.fail('AddReturnExpor', how, gone)
    await app.tap('确认退货')
    if (hasEnded) await app.restart()
    await app.reconnect()
    await app.wait(12_000)
    // After reconnecting and a long wait the goods are still here: the page must not repeat a
    // stock-out by itself when it failed like this.
    expect(app.made()).toEqual([1, 0])
    await app.tap('重新确认')
    await app.tap('再次提交')
    expect([app.made(), app.route()]).toEqual([[1, 1], 'maintenance/pages/Procure/add'])
  }
})

test('a stock-out isn’t sent by itself again where its record is still answered afterwards', async () => {
  const app = await begin()
  let first: unknown
  // Keeps the first reply and gives it again to every later question, so the return looks pending
  // even after its goods have left.
  tellOtherwise(app, 'GetNoReturnItmesList', reply => (first ??= reply))
  app.fail('AddReturnExpor', 'unanswered')
  await app.tap('确认退货')
  await app.wait(12_000)
  await app.leaveAndReturn()
  await app.tap('重新确认')
  // The record can't show whether the stock-out worked, so the user is told that it may have, and
  // one request remains the only one.
  expect([app.text(), app.sent('AddReturnExpor').length]).toEqual([expect.stringContaining('可能已经成功'), 1])
})

test('goods that are refused stay, and the user hears why', async () => {
  const app = await begin()
  // Holds the answer back so that the stock can shrink to 1 between the tap and the backend's
  // decision.
  const answer = app.hold('AddReturnExpor')
  await app.tap('确认退货')
  const [{ batchId } = { batchId: 0 }] = app.backend.rows(returns)[0]!.lines
  app.backend
    .rows(entries)
    .flatMap(({ lines }) => lines)
    .find(({ id }) => id === batchId)!.count = 1
  await answer()
  expect(app.text()).toMatch(/库存不足[^]*退货单已生成，请再次确认出库/)
  // The return itself was written, so the user stays on its page, from where the stock-out can be
  // confirmed again.
  expect([app.made(), app.route()]).toEqual([[1, 0], 'maintenance/pages/Procure/addReturnOrder'])
})

test.each([
  ['offline', 1],
  ['unanswered', 2],
] as const)(
  'a return whose own answer gets lost (%s) is asked about, as nobody can tell, and its goods leave once',
  async (how, written) => {
    const app = await begin()
    app.fail('AddReturnOrder', how)
    await app.tap('确认退货')
    await app.tap('重新确认')
    expect(app.text()).toContain('配件还没有出库，但退货单可能已生成')
    await app.tap('再次提交')
    expect([app.made(), app.route()]).toEqual([[written, 1], 'maintenance/pages/Procure/add'])
  },
)

test('an order of which nothing is left sends the user back', async () => {
  const app = await openPage('maintenance/pages/Procure/beforeReturnOrder?procureId=805', { as: 'workshop' })
  expect(app.text()).toContain('该采购单没有可退的配件')
  expect(app.route()).not.toContain('beforeReturnOrder')
})

test('what a second try has written isn’t told as the user’s change', async () => {
  const app = await begin()
  app.fail('AddReturnOrder')
  await app.tap('确认退货')
  await app.tap('重新确认')
  let refusals = 1
  // Only the first reading fails: `refusals` is 1 at that check and 0 at the next, from where the
  // real reply passes.
  tellOtherwise(app, 'GetNoReturnItmesList', reply => (refusals-- > 0 ? { status: 500, message: '系统繁忙' } : reply))
  await app.tap('再次提交')
  await app.wait(6000)
  // The page has to go on with the return it has written. Taking the difference between form and
  // record for an edit by the user would stop it here.
  await app.tap('确认退货')
  expect([app.made(), app.route()]).toEqual([[1, 1], 'maintenance/pages/Procure/add'])
})
