import { expect, test } from 'vitest'
import { cars } from '#backend/fleet/vehicles/cars'
import { openPage } from '#tests/openPage'

test('a customer’s rentals are told by car, a car’s by customer', async () => {
  const app = await openPage('qm/pages/sjDriver/detail?id=1', { as: 'fleet' })
  const [now, before] = [1, 44].map(id => app.backend.find(cars, id)!.carNumber)
  await app.tap('租车记录')
  const titles = () => app.all('.record-card h3').map(title => title.textContent)
  expect(titles()).toEqual([now, before])
  expect(app.text()).toMatch(/执行中.*已退车.*￥0/s)

  await app.back()
  await app.tap(now!)
  await app.tap('租车记录')
  expect(titles()[0]).toBe('黄建军')
})
