/*
 * Drives the booking form and the list of bookings as a driver, against a backend that can be told
 * to fail a call or to lose its answer. The tests compare three things: what the screen says, what
 * was sent and what the backend has stored.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { appointments } from '#backend/fleet/drivers/appointments'

const FORM = 'qmDriver/pages/appointment/add'

test('nothing is booked before the plate, the kind and the time are known', async () => {
  const app = await openPage(`${FORM}?type=2`, { as: 'driver' })
  const refused = async (text: string) => {
    await app.tap('提交')
    expect(app.text()).toContain(text)
    // The message has to be gone before the next tap, or a later check could be met by an old
    // text.
    await app.wait(2000)
  }
  await refused('车牌号不能为空')
  await app.tap('车牌号')
  await app.tap('粤')
  await refused('类型不能为空')
  expect(app.sent('AddAppointment')).toEqual([])
})

test('a booking can be cancelled only once it is there and while it waits', async () => {
  const app = await openPage('pages/home/home', { as: 'driver' })
  // The first load fails, so the page doesn't know the status yet and may not offer to cancel.
  app.fail('GetAppointmentDetail')
  const { navigateTo } = await import('@/runtime')
  await navigateTo(FORM, { type: 2, id: 2, isList: true })
  await app.wait(0)
  expect(app.text()).not.toContain('取消')
  await app.tap('重新加载')
  expect(app.text()).toContain('已完成')
  expect(app.text()).not.toContain('取消')
})

test('the list of all kinds names each kind by its own words', async () => {
  const app = await openPage('qmDriver/pages/appointment/appointment', { as: 'driver' })
  expect(app.sent('GetAppointmentList')[0]!.body).toMatchObject({ type: null })
  expect(app.text()).toMatch(/处理中 预约类型 常规保养 .*已取消 预约类型 更换同款车/)
  await app.tap('常规保养')
  app.fail('DelAppointment', 'unanswered')
  await app.tap('取消')
  // The row stays and only its status changes, although the answer got lost.
  expect(app.backend.find(appointments, 3)!.status).toBe(2)
  await app.wait(2000)
  expect(app.text()).not.toContain('处理中')
})

test('a booking whose answer got lost is there once', async () => {
  const app = await openPage(`${FORM}?type=2`, { as: 'driver' })
  const known = app.backend.rows(appointments).length
  await app.tap('车牌号')
  await app.tap('粤')
  await app.choose('类型')
  await app.choose('预约时间')
  app.fail('AddAppointment', 'unanswered')
  await app.tap('提交')
  expect(app.text()).toContain('提交成功')
  // One request and one new row: the form reports success without sending the booking again.
  expect([app.sent('AddAppointment').length, app.backend.rows(appointments).length]).toEqual([1, known + 1])
})
