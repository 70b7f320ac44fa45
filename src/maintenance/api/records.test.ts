/*
 * Pins down how the record helpers treat empty, missing and odd values on the way to and from the
 * backend, and how the tree builder stops on bad parents.
 */
import { expect, test } from 'vitest'
import { settings } from '@/settings'
import {
  ObjectKeyToNumber,
  ObjectKeyToNumberOrNull,
  ObjectKeyToStringOrNull,
  oneToTree,
  WxuploadDataReduction,
} from './records'

test('fields go out as numbers or texts, and empty ones as the backend wants them', () => {
  const form = { a: '12.5', b: '', c: 'abc', n: null, seven: '7', none: [], five: 5, zero: 0 }
  // `Number('abc')` and a missing field both give NaN, which `|| 0` turns into 0.
  expect(ObjectKeyToNumber({ ...form, d: undefined }, ['a', 'b', 'c', 'd'])).toEqual({ a: 12.5, b: 0, c: 0, d: 0 })
  const numbers = ObjectKeyToNumberOrNull({ ...form, d: undefined }, ['b', 'n', 'seven', 'd'])
  // The missing `d` is NaN, which JSON writes as null; `n` is 0 because `Number(null)` is 0.
  expect(JSON.parse(JSON.stringify(numbers))).toEqual({ b: null, n: 0, seven: 7, d: null })
  expect(ObjectKeyToStringOrNull(form, ['zero', 'b', 'none', 'five', 'a'])).toEqual({
    zero: null,
    b: null,
    none: null,
    five: '5',
    a: '12.5',
  })
})

test('a stored photo field is a list of pictures, empty pieces included', () => {
  expect(WxuploadDataReduction('')).toEqual([])
  expect(WxuploadDataReduction('a.png,').map(({ url }) => url.slice(settings.wxApiUrl.length))).toEqual(['/a.png', '/'])
  expect(WxuploadDataReduction('a.png,b.png', ';')).toHaveLength(1)
})

test('a tree ends where a row hangs under itself or has no id', () => {
  const rows = [
    { id: 1, pid: 0 },
    { id: 2, pid: 1 },
    { id: 0, pid: 2 },
    { id: 3, pid: '0' },
  ]
  // Parents are compared with `===`, so row 3 with its text '0' is left out.
  const tree = oneToTree(rows)
  expect(tree).toMatchObject([
    { id: 1, $leve: 1, children: [{ id: 2, $leve: 2, children: [{ id: 0, children: [] }] }] },
  ])
  expect(tree[0]).toBe(rows[0])
  const loop = [
    { id: 5, pid: 6 },
    { id: 6, pid: 5 },
  ]
  // Starting under 5 gives 6, then 5; 6 is already above, so the loop ends there.
  expect(oneToTree(loop, 'id', 'pid', 5)).toMatchObject([{ id: 6, children: [{ id: 5, children: [] }] }])
})
