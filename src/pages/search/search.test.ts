/*
 * Searches through the page's own field and button, and checks the results, the order of late
 * replies, the stored history and a retry after a failure.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'

const page = 'pages/search/search'
const search = async (app: TestApp, word: string) => {
  await app.type('搜索车系', word)
  await app.tap('.search-bar__go')
}

test('a blank word searches nothing', async () => {
  const app = await openPage(page)
  await search(app, '   ')
  expect(app.sent('searchList')).toHaveLength(0)
  expect(localStorage.getItem('homeSearch-historyList')).toBeNull()
})

test('the open tab looks for each new word; what comes late for an old one is dropped', async () => {
  const app = await openPage(page)
  await search(app, '青骓')
  await app.tap('车系')
  const release = app.hold('GetSeriessearchList')
  await search(app, '凌驮')
  await release()
  // 青骓 is now the older word: its reply is let through only after 凌驮 has been searched again.
  const late = app.hold('GetSeriessearchList')
  await search(app, '青骓')
  await search(app, '凌驮')
  await late()
  const names = app.all('.car-series-item h3').map(each => each.textContent)
  // An empty list would pass the next check too, so there must be names first.
  expect(names.length).toBeGreaterThan(0)
  expect(names.filter(name => !name?.startsWith('凌驮'))).toEqual([])
})

test('the history keeps every search, shows each word once, and can be cleared', async () => {
  const app = await openPage(page, { storage: { 'homeSearch-historyList': ['冷藏', '微面', '冷藏'] } })
  expect(app.all('.search-history__word').map(each => each.textContent?.trim())).toEqual(['冷藏', '微面'])
  await app.tap('微面')
  // The tapped word goes in front and nothing is removed: three stored entries become four, though
  // the page lists 微面 once.
  expect(JSON.parse(localStorage.getItem('homeSearch-historyList')!)).toEqual(['微面', '冷藏', '微面', '冷藏'])
  await app.type('搜索车系', '')
  await app.tap('清空历史')
  expect(app.all('.search-history__word')).toEqual([])
  expect(localStorage.getItem('homeSearch-historyList')).toBe('[]')
})

test('one kind that fails leaves the others, and can be asked for again', async () => {
  const app = await openPage(page)
  // Only the news call fails, so the heading of the series must still appear.
  app.fail('GetNewssearchList')
  await search(app, '青骓')
  expect(app.text()).toContain('相关热门车系')
  await app.tap('重新加载')
  expect(app.text()).toContain('相关新闻')
})
