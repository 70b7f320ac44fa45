/*
 * Checks the filters of the promotion list through the query they send, and a single promotion's
 * page through its links. `openPromotion` rearranges the backend's news so that a test decides how
 * many others the dealer runs and which models are offered. Query values are compared as strings,
 * since that is how they travel in an address.
 */
import { expect, test } from 'vitest'
import { dealerNews, type DealerNews } from '#backend/content/dealer'
import type { Backend } from '#backend/index'
import { openPage } from '#tests/openPage'

test('promotions by city, price and type of vehicle, all at once', async () => {
  const app = await openPage('home/dealers/promotions')
  const asked = () => app.sent('GetOperatorsalesNewList').at(-1)!.query
  // The query without any filter. It has no price fields, so comparing with it also proves that
  // none are sent.
  const all = { page: '1', pageSize: '10', type: '1345', usageID: '0', areaname: '' }
  expect(asked()).toEqual(all)

  await app.tap('价格')
  await app.tap('20万以上')
  await app.tap('车型')
  await app.tap('重卡')
  await app.tap('区域')
  await app.tap('深圳市')
  // An open upper end is sent as `maxprice` 0. The three filters add up instead of replacing one
  // another.
  expect(asked()).toEqual({ ...all, usageID: '50', areaname: '深圳市', minprice: '20', maxprice: '0' })

  // The filter now bears the chosen price as its label. 不限 takes both price fields out of the
  // query and leaves the city and the vehicle type.
  await app.tap('20万以上')
  await app.tap('不限')
  expect(asked()).toEqual({ ...all, usageID: '50', areaname: '深圳市' })
})

/** A promotion of a dealer that runs `more` others. */
async function openPromotion(more: number, cars?: DealerNews['cars']) {
  const prepare = (world: Backend) => {
    const [first, ...others] = world.rows(dealerNews)
    // The first `more` of the other news go to the same dealer and the rest to dealer 60. With 6
    // there are more than the page may list; with 0 the rest all go to dealer 60.
    for (const news of others) news.dealerId = others.indexOf(news) < more ? first!.dealerId : 60
    // An empty array is truthy, so `[]` does remove the models, while leaving the argument out
    // keeps them.
    if (cars) first!.cars = cars
  }
  const app = await openPage('home/dealers/journalismDetails?id=900', { user: 1001, prepare })
  return { ...app, news: app.backend.find(dealerNews, 900)! }
}

test('a promotion lists four others of its store at most, never itself', async () => {
  const app = await openPromotion(6)
  expect(app.all('.others .news-item')).toHaveLength(4)
  await app.tap('.news-item')
  // The first entry leads to 899 and not back to 900, the promotion that is open.
  expect(app.query()).toEqual({ id: '899' })
})

test.each([
  ['询底价', 1, 1],
  ['联系商家', 0, 0],
])('"%s" asks the promotion\'s dealer about the right model', async (button, nth, car) => {
  const app = await openPromotion(0)
  // Positions count from 0: the second 询底价 belongs to the second model, `cars[1]`. 联系商家 belongs to
  // no model in particular and takes the first.
  await app.tap(button, nth)
  const { dealerId, cars } = app.news
  expect(app.route()).toBe('chooseCar/pages/enquiry/enquiry_plus')
  expect(app.query()).toEqual({
    accountType: '0',
    storeId: String(dealerId),
    initSelectCarId: String(cars[car]!.vehicleID),
  })
})

test('a promotion without models leaves the choice to the user', async () => {
  const app = await openPromotion(0, [])
  expect(app.text()).not.toContain('促销车型')
  await app.tap('联系商家')
  // With no model to suggest, the enquiry gets 0 in place of an id.
  expect(app.query()).toMatchObject({ initSelectCarId: '0' })
})
