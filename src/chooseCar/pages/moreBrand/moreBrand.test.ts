/*
 * Picks a brand through the running app, once from the tab and once with the picker opened
 * directly, and checks the route and the requests that follow.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const picker = 'chooseCar/pages/moreBrand/moreBrand'
const tab = 'pages/chooseCarIndex/chooseCarIndex'

test('a picked brand opens its page from the tab, once', async () => {
  const app = await openPage(tab)
  await app.tap('更多品牌')
  await app.tap('恒骓汽车')
  expect([app.route(), app.query()]).toEqual(['chooseCar/pages/brandDetails/brandDetails', { brandid: '29' }])
  await app.back()
  expect(app.route()).toBe(tab)
  // A pick is used up once acted on: returning to the tab a second time must not open the brand
  // page again.
  await app.leaveAndReturn()
  expect(app.route()).toBe(tab)
})

test('opened by a link, the picker leads to the tab', async () => {
  const app = await openPage(picker)
  await app.tap('青骓汽车')
  expect(app.route()).toBe(tab)
  expect(app.sent('GetbBrandCarInfo')).toEqual([])
})

test('brands stand under their letters, and a list that didn’t come can be asked for again', async () => {
  const app = await openPage(tab)
  // The failure hits the first request for the brands only, so the tap on 重新加载 gets them.
  app.fail('GetSelectCarBrand')
  await app.tap('更多品牌')
  await app.tap('重新加载')
  const groups = app.all('.letter-list section').map(group => group.textContent?.replaceAll('汽车', ''))
  expect(groups.slice(0, 3)).toEqual(['A艾驼安驼', 'B北骐贝驼', 'C骋牧川骐'])
})
