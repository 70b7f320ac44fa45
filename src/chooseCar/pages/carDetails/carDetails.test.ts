/*
 * Follows a visitor through the page of a series: comparing models, looking for dealers by city,
 * keeping a favourite and asking for a price. Each test opens its own app and judges by the text
 * shown, the route reached and the requests sent. Where timing matters, `hold` keeps a response
 * back until the function it returned is called, so that taps can fall in between.
 */
import { expect, test } from 'vitest'
import { models } from '#backend/catalogue/cars'
import { getStorage } from '@/runtime'
import { openPage, type TestApp } from '#tests/openPage'

const page = 'chooseCar/pages/carDetails/carDetails?id=1'
const driver = 1001
const dealers = (app: TestApp) => app.all('.dealer-row h3').map(each => each.textContent)

test('what is put aside from a tab stands in the basket, also a model that is no longer built', async () => {
  const app = await openPage(page, {
    // Sets the flag on all models, not just on 11, so that the tab for discontinued ones holds
    // this one model whatever the catalogue says.
    prepare: ({ rows }) => rows(models).forEach(model => (model.stopProduction = model.carID === 11 ? 1 : 0)),
  })
  await app.tap('停产')
  await app.tap('对比')
  expect(getStorage('duibiData')).toMatchObject([{ carID: 11, carName: expect.stringContaining('青骓E5') }])
  expect(app.route()).toBe('carTypePK/modelsContrast/modelsContrast')
  await app.back()
  expect(app.text()).toContain('已加入对比')
})

test('the first dealers of the whole country, then all of them, then those of a city', async () => {
  const app = await openPage(page)
  await app.tap('经销商')
  // Kept for the end of the test, where going back to the whole country must give the same four
  // dealers in the same order.
  const all = dealers(app)
  expect(all).toHaveLength(4)
  // Without a position no distance is known, and that must not be shown as 0km.
  expect(app.text()).not.toMatch(/\b0(\.00)?km/)
  await app.tap('加载更多')
  expect(dealers(app).length).toBeGreaterThan(4)

  await app.tap('全国')
  await app.tap('深圳市')
  // The request carries the name without its "市", because `useDealers` cuts the city there.
  expect(app.sent('GetTVehicleOperatorBysId').at(-1)?.query.AreaName).toBe('深圳')
  expect(dealers(app).length).toBeGreaterThan(0)
  expect(dealers(app).filter(name => !name?.startsWith('深圳'))).toEqual([])

  // A city without dealers must empty the list, not leave Shenzhen's standing, and offer the way
  // back to the whole country.
  await app.tap('深圳市')
  await app.tap('东莞市')
  expect(dealers(app)).toEqual([])
  await app.tap('查看全国经销商')
  expect(dealers(app).slice(0, 4)).toEqual(all)
})

test('a favourite is kept and given back, once for each wish', async () => {
  const app = await openPage(page.replace('id=1', 'id=20'), { user: driver })
  const isOn = () => !!app.find('.van-icon-star')
  expect(isOn()).toBe(false)
  // The second tap comes while the first request is still under way. It must neither send another
  // nor undo the wish, so one request is expected and the star is on after the release.
  const release = app.hold('AddDynamicCollection')
  await app.tap('收藏')
  await app.tap('收藏')
  await release()
  expect(app.sent('AddDynamicCollection').map(({ body }) => body)).toEqual([{ circleId: 20, userId: driver, type: 2 }])
  expect(isOn()).toBe(true)
  await app.tap('收藏')
  expect(isOn()).toBe(false)
})

test('the price of a model or of the series is asked for with the right vehicle', async () => {
  const app = await openPage(page, { user: driver })
  await app.tap('询底价')
  // `toEqual` also rules out further parameters: a model's button sends `carID` without
  // `categoryId`, the bar below sends `categoryId` without a model.
  expect(app.query()).toEqual({ carID: '11', carName: expect.stringContaining('青骓E5'), consultType: '1' })
  await app.back()
  await app.tap('.van-action-bar-button')
  expect(app.query()).toEqual({ categoryId: '1', consultType: '1' })
})

test('a tapped series is there, and its price can be asked for, before its models have come', async () => {
  const app = await openPage('pages/chooseCarIndex/chooseCarIndex', { user: driver })
  // With the models held back, the name and price range can't come from their response; "在售"
  // stands for the models' part, which must appear once they arrive, even though the visitor was
  // on another page meanwhile.
  const release = app.hold('GetCarByCategoryById')
  await app.tap('青骓E5')
  expect(app.text()).toMatch(/青骓E5.*厂商指导价： [\d.]+-[\d.]+万/)
  expect(app.text()).not.toContain('在售')
  await app.tap('.van-action-bar-button')
  expect(app.query().categoryId).toBe('1')
  await release()
  await app.back()
  expect(app.text()).toContain('在售')
})

test('a series that is gone says so', async () => {
  const app = await openPage('chooseCar/pages/carDetails/carDetails?id=99999')
  expect(app.text()).toContain('车系不存在')
})
