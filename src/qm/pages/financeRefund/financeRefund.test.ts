import { expect, test } from 'vitest'
import { contracts, namesOf } from '#backend/fleet/contracts/contracts'
import { refunds } from '#backend/fleet/money/refunds'
import { jobs } from '#backend/fleet/organisation/jobs'
import type { Backend } from '#backend/index'
import { sum } from '@/utils/money'
import { openPage, type TestApp } from '#tests/openPage'

const unpaid = ({ rows }: Backend) => rows(refunds).filter(({ refundStatus }) => refundStatus === 0)
async function markPaid(app: TestApp) {
  await app.tap('退押金状态')
  await app.tap('已完成')
  await app.tap('确认')
  await app.tap('实付日期')
  await app.tap('确认')
}
const address = (id: number) => `qm/pages/financeRefund/refundSubmit?id=${id}&refundStatus=0`

test('a deposit is paid back once, whoever is first', async () => {
  const app = await openPage('qm/pages/financeRefund/yfOrYfRefundList?refundStatus=0', { as: '财务' })
  await app.tap('.record-card')
  const entry = app.backend.find(refunds, app.query().id)!
  await app.tap('提交')
  expect(app.text()).toContain('实退金额不能为空')
  await app.type('实退金额', String(entry.ytAmount))
  await markPaid(app)

  const before = { ...entry }
  Object.assign(entry, { refundStatus: 2, amount: 1, refundTime: '2026-01-02', remark: '同事已退' })
  await app.tap('提交')
  expect(app.text()).toMatch(/该押金已退还.*退押金详情.*实退金额 ￥1 .*同事已退/s)
  await app.back()
  Object.assign(entry, before)
  await app.leaveAndReturn()
  await app.tap('.record-card')
  app.fail('RefundSubmit', 'unanswered')
  await app.tap('提交')
  expect(entry).toMatchObject({ refundStatus: 2, amount: entry.ytAmount })
  await app.wait(2000)
  expect([app.sent('RefundSubmit').length, app.route()]).toEqual([2, 'qm/pages/financeRefund/yfOrYfRefundList'])
})

test('the entry decides whether it may still be paid, not the address; what doesn’t load isn’t shown', async () => {
  const prepare = (backend: Backend) =>
    void Object.assign(unpaid(backend)[0]!, { refundStatus: 2, amount: 88.5, refundTime: '2026-01-02' })
  const app = await openPage('qm/pages/home/home', { as: '财务', prepare })
  const paid = app.backend.rows(refunds).find(({ amount }) => amount === 88.5)!
  const again = await openPage(address(paid.id), { as: '财务', prepare })
  expect(again.text()).toMatch(/退押金详情.*实退金额 ￥88.5.*2026-01-02/s)
  expect(again.text()).not.toContain('提交')
  const record = await openPage('qm/pages/financeRefund/appRefundcarDetail?id=999', { as: '财务' })
  expect(record.text()).toContain('不存在')
  expect(record.text()).not.toContain('处理人')
})

test('another car brings its own remark and photos; less than is due counts as paid only once that is confirmed', async () => {
  const prepare = (backend: Backend) =>
    void Object.assign(unpaid(backend)[0]!, { remark: '钥匙未还', remarkImg: 'a.jpg' })
  const app = await openPage('qm/pages/financeRefund/refundSubmit', { as: '财务', prepare })
  const [first, second] = unpaid(app.backend)
  const pick = async ({ contractId }: { contractId: number }) => {
    await app.tap('车牌')
    await app.tap(namesOf(app.backend, app.backend.find(contracts, contractId)!).carNumber)
  }
  await app.type('实退金额', '100.5')
  await pick(first!)
  await markPaid(app)
  expect(app.find('textarea')).toMatchObject({ value: '钥匙未还' })
  await pick(second!)
  await app.tap('提交')
  const missing = sum([second!.ytAmount, -100.5]).toNumber()
  expect(app.text()).toContain(`应退￥${second!.ytAmount}，实退￥100.5，还差￥${missing}`)
  expect(app.sent('RefundSubmit')).toEqual([])
  await app.tap('确定')
  expect(app.sent('RefundSubmit').map(({ body }) => body)).toEqual([
    expect.objectContaining({
      id: second!.id,
      ytAmount: second!.ytAmount,
      amount: 100.5,
      refundStatus: 2,
      remark: '',
      remarkImg: '',
    }),
  ])
})

test.each(['offline', 'unanswered'] as const)(
  'a deposit whose car was chosen here is paid back once, though the phone ends the app (%s)',
  async how => {
    const app = await openPage('qm/pages/financeRefund/refundSubmit', { as: '财务' })
    const [entry] = unpaid(app.backend)
    await app.tap('车牌')
    await app.tap(namesOf(app.backend, app.backend.find(contracts, entry!.contractId)!).carNumber)
    await app.type('实退金额', String(entry!.ytAmount))
    await markPaid(app)
    app.fail('RefundSubmit', how, 'andGone')
    await app.tap('提交')
    await app.restart()
    if (how === 'offline') {
      await app.wait(9000)
      await app.tap('再次提交')
    }
    expect(app.text()).toMatch(/成功/)
    expect(entry).toMatchObject({ refundStatus: 2, amount: entry!.ytAmount })
    expect(app.sent('RefundSubmit')).toHaveLength(how === 'offline' ? 2 : 1)
  },
)

const withoutReading = ({ rows }: Backend) => {
  for (const job of rows(jobs)) job.rights = job.rights.filter(right => right.actionName !== 'GetByRefundjlDto')
}
test('whoever pays deposits without a right to read them is asked nothing when an answer gets lost', async () => {
  const app = await openPage('qm/pages/financeRefund/refundSubmit', { as: '财务', prepare: withoutReading })
  const [entry] = unpaid(app.backend)
  await app.tap('车牌')
  await app.tap(namesOf(app.backend, app.backend.find(contracts, entry!.contractId)!).carNumber)
  await app.type('实退金额', String(entry!.ytAmount))
  await markPaid(app)
  app.fail('RefundSubmit', 'unanswered')
  await app.tap('提交')
  expect([app.text(), app.sent('RefundSubmit').length]).toEqual([expect.stringContaining('提交成功'), 1])
})

test('nobody is asked about a deposit that a colleague has paid meanwhile: theirs is shown', async () => {
  const app = await openPage('qm/pages/financeRefund/yfOrYfRefundList?refundStatus=0', { as: '财务' })
  const fill = async () => {
    await app.tap('.record-card')
    await app.type('实退金额', '100.5')
    await markPaid(app)
    return app.backend.find(refunds, app.query().id)!
  }
  const theirs = { refundStatus: 2, amount: 88, refundTime: '2026-01-02', remark: '同事已退' }
  Object.assign(await fill(), theirs)
  await app.tap('提交')
  expect(app.text()).toMatch(/该押金已退还.*退押金详情.*实退金额 ￥88 .*同事已退/s)
  await app.back()

  const entry = await fill()
  app.fail('RefundSubmit', 'offline', 'andGone')
  await app.tap('提交')
  await app.tap('确定')
  Object.assign(entry, theirs)
  await app.reconnect()
  expect(app.text()).toMatch(/该押金已退还.*退押金详情.*实退金额 ￥88 .*同事已退/s)
  await app.wait(9000)
  expect([app.text(), app.sent('RefundSubmit').length]).toEqual([expect.not.stringContaining('再次提交'), 1])
})

test('a note that never arrived isn’t taken for the last one, which names the same amount', async () => {
  const app = await openPage('qm/pages/financeRefund/yfOrYfRefundList?refundStatus=0', { as: '财务' })
  const note = async (remark: string) => {
    await app.tap('.record-card')
    await app.type('备注', remark)
    await app.choose('退押金状态', '未完成')
  }
  await note('分两次退')
  await app.type('实退金额', '50.5')
  await app.choose('实付日期')
  const entry = app.backend.find(refunds, app.query().id)!
  await app.tap('提交')
  await app.wait(2000)
  await note('客户改了账号')
  app.fail('RefundSubmit', 'offline', 'andGone')
  await app.tap('提交')
  await app.reconnect()
  await app.wait(9000)
  await app.tap('再次提交')
  expect(entry).toMatchObject({ amount: 50.5, remark: '客户改了账号', refundStatus: 0 })
})
