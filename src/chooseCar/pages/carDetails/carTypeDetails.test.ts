/*
 * Checks the page of a single model: the order of its dealers, the city and position they depend
 * on, its key figures, its photos and what it says when the model is gone. Most tests shape the
 * backend's rows or the device before a tap, then compare the rows shown with the requests sent.
 * The position and the city are separate things in the store, and several expectations rest on
 * that: sorting by distance needs the first, while asking for dealers goes by the second.
 */
import { expect, test } from 'vitest'
import { models } from '#backend/catalogue/cars'
import { dealers } from '#backend/catalogue/dealers'
import { device } from '@/runtime'
import { useStore } from '@/store'
import { openPage, type TestApp } from '#tests/openPage'

const page = 'chooseCar/pages/carDetails/carTypeDetails'
const names = (app: TestApp) => app.all('.dealer-row h3').map(each => each.textContent)
const asked = (app: TestApp) => app.sent('GetTVehicleOperatorByCId').map(({ query }) => query)

test('the nearest dealers first, in a city that the whole app then goes by', async () => {
  const app = await openPage(`${page}?id=11&storeId=0`, {
    // the first of them has no position
    prepare: ({ rows }) => Object.assign(rows(dealers)[0]!, { latitude: 0, longitude: 0 }),
  })
  // The order before any position is known, to compare with the sorted one. Its first dealer must
  // later drop out of the rows shown, since an unknown distance counts as Infinity and sorts last.
  const smart = names(app)
  expect(smart[0]).toMatch(/^深圳/)
  // The empty city keeps the dealers of the whole country in the list; a position alone must cause
  // no new request.
  useStore().setLocation({ latitude: 22.54, longitude: 114.06, city: '' })
  await app.tap('距离最近')
  const near = app.all('.dealer-row__distance').map(each => parseFloat(each.textContent!))
  // Compares with a sorted copy, so no distances need to be written here. The spread is needed
  // because `sort` changes its array in place, which would make the check pass for any order.
  expect(near).toEqual([...near].sort((one, other) => one - other))
  expect(names(app)).not.toContain(smart[0])

  await app.tap('全国')
  await app.tap('成都市')
  expect(asked(app).map(({ AreaName }) => AreaName)).toEqual(['', '成都'])
  // Choosing a city changes the city in the store but leaves the position as it was, so distances
  // still count from where the visitor is.
  expect(useStore().location).toMatchObject({ city: '成都市', latitude: 22.54 })
})

test('who wants the nearest dealers tells where they are', async () => {
  const app = await openPage(`${page}?id=11`)
  // Permission is given, yet finding the position fails: the page must say so and not break.
  device.permission = async () => true
  device.position = async () => {
    throw new Error('no signal')
  }
  await app.tap('距离最近')
  expect(app.text()).toContain('没有您的位置')
  // Leaving the sorting and choosing it again is what makes the page try for a position a second
  // time.
  await app.tap('智能排序')
  device.position = async () => ({ latitude: 22.54, longitude: 114.06 })
  await app.tap('距离最近')
  expect(app.find('.dealer-row__distance')?.textContent).toMatch(/^\d+\.\d\dkm$/)
  // found in Shenzhen, they still see the whole country's dealers
  expect(asked(app).map(({ AreaName }) => AreaName)).toEqual([''])
})

test('its key figures are told as their own page has them, unknown ones too', async () => {
  const app = await openPage(`${page}?id=11`, {
    // Sets two figures and removes a third, so three results are exact: 277, 70 and "--" for the
    // unknown capacity. The other three come from the catalogue and are checked by their form.
    prepare: ({ find }) => Object.assign(find(models, 11)!, { capacity: undefined, avgMileage: 277, powerrating: 70 }),
  })
  expect(app.all('.spec-strip dd').map(each => each.textContent)).toEqual([
    '277/km',
    expect.stringMatching(/^[\d.]+m³$/),
    expect.stringMatching(/^\d+\/kg$/),
    '70kW',
    expect.stringMatching(/^\d+\*\d+\*\d+$/),
    '--/kWh',
  ])
})

// The store's id from the address must reach the request as `OperatorId`, with the area left
// empty.
test('opened from a store, it asks for the quote of that store', async () => {
  const app = await openPage(`${page}?id=11&storeId=7`)
  expect(asked(app)).toEqual([{ cid: '11', AreaName: '', OperatorId: '7' }])
})

test('a model without photos shows those of its series, and says so', async () => {
  const app = await openPage(`${page}?id=31&seriesId=3&carName=禾辙X3`)
  await app.tap('车图')
  expect(app.text()).toContain('当前车型无车图，已为你推荐同车系的其他车型图')
  expect(app.text()).toContain('标准版')
})

// The backend may report success or failure along with the empty data; the page must treat both
// alike.
test.each([true, false])('a model that has expired (res: %s)', async res => {
  const app = await openPage(`${page}?id=99999`, {
    prepare(backend) {
      const { fetch } = backend
      // Keeps the original `fetch` before replacing it, so that requests other than the one for
      // the model are still answered as usual.
      backend.fetch = async request =>
        request.url.includes('GetTVehicleDetialById') ? Response.json({ res, data: null }) : fetch(request)
    },
  })
  expect(app.text()).toContain('车辆过期不存在')
  expect(app.text()).toContain('车辆过期或不存在')
})
