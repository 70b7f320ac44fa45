import { expect, test } from 'vitest'
import { mergeRows } from './versions'

const line = (id: number | undefined, number: number, rest = {}) => ({ id, number, status: 0, children: [], ...rest })

test('two work on one order: each one’s lines, quantities and states stay', () => {
  const before = [line(1, 1, { children: [line(7, 1)] }), line(2, 1), line(3, 1), line(4, 1)]
  // 2 taken out, 1 changed with the part below it, a new one
  const mine = [line(1, 5, { children: [line(7, 2), line(undefined, 9)] }), line(3, 1), line(4, 8), line(undefined, 6)]
  // a colleague began 1 and gave out its part, took out 3 and 4, and added 5
  const now = [line(1, 1, { status: 2, children: [line(7, 1, { status: 1 })] }), line(2, 1), line(5, 3)]
  expect(mergeRows(before, before, mine, now)).toEqual([
    line(1, 5, { status: 2, children: [line(7, 2, { status: 1 }), line(undefined, 9)] }),
    line(4, 8),
    line(undefined, 6),
    line(5, 3),
  ])
})
