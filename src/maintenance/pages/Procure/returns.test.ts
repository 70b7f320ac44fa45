import { expect, test } from 'vitest'
import { returns } from '#backend/workshop/buying/returns'
import { removals, SENT_BACK } from '#backend/workshop/stock/stock'
import { openPage } from '#tests/openPage'

/** Purchase 803 has three parts in stock: 3 of 大灯总成, 4 of 尾灯总成, 12 of H4灯泡. */
async function open(id = 803) {
  const app = await openPage(`maintenance/pages/Procure/add?id=${id}`, { as: 'workshop' })
  const { rows } = app.backend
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
  for (let time = 0; time < 4; time++) await app.tap('.van-stepper__minus', 1)
  await app.tap('确定')
  expect(app.text()).not.toContain('尾灯总成')
  await app.tap('确认退货')
  expect(app.text()).toContain('出库人不能为空')
  await app.choose('出库人', '戴月明')
  await app.tap('确认退货')
  expect(app.text()).toContain('退货原因不能为空')
  await app.tap('损坏')
  await app.type('退货单价', '12.5')
  await app.type('整单优惠', '200')
  await app.tap('确认退货')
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
  expect(app.text()).toMatch(/^退货 尾灯总成 可退数量：4 批次：\w+ 全选最大 确定$/m)
})

test.each([
  ['is refused', 500, 'AddReturnExpor'],
  ['gets no answer', 'unanswered', 'AddReturnExpor'],
  ['isn’t read back', 'offline', 'GetNoReturnItmesList'],
] as const)('a written return that %s goes on from there: its goods leave once', async (_, how, call) => {
  const app = await open()
  for (const what of ['退货', '全选最大', '确定']) await app.tap(what)
  await app.choose('出库人', '戴月明')
  await app.tap('滞销')
  app.fail(call, how)
  await app.tap('确认退货')
  expect(app.text()).toContain('退货单已生成，请再次确认出库')
  await app.tap('确认退货')
  expect(app.made()).toEqual([1, 1])
  expect(app.route()).toBe('maintenance/pages/Procure/add')
})

test('an order of which nothing is left sends the user back', async () => {
  const app = await openPage('maintenance/pages/Procure/beforeReturnOrder?procureId=805', { as: 'workshop' })
  expect(app.text()).toContain('该采购单没有可退的配件')
  expect(app.route()).not.toContain('beforeReturnOrder')
})
