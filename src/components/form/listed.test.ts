import { expect, test } from 'vitest'
import { findListed } from './listed'

test.each([
  ['all that the row tells agrees', { id: 3, name: '西乡', rent: '500.00' }, true],
  ['one thing differs', { id: 3, name: '西乡', rent: 400 }, false],
  ['the row tells nothing of it', { id: 3, title: '西乡' }, false],
  ['it was found by its id', { id: 3 }, true],
])('a listed record is the one that was sent: %s', (_, row, isFound) =>
  expect(!!findListed([row], { id: 0, name: '西乡', rent: 500 })).toBe(isFound),
)
