/*
 * Mounts a `RecordList` over `useRecords` and checks what stands in place of the rows when there
 * are none. `open` filters its entries in memory, so a search word or a chosen kind reaches `load`
 * through the list's own filter. The page and the spy behind the add button come back together.
 */
import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { openWith } from '#tests/openWith'
import RecordList from './RecordList.vue'
import { useRecords } from './useRecords'

interface Entry {
  id: number
  name: string
  kind: string
}
interface Asked {
  name: string
  kind?: string
}

/** A list that can be searched and narrowed, and may be added to. */
function open(entries: Entry[], right: boolean, query = '') {
  const add = vi.fn()
  const app = openWith(
    () => {
      const records = useRecords({
        filter: { name: '' },
        filters: { kind: { label: '类型', type: 'tags', options: ['收入', '支出'] } },
        // Empty texts narrow nothing: `includes('')` holds for any name, and an empty kind is
        // falsy.
        load: async ({ name, kind }: Asked) =>
          entries.filter(entry => entry.name.includes(name) && (!kind || entry.kind === kind)),
        add: { right, tap: add },
      })
      const draw = { default: ({ row }: { row: Entry }) => row.name }
      return () => h(RecordList<Entry, Asked>, { of: records as never, search: 'name', placeholder: '名称' }, draw)
    },
    {},
    query,
  )
  return app.then(page => ({ page, add }))
}

test.each([
  [true, '新增'],
  [false, undefined],
])('an empty ledger says so, and offers to add to those who may: %s', async (right, button) => {
  const { page, add } = await open([], right)
  expect(page.text()).toContain('暂无记录')
  expect(page.find('.empty-note button')?.textContent?.trim()).toBe(button)
  if (!button) return
  await page.tap('.empty-note button')
  expect(add).toHaveBeenCalledOnce()
})

test('a search without a hit, and a filter left on from yesterday, are taken back where nothing is found', async () => {
  // The address's query is laid over the filter, so the first load already asks for 收入 and misses
  // the one entry, a 支出.
  const { page } = await open([{ id: 1, name: '电费', kind: '支出' }], true, '?kind=收入')
  expect(page.text()).toContain('没有符合条件的内容')
  await page.tap('清除条件')
  // The cleared kind is expected to stay in the query as an empty text, not to vanish.
  expect([page.text(), page.query().kind]).toEqual([expect.stringContaining('电费'), ''])
  await page.type('名称', '水费')
  await page.enter('名称')
  expect(page.text()).toContain('没有符合条件的内容')
  await page.tap('清除条件')
  expect(page.text()).toContain('电费')
})
