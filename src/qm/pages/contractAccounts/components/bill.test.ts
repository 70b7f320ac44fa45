import { expect, test } from 'vitest'
import { getAmountCount } from './bill'

const back = (amount: unknown) => ({ incomeType: 1, amount: amount as number })
const due = (amount: unknown) => ({ incomeType: 2, amount: amount as number })

test.each([
  ['what is left of the deposit goes back', 2000, [due(300), due(500), back(100)], [1, 1300]],
  ['what goes beyond it is collected', 500, [due(800)], [2, 300]],
  ['nothing is a collection of nothing', 800, [due(800)], [2, 0]],
  ['without anything too', 0, [], [2, 0]],
  ['to the cent', 500, [due(800.1), due(120.35)], [2, 420.45]],
  ['what is no amount doesn’t count', 0, [due(12.3456), due(-5), due(''), due(null), due('10')], [2, 10]],
])('%s', (_, deposit, items, [direction, amount]) => {
  expect(getAmountCount(deposit, items)).toEqual({ direction, amount })
})
