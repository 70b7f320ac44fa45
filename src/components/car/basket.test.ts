/*
 * Checks the comparison basket through its stored form: no model twice, a limit applied only by
 * `trimBasket`, and no entry left once it is empty.
 */
import { beforeEach, expect, test } from 'vitest'
import { getStorage, removeStorage, setStorage } from '@/runtime'
import { addToBasket, readBasket, removeFromBasket, trimBasket } from './basket'

const ids = () => readBasket().map(model => model.carID)
const add = (...models: (number | string)[]) => models.forEach(carID => addToBasket({ carID }))

// The basket lives in storage, which the tests share; without this, models from one test would
// turn up in the next.
beforeEach(() => removeStorage('duibiData'))

test('a model stands in the basket once, whether its id is a number or a text', () => {
  add(7, 8, '7')
  expect(ids()).toEqual([7, 8])
})

test('a fifth model stays until the basket is shown, which drops the oldest', () => {
  add(1, 2, 3, 4, 5)
  expect(ids()).toEqual([1, 2, 3, 4, 5])
  expect(trimBasket().map(model => model.carID)).toEqual([2, 3, 4, 5])
  expect(ids()).toEqual([2, 3, 4, 5])
})

test('an emptied basket leaves nothing behind', () => {
  add(1, 2)
  removeFromBasket({ carID: 1 })
  expect(ids()).toEqual([2])
  removeFromBasket({ carID: 2 })
  expect(getStorage('duibiData')).toBeUndefined()
  // An empty list in storage counts as an emptied basket too, and trimming removes the entry.
  setStorage('duibiData', [])
  expect(trimBasket()).toEqual([])
  expect(getStorage('duibiData')).toBeUndefined()
})
