import { expect, test } from 'vitest'
import { fileOf } from '#backend/fleet/vehicles/file'
import { cars } from '#backend/fleet/vehicles/cars'
import { inspections } from '#backend/fleet/vehicles/records'
import { dayFromNow } from '#backend/time'
import { openPage } from '#tests/openPage'
import { dayAfter } from '@/utils/periods'

test('an inspection that is overdue is renewed from the list of those due', async () => {
  const app = await openPage('qm/pages/carinfo/carInfoCheckupListDq', { as: 'fleet' })
  const plate = app.find('.record-card h3')!.textContent!
  const car = app.backend.rows(cars).find(({ carNumber }) => carNumber === plate)!
  expect(app.text()).toContain(dayFromNow(-7))
  await app.tap(plate)
  expect(app.text()).toContain('编辑年检')
  await app.type('本次年检金额', '0')
  await app.tap('修改')
  expect(app.text()).toContain('请输入正确的本次年检金额')
  await app.type('本次年检金额', '320.5')

  const row = app.backend.rows(inspections).find(({ carId }) => carId === car.id)!
  // Once this one is new, the next is asked for anew.
  await app.wait(2000)
  await app.tap('本次年检时间')
  await app.tap(String(new Date().getFullYear() + 1))
  await app.tap('确认')
  await app.tap('修改')
  expect(app.text()).toContain('下次年检时间不能为空')
  await app.wait(2000)
  await app.tap('下次年检时间')
  await app.tap('确认')
  await app.tap('修改')
  await app.wait(1500)
  expect(row).toMatchObject({ chackAmount: 320.5 })
  expect(fileOf(app.backend, car).nextCheckTime > dayFromNow(300)).toBe(true)

  // It stays as it was until it is asked again, so that nobody loses their place.
  expect(app.text()).toContain(plate)
  await app.enter('请输入车牌号')
  expect(app.text()).not.toContain(plate)
})

test('the next inspection is on a later day, whatever the hour of this one', async () => {
  const app = await openPage('qm/pages/carCheckup/add?id=1', {
    as: 'fleet',
    prepare: ({ find }) =>
      Object.assign(find(inspections, 1)!, { checkTime: '2026-03-01T08:00:00', nextCheckTime: '2026-03-01T17:00:00' }),
  })
  await app.tap('修改')
  expect(app.text()).toContain('下次年检时间必须大于本次年检时间')
  expect(app.sent('AppCarCheckup/Edit')).toEqual([])
})

test('another vehicle that is picked replaces all that named the first', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=1', { as: 'fleet' })
  await app.tap('年检记录')
  await app.tap('新增')
  await app.tap('车牌')
  const plate = app.backend.find(cars, 38)!.carNumber
  await app.tap(plate)
  await app.type('本次年检金额', '300')
  await app.type('本次年检人', '吴海波')
  // usually a year on
  await app.tap('下次年检时间')
  await app.tap('确认')
  await app.tap('提交')
  const nextCheckTime = dayAfter(dayFromNow(0), { years: 1 })
  expect(app.sent('AppCarCheckup/Add')[0]!.body).toMatchObject({ carId: 38, carNumber: plate, nextCheckTime })
  expect(app.backend.rows(inspections)[0]).toMatchObject({ carId: 38, nextCheckTime })
})
