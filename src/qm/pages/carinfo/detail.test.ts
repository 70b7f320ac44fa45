/*
 * Follows a vehicle's page to the records behind its tiles and back. The lists are compared with
 * the backend's rows or with the query they sent, so a tile with the wrong query shows up at once.
 * Other tests cover an empty new vehicle, the refresh on return and the tiles a job allows.
 */
import { expect, test } from 'vitest'
import { cars } from '#backend/fleet/vehicles/cars'
import type { Collection } from '#backend/world'
import {
  accidents,
  certificates,
  inspections,
  policies,
  recoveries,
  repairs,
  violations,
} from '#backend/fleet/vehicles/records'
import { openPage } from '#tests/openPage'

test('a vehicle says what runs out, and leads to its records', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=2', { as: 'fleet' })
  expect(app.text()).toMatch(/离保险到期 已到期7天/)
  // One mark is for the insurance and the other for the contract.
  expect(app.all('[data-state="1"]')).toHaveLength(2) // its contract too
  expect(app.text()).toMatch(/在租司机 马俊杰/)
  // The 17 tiles that every vehicle has, and one for its device.
  expect(app.all('.door-tiles button')).toHaveLength(18)

  await app.tap('车辆证照')
  expect(app.route()).toBe('qm/pages/carPhoto/carPhoto')
  expect(app.query()).toMatchObject({ carId: '2', companyId: '2' })
})

test.each<[door: string, of: Collection<never>]>([
  ['维保记录', repairs],
  ['事故记录', accidents],
  ['年检记录', inspections],
  ['保单记录', policies],
  ['车辆证照', certificates],
  ['收车记录', recoveries],
  ['违章记录', violations],
] as never)('behind %s is what happened to this vehicle, and to no other', async (door, of) => {
  const app = await openPage('qm/pages/carinfo/detail?id=1', { as: 'fleet' })
  await app.tap(door)
  // The expected number comes from the stored rows, so a list that ignored the vehicle would show
  // too many cards and fail.
  const own = app.backend.rows<{ carId: number }>(of as never).filter(({ carId }) => carId === 1)
  expect(app.all('.record-card')).toHaveLength(own.length)
})

test('contracts, money and ways are asked for by the vehicle’s plate', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=1', { as: 'fleet' })
  const { carNumber } = app.backend.find(cars, 1)!
  for (const [door, call] of [
    ['租车记录', 'GetZcRecorder'],
    ['交租记录', 'GetSkjl'],
    ['退押金记录', 'GetRefundjlDto'],
    ['签约记录', 'AppContractInfo/QueryList'],
    ['交车记录', 'AppContractDelivery/QueryList'],
    ['换车记录', 'AppContractInfo/List'],
    ['退车记录', 'GetAPPRefundcarList'],
    ['GPS里程', 'GetCarMileageList'],
    ['停车记录', 'GetTboxDeviceStop'],
  ] as const) {
    await app.tap(door)
    // The tile's name is put on both sides, so that a failure in the loop says which one it was.
    // The optional access turns a request that was never sent into a plain mismatch.
    expect([door, app.sent(call)[0]?.body]).toEqual([door, expect.objectContaining({ carNumber })])
    // The next tile is on the vehicle's page, so each round has to return there first.
    await app.back()
  }
})

test('a new vehicle has no renter, no dates and no device', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=60', { as: 'fleet' })
  expect(app.text()).not.toMatch(/在租司机|设备管理/)
  // A date that doesn't exist shows as a dash and isn't counted as expired.
  expect(app.text()).toMatch(/离合同到期 - 离保险到期 - 离年检到期 -/)
  // No device number means no question about a device's state.
  expect(app.sent('GetDeviceState')).toEqual([])
})

test('whoever comes back sees the vehicle as it is now, without waiting', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=5', { as: 'fleet' })
  await app.tap('.van-icon-edit')
  // Changed behind the open form, so that the vehicle's page holds an outdated inspection date
  // when the user returns.
  for (const row of app.backend.rows(inspections)) if (row.carId === 5) row.nextCheckTime = '2020-01-01'
  // Holds the answer back until the returned function is called, which makes the moment before the
  // refresh visible.
  const arrive = app.hold('AppCarinfo/GetDetail')
  await app.back()
  // The old figure stays on the screen while the new one is on its way.
  expect(app.text()).toContain('离年检到期 还剩')
  await arrive()
  expect(app.text()).toContain('离年检到期 已到期')
})

test('staff see only the doors that their job opens', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=1', { as: '销售' })
  const doors = app.all('.door-tiles button').map(tile => tile.textContent?.trim())
  // The first check makes sure that tiles are there at all, as the one below would also pass on an
  // empty page.
  expect(doors).toEqual(expect.arrayContaining(['租车记录', '签约记录', 'GPS里程']))
  expect(doors.join()).not.toMatch(/证照|收车|违章|交租/)
  expect(app.find('.van-icon-edit')).toBeNull()
})
