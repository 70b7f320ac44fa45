import { expect, test } from 'vitest'
import { allRows } from './allRows'

const ids = Array.from({ length: 250 }, (_, id) => ({ id }))
test.each([
  ['sends a hundred at most', 100, 250, ids],
  ['counts more than it has', 100, 999, ids],
  ['sends the same page for ever', 0, 250, ids.slice(0, 100)],
])('all rows of a backend that %s', async (_, step, totalcount, all) => {
  const load = async ({ pageIndex }: { pageIndex: number }) => {
    const start = (pageIndex - 1) * step
    return { data: ids.slice(start, start + 100), totalcount }
  }
  expect(await allRows(load)).toEqual(all)
})
