/*
 * Checks the two photo pages, one for a model and one for a whole series: which tabs appear, which
 * photos stand under them and what happens when photos fail to come. Photos reach the pages from
 * the backend or as JSON in the address.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'

const tabs = (app: TestApp) => app.all('.title-list__item').map(each => each.textContent)

test('photos are sorted into the categories that they have', async () => {
  const app = await openPage('chooseCar/pages/carsPhoto/carsPhoto?id=10&carName=青骓E5')
  // "上装" and "其它" are absent because this model has no photos of those types; the rest keep the
  // order of `categories`, not that of their ids.
  expect(tabs(app)).toEqual(['全部', '外观', '驾驶室', 'VR图片', '底盘', '空间', '跟拍图片'])
  await app.tap('外观')
  expect(app.all('.photo-grid button')).toHaveLength(4)
  expect(app.text()).toContain('青骓E5')
})

test('photos may come with the address; an address cut short shows none', async () => {
  const photos = JSON.stringify([{ path: '/uploads/car/van~10~side.jpg', photoTypeID: 6 }])
  const route = 'chooseCar/pages/carsPhoto/carsPhoto'
  const app = await openPage(`${route}?cateforyinfo=${encodeURIComponent(photos)}`)
  expect(app.all('.photo-grid button')).toHaveLength(1)
  // Twenty characters end inside the JSON, which then can't be parsed; the page must show its
  // empty state.
  const other = await openPage(`${route}?cateforyinfo=${photos.slice(0, 20)}`)
  expect(other.text()).toContain('暂无该车型图片')
})

test('a series’ photos stand under their models; those that can be turned are marked', async () => {
  // 8 is the id of the VR category, so the page opens on that tab and not on the eighth one.
  const app = await openPage('chooseCar/pages/carsPhoto/carsPhotoPlus?seriesId=1&titleIndex=8')
  expect(app.all('.photo-grid button').map(each => each.textContent)).toEqual(['VR'])
  await app.tap('全部')
  expect(app.all('section').length).toBeGreaterThan(1)
})

test('a model whose photos didn’t come leaves those of the others', async () => {
  const route = 'chooseCar/pages/carsPhoto/carsPhotoPlus?seriesId=1'
  // Counted on an undisturbed page first, so that the failure below can be seen as exactly one
  // section fewer.
  const all = (await openPage(route)).all('section').length
  const app = await openPage('pages/chooseCarIndex/chooseCarIndex')
  await app.tap('青骓E5')
  // The failure is set before the photo page is opened, and it hits a single request: the other
  // models' photos still arrive.
  app.fail('GetVehiclephotoById')
  await app.tap('车型图片')
  expect(app.all('section')).toHaveLength(all - 1)
  expect(app.text()).toContain('网络')
})
