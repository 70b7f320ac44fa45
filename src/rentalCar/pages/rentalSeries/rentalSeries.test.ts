import { expect, test } from 'vitest'
import { models, series } from '#backend/catalogue/cars'
import { dealers } from '#backend/catalogue/dealers'
import { rentPlans } from '#backend/catalogue/rents'
import { openPage, type TestApp } from '#tests/openPage'
import { useStore } from '@/store'

const page = 'rentalCar/pages/rentalSeries/rentalSeries?id=1'
const driver = 1001
const names = (app: TestApp) => app.all('.dealer-row h3').map(each => each.textContent)

test('what is known of a series, and of its models', async () => {
  const app = await openPage(page, {
    prepare({ rows, find, remove }) {
      Object.assign(find(series, 1)!, { minXuHang: 0, maxXuHang: 280, minvolume: 6, maxvolume: 6 })
      // one model has a single rent, the other none
      const [plan] = rows(rentPlans).filter(({ carID }) => carID === 11)
      remove(rentPlans, each => each !== plan && find(models, each.carID)!.seriesID === 1)
      Object.assign(plan!, { monthly: 2600 })
    },
  })
  expect(app.text()).toMatch(/全国租金：\s*2600元\/月/)
  expect(app.all('.spec-strip dd').map(each => each.textContent)).toEqual([
    '--', // half a range says nothing
    '6m³',
    expect.stringMatching(/^\d+-\d+kg$/),
    expect.stringMatching(/^[\d.]+-[\d.]+kWh$/),
  ])
  expect(app.all('.model-row p').map(each => each.textContent!.trim())).toEqual([
    expect.stringMatching(/^租金：\s*2600元\/月/),
    expect.stringMatching(/^租金：\s*暂无报价$/),
  ])
})

test('each button of a model and of the series leads to its own page', async () => {
  const app = await openPage(page, { user: driver })
  const opened = async (button: string, nth?: number) => {
    await app.tap(button, nth)
    const there = [app.route().split('/').at(-1), app.query()]
    await app.back()
    return there
  }
  const carName = app.find('.model-row h3')!.textContent
  expect(await opened('参配')).toEqual(['carsExtItem', { id: '11' }])
  expect(await opened('车型图片')).toEqual(['carsPhoto', { id: '11', carName }])
  expect(await opened('试驾')).toEqual(['enquiry', { carID: '11', carName, consultType: '3' }])
  expect(await opened('询底价')).toEqual(['enquiry', { carID: '11', carName, consultType: '1' }])
  expect(await opened('.van-action-bar-icon', 1)).toEqual(['enquiry', { categoryId: '1', consultType: '3' }])
  expect(await opened('.van-action-bar-button')).toEqual(['enquiry', { categoryId: '1', consultType: '1' }])
  expect(await opened('发口碑')).toEqual(['wom_add', { id: '1' }])
  expect(await opened(carName!)).toEqual(['rentalDetail', { id: '11' }])
})

test('a guest signs in before they ask for a price', async () => {
  const app = await openPage(page)
  await app.tap('.van-action-bar-button')
  expect(app.route()).toBe('pages/user/login_page')
})

test('who rents it out in a city, which the whole app then goes by', async () => {
  const app = await openPage(page, {
    prepare({ rows, find, add }) {
      const { cityName } = find(dealers, 21)!
      for (const dealer of rows(dealers).slice(0, 5)) {
        dealer.cityName = cityName
        add(rentPlans, planId => ({ ...rows(rentPlans)[0]!, planId, carID: 11, dealerId: dealer.dealerId }))
      }
    },
  })
  await app.tap('经销商')
  expect(names(app)).toHaveLength(4)
  await app.tap('全国')
  await app.tap('深圳市')
  await app.tap('加载更多')
  expect(names(app).length).toBeGreaterThan(4)
  expect(app.sent('RentVehicle/GetTVehicleOperatorBysId').map(({ query }) => query)).toEqual([
    { sid: '1', AreaName: '', OperatorId: '0' },
    { sid: '1', AreaName: '深圳', OperatorId: '0' },
  ])
  expect(useStore().location.city).toBe('深圳市')
})
