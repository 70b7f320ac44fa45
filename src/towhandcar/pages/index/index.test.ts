/*
 * Works the market's filters, its search field and its tabs, and judges them mostly by the query
 * of the latest search request. A filter counts once it is confirmed, and the rows shown are
 * checked where the order or the number of hits matters.
 */
import { expect, test } from 'vitest'
import { trucks } from '#backend/content/trucks/trucks'
import { openPage } from '#tests/openPage'

const home = 'towhandcar/pages/index/index'
const search = 'GetCarInfoBySearch'

test('trucks are found by kind, order, type, brand and city; what was only tapped doesn’t count', async () => {
  const app = await openPage(home)
  // Read anew on each call, as later taps send further searches.
  const last = () => app.sent(search).at(-1)!.query
  expect(last()).toEqual({
    AreaName: '',
    brandId: '0',
    cartype: '0',
    keyword: '',
    page: '1',
    salesType: '',
    sort: '1',
  })
  expect(app.all('[aria-pressed=true]')).toEqual([])

  await app.tap('排序')
  await app.tap('价格最高')
  // Prices of sales and of leases can't be ranked together, so the order by price asks for the
  // kind first.
  expect(app.text()).toContain('请先选择租售')
  await app.tap('取消')
  await app.tap('租售')
  // Picks the second kind but cancels, so the next search must still have an empty salesType.
  await app.tap('.choice-grid [aria-pressed]', 1)
  await app.tap('取消')
  await app.tap('轻卡')
  expect(last()).toMatchObject({ salesType: '', cartype: '48', sort: '1' })
  // A type alone puts no button here; once a kind is confirmed, both appear.
  expect(app.all('.filters button')).toEqual([])

  await app.tap('租售')
  await app.tap('.choice-grid [aria-pressed]', 1)
  await app.tap('确定')
  expect(app.all('.filters button').map(({ textContent }) => textContent)).toEqual(['转租', '轻卡'])
  await app.tap('排序')
  await app.tap('价格最高')
  await app.tap('确定')
  expect(last()).toMatchObject({ salesType: '1', cartype: '48', sort: '5' })
  // Takes the numbers that stand before 元/月 out of the page's text, to check that the rents really
  // fall from row to row.
  const rents = app
    .text()
    .match(/\d+(?=元\/月)/g)!
    .map(Number)
  expect(rents).toEqual(rents.toSorted((a, b) => b - a))
  // The order by price goes with its kind; a second tap on a type gives it up.
  await app.tap('.filters button')
  await app.tap('.type-chips [aria-pressed=true]')
  expect(last()).toMatchObject({ salesType: '', cartype: '0', sort: '1' })

  await app.tap('品牌')
  await app.tap('青骓汽车')
  expect(last()).toMatchObject({ brandId: '1', page: '1' })
  await app.tap('全国')
  await app.tap('深圳市')
  expect(last()).toMatchObject({ AreaName: '深圳市', brandId: '1' })
})

test('words are looked for once they are typed, and an empty market says so', async () => {
  // One truck gets a name of its own, so the search has exactly one hit.
  const app = await openPage(home, { prepare: ({ rows }) => (rows(trucks)[1]!.carName = '老王的冷藏车') })
  const asked = app.sent(search).length
  await app.type('品牌/店铺名称', '老王')
  // Goes on typing after a pause of 300 ms, then waits 501 ms for the search that follows the last
  // letter.
  await app.wait(300)
  await app.type('品牌/店铺名称', '老王的')
  await app.wait(501)
  expect(
    app
      .sent(search)
      .slice(asked)
      .map(({ query }) => query.keyword),
  ).toContain('老王的')
  expect(app.all('.truck-item')).toHaveLength(1)
  await app.type('品牌/店铺名称', '飞机')
  // Enter searches without that wait.
  await app.enter('品牌/店铺名称')
  expect(app.text()).toContain('暂无数据哟~')
})

// Visitors must sign in, member 1001 sells nothing and gets the login page, and seller 1033 gets
// through.
test.each([
  [undefined, '我的', 'pages/user/login_page'],
  [undefined, '发布车源', 'pages/user/login_page'],
  [1001, '我的', 'towhandcar/pages/login/login'],
  [1033, '我的', 'towhandcar/pages/me/me'],
  [1033, '发布车源', 'towhandcar/pages/addCarInformation/addCarInformation'],
])('member %s taps %s and gets %s', async (user, tab, page) => {
  const app = await openPage(home, { user })
  const answer = app.hold('GetUserDetialById')
  await app.tap(tab)
  // Taps again while the seller is still being looked up; the lookup must not be sent twice, nor
  // the page opened twice.
  if (user && tab === '我的') await app.tap(tab)
  expect(app.sent('GetUserDetialById').length).toBeLessThan(2)
  await answer()
  expect(app.route()).toBe(page)
})
