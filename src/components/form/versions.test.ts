import { expect, test } from 'vitest'
import { laidOver, recordOf, textsOf } from './versions'

const line = (id: number | undefined, number: number, rest = {}) => ({ id, number, status: 0, children: [], ...rest })

/** The record as the user has it and with a colleague's version of what both have changed. */
function lay(was: object, mine: object, now: object, options = {}) {
  const base = textsOf(was)
  const laid = laidOver(textsOf(mine), { base, found: base }, textsOf(now), options)
  return { mine: recordOf(laid.mine), theirs: recordOf(laid.theirs) }
}

test('two work on one order: each one’s lines, quantities and states stay', () => {
  const before = [line(1, 1, { children: [line(7, 1)] }), line(2, 1), line(3, 1), line(4, 1)]
  // 2 taken out, 1 changed with the part below it, a new one
  const mine = [line(1, 5, { children: [line(7, 2), line(undefined, 9)] }), line(3, 1), line(4, 8), line(undefined, 6)]
  // a colleague began 1 and gave out its part, took out 3 and 4, and added 5
  const now = [line(1, 1, { status: 2, children: [line(7, 1, { status: 1 })] }), line(2, 1), line(5, 3)]
  const begun = line(1, 5, { status: 2, children: [line(7, 2, { status: 1 }), line(undefined, 9)] })
  expect(lay({ lines: before }, { lines: mine }, { lines: now })).toEqual({
    mine: { lines: [begun, line(4, 8), line(undefined, 6), line(5, 3)] },
    theirs: { lines: [begun, line(undefined, 6), line(5, 3)] },
  })
})

test.each([
  ['only one side has changed it', { a: 1, b: 1 }, { a: 2, b: 1 }, { a: 1, b: 2 }, { a: 2, b: 2 }, {}],
  ['both have', { a: 1 }, { a: 2 }, { a: 3 }, { a: 2 }, { a: 3 }],
  ['both mean the same', { a: '' }, { a: '12.5' }, { a: 12.5 }, { a: 12.5 }, {}],
  [
    'each has added a photo, and one was taken out',
    { a: '/p/1.jpg,/p/2.jpg' },
    { a: '/p/1.jpg,/p/2.jpg,/p/3.jpg' },
    { a: '/p/2.jpg,/p/4.jpg' },
    { a: '/p/2.jpg,/p/3.jpg,/p/4.jpg' },
    {},
  ],
  ['each has added the first photo', { a: '' }, { a: '/p/1.jpg' }, { a: '/p/2.jpg' }, { a: '/p/1.jpg,/p/2.jpg' }, {}],
])('%s', (_, was, mine, now, laid, theirs) => {
  expect(lay(was, mine, now)).toEqual({ mine: laid, theirs })
})

test('where there is room for one photo, one counts', () => {
  const laid = lay({ a: '' }, { a: '/p/1.jpg' }, { a: '/p/2.jpg' }, { single: ['a'] })
  expect(laid).toEqual({ mine: { a: '/p/1.jpg' }, theirs: { a: '/p/2.jpg' } })
})

test('a new row that was sent is the stored one that says or names the same; else each has added one', () => {
  const mine = [{ name: '保养', price: 300 }]
  const now = [{ id: 5, name: '保养', price: 350 }]
  expect(lay({ rows: [] }, { rows: mine }, { rows: now }, { wasSent: true }).mine).toEqual({ rows: now })
  expect(lay({ rows: [] }, { rows: mine }, { rows: now }).mine).toEqual({ rows: [...mine, ...now] })
})
