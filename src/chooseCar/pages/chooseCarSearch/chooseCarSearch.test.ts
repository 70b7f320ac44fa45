/*
 * Checks the search page: when typing turns into a request, what is remembered in local storage
 * and what an emptied field brings back. Past searches are kept as an array under `KEY`, the
 * latest first. Tests either seed it through `storage` or leave it unset, and read it back with
 * `kept`.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'

const page = 'chooseCar/pages/chooseCarSearch/chooseCarSearch'
const KEY = 'chooseCarSearch-historyList'
const names = (app: TestApp) => app.all('.car-series-item h3').map(each => each.textContent)
const kept = () => JSON.parse(localStorage.getItem(KEY)!)

test('results follow the typing, half a second after its last letter', async () => {
  const app = await openPage(page, { storage: { [KEY]: ['轻卡', '青骓'] } })
  for (const text of ['青', '青骓', '青骓E5']) await app.type('车系', text)
  // Three texts were typed without a pause, so none has been searched yet; after the wait just the
  // last one is, and only that one joins the history.
  expect(app.sent('GetTopicInfoSearch')).toEqual([])
  await app.wait(500)
  expect(app.sent('GetTopicInfoSearch').map(({ query }) => query)).toEqual([{ SearchText: '青骓E5', page: '1' }])
  expect(names(app)[0]).toBe('青骓E5')
  expect(kept()).toEqual(['青骓E5', '轻卡', '青骓'])
})

test('a word that was typed in two goes is remembered whole, beside an earlier search that it begins with', async () => {
  const app = await openPage(page, { storage: { [KEY]: ['微面'] } })
  // Each pause outlasts the delay, so all four texts are searched. "凌" gives way to "凌驮", which
  // continues it. "微面" was there before this typing, so it stays when "微面高顶" follows, and it has
  // moved ahead of "凌驮".
  for (const text of ['凌', '凌驮', '微面', '微面高顶']) {
    await app.type('车系', text)
    await app.wait(600)
  }
  expect(kept()).toEqual(['微面高顶', '微面', '凌驮'])
})

test('an emptied field brings back the past searches and the ranking; a tap searches again', async () => {
  const app = await openPage(page, { storage: { [KEY]: ['青骓'] } })
  expect(app.text()).toMatch(/销量排行榜 \d{4}\.\d{1,2}月销量/)
  await app.tap('青骓')
  expect(names(app).length).toBeGreaterThan(0)
  await app.tap('清空')
  expect(app.text()).toContain('历史搜索')
  await app.tap('清空历史')
  expect(kept()).toEqual([])
  // The one request is for the tapped word; emptying the field and clearing the history send none.
  expect(app.sent('GetTopicInfoSearch')).toHaveLength(1)
})

test('blank text finds nothing and isn’t remembered', async () => {
  const app = await openPage(page)
  await app.type('车系', '  ')
  await app.wait(500)
  expect(app.text()).toContain('暂无数据哟~')
  // Null, not an empty array: the history wasn't written at all.
  expect(localStorage.getItem(KEY)).toBeNull()
})
