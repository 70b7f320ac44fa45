/*
 * Opens the brand page with different addresses and checks the series it lists, the dealer
 * requests it sends and what it says of an unknown brand. The last table needs no page: it calls
 * `pagesOf` directly.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'
import { pagesOf } from './levels'

const page = 'chooseCar/pages/brandDetails/brandDetails'
const names = (app: TestApp) => app.all('.car-series-item h3').map(each => each.textContent)
/**
 * The "&" in the first name matters: in a raw address the value ends there, so the JSON breaks off
 * and `parseLevels` gives undefined. An empty array parses, and so stays an empty list.
 */
const levels = JSON.stringify([
  { id: 1, name: '轻卡', data: [{ seriesID: 2, seriesName: '重载王 & 伙伴' }], twiceIndex: -1 },
  { id: 2, name: '微面', data: [{ seriesID: 5, seriesName: '小蜜蜂' }] },
])

test.each([
  ['as other pages write them', `?brandid=1&&list=${encodeURIComponent(levels)}`, ['重载王 & 伙伴']],
  ['none', '?brandid=1&&list=[]', []],
  ['raw and cut short by their own "&"', `?brandid=1&&list=${levels}`, ['青骓E5']],
  ['missing', '?brandid=1', ['青骓E5']],
])('a brand’s series: %s', async (_, query, expected) => {
  expect(names(await openPage(page + query)).slice(0, 2)).toEqual(expected)
})

// Taps go in pairs: the first opens the choice by the place now shown, the second picks another.
test('its dealers by city', async () => {
  const app = await openPage(`${page}?brandid=1`)
  await app.tap('全国')
  await app.tap('成都市')
  await app.tap('成都市')
  await app.tap('全国')
  expect(app.sent('getOperatorList').map(({ query }) => query.Areaid)).toEqual(['0', '510100', '0'])
})

test('an unknown brand shows why, and nothing else', async () => {
  const app = await openPage(`${page}?brandid=999`)
  expect(app.text()).toContain('品牌不存在')
  expect(app.text()).not.toContain('经销商')
})

// 221 letters fill 88 and 132, which leaves 1 for a third page; no letters give no page at all.
test.each([
  [0, []],
  [88, [88]],
  [89, [88, 1]],
  [220, [88, 132]],
  [221, [88, 132, 1]],
])('an introduction of %i letters', (length, pages) =>
  expect(pagesOf('牧'.repeat(length)).map(page => page.length)).toEqual(pages),
)
