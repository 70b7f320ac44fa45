import { expect, test } from 'vitest'
import { cargos, payables, payments, receipts, receivables } from '#backend/fleet/freight/rows'
import { jobs } from '#backend/fleet/organisation/jobs'
import { openPage, type TestApp } from '#tests/openPage'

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

const due = (app: TestApp) => /待.金额 (\S+) 元/.exec(app.text())?.[1]

test.each([
  ['freight/pages/meet/meet', '付款金额', 'AppMeet/payment', (app: TestApp) => app.backend.rows(payments).length],
  ['freight/pages/receipt/receipt', '收款金额', 'AddReceiptYSys', (app: TestApp) => app.backend.rows(receipts).length],
] as const)(
  'money whose answer got lost is booked once, and the rest is taken unasked: %s',
  async (list, field, call, booked) => {
    for (const fate of ['there', 'gone', 'ended']) {
      const app = await openPage(list, { as: 'freight' })
      const before = booked(app)
      await app.tap('.record-card')
      const rest = async () => {
        if (call === 'AddReceiptYSys') await app.choose('支付类型')
        await app.tap('.van-button--primary')
      }
      await app.type(field, '10')
      const all = Number(due(app))
      app.fail(call, 'unanswered', fate === 'there' ? undefined : 'andGone')
      await rest()
      if (fate === 'ended') await app.restart()
      await app.reconnect()
      expect([fate, app.route(), booked(app)]).toEqual([fate, list, before + 1])

      await app.tap('.record-card')
      expect(due(app)).toBe(String(all - 10))
      await app.type(field, String(all - 10))
      await rest()
      expect([fate, app.route(), app.sent(call).length]).toEqual([fate, list, 2])
    }
  },
)

test('a payment that never came is asked about over what is due by now, whoever else has paid meanwhile', async () => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight' })
  await payment(app)
  await app.type('付款金额', '400')
  app.fail('AppMeet/payment')
  await app.tap('.van-button--primary')
  colleaguePays(app, 400)
  await app.wait(9000)
  await app.tap('重新确认') // the colleague's row may be this one, corrected
  expect(app.text()).toContain('可能已经成功。要再提交一次吗')
  expect(due(app)).toBe('600')
  await app.tap('再次提交')
  expect(app.backend.rows(payments).filter(({ payableId }) => payableId === OPEN)).toHaveLength(2)
})

test('where nobody can tell whether money was booked, what is due says it', async () => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight' })
  await payment(app)
  await app.type('付款金额', '200')
  for (const _ of [1, 2]) app.fail('PayQueryPageList', 403)
  app.fail('AppMeet/payment', 'unanswered')
  await app.tap('.van-button--primary')
  expect(due(app)).toBe('800')
  colleaguePays(app, 300)
  await app.tap('重新确认')
  expect(app.text()).toContain('要再提交一次吗')
  expect(due(app)).toBe('500')
  await app.tap('先不提交')
  colleaguePays(app, 500)
  await app.tap('重新确认')
  expect([due(app), app.text()]).toEqual(['0', expect.not.stringContaining('要再提交一次吗')])
})

test('whoever can’t look at the debt again may pay all the same', async () => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight' })
  await payment(app)
  await app.type('付款金额', '200')
  for (const call of ['AppMeet/QueryPageList', 'PayQueryPageList']) app.fail(call, 500)
  await app.tap('.van-button--primary')
  expect(app.backend.rows(payments)[0]).toMatchObject({ payableId: OPEN, amount: 200 })
})

test('what is due is read anew after a refusal; nothing more is taken for a debt that is settled', async () => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight' })
  await payment(app)
  await app.type('付款金额', '600')
  const answer = app.hold('AppMeet/payment')
  await app.tap('.van-button--primary')
  colleaguePays(app, 500)
  await answer()
  expect([app.text(), due(app)]).toEqual([expect.stringContaining('付款金额不能大于待付金额'), '500'])
  colleaguePays(app, 500)
  await app.restart()
  expect([due(app), app.find('footer')]).toEqual(['0', null])
})

test('whoever gives a debt up after a colleague sees that it is given up', async () => {
  const app = await openPage('freight/pages/meet/meet', { as: 'freight' })
  await payment(app)
  app.backend.find(payables, OPEN)!.isLost = true
  await app.tap('设为坏账')
  await app.tap('确定')
  expect(app.text()).toContain('单据状态已变化')
  await app.tap('取消')
  expect(app.find('footer')!.textContent).toContain('设为正常')
})

test('what is ticked besides after a lost answer is billed, too', async () => {
  const app = await openPage('freight/pages/receipt/add', { as: 'freight' })
  const before = app.backend.rows(receivables).length
  await app.tap('.record-card')
  await app.tap('确定(1)')
  app.fail('AddBatchReceipt', 'unanswered', 'andGone')
  await app.tap('确定')
  await app.tap('取消')
  app.fail('GetCargoQueryPageList') // the list still offers what is billed
  await app.reconnect()
  await app.tap('.record-card', 1)
  await app.tap('确定(2)')
  await app.tap('确定')
  expect(app.text()).toContain('生成成功')
  expect(app.backend.rows(receivables)).toHaveLength(before + 2)
})

test('cargo that was billed without an answer is billed once', async () => {
  const app = await openPage('freight/pages/receipt/add', { as: 'freight' })
  await app.tap('.record-card')
  await app.tap('确定(1)')
  app.fail('AddBatchReceipt', 'unanswered')
  await app.tap('确定')
  expect(app.text()).toContain('生成成功')
  expect(app.sent('AddBatchReceipt')).toHaveLength(1)
})
