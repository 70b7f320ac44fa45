/*
 * Walks through the device list, the forms for editing and fitting a device, and the alarm list,
 * each opened in the test app. Actions go through the page, while results are read from the
 * requests sent and from the backend's tables. Scanner and file picker are replaced on the shared
 * `device` object just before they are used. Where an answer is made to fail, that happens before
 * the tap that needs it.
 */
import { expect, test } from 'vitest'
import { device } from '@/runtime'
import { alarms } from '#backend/fleet/devices/alarms'
import { devices } from '#backend/fleet/devices/register'
import { recordOf } from '#backend/fleet/devices/state'
import { jobs } from '#backend/fleet/organisation/jobs'
import { openPage } from '#tests/openPage'
import { knownPlaces } from '../../components/device/places'

const list = 'qm/pages/tboxDevice/tboxDevice'

test('devices by how they stand; a second tap on the offline ones turns them round', async () => {
  const app = await openPage(list, { as: 'fleet' })
  for (const tab of ['离线', '在线', '离线', '离线']) await app.tap(tab)
  const asked = app.sent('/fleet/api/ApptboxDevice/List').map(({ body }) => body)
  const of = (deviceRunStatus: number, offlineSort: number) => ({ deviceRunStatus, offlineSort, pageSize: 10_000 })
  // The first request comes from opening the list. Coming from 在线, 离线 starts with order 1 again;
  // only a second tap in a row switches it to 0.
  expect(asked).toMatchObject([of(0, 1), of(2, 1), of(1, 0), of(2, 1), of(2, 0)])
  expect(app.text()).toContain('未激活')
  expect(app.text()).toMatch(/离线 \d/)
})

test('a device in no vehicle leads to its form, and into a vehicle', async () => {
  const app = await openPage(`${list}?deviceRunStatus=3`, { as: 'fleet' })
  // A copy, so that the later comparison has the record as it was before the edit.
  const loose = { ...app.backend.find(devices, 37)! }
  await app.tap(`未绑车 ${loose.imei}`)
  expect(app.route()).toBe('qm/pages/tboxDevice/edit')
  await app.tap('车牌')
  // Takes the first plate that the picker offers, whatever the backend holds.
  const [plate] = app.text().match(/粤\w+/)!
  await app.tap(plate)
  await app.type('设备名称', '冷藏车定位器')
  await app.tap('修改')
  await app.wait(2000)
  expect(app.route()).toBe(list)
  const stored = app.backend.find(devices, 37)!
  expect(recordOf(app.backend, stored).carNumber).toBe(plate)
  // With the vehicle and the name set back, everything else in the record must be as it was
  // before.
  expect({ ...stored, carId: 0, deviceName: loose.deviceName }).toEqual(loose)
})

test('a device opens with what the list knows of it', async () => {
  const app = await openPage(list, { as: 'fleet' })
  await app.wait(200)
  // The detail page's own request is held, so the state and place it shows can only come from the
  // list.
  const answer = app.hold('GetDeviceState')
  await app.tap('.record-card')
  expect(app.route()).toBe('qm/pages/tboxDevice/detail')
  expect(app.text()).toMatch(/(静止|行驶中) ?\d.* 位置： ?广东省/)
  await answer()
})

test('who may only read the list is led nowhere', async () => {
  const app = await openPage(list, {
    as: '销售',
    prepare: ({ rows }) => {
      // Every job loses the right to read a device's state, while the right to read the list
      // stays.
      for (const job of rows(jobs)) job.rights = job.rights.filter(({ actionName }) => actionName !== 'GetDeviceState')
    },
  })
  await app.tap('.record-card')
  expect(app.route()).toBe(list)
  expect(app.all('.record-card--opens, [aria-label="新增设备"]')).toEqual([])
})

test('a device is fitted by its code; a taken number is refused, and nothing typed is lost', async () => {
  const app = await openPage('qm/pages/tboxDevice/add', { as: 'fleet' })
  // Each call puts in a new scan result; undefined stands for a scan that gave nothing.
  const scanned = async (code: string | undefined) => {
    device.scan = async () => code
    await app.tap('扫码')
  }
  await app.tap('车牌号')
  const [plate] = app.text().match(/粤\w+/)!
  await app.tap(plate)
  // This number belongs to a device already in the register. The two useless scans that follow
  // must leave it in the field, which the refusal after 提交 proves.
  await scanned(app.backend.find(devices, 1)!.imei)
  await scanned('https://m.zorvane.example/device?id=7')
  expect(app.text()).toContain('条码内容不是设备编号')
  await scanned(undefined)
  await app.tap('提交')
  expect(app.text()).toContain('该设备编号已绑定其他车辆')

  await app.wait(2000)
  // Spaces around the code are cut off, but its leading zeros stay, so the number has to be
  // handled as text.
  await scanned(' 00012345678 ')
  await app.tap('提交')
  // A new device stands first in the table.
  const [fitted] = app.backend.rows(devices)
  expect(fitted).toMatchObject({ imei: '00012345678', deviceType: 1 })
  expect(recordOf(app.backend, fitted!).carNumber).toBe(plate)
})

test('who photographs the wrong paper reads what is wrong with it', async () => {
  const app = await openPage('qm/pages/tboxDevice/add', { as: 'fleet' })
  device.pickFiles = async () => [new File(['photo'], 'a wall.jpg', { type: 'image/jpeg' })]
  await app.tap('新增车辆并绑定GPS')
  await app.tap('上传行驶证自动填入信息')
  expect(app.text()).toContain('未识别到行驶证信息')
})

test('a vehicle that is new with its device is there once, though the answer got lost', async () => {
  const app = await openPage('qm/pages/tboxDevice/add', { as: 'fleet' })
  await app.tap('新增车辆并绑定GPS')
  await app.tap('车队')
  await app.tap('宝安城配一队')
  // Typed in lower case; the stored plate is expected in capitals.
  await app.type('车牌号', '粤b12345')
  await app.tap('品牌车型')
  await app.tap('青骓汽车-E5 封闭货车')
  await app.choose('车辆种类')
  // The index 1 picks the second match, because the labels 设备编号 and 提交 occur in both forms of the
  // page.
  await app.type('设备编号', '00012345678', 1)
  app.fail('AddCarboxDevice', 'unanswered')
  await app.tap('提交', 1)
  // A single request: the page finds out that the vehicle is there instead of sending the form
  // again.
  expect([app.text(), app.sent('AddCarboxDevice').length]).toEqual([expect.stringContaining('提交成功'), 1])
  expect(recordOf(app.backend, app.backend.rows(devices)[0]!).carNumber).toBe('粤B12345')
})

test('one alarm is dealt with, and only that one; then all of them', async () => {
  const app = await openPage('qm/pages/tboxDevice/userWarningList', { as: 'fleet' })
  const open = () => app.backend.rows(alarms).filter(({ isdispose }) => !isdispose)
  const before = open()
  await app.tap('只显示未处理')
  await app.tap('未处理')
  await app.tap('确定')
  // Only the first open alarm is gone; the others are unchanged and in the same order.
  expect(open()).toEqual(before.slice(1))
  await app.tap('全部设置已处理')
  await app.tap('确定')
  expect(open()).toEqual([])
  expect(app.text()).toContain('暂无记录')
})

test('video alarms since yesterday, with a plate filter of their own', async () => {
  const app = await openPage('qm/pages/tboxDevice/userWarningList?carNumber=粤B', { as: 'fleet' })
  // The plate from the address applies to the first list only. Changing the kind of alarm empties
  // the filter, and it is still empty after changing back.
  expect(app.sent('/fleet/api/ApptboxDevice/GetUserWarningListById').at(-1)!.body).toMatchObject({ carNumber: '粤B' })
  await app.tap('Adas告警')
  // The period covers whole days, from the first second of its start to the last second of its
  // end.
  expect(app.sent('/fleet/api/ApptboxDevice/WarningListmg')[0]!.body).toMatchObject({
    carNumber: '',
    startSystime: expect.stringMatching(/T00:00:00$/),
    endSystime: expect.stringMatching(/T23:59:59$/),
  })
  expect(app.text()).toMatch(/设备号： ?\d+/)
  await app.tap('GPS告警')
  expect(app.sent('/fleet/api/ApptboxDevice/GetUserWarningListById').at(-1)!.body).toMatchObject({ carNumber: '' })
})

test('an address that could not be found is looked up again at a tap', async () => {
  // Places already looked up are shared between tests; without clearing them the address could be
  // known and no lookup would fail.
  knownPlaces.clear()
  const app = await openPage(list, {
    as: 'fleet',
    // Cutting the table to one device leaves a single address on the page to fail and to tap.
    prepare: backend => void (backend.rows(devices).length = 1),
  })
  app.fail('/map/v3/geocode/regeo', 500)
  await app.wait(200)
  await app.tap('地址加载失败，点击重试')
  // The tap on the address must not also open the record that it stands in.
  expect(app.route()).toBe(list)
  expect(app.text()).toContain('物流大道')
})
