/*
 * Checks planOf on contracts with a single pay item of 3100: how many instalments each pay method
 * yields, when they fall due and what they cost.
 */
import { expect, test } from 'vitest'
import { planOf } from './terms'

/**
 * The due day defaults to the day of the start, so 2019-08-25 gives 25; more replaces fields of
 * the item.
 */
const plan = (
  payMethod: number,
  startTime: string,
  endTime: string,
  more: object = {},
  paymentTime = Number(startTime.slice(8)),
) =>
  planOf({
    ...{ startTime, endTime, paymentTime },
    item: [
      { id: 1, type: 1, typeName: '租金', payMethod, amount: 3100, firstPayTime: startTime, splitList: [], ...more },
    ],
  })

// Each count belongs to the pay method one above its index. The second and third rows from the top
// differ from the fourth by a day or so: method 2 begins a second period on 25 September only if
// the contract runs past that day.
test.each([
  ['2019-08-25', '2020-08-24', [1, 12, 13, 4, 1, 53, 12, 13, 53, 366]],
  ['2019-08-25', '2019-08-25', [1, 1, 1, 1, 1, 1, 1, 1, 1, 1]],
  ['2019-08-25', '2019-09-25', [1, 1, 2, 1, 1, 5, 1, 2, 5, 32]],
  ['2019-08-25', '2019-09-26', [1, 2, 2, 1, 1, 5, 2, 2, 5, 33]],
  ['2019-08-25', '2019-09-08', [1, 1, 2, 1, 1, 2, 1, 2, 2, 15]],
])('from %s to %s each pay method has its instalments', (start, end, counts) => {
  expect(counts.map((_, index) => plan(index + 1, start, end).length)).toEqual(counts)
})

test('due day 31 falls on the last day of a short month', () => {
  const days = plan(2, '2027-12-31', '2028-06-30').map(({ ysPayTime }) => ysPayTime)
  expect(days).toEqual(['2027-12-31', '2028-01-31', '2028-02-29', '2028-03-31', '2028-04-30', '2028-05-31'])
})

test('an instalment falls due on the due day of its own period, never before it', () => {
  // With due day 5, method 3 has a first part from 25 to 31 August without a 5th, so it is paid on
  // the 25th. Method 7 looks from the period's end, 24 September, to 5 October.
  const due = (payMethod: number) =>
    plan(payMethod, '2024-08-25', '2024-10-24', {}, 5).map(({ ysPayTime }) => ysPayTime)
  expect(due(2)).toEqual(['2024-09-05', '2024-10-05'])
  expect(due(3)).toEqual(['2024-08-25', '2024-09-05', '2024-10-05'])
  expect(due(7)).toEqual(['2024-10-05', '2024-11-05'])
})

test('parts of a month cost their days; a split decides what each instalment costs', () => {
  const amounts = (...asked: Parameters<typeof plan>) => plan(...asked).map(({ amount }) => amount)
  // Seven of August's 31 days cost 3100 × 7 / 31 = 700, and ten of October's cost 1000.
  expect(amounts(8, '2024-08-25', '2024-10-10')).toEqual([700, 3100, 1000])
  const splitList = [
    { amount: 3000.5, stage: 1 },
    { amount: 2500, stage: 2 },
  ]
  expect(amounts(2, '2024-01-01', '2024-03-31', { splitList })).toEqual([3000.5, 2500, 2500])
})
