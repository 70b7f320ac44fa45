/*
 * Checks how a stored `carType` becomes a name and tags, and that unreadable text yields empty
 * parts instead of an error.
 */
import { expect, test } from 'vitest'
import { carModelOptions, carTypeName, truckTags } from './carModels'

const truck = (activeTag: unknown, activeType: unknown) => JSON.stringify({ value: '4.2米', activeTag, activeType })

test.each([
  [truck([], []), '4.2米', ['整车', '4.2米']],
  [truck(['带尾板'], []), '4.2米/带尾板', ['整车', '4.2米', '带尾板']],
  [truck([], ['厢式', '冷藏']), '4.2米/厢式,冷藏', ['整车', '4.2米', '厢式,冷藏']],
  [truck(null, 'x'), '4.2米', ['整车', '4.2米']],
  ['', '', ['整车']],
  ['null', '', ['整车']],
  ['4.2米', '', ['整车']],
])('a truck kept as %s', (carType, name, tags) => {
  expect([carTypeName(carType), truckTags({ useCarType: '1', carType })]).toEqual([name, tags])
})

test('entries that can’t be read are no choice', () => {
  // 微面 alone isn't JSON, and `[]` parses but has no `value`, so both are dropped.
  expect(carModelOptions(['{"value":"微面"}', '微面', '[]'])).toEqual([{ value: '微面' }])
})
