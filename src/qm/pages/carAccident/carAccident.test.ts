import { expect, test } from 'vitest'
import { accidents } from '#backend/fleet/vehicles/records'
import { openPage } from '#tests/openPage'

test('an edited accident keeps its driver, also when nobody handed on a name', async () => {
  const app = await openPage('qm/pages/carAccident/add?id=1', { as: 'fleet' })
  await app.type('定损金额', '3300.5')
  await app.tap('修改')
  expect(app.backend.find(accidents, 1)).toMatchObject({ fullName: '黄建军', driverId: 1, lossAmount: 3300.5 })
})

test('a new accident knows the vehicle and asks for its day', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=60', { as: 'fleet' })
  await app.tap('事故记录')
  await app.tap('新增')
  await app.tap('提交')
  expect(app.text()).toContain('事故时间不能为空')
  await app.wait(2000)
  await app.tap('事故时间')
  await app.tap('确认')
  await app.type('事故地点', '宝安大道')
  app.fail('AppCarAccident/Add', 'unanswered')
  await app.tap('提交')
  await app.wait(1500)
  expect(app.backend.rows(accidents).filter(({ carId }) => carId === 60)).toMatchObject([
    { accidentDuty: 0, lossAmount: 0, payTime: '', accidentAddress: '宝安大道' },
  ])
  expect(app.text()).toMatch(/事故责任 - 定损金额 ￥0/)

  await app.tap('.record-card')
  await app.tap('删除')
  await app.tap('.van-dialog__confirm')
  expect(app.backend.rows(accidents).filter(({ carId }) => carId === 60)).toEqual([])
})
