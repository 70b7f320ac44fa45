/*
 * Checks `flatten` by scaling its result to the 2^15 tiles per side of zoom 15.
 */
import { expect, test } from 'vitest'
import { flatten } from './positions'

test('positions are flattened as map tiles are numbered', () => {
  const [x, y] = flatten({ longitude: 114.0579, latitude: 22.5431 })
  expect([x, y].map(share => Math.floor(share * 2 ** 15))).toEqual([26765, 14276])
})
