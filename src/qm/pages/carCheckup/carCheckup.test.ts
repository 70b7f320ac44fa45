import { expect, test } from 'vitest'
import { fileOf } from '#backend/fleet/vehicles/file'
import { cars } from '#backend/fleet/vehicles/cars'
import { inspections } from '#backend/fleet/vehicles/records'
import { dayFromNow } from '#backend/time'
import { openPage } from '#tests/openPage'
import { dayAfter } from '@/utils/periods'

/** Of the vehicle whose inspection is the longest overdue; a year on is chosen for it. */
async function dueInspection() {
  const app = await openPage('qm/pages/carinfo/carInfoCheckupListDq', { as: 'fleet' })
  const plate = app.find('.record-card h3')!.textContent!
  const car = app.backend.rows(cars).find(({ carNumber }) => carNumber === plate)!
  const its = () => app.backend.rows(inspections).filter(({ carId }) => carId === car.id)
  expect(app.text()).toContain(dayFromNow(-7))
  await app.tap(plate)
  expect(app.text()).toContain('编辑年检')
  await app.type('本次年检金额', '320.5')
  await app.tap('本次年检时间')
  await app.tap(String(new Date().getFullYear() + 1))
  await app.tap('确认')
  return { app, plate, car, its, old: { ...its()[0]! } }
}

test('an inspection that is overdue is renewed from the list of those due, and the old one stays', async () => {
  const { app, plate, car, its, old } = await dueInspection()
  await app.tap('新增一条年检')
  expect(app.text()).toMatch(/^新增年检.*320.5/)
  await app.type('本次年检金额', '0')
  await app.tap('提交')
  expect(app.text()).toContain('请输入正确的本次年检金额')
  await app.type('本次年检金额', '320.5')
  await app.type('本次年检人', '吴海波')
  // Once this one is new, the next is asked for anew.
  await app.tap('提交')
  expect(app.text()).toContain('下次年检时间不能为空')
  await app.wait(2000)
  await app.tap('下次年检时间')
  await app.tap('确认')
  app.fail('AppCarCheckup/Add', 'unanswered')
  await app.tap('提交')
  await app.wait(1500)
  expect(its()).toMatchObject([{ chackAmount: 320.5, operator: '吴海波' }, old])
  expect(fileOf(app.backend, car).nextCheckTime > dayFromNow(300)).toBe(true)
  expect(app.route()).toBe('qm/pages/carinfo/carInfoCheckupListDq')
  expect(app.text()).not.toContain(plate)
})

test('a renewal that went out without an answer is known, however it is begun again', async () => {
  const { app, plate, its, old } = await dueInspection()
  await app.tap('新增一条年检')
  await app.type('本次年检人', '吴海波')
  await app.choose('下次年检时间')
  app.fail('AppCarCheckup/Add', 'unanswered', 'andGone')
  await app.tap('提交')
  await app.back()
  await app.reconnect()

  await app.tap(plate)
  await app.type('本次年检金额', '410')
  await app.choose('本次年检时间', String(new Date().getFullYear() + 1))
  await app.tap('新增一条年检')
  expect(app.text()).toContain('上次提交已经成功')
  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/carinfo/carInfoCheckupListDq')
  expect(its()).toMatchObject([{ chackAmount: 320.5 }, old])
})

test('whoever mends the old one changes that; whoever steps back from the question has changed no day', async () => {
  const { app, its, old } = await dueInspection()
  await app.back()
  expect(app.text()).toContain(old.checkTime)
  await app.choose('下次年检时间', String(new Date().getFullYear() + 3))
  await app.tap('修改原记录')
  await app.tap('修改')
  expect(its()).toMatchObject([{ id: old.id, chackAmount: 320.5, checkTime: old.checkTime }])
  expect(its()[0]!.nextCheckTime > old.nextCheckTime).toBe(true)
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
