import { expect, test } from 'vitest'
import { models } from '#backend/catalogue/cars'
import { dealers } from '#backend/catalogue/dealers'
import { rentPlans } from '#backend/catalogue/rents'
import { openPage, type TestApp } from '#tests/openPage'
import { useStore } from '@/store'

const page = 'rentalCar/pages/rentalDetail/rentalDetail'
const names = (app: TestApp) => app.all('.dealer-row h3').map(each => each.textContent)

test('certified dealers or the nearest first; their positions need no conversion', async () => {
  const app = await openPage(`${page}?id=11`, {
    prepare: ({ rows }) => rows(dealers).forEach(dealer => (dealer.isCertified = dealer.dealerId === 7 ? 1 : 0)),
  })
  expect(names(app)[0]).toMatch(/^成都/)
  const { data } = await (
    await app.backend.fetch(new Request('http://localhost/api/RentVehicle/GetTVehicleOperatorByCId?cid=11'))
  ).json()
  const near = data.find(({ address }: { address: string }) => address.includes('深圳'))
  useStore().setLocation({ latitude: near.latitude, longitude: near.longitude + 0.001, city: '' })
  await app.tap('距离最近')
  expect(names(app)[0]).toBe(near.dealerName)
  expect(app.find('.dealer-row__distance')!.textContent).toBe('0.10km')
})

test('a model without a picture, a plan or a guide price goes without', async () => {
  const app = await openPage(`${page}?id=10`, { prepare: ({ find }) => void (find(models, 10)!.carPhoto = '') })
  expect(app.find('.cover .picture')).toBeNull()
  expect(app.text()).toMatch(/厂商指导价：\s*暂无报价/)
  expect(app.all('.totals dd').map(each => each.textContent)).toEqual(['-', '-', '-'])
  expect(app.text()).toContain('暂无数据哟~')
})

test('a plan without a deposit says so', async () => {
  const app = await openPage(`${page}?id=11`, {
    prepare: ({ rows }) => rows(rentPlans).forEach(plan => (plan.deposit = 0)),
  })
  expect(app.all('.totals dd')[1]!.textContent).toBe('0元')
})

test('a model that has expired', async () => {
  expect((await openPage(`${page}?id=99999`)).text()).toContain('车辆过期或不存在')
})
