import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { cars } from '#backend/fleet/vehicles/cars'
import { navigateTo } from '@/runtime'
import { openPage } from '#tests/openPage'
import type { Delivery } from '../../api/handover'

test('a car is handed over with its points, and the customer’s contract tells of it', async () => {
  const app = await openPage('qm/pages/contractDelivery/contractDelivery', { as: '车管' })
  const { contractNo, carId } = app.backend.find(contracts, 31)!
  const { carNumber } = app.backend.find(cars, carId)!
  await navigateTo('qm/pages/contractDelivery/add')
  await app.wait(1)
  await app.tap('车牌')
  await app.tap(carNumber)
  for (const [category, point, state] of [
    ['通用', '轮胎', '正常'],
    ['新能源', '充电枪', '缺失'],
  ] as const) {
    await app.tap('添加事项')
    for (const choice of [category, point, state]) await app.tap(choice)
    await app.tap('提交')
  }
  expect(app.text()).toContain('新能源/充电枪 缺失 删除 通用/轮胎 正常 删除')
  await app.tap('新能源/充电枪')
  await app.tap('通用')
  await app.back()
  await app.tap('返回')
  expect(app.text()).toContain('新能源/充电枪 缺失')

  app.fail('AddDelivery', 'unanswered')
  await app.tap('提交')
  expect(app.text()).toContain('提交成功')
  const sent = app.sent('AddDelivery')[0]!.body as Delivery
  expect(sent).toMatchObject({ contractId: 31, carNumber, startKm: 0, oilQuantity: 0, enduranceKm: 0, signImg: '' })
  expect(sent.item).toMatchObject([
    { categoryId: 2, deliveryType: 3, status: '4', deliveryTypeName: '', amount: '' },
    { categoryId: 1, deliveryType: 2, status: '1' },
  ])
  await app.wait(1500)
  await app.tap(contractNo)
  expect(app.text()).toContain(`车牌号 ${carNumber}`)
  expect(app.text()).toContain('新能源/充电枪 缺失')
})
