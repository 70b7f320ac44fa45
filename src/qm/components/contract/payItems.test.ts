/*
 * Pins down how many instalments a pay item makes, how its split is checked and sent, and how a
 * plan is summed. The backend's own `planOf` runs beside `computeStage` on the same terms, so a
 * count that drifts on either side fails here. Most cases vary one item, monthly rent of 12
 * instalments, which the shared split of 1 + 11 fills exactly.
 */
import { expect, test } from 'vitest'
import { planOf } from '#backend/fleet/contracts/terms'
import type { PayItem } from '../../api/contracts'
import { computeStage, formatSplitListText, itemsProblem, payItemsToSend, planSums, splitProblem } from './payItems'

const item = (more: Partial<PayItem> = {}): PayItem => ({
  id: 1,
  type: 1,
  typeName: '租金',
  payMethod: 2,
  amount: 3e3,
  stage: 12,
  firstPayTime: '2019-08-25',
  splitList: [],
  ...more,
})

// The ten counts stand in the order of methods 1 to 10. 25 August to 25 September is one month for
// method 2 and a day more makes two, while method 3 gives 2 for both. 31 January to 28 February
// makes 4 weeks but 29 days, since method 10 counts both ends.
test.each([
  ['2019-08-25', '2020-08-24', ['1', '12', '13', '4', '1', '53', '12', '13', '53', '366']],
  ['2019-08-25 14:30:00', '2019-08-25', Array<string>(10).fill('1')],
  ['2019-08-25', '2019-09-25', ['1', '1', '2', '1', '1', '5', '1', '2', '5', '32']],
  ['2019-08-25', '2019-09-26', ['1', '2', '2', '1', '1', '5', '2', '2', '5', '33']],
  ['2023-01-31', '2023-02-28', ['1', '1', '2', '1', '1', '4', '1', '2', '4', '29']],
])('from %s to %s each pay method makes as many instalments as the backend will ask for', (start, end, expected) => {
  const methods = expected.map((_, index) => index + 1)
  expect(methods.map(payMethod => computeStage(String(payMethod), start, end))).toEqual(expected)
  const terms = { startTime: start, endTime: end, paymentTime: 1 }
  expect(methods.map(payMethod => String(planOf({ ...terms, item: [item({ payMethod })] }).length))).toEqual(expected)
})

test('an unknown method, a missing date or an end before the start makes none', () => {
  // Method 11 gets a valid term, so the empty text comes from `counts` having no entry for it.
  expect([computeStage(11, '2024-01-01', '2024-02-01'), computeStage(2, '', '2024-02-01')]).toEqual(['', ''])
  expect(computeStage(2, '2024-03-01', '2024-02-01')).toBe('')
})

const split = [
  { amount: 3000, stage: 1 },
  { amount: 2500.5, stage: 11 },
]

test('a split counts its instalments through its rows', () => {
  expect(formatSplitListText(split, ';')).toEqual(['1期：3000元/期;', '2~12期：2500.5元/期;'])
})

// 1.5 + 10.5 and -1 + 13 also make 12, so it is the whole-number check that refuses them, not the
// sum.
test.each([
  [
    [
      ['3000', '2'],
      ['2500', '10'],
    ],
    '',
  ],
  [
    [
      ['3000', '2'],
      ['2500', '9'],
    ],
    '分期数之和必须等于总分期数',
  ],
  [
    [
      ['3000', '1.5'],
      ['2500', '10.5'],
    ],
    '分期数之和必须等于总分期数',
  ],
  [
    [
      ['3000', '-1'],
      ['2500', '13'],
    ],
    '分期数之和必须等于总分期数',
  ],
  [
    [
      ['3000', '12'],
      ['2500', ''],
    ],
    '分期数之和必须等于总分期数',
  ],
  [
    [
      ['', '2'],
      ['2500', '10'],
    ],
    '请输入正确的金额',
  ],
  [
    [
      ['-5', '2'],
      ['2500', '10'],
    ],
    '请输入正确的金额',
  ],
])('a split of 12 instalments into %j', (rows, problem) => {
  expect(
    splitProblem(
      rows.map(([amount, stage]) => ({ amount, stage })),
      '12',
    ),
  ).toBe(problem)
})

test('items are looked at again when they are sent: dates and types may have changed', () => {
  expect(itemsProblem([item({ splitList: split }), item({ type: 2 })], '1')).toBe('')
  expect(itemsProblem([item({ splitList: split, stage: 6 })], '1')).toBe('分期数之和必须等于总分期数')
  expect(itemsProblem([item()], '4')).toBe('合同类型为一次性购车时，收款项只能添加全款')
  expect(itemsProblem([])).toBe('最少添加一条收款项')
})

test('the split goes along as the contract’s own, but not when its item is paid in another way by now', () => {
  const rent = item({ splitList: split })
  const deposit = item({ type: 2, payMethod: 1 })
  expect(payItemsToSend([deposit, rent]).stages).toEqual(split)
  // Method 4 isn't monthly, so `splitOf` empties the item's own rows too, and `stages` finds none
  // to take.
  const { payItem, stages } = payItemsToSend([{ ...rent, payMethod: 4 }])
  expect([payItem[0]!.splitList, stages]).toEqual([[], []])
})

test('a plan is summed by what is paid for, in exact amounts', () => {
  const rows = planOf({
    startTime: '2024-01-01',
    endTime: '2024-03-31',
    paymentTime: 1,
    item: [item({ amount: 0.1 }), item({ type: 2, payMethod: 1, amount: 2000, firstPayTime: '2024-01-01' })],
  })
  // Three instalments of 0.1 added as plain numbers would give 0.30000000000000004.
  expect(planSums(rows, { 1: '租金', 2: '押金' })).toBe('租金共0.3元;押金共2000元')
})
