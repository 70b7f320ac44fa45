import { expect, test } from 'vitest'
import { cargos, payments, receivables } from '#backend/fleet/freight/rows'
import { jobs } from '#backend/fleet/organisation/jobs'
import { openPage, type TestApp } from '#tests/openPage'
import { reLaunch } from '@/runtime'

/** 1000 are owed to 黄建军 for cargo 10, and nothing of it is paid. */
const [CARGO, OPEN] = [10, 801]
const payment = (app: TestApp) => app.tap(app.backend.find(cargos, CARGO)!.sourceNo)
const colleaguePays = (app: TestApp, amount: number) =>
  app.backend.add(payments, id => ({
    id,
    payableId: OPEN,
    amount,
    paytime: '2026-01-01T08:00:00',
    remark: '',
    payImg: '',
  }))

test.each([
  ['freight/pages/meet/meet', '待付金额'],
  ['freight/pages/receipt/receipt', '待收金额'],
])('who may pay and collect needs no right to read a single debt: %s', async (list, due) => {
  const app = await openPage(list, {
    as: 'freight 财务',
    prepare({ rows }) {
      for (const job of rows(jobs))
        job.rights = job.rights.filter(({ actionName }) => !/^Get(Meet|Receipt)Detail$/i.test(actionName))
    },
  })
  await app.tap('.record-card')
  expect(app.text()).toContain(due)
  expect(app.find('footer .van-button--primary')).toBeTruthy()
  expect([...app.sent('GetMeetDetail'), ...app.sent('GetReceiptDetail')]).toEqual([])
})

test('a payment whose answer got lost is found among what was paid, whoever else has paid meanwhile', async () => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight' })
  await payment(app)
  await app.type('付款金额', '400')
  app.fail('AppMeet/payment', 'unanswered')
  await app.tap('.van-button--primary')
  colleaguePays(app, 300)
  await app.tap('.van-button--primary')
  expect(app.text()).not.toContain('要再提交一次吗')
  expect(app.sent('AppMeet/payment')).toHaveLength(1)
})

test('before a payment goes out again the page shows what is due by now', async () => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight' })
  await payment(app)
  await app.type('付款金额', '400')
  app.fail('AppMeet/payment', 'offline')
  await app.tap('.van-button--primary')
  colleaguePays(app, 500)
  await app.tap('.van-button--primary')
  expect(app.text()).toMatch(/待付金额 500/)
  expect(app.text()).toContain('要再提交一次吗')
  await app.tap('再次提交')
  expect(app.backend.rows(payments).filter(({ payableId }) => payableId === OPEN)).toHaveLength(2)
})

test.each([
  ['freight/pages/meet/meet', '付款金额', 'AppMeet/payment'],
  ['freight/pages/receipt/receipt', '收款金额', 'AddReceiptYSys'],
])(
  'the phone ends the app before the answer: the same money is not booked twice from %s',
  async (list, field, call) => {
    const app = await openPage(list, { as: 'freight' })
    for (const round of [1, 2]) {
      await app.tap('.record-card')
      if (call === 'AddReceiptYSys') await app.choose('支付类型')
      await app.type(field, '10')
      if (round === 1) app.fail(call, 'unanswered')
      await app.tap('.van-button--primary')
      if (round === 1) await reLaunch(list)
      await app.wait(0)
    }
    expect(app.sent(call)).toHaveLength(1)
    expect(app.route()).toBe(list)
  },
)

test('what is ticked besides after a lost answer is billed, too', async () => {
  const app = await openPage('freight/pages/receipt/add', { as: 'freight' })
  const before = app.backend.rows(receivables).length
  await app.tap('.record-card')
  await app.tap('确定(1)')
  app.fail('AddBatchReceipt', 'unanswered')
  await app.tap('确定')
  await app.tap('取消')
  await app.tap('.record-card', 1)
  await app.tap('确定(2)')
  await app.tap('确定')
  expect(app.text()).toContain('生成成功')
  expect(app.backend.rows(receivables)).toHaveLength(before + 2)
})
