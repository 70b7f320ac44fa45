/*
 * Checks how the list of groups is narrowed down, by looking at the last search request after each
 * step. City and word are kept apart, so changing one must carry the other along.
 */
import { expect, test } from 'vitest'
import { cities } from '#backend/catalogue/cities'
import { openPage } from '#tests/openPage'

const PAGE = 'circle/pages/index_ht/index_ht'

test('a city and a word narrow the groups down together', async () => {
  const app = await openPage(PAGE)
  const asked = () => app.sent('GetCommunityBySearch').at(-1)!.query
  await app.tap('广州')
  expect(asked()).toMatchObject({ areaName: '广州', keyword: '' })
  await app.type('感兴趣的群', '冷链')
  await app.wait(1000)
  // Typing alone doesn't search, even after a second; it takes the enter key.
  expect(asked()).toMatchObject({ keyword: '' })
  await app.enter('感兴趣的群')
  expect(asked()).toMatchObject({ areaName: '广州', keyword: '冷链' })
  await app.tap('其他城市')
  await app.tap('东莞市')
  expect(asked()).toMatchObject({ areaName: '东莞市', keyword: '冷链' })
  expect(app.find('.choice-grid [aria-pressed=true]')?.textContent).toContain('东莞')
  await app.tap('全国')
  await app.tap('广州冷链配送互助群')
  expect(app.text()).toContain('广州市')
  expect(app.text()).toContain('群规')
  expect(app.text()).not.toContain('page_break')
})

test('few cities all have a place of their own', async () => {
  const app = await openPage(PAGE, { prepare: world => world.rows(cities).splice(5) })
  // Five cities are left, and the sixth button is not 其他城市, which would have nothing more to
  // offer.
  expect(app.all('.choice-grid button')).toHaveLength(6)
  expect(app.text()).not.toContain('其他城市')
})
