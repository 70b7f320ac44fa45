/*
 * Checks that the figures on the overview pages agree with the totals of the lists behind them
 * while money moves. agreed taps through the figures and returns them in order; the tests take a
 * first reading and compare each later one with it. All expected values are counted with stillDue,
 * the same function the app has for such sums.
 */
import { expect, test } from 'vitest'
import { receivables } from '#backend/fleet/freight/rows'
import { openPage, type TestApp } from '#tests/openPage'
import { stillDue } from '../api/sums'

/**
 * Takes the first number in the first tile or total whose text contains the label. A label that is
 * nowhere on the page makes the test fail here with an error.
 */
const figure = (app: TestApp, label: string) => {
  const shown = app.all('.totals > div, .door-tile').find(one => one.textContent!.includes(label))
  return Number(/[\d.]+/.exec(shown!.textContent!)![0])
}
/** Each figure is that of the list behind it; answers them in their order. */
async function agreed(app: TestApp, lists: Record<string, string>): Promise<number[]> {
  const amounts = []
  for (const [label, total] of Object.entries(lists)) {
    const amount = figure(app, label)
    await app.tap(label)
    // The label is compared along with the amount only so that a failure tells which figure was
    // wrong.
    expect([label, figure(app, total)]).toEqual([label, amount])
    // The next label is on the page that was left, so each round has to return to it.
    await app.back()
    amounts.push(amount)
  }
  return amounts
}
const type = async (app: TestApp, field: string, amount: string) => {
  await app.type(field, amount)
  await app.tap('.van-button--primary')
}

test('a driver is paid in two parts, never more than is due, and one is taken back: all figures agree after each', async () => {
  const app = await openPage('freight/pages/my/my', { as: 'freight' })
  const figures = () => agreed(app, { 已付款: '实付总额', 未付款: '待付总额' })
  const [paid, due] = (await figures()) as [number, number]
  // The amount is the sum paid since the start, not the last step. stillDue subtracts, so a
  // negative amount adds: after 400, paid is 400 higher and due 400 lower.
  const expectPaid = async (amount: number) =>
    expect(await figures()).toEqual([stillDue(paid, -amount), stillDue(due, amount)])
  async function open() {
    await app.tap('应付管理')
    // The number of the payable is read off the list, because only its ending is known here.
    await app.tap(/HY\d+010/.exec(app.text())![0])
  }

  await open()
  await type(app, '付款金额', '400')
  expect(app.text()).toMatch(/HY\d+010 部分付款 .*?应付金额 1000元 已付金额 400元/)
  await app.back()
  await expectPaid(400)

  await open()
  // After 400 of 1000 there are 600 left, so 600.01 is one cent too much. The other entries are
  // empty, zero, negative, in exponent form or finer than a cent.
  for (const [typed, text] of [
    ['', '付款金额不能为空'],
    ['0', '请输入正确的付款金额'],
    ['-5', '请输入正确的付款金额'],
    ['1e3', '请输入正确的付款金额'],
    ['0.005', '请输入正确的付款金额'],
    ['600.01', '付款金额不能大于待付金额'],
  ] as const) {
    await type(app, '付款金额', typed)
    expect([typed, app.text()]).toEqual([typed, expect.stringContaining(text)])
    await app.wait(3000)
  }
  // Still only the 400 from before: none of the refused amounts reached the backend.
  expect(app.sent('AppMeet/payment')).toHaveLength(1)
  await type(app, '付款金额', '600')
  await app.back()
  await expectPaid(1000)

  await app.tap('实付管理')
  await app.tap('.record-card')
  expect(app.text()).toContain('600元')
  await app.tap('删除')
  await app.tap('确定')
  await app.back()
  // Taking back the second part of 600 leaves the first 400 paid, so the figures must return to
  // where they stood after that.
  await expectPaid(400)
})

test('three cargos are billed in one go, one bill is collected in two parts, one given up and expected again', async () => {
  const app = await openPage('freight/pages/cargoReport/index', { as: 'freight' })
  // Two of the labels lead to a list whose sum is called 待收总额. The order here is the order of the
  // changes given to expectChange.
  const figures = () => agreed(app, { 应收: '应收总额', 实收: '实收总额', 待收: '待收总额', 坏账: '待收总额' })
  const before = await figures()
  const expectChange = async (...changes: number[]) =>
    expect(await figures()).toEqual(before.map((amount, at) => stillDue(amount, -changes[at]!)))

  await app.tap('待收')
  await app.tap('新增')
  await app.tap('确定')
  expect(app.text()).toContain('请选择需要生成的货源')
  for (const nth of [0, 1, 2]) await app.tap('.record-card', nth)
  await app.tap('确定(3)')
  // The answer gets lost; a second request would bill the same three cargos twice.
  app.fail('AddBatchReceipt', 'unanswered')
  await app.tap('确定')
  expect(app.sent('AddBatchReceipt')).toHaveLength(1)
  expect(app.sent('AddBatchReceipt')[0]!.body).toHaveLength(3)
  const [first, second, third] = app.backend.rows(receivables).map(({ amount }) => amount) as [number, number, number]
  await app.back()
  // Subtracting the negative sum adds the three amounts without the rounding errors of plain
  // addition.
  const all = stillDue(first, -second - third)
  await expectChange(all, 0, all, 0)

  const collect = async (amount: string) => {
    await app.tap('待收')
    await app.tap('.record-card')
    await app.choose('支付类型')
    await type(app, '收款金额', amount)
  }
  await collect('0.1')
  expect(app.text()).toContain('部分收款')
  await app.back()
  // The rest after 0.1, so that both parts together make exactly the first bill.
  await collect(String(stillDue(first, 0.1)))
  await app.back()
  await expectChange(all, first, stillDue(all, first), 0)

  // The first bill is settled by now, so the first card in the list is the second one.
  for (const [turn, lost] of [
    ['设为坏账', second],
    ['设为正常', 0],
  ] as const) {
    await app.tap('待收')
    await app.tap('.record-card')
    await app.tap(turn)
    await app.tap('确定')
    await app.back()
    // Giving a bill up adds it to the bad debts but does not lower what is still to be collected,
    // so the third figure is the same in both rounds.
    await expectChange(all, first, stillDue(all, first), lost)
  }
})
