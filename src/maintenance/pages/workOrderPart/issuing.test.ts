/*
 * Checks how parts are shared out from batches, what is refused and what is sent. `issue` builds
 * an order with matching stock rows and passes them through `wantedOf` and `proposed`; its `count`
 * turns a plain list into numbers typed per row, for `problemOf` and `goodsOf`.
 */
import { expect, test } from 'vitest'
import type { PartsIssueOrder, StockBatchRow } from '../../api/stock'
import { goodsOf, keyOf, problemOf, proposed, wantedOf } from './issuing'

/** Lines that ask for so many, and what lies in which batch for which of them. */
function issue(asked: number[], stock: [line: number, entryNo: string, count: number][], workType = 1) {
  const line = { manHourName: '', receiveNumber: 0, partsStatus: 0, partName: '雨刮片', projectName: '雨刮片' }
  const order = { workType, itemslist: asked.map((number, at) => ({ ...line, id: at + 1, number })) } as PartsIssueOrder
  const rows = stock.map(([id, entryNo, stockCountSy]) => {
    const count = asked[id - 1]!
    const batch = {
      partId: 1,
      aepotinfoId: entryNo === 'C' ? 2 : 1,
      aepotholdingsId: 1,
      partName: '雨刮片',
      dprice: 10,
    }
    // Outside repairs `number` is a wrong 99 on purpose. With 2 asked for and 9 in stock, reading
    // it would propose 9 instead of 2.
    return { ...batch, id, entryNo, stockCountSy, number: workType === 1 ? count : 99, count, receiveNumber: 0 }
  }) as StockBatchRow[]
  const wanted = wantedOf(order, ['1', '2', '3'], rows)
  // Goes by the position of the rows; those without a number get null.
  const count = (...numbers: (number | null)[]) =>
    Object.fromEntries(rows.map((row, at) => [keyOf(row), numbers[at] ?? null]))
  return { wanted, rows, numbers: Object.values(proposed(wanted, rows)), count }
}

// What one line takes is gone for the next: of 1.4 litres the first takes 1.1, and the second gets
// 0.3 although it wants 1.
test.each<[string, Parameters<typeof issue>, (number | null)[]]>([
  [
    'batch after batch, until there are enough',
    [
      [5],
      [
        [1, 'A', 3],
        [1, 'B', 4],
        [1, 'C', 6],
      ],
    ],
    [3, 2, null],
  ],
  ['no more than there is', [[5], [[1, 'A', 2]]], [2]],
  [
    'the last box once, though two lines need it',
    [
      [1, 1],
      [
        [1, 'A', 1],
        [2, 'A', 1],
        [2, 'B', 1],
      ],
    ],
    [1, null, 1],
  ],
  [
    'litres to the last drop',
    [
      [1.1, 1],
      [
        [1, 'A', 1.4],
        [2, 'A', 1.4],
      ],
    ],
    [1.1, 0.3],
  ],
  ['by its own count in other orders', [[2], [[1, 'A', 9]], 5], [2]],
])('proposes %s', (_, [asked, stock, workType], numbers) => {
  expect(issue(asked, stock, workType).numbers).toEqual(numbers)
})

test('a batch is found for its line, whether the backend writes ids as numbers or as texts', () => {
  const { rows } = issue([5], [[1, 'A', 3]])
  const order = { workType: 1, itemslist: [{ id: 1, number: 5 }] } as PartsIssueOrder
  // The rows now carry "1" while the order has 1, so a strict comparison would find no batch.
  const told = rows.map(row => ({ ...row, id: '1' as never }))
  const wanted = wantedOf(order, ['1'], told)
  expect(Object.values(proposed(wanted, told))).toEqual([3])
})

test('says what can’t be handed out like this', () => {
  const { wanted, count } = issue(
    [5, 2],
    [
      [1, 'A', 4],
      [1, 'B', 4],
      [2, 'A', 4],
    ],
  )
  // With 3 and 3 the second batch exceeds the 2 still open, but the message names the full 5. With
  // 3, 2 and 2 the second line wants 2 from batch A, where 4 − 3 = 1 is left.
  expect([
    problemOf([], {}),
    problemOf(wanted, count()),
    problemOf(wanted, count(3, 3)),
    problemOf(wanted, count(3, 2, 2)),
    problemOf(wanted, count(3, 2, 1)),
  ]).toEqual([
    '没有可领料的配件',
    '领料数量需要大于0',
    '【雨刮片】配件领取数量不能超过待领取数量：5',
    '【雨刮片】库存不足，仅剩1',
    '',
  ])
})

test('only what is taken is sent, with each warehouse once', () => {
  const { wanted, count } = issue(
    [5, 2],
    [
      [1, 'A', 4],
      [1, 'C', 4],
      [2, 'A', 4],
    ],
    5,
  )
  const goods = goodsOf(5, wanted, count(1, null, 2))
  // Batch A serves both lines but its warehouse is named once, and C's is absent as nothing is
  // taken there. The cost is 10 for each of two entries, not for three pieces.
  expect(goods).toMatchObject({ allExportNumber: 3, exportstockId: [1], exportAllCb: 20 })
  expect(goods.items.map(({ id, exportNumber, betchNo }) => [id, exportNumber, betchNo])).toEqual([
    [1, 1, 'A'],
    [2, 2, 'A'],
  ])
  // Repairs are sent without a cost.
  expect(goodsOf(1, wanted, count(1))).not.toHaveProperty('exportAllCb')
})
