/*
 * Feeds `allRows` pages of a hundred rows at most, cut from 250 known ones, under differing
 * counts.
 */
import { expect, test } from 'vitest'
import { allRows } from './allRows'

const ids = Array.from({ length: 250 }, (_, id) => ({ id }))
test.each([
  ['sends a hundred at most', 100, { totalcount: 250 }, ids],
  ['calls its count by the other name', 100, { count: 250 }, ids],
  ['counts nothing', 100, {}, ids],
  ['counts more than it has', 100, { count: 999 }, ids],
  ['sends the same page for ever', 0, { count: 250 }, ids.slice(0, 100)],
])('all rows of a backend that %s', async (_, step, counted, all) => {
  const load = async ({ pageIndex }: { pageIndex: number }) => {
    // Step 100 starts page 3 at 200, which gives the last 50; step 0 repeats page 1, so the second
    // reply adds nothing and ends the loop.
    const start = (pageIndex - 1) * step
    return { data: ids.slice(start, start + 100), ...counted }
  }
  expect(await allRows(load)).toEqual(all)
})
