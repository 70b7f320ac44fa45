import { expect, test } from 'vitest'
import { terms } from './terms'

const DIGITS = '一二三四五六七八九'

test('the clauses follow one another, and name only clauses that are there', () => {
  const numbers = terms.flatMap(line => /^[\d.]+/.exec(line)?.[0] ?? [])
  const sections = terms.filter(line => /^.、【/.test(line))
  expect(sections.map(line => line[0]).join('')).toBe(DIGITS)

  let last: number[] = []
  for (const number of numbers) {
    const now = number.split('.').map(Number)
    const next = [
      [last[0]!, last[1]! + 1],
      [(last[0] ?? 0) + 1, 1],
      [last[0]!, last[1]!, (last[2] ?? 0) + 1],
    ]
    expect(next, `${number} after ${last.join('.')}`).toContainEqual(now)
    last = now
  }
  const named = terms.flatMap(line => [...line.matchAll(/第([\d.]+)条/g)].map(([, number]) => number))
  expect(numbers).toEqual(expect.arrayContaining(named))
})
