/*
 * Checks the list of vehicles for rent: its classes, the texts on its cards and its filters.
 * Classes are picked from the series already loaded, while a city or a rent range sends a new
 * call; the helpers read cards, filter titles and queries so that both can be compared.
 */
import { expect, test } from 'vitest'
import { rentPlans } from '#backend/catalogue/rents'
import { series } from '#backend/catalogue/cars'
import { openPage, type TestApp } from '#tests/openPage'

const page = 'pages/rentalCar/rentalCar'
const cards = (app: TestApp) => app.all('article h3').map(each => each.textContent)
const heads = (app: TestApp) => app.all('.van-dropdown-menu__title').map(each => each.textContent?.trim())
const asked = (app: TestApp) => app.sent('GetRentSeriesListNew').map(({ query }) => query)
const everything = { MinPrice: '0', MaxPrice: '9999999', AreaID: '0' }

test('six of each class at first, then all of one, without another call', async () => {
  const app = await openPage(page)
  expect(app.text()).not.toContain('MINI卡 更多') // nobody rents these out
  const first = cards(app)
  // Nine classes with six cards each make 54; a class without series takes no part.
  expect(first).toHaveLength(9 * 6)
  await app.tap('更多')
  expect(cards(app).slice(0, 6)).toEqual(first.slice(0, 6))
  expect(cards(app).length).toBeGreaterThan(6)
  await app.tap('MINI卡')
  expect(app.text()).toContain('暂无数据哟~')
  // The one call of the start has served 更多 and the empty class alike.
  expect(asked(app)).toEqual([everything])
  await app.tap('推荐')
  await app.tap(first[0]!)
  expect([app.route(), app.query()]).toEqual(['rentalCar/pages/rentalSeries/rentalSeries', { id: '1' }])
})

test('rents, ranges and volumes are told as far as they are known', async () => {
  const app = await openPage(page, {
    prepare: ({ rows, find }) => {
      const [plan] = rows(rentPlans)
      rows(rentPlans).splice(0, Infinity, { ...plan!, monthly: 3000 })
      // Equal ends of a range are told as one number, 200 and not 200-200; a volume of 0 to 0
      // counts as unknown and shows as two dashes.
      Object.assign(find(series, 1)!, { minXuHang: 200, maxXuHang: 200, minvolume: 0, maxvolume: 0 })
    },
  })
  expect(app.find('article')!.textContent).toMatch(/3000元\/月续航200\/km货厢容积--$/)
})

test('by city and rent; a choice whose series don’t come is taken back', async () => {
  const app = await openPage(page)
  await app.tap('区域')
  await app.tap('深圳市')
  await app.tap('价格')
  await app.tap('3k-4k')
  // 3k-4k is sent as 3000 to 3999, and the city chosen before stays in the query.
  expect(asked(app).at(-1)).toEqual({ MinPrice: '3000', MaxPrice: '3999', AreaID: '440300' })
  expect(heads(app)).toEqual(['深圳市', '3k-4k'])

  const shown = cards(app)
  app.fail('GetRentSeriesListNew')
  // The filter's title is now the chosen range, so this tap opens the menu again.
  await app.tap('3k-4k')
  await app.tap('6k以上')
  expect(app.text()).toContain('网络')
  // Title and cards go back together; otherwise the title would name a range that the cards don't
  // belong to.
  expect([heads(app), cards(app)]).toEqual([['深圳市', '3k-4k'], shown])

  await app.tap('深圳市')
  await app.tap('全国')
  await app.tap('3k-4k')
  await app.tap('全部')
  expect(asked(app).at(-1)).toEqual(everything)
  expect(heads(app)).toEqual(['区域', '全部'])
})

test.each([true, false])('the way to the lease store is there while it is switched on: %s', async IsTVZLDisplay => {
  const app = await openPage(page, {
    prepare(backend) {
      // The old fetch is taken out before it is replaced: called through the backend, the wrapper
      // would call itself without end.
      const { fetch } = backend
      backend.fetch = async request =>
        request.url.includes('GetIsAppDisplay') ? Response.json({ res: true, data: { IsTVZLDisplay } }) : fetch(request)
    },
  })
  expect(!!app.find('.floating')).toBe(IsTVZLDisplay)
})
