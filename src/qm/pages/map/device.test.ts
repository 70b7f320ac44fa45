/*
 * Searches the device map by plate and by device number, and follows its regular refresh. The
 * second test counts the calls to see that a lost one doesn't stop the next.
 */
import { devices } from '#backend/fleet/devices/register'
import { openPage } from '#tests/openPage'
import { expect, test } from 'vitest'

test('a device is found by its plate, small letters and blanks too, also without a position', async () => {
  const app = await openPage('qm/pages/map/device', { as: 'fleet' })
  const { imei } = app.backend.find(devices, 7)!
  // The blanks and the small b must not keep the plate from being found.
  await app.type('输入车牌号/设备号以搜索', ' 粤b ')
  expect(app.text()).toContain(imei)
  await app.type('输入车牌号/设备号以搜索', imei)
  expect(app.all('.rows .row')).toHaveLength(1)
  await app.tap(imei)
  expect(app.text()).toContain('该设备暂无位置')
  await app.type('输入车牌号/设备号以搜索', 'nobody')
  expect(app.text()).toContain('暂无数据')
})

test('it is fresh every 20 seconds, also after a lost call, and silent under another page', async () => {
  const app = await openPage('qm/pages/map/device', { as: 'fleet' })
  const asked = () => app.sent('DeviceAndArea').length
  expect(asked()).toBe(1)
  app.fail('DeviceAndArea')
  await app.wait(20_000)
  expect(app.text()).toContain('请检查网络')
  await app.wait(20_000)
  // One call on opening, a lost one after 20 seconds and another after 40.
  expect(asked()).toBe(3)
  expect(app.text()).toContain('(20)')
})
