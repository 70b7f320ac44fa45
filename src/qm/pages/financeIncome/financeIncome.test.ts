import { expect, test } from 'vitest'
import { cars } from '#backend/fleet/vehicles/cars'
import { receipts, receive } from '#backend/fleet/money/receivables'
import { navigateTo } from '@/runtime'
import { sum } from '@/utils/money'
import { openPage, type TestApp } from '#tests/openPage'
import type { NewReceipt, ReceiptHandover } from '../../api/receivables'

const handedOver = (app: TestApp) => JSON.parse(app.query().form!) as ReceiptHandover
const sent = (app: TestApp) => app.sent('AppFinanceIncome/AddIncome').map(({ body }) => body)

test('rent is taken in two parts, each once, and the list behind the form tells what is left', async () => {
  const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
  await app.tap('.record-card')
  const { dsAmount, typeName, repaymentYsId } = handedOver(app)
  expect(typeName).toMatch(`租金-${dsAmount}元/`)
  expect(app.text()).toMatch(`期数 ${typeName} 收款类型 租金`)
  await app.tap('提交')
  expect(app.text()).toContain('支付类型不能为空')
  await app.wait(5000)
  await app.choose('支付类型', '银行转账')
  for (const [typed, told] of [
    ['', '实收金额不能为空'],
    ...['0', '-5', '0.005', '1e3'].map(text => [text, '请输入正确的实收金额']),
  ] as const) {
    await app.type('实收金额', typed)
    await app.wait(5000)
    await app.tap('提交')
    expect([typed, app.text()]).toEqual([typed, expect.stringContaining(told)])
  }
  await app.type('实收金额', '10.1')
  await app.tap('提交')
  const today = new Date().toLocaleDateString('sv')
  expect(sent(app)).toEqual([{ repaymentYsId, payType: 3, sjAmount: 10.1, sjPayTime: today, remark: '', payeeImg: '' }])
  await app.wait(2000)
  expect(app.route()).toBe('qm/pages/repaymentYs/repaymentYsList')
  const rest = sum([dsAmount, -10.1]).toNumber()
  expect(app.text()).toContain(`应收款 ￥${rest} 类型 租金`)

  // The answer to the second part gets lost.
  await app.tap('.record-card')
  await app.choose('支付类型', '微信')
  await app.type('实收金额', String(rest))
  app.fail('AppFinanceIncome/AddIncome', 'unanswered')
  await app.tap('提交')
  await app.wait(2000)
  expect([sent(app).length, app.route()]).toEqual([2, 'qm/pages/repaymentYs/repaymentYsList'])
  expect(app.text()).not.toContain(`￥${rest} `)
  expect(app.backend.rows(receipts).slice(0, 2)).toMatchObject([{ sjAmount: rest }, { sjAmount: 10.1 }])
})

test('whoever steps back from a slow receipt sees in the list that it has been booked', async () => {
  const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
  await app.tap('.record-card')
  const { dsAmount } = handedOver(app)
  await app.choose('支付类型', '微信')
  await app.type('实收金额', '10.1')
  const answer = app.hold('AppFinanceIncome/AddIncome')
  await app.tap('提交')
  await app.back()
  expect(app.text()).toContain(`应收款 ￥${dsAmount} 类型 租金`)
  await answer()
  expect(app.text()).toContain(`应收款 ￥${sum([dsAmount, -10.1])} 类型 租金`)
})

/** the receipt form with an instalment, from its list or chosen in the form */
const doors: Record<string, (app: TestApp) => Promise<unknown>> = {
  listed: app => app.tap('.record-card'),
  async chosen(app) {
    await navigateTo('qm/pages/financeIncome/add')
    await app.wait(1)
    await app.tap('车牌')
    await app.tap(app.backend.find(cars, 2)!.carNumber)
    await app.tap('期数')
    await app.tap('.instalment:not(.closed)')
  },
}
const due = (app: TestApp) => Number(/应收金额 ([\d.]+)/.exec(app.text())?.[1])
/** A colleague takes money for the instalment that the user has sent a receipt for. */
function takeToo(app: TestApp, sjAmount: number) {
  const { repaymentYsId } = sent(app).at(-1) as NewReceipt
  receive(app.backend, { repaymentYsId, payType: 1, sjAmount, sjPayTime: '2026-12-25', remark: '', payeeImg: '' })
}

test.each(Object.entries(doors))(
  'a colleague’s receipt is none of the user’s: what is due stands true under the question, and after a refusal (%s)',
  async (_, open) => {
    const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
    await open(app)
    const before = due(app)
    await app.choose('支付类型', '微信')
    await app.type('实收金额', String(before))
    app.fail('AppFinanceIncome/AddIncome', 504, 'andGone')
    await app.tap('提交')
    takeToo(app, 100)
    await app.reconnect()
    await app.tap('重新确认')
    expect(app.text()).toMatch(/可能已经成功。要再提交一次吗/)
    expect(due(app)).toBe(sum([before, -100]).toNumber())

    takeToo(app, 50)
    await app.tap('再次提交')
    const rest = sum([before, -150]).toNumber()
    expect(app.text()).toContain(`实收金额不能大于待缴金额${rest}元`)
    expect(due(app)).toBe(rest)
    await app.type('实收金额', String(rest))
    await app.tap('提交')
    await app.tap('再次提交') // that the second was refused says nothing of the first
    expect(app.text()).toContain('收款成功')
    expect(app.backend.rows(receipts).slice(0, 3)).toMatchObject([
      { sjAmount: rest },
      { sjAmount: 50 },
      { sjAmount: 100 },
    ])
  },
)

test.each([
  ['listed', 'chosen'],
  ['chosen', 'listed'],
])(
  'a receipt that went out without an answer is known, whichever door leads back to it (%s, %s)',
  async (one, other) => {
    const app = await openPage('qm/pages/home/home', { as: '财务' })
    await navigateTo('qm/pages/repaymentYs/repaymentYsList', { carNumber: app.backend.find(cars, 2)!.carNumber })
    await app.wait(1)
    await doors[one]!(app)
    const before = due(app)
    await app.choose('支付类型', '微信')
    await app.type('实收金额', '100')
    app.fail('AppFinanceIncome/AddIncome', 'unanswered', 'andGone')
    await app.tap('提交')
    await app.back()
    await app.reconnect()
    await doors[other]!(app)
    expect(app.text()).toContain('上次提交已经成功')
    expect(app.text()).toContain(`应收款 ￥${before - 100} 类型 租金`)
    expect(sent(app)).toHaveLength(1)
  },
)

test('a colleague’s half of the rent isn’t taken for the user’s, which never arrived', async () => {
  const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
  await app.tap('.record-card')
  const half = due(app) / 2
  await app.choose('支付类型', '银行转账')
  await app.type('实收金额', String(half))
  app.fail('AppFinanceIncome/AddIncome', 504, 'andGone')
  await app.tap('提交')
  takeToo(app, half)
  await app.reconnect()
  await app.tap('重新确认')
  expect(app.text()).toMatch(/可能已经成功。要再提交一次吗/)
  await app.tap('再次提交')
  expect(app.text()).toContain('收款成功')
  expect(app.backend.rows(receipts).slice(0, 2)).toMatchObject([{ payType: 3 }, { payType: 1 }])
})

test('rent is booked though nobody may look what is due', async () => {
  const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
  await app.tap('.record-card')
  await app.choose('支付类型', '微信')
  await app.type('实收金额', '100')
  for (const _ of [1, 2, 3]) app.fail('AppRepaymentYs/GetList', 403)
  await app.tap('提交')
  expect(app.text()).toContain('收款成功')
})

test('the instalment belongs to the car that is chosen, and is one that is still open', async () => {
  const app = await openPage('qm/pages/financeIncome/add', { as: '财务' })
  expect(app.text()).not.toContain('期数')
  const pick = async (id: number) => {
    await app.tap('车牌')
    await app.tap(app.backend.find(cars, id)!.carNumber)
  }
  await pick(2)
  await app.type('实收金额', '88.5')
  await app.tap('期数')
  await app.tap('.instalment.closed')
  expect(app.text()).toContain('只有未完成和申请中状态的单据才可收钱！')
  await app.tap('.instalment:not(.closed)')
  expect(app.text()).toMatch(/期数 租金-([\d.]+)元\/\d+期.*应收金额 \1/s)
  expect(app.text()).toContain('实收金额 88.5 元')
  await pick(3)
  expect(app.text()).toMatch(/期数 请选择 收款类型 - 应收日期 - 应收金额 -/)
  await app.tap('提交')
  expect(app.text()).toContain('期数不能为空')
})

test('a receipt shows what was owed beside what was received', async () => {
  const app = await openPage('qm/pages/financeIncome/financeIncome', { as: '财务' })
  expect(app.sent('AppFinanceIncome/GetList')[0]!.body).toEqual({ title: '', feiType: 0, pageIndex: 1 })
  await app.tap('款项类型')
  await app.tap('.van-picker-column__item', 2)
  await app.tap('确认')
  expect(app.sent('AppFinanceIncome/GetList').at(-1)!.body).toMatchObject({ feiType: 2 })
  const row = { carNumber: '粤B1', type: 0, feiType: 0, amount: 500, sjAmount: 200.5, payType: 20, stage: 0 }
  await navigateTo('qm/pages/financeIncome/detail', {}, row)
  await app.wait(1)
  expect(app.text()).toMatch(/期数 1期.*尾款结算.*应收金额 ￥500.*支付宝代扣.*实收金额 ￥200.5/s)
  expect(app.text()).not.toMatch(/备注|收款凭证/)
  await navigateTo('qm/pages/financeIncome/detail', { form: '{"amount' })
  await app.wait(1)
  expect(app.text()).toContain('记录不存在')
})
