import { expect, test } from 'vitest'
import { models } from '#backend/catalogue/cars'
import { dealers } from '#backend/catalogue/dealers'
import { rentPlans, type RentPlan } from '#backend/catalogue/rents'
import { inquiries } from '#backend/content/dealer'
import type { Backend } from '#backend/index'
import { LEAD } from '$ajax/dealer'
import { openPage, type TestApp } from '#tests/openPage'
import { useStore } from '@/store'

const page = 'rentalCar/pages/rentalPro/rentalPro?carId=11&typeId=42'
const driver = 1001
const only =
  (...plans: [dealerId: number, periods: number, monthly: number][]) =>
  ({ rows }: Backend) =>
    void rows(rentPlans).splice(
      0,
      Infinity,
      ...plans.map(([dealerId, periods, monthly], index): RentPlan => ({
        planId: index + 1,
        dealerId,
        carID: 11,
        periods,
        deposit: 5e3,
        monthly,
      })),
    )
const leads = ({ backend }: TestApp) => backend.rows(inquiries).filter(({ TypeID }) => TypeID === LEAD.rental)
const cards = (app: TestApp) =>
  app
    .all('.plan-card')
    .map(card => [
      card.querySelector('header b')!.textContent,
      ...[...card.querySelectorAll('li > b')].map(each => each.textContent),
    ])

test('plans stand together by operator, in the order of the reply', async () => {
  const app = await openPage(page, {
    prepare: only([1, 12, 2000], [1, 36, 2100], [2, 12, 2200], [2, 48, 2300], [1, 48, 2400]),
  })
  expect(cards(app)).toEqual([
    ['3', '12期', '36期', '48期'],
    ['2', '12期', '48期'],
  ])
})

test('from a series to one lead for the operator of the plan that fits', async () => {
  const app = await openPage('rentalCar/pages/rentalSeries/rentalSeries?id=1', {
    user: driver,
    prepare: only([1, 36, 2000], [2, 36, 3500], [3, 12, 3500]),
  })
  await app.tap(app.backend.find(models, 11)!.carName)
  await app.tap('更多方案')
  expect(app.query()).toEqual({ carId: '11', typeId: '42' })
  await app.tap('期数')
  await app.tap('36')
  await app.tap('价格')
  await app.tap('3k-4k')
  expect(app.sent('GetSearchRentCarPaged').at(-1)!.query).toEqual({
    VehicleID: '11',
    AreaID: '0',
    MinPrice: '3000',
    MaxPrice: '3999',
    Periods: '36',
  })
  expect(app.text()).toMatch(/全国.*期数.*价格/s)

  await app.tap('询价')
  await app.tap('立即询底价')
  expect(app.text()).toContain('请输入姓名')
  await app.type('姓名', '陈建国')
  await app.type('手机号', '1990000')
  await app.tap('立即询底价')
  expect(app.text()).toContain('请输入正确的手机号')
  expect(leads(app)).toEqual([])

  await app.type('手机号', '19900000001')
  const arrive = app.hold('MoreInsertDealerInquiry')
  await app.tap('立即询底价')
  await app.tap('.sheet__foot .van-button')
  await arrive()
  const { tel } = app.backend.find(dealers, 2)!
  expect(app.sent('MoreInsertDealerInquiry').map(({ body }) => body)).toEqual([
    [
      {
        DealerId: 2,
        DealTel: tel,
        CarId: '11',
        AreaName: '未提供地址',
        Gender: true,
        wxID: driver,
        Inquirytype: 1,
        IP: 'app',
        TypeID: 2,
        Mobile: '19900000001',
        FullName: '陈建国',
      },
    ],
  ])
  expect(app.route()).toBe('chooseCar/pages/enquiry/enquirySuccess')
  expect(app.query()).toEqual({ displayType: '1', cartype: '1', typeid: '42' })
  await app.back()
  expect(app.text()).toMatch(/陈建国.*19900000001/s)
})

test('a refused lead says why, and what was typed stays', async () => {
  const app = await openPage(page, { user: driver, prepare: only([1, 36, 2000]) })
  useStore().setLocation({ latitude: 0, longitude: 0, city: '深圳市' })
  await app.tap('询价')
  await app.type('姓名', '陈建国')
  await app.type('手机号', '19900000001')
  const { fetch } = app.backend
  app.backend.fetch = async request =>
    request.url.includes('MoreInsert') ? Response.json({ res: false, msg: '今天已经问过了' }) : fetch(request)
  await app.tap('立即询底价')
  expect(app.text()).toMatch(/今天已经问过了.*陈建国/s)
  app.backend.fetch = fetch
  await app.tap('立即询底价')
  expect(leads(app)).toMatchObject([{ DealerId: 1, AreaName: '深圳市' }])
})

test('a guest signs in before they ask', async () => {
  const app = await openPage(page)
  await app.tap('询价')
  expect(app.route()).toBe('pages/user/login_page')
})

test('who asks about another plan after a lost answer isn’t asked about the first', async () => {
  const app = await openPage(page, { user: driver, prepare: only([1, 36, 2000], [2, 36, 3500]) })
  await app.tap('询价')
  await app.type('姓名', '陈建国')
  await app.type('手机号', '19900000001')
  app.fail('MoreInsertDealerInquiry')
  await app.tap('立即询底价')
  expect(app.text()).toContain('可能已经成功')
  await app.back()
  await app.tap('询价', 1)
  await app.tap('立即询底价')
  expect(app.route()).toBe('chooseCar/pages/enquiry/enquirySuccess')
})
