import { expect, test } from 'vitest'
import { cars } from '#backend/fleet/vehicles/cars'
import { fileOf } from '#backend/fleet/vehicles/file'
import { disposals, recoveries } from '#backend/fleet/vehicles/records'
import { openPage } from '#tests/openPage'

test('a vehicle is disposed of, and back when that is revoked', async () => {
  const app = await openPage('qm/pages/carHand/carHand', { as: 'fleet' })
  const car = app.backend.find(cars, 56)!
  const status = () => fileOf(app.backend, car).rentingStatus
  await app.tap('新增')
  await app.tap('车牌')
  await app.tap(car.carNumber)
  await app.tap('处置方式')
  await app.tap('确认')
  await app.type('办理人', '吴海波')
  await app.tap('是否处理牌照')
  await app.tap('否')
  await app.tap('确认')
  await app.tap('提交')
  await app.wait(1500)
  expect(app.backend.rows(disposals)[0]).toMatchObject({ carId: 56, handleType: 1, handleCarphoto: false })
  expect(status()).toBe(2)

  await app.tap('修改处置')
  expect(app.route()).toBe('qm/pages/carHand/add')
  expect(app.text()).toMatch(/是否处理牌照 否/)
  await app.tap('撤销')
  expect(app.text()).toContain('确定要撤销该车辆处置吗')
  await app.tap('.van-dialog__confirm')
  await app.wait(1500)
  expect(status()).toBe(0)
  expect(app.text()).not.toContain(car.carNumber)

  await app.tap('.record-card h3')
  expect(app.route()).toBe('qm/pages/carinfo/detail')
})

test('a recovery with its place; its row is all that its form needs', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=60', { as: 'fleet' })
  await app.tap('收车记录')
  await app.tap('新增')
  await app.tap('车牌号')
  await app.tap(app.backend.find(cars, 60)!.carNumber)
  await app.tap('提交')
  expect(app.text()).toContain('收车原因不能为空')
  await app.wait(2000)
  await app.tap('收车原因')
  await app.tap('确认')
  await app.type('收车地点', '虎门镇连升路')
  await app.tap('提交')
  await app.wait(1500)
  const [row] = app.backend.rows(recoveries)
  expect(row).toMatchObject({ carId: 60, reason: 1, address: '虎门镇连升路' })
  expect(row!.trailerTims).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)

  const { trailerTims } = row!
  await app.tap('虎门镇连升路')
  expect(app.text()).toContain('编辑收车记录')
  await app.type('收车人', '蔡小明')
  await app.tap('修改')
  await app.wait(1500)
  expect(row).toMatchObject({ people: '蔡小明', trailerTims })
})
