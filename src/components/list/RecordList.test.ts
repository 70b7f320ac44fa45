import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { openWith } from '#tests/openWith'
import RecordList from './RecordList.vue'
import { useRecords } from './useRecords'

interface Brand {
  id: number
  name: string
}

test('a word is searched once, without the blanks around it: after a pause, or at once', async () => {
  const asked: unknown[] = []
  const app = await openWith(() => {
    const records = useRecords<Brand, { name: string }>({
      filter: { name: '' },
      load: async ({ name }) => {
        asked.push(name)
        return [{ id: 1, name: '比亚迪' }].filter(row => row.name.includes(name))
      },
    })
    return () =>
      h(
        RecordList<Brand, { name: string }>,
        { of: records, search: 'name', placeholder: '品牌', live: true },
        { default: ({ row }: { row: Brand }) => row.name },
      )
  })
  await app.type('品牌', '比')
  await app.type('品牌', '比亚 ')
  await app.wait(600)
  expect([asked, app.text()]).toEqual([['', '比亚'], expect.stringContaining('比亚迪')])
  await app.type('品牌', '解放')
  await app.enter('品牌')
  await app.wait(600)
  expect([asked.slice(2), app.text()]).toEqual([['解放'], expect.stringContaining('没有符合条件')])
})

test('a row that can’t be drawn keeps its place, and the others stay', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const broken = { id: 2, name: null } as unknown as Brand
  let records!: ReturnType<typeof useRecords<Brand, object>>
  const app = await openWith(() => {
    records = useRecords<Brand, object>({ filter: {}, load: async () => [{ id: 1, name: '比亚迪' }, broken] })
    const card = ({ row }: { row: Brand }) => row.name.toUpperCase()
    return () => h(RecordList<Brand, object>, { of: records }, { default: card })
  })
  expect(app.text()).toMatch(/比亚迪[^]*这一条暂时无法显示/)
  expect(told).toHaveBeenCalled()
  records.replace({ id: 2, name: '解放' })
  await app.wait(0)
  expect(app.text()).toMatch(/比亚迪[^]*解放/)
  told.mockRestore()
})
