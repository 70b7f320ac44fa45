/*
 * Checks the distance and parking lists of a vehicle, above all the periods they ask for. Times
 * are sent in seconds and are worked out here from today's date in local time, so the expectations
 * move with the calendar.
 */
import { expect, test } from 'vitest'
import { devices } from '#backend/fleet/devices/register'
import { recordOf } from '#backend/fleet/devices/state'
import { openPage } from '#tests/openPage'

test('attendance is that of the month on the screen, and none when the month did not come', async () => {
  const app = await openPage('qm/pages/carinfo/carMileageList?carNumber=粤BD90917', { as: 'fleet' })
  const figures = () => app.all('.figure').map(figure => figure.lastChild!.textContent!.trim())
  const worked = app.all('.day-list__day strong').filter(day => day.textContent !== '0公里').length
  const today = new Date().getDate()
  // The figures are days so far, days driven and their share: 15 days driven by the 20th give
  // 75.00%.
  expect(figures()).toEqual([`${today}`, `${worked}`, `${((100 * worked) / today).toFixed(2)}%`])

  app.fail('GetCarMileageList')
  await app.tap('时间')
  await app.tap(`${new Date().getFullYear() - 1}`)
  await app.tap('确认')
  // When loading fails, the days driven and the share must not keep the earlier month's numbers.
  expect(figures().slice(1)).toEqual(['-', '-'])
})

test('stops of more than two minutes, told by the GPS device or by the cameras', async () => {
  const app = await openPage('qm/pages/carinfo/carStopList?carNumber=粤A&imei=0123', { as: 'fleet' })
  const asked = app.sent('/fleet/api/ApptboxDevice/GetTboxDeviceStop')[0]!.body as Record<string, number>
  // The period begins at midnight two days ago and ends today at 23:59:59, so it spans three
  // calendar days. Dividing by 1000 turns milliseconds into seconds.
  const midnight = new Date(Date.now() - 2 * 86_400_000).setHours(0, 0, 0, 0) / 1000
  expect(asked).toMatchObject({ imei: '0123', startTime: midnight })
  expect(asked.endTime).toBe(new Date().setHours(23, 59, 59, 0) / 1000)
  expect(app.text()).toContain('这段时间没有停车记录')

  const video = app.backend.find(devices, 3)!
  // The plate is looked up through the device's own record, so that the plate and imei in the
  // address belong together.
  const { carNumber } = recordOf(app.backend, video)
  const other = await openPage(`qm/pages/carinfo/carStopList?carNumber=${carNumber}&imei=${video.imei}`, {
    as: 'fleet',
  })
  await other.tap('Adas停车记录')
  expect(other.text()).toContain('Adas停车记录')
  expect(other.all('.record-card').length).toBeGreaterThan(5)
  expect(other.text()).toContain('物流大道')
})

test('video mileage asks for the chosen month, from its first to its last day', async () => {
  const app = await openPage('qm/pages/Adas/mileageList?carNumber=粤A31205D&carId=3', { as: 'fleet' })
  const now = new Date()
  // Day 0 of the next month is the last day of this one, so in March the end is 31 March at
  // midnight, the start of that day.
  expect(app.sent('/fleet/api/ApptboxDevice/GetAdasMileageList')[0]!.body).toMatchObject({
    carId: 3,
    startGpstime: new Date(now.getFullYear(), now.getMonth(), 1).getTime() / 1000,
    endGpstime: new Date(now.getFullYear(), now.getMonth() + 1, 0).getTime() / 1000,
  })
  // The list ends with today: on the 12th it has 12 days, although the request runs to the month's
  // end.
  expect(app.all('.day-list__day')).toHaveLength(now.getDate())
})
