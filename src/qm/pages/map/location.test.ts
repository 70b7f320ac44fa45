/*
 * Follows one device through three calls, the second of them lost, and then opens its track page
 * and goes back.
 */
import { devices } from '#backend/fleet/devices/register'
import { openPage } from '#tests/openPage'
import { expect, test } from 'vitest'

test('it goes on after a lost call, keeps a known place, and hands its track page all that it needs', async () => {
  const app = await openPage('qm/pages/map/location?id=3', { as: 'fleet' })
  const asked = () => app.sent('GetDeviceState').length
  const device = app.backend.find(devices, 3)!
  expect(app.text()).toMatch(/广东省.* 刷新20/)
  app.fail('GetDeviceState')
  await app.wait(20_000)
  // Set between two calls, so only the third answer comes from a blind device; the address shown
  // before has to stay.
  device.isBlind = true
  await app.wait(20_000)
  expect(asked()).toBe(3)
  expect(app.text()).toMatch(/广东省/)

  await app.tap('轨迹')
  expect(app.route()).toBe('qm/pages/map/trajectory')
  expect(app.query()).toEqual({ id: '3', imei: device.imei, deviceType: '2', channel: '2' })
  await app.back()
  expect(app.route()).not.toBe('qm/pages/map/location')
})
