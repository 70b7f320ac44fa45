/*
 * Drives the device detail page, which is opened by a link whose `detail` parameter is a JSON
 * record. `at` builds that link and `awake` prepares the device in the backend. The tests about
 * commands break one answer just before the tap that sends it, then check what the user reads,
 * what was sent and what the backend stored. Others check what the page does with missing
 * positions, times or ids.
 */
import { devices } from '#backend/fleet/devices/register'
import { openPage } from '#tests/openPage'
import { expect, test } from 'vitest'

/**
 * The empty `imei` stands for a link that knows little; `more` can add or override fields.
 */
const at = (id: number, more = {}) =>
  `qm/pages/tboxDevice/detail?detail=${encodeURIComponent(JSON.stringify({ id, imei: '', ...more }))}`
const awake = (id: number): Parameters<typeof openPage>[1] => ({
  as: 'fleet',
  prepare: backend => void (backend.find(devices, id)!.heardUntil = undefined),
})

test('a lock whose answer is lost says so, goes out once, and shows once the vehicle is looked at again', async () => {
  const app = await openPage(at(1), awake(1))
  await app.tap('锁车')
  // Here the backend carries out the command and only the answer is lost, so the page must find
  // out by looking again instead of sending twice.
  app.fail('SetCommand', 'unanswered')
  await app.tap('断油电')
  expect(app.text()).toContain('可能已经成功')
  await app.tap('.van-button--loading') // still busy
  expect(app.text()).not.toContain('确定进行')
  await app.wait(4000)
  expect(app.text()).toContain('解锁')
  expect(app.sent('SetCommand')).toHaveLength(1)
})

test('a lost lock that never arrived warns before the same goes out again', async () => {
  const app = await openPage(at(1), awake(1))
  await app.tap('锁车')
  // Without a mode the command has no effect: the button still says 锁车 after the wait, and a
  // second attempt is needed.
  app.fail('SetCommand')
  await app.tap('断油电')
  await app.wait(4000)
  await app.tap('锁车')
  expect(app.text()).toContain('指令可能已经送达')
  await app.tap('断油电')
  await app.wait(2000)
  expect(app.text()).toContain('解锁')
  const { carNumber } = app.sent('SetCommand').at(-1)!.body as { carNumber: string }
  expect(app.sent('SetCommand').at(-1)!.body).toEqual({
    id: 1,
    msgId: 33029,
    seq: 10,
    timeout: 5,
    carNumber,
    param: { cmd: 100 },
    deviceNum: app.backend.find(devices, 1)!.imei,
  })
})

test('a vehicle can be locked though nobody tells how it stands or how fast it goes', async () => {
  const app = await openPage('qm/pages/tboxDevice/tboxDevice', awake(1))
  // Neither the state nor the list gives an answer from here on, yet the lock has to go through.
  app.fail('GetDeviceState', 500)
  await app.tap('.record-card')
  app.hold('ApptboxDevice/List')
  await app.tap('锁车')
  await app.wait(3000)
  await app.tap('断油电')
  expect(app.text()).toContain('指令下发成功')
})

test('what the form gets is the record as stored, not as shown', async () => {
  // The address in the link must not travel on to the form.
  const app = await openPage(at(5, { address: '旧地址' }), awake(5))
  await app.tap('编辑')
  const told = JSON.parse(app.query().detail!)
  expect(told).toMatchObject({ id: 5, imei: app.backend.find(devices, 5)!.imei, deviceType: 0 })
  // A number shows that the raw time is passed on, not its formatted text; likewise "-" is only
  // put on screen for missing values.
  expect(told.systime).toBeTypeOf('number')
  expect(Object.values(told)).not.toContain('-')
  expect(told).not.toHaveProperty('address')
})

test('a reporting mode reads the same when it is opened again, and is known to be set though the answer got lost', async () => {
  const app = await openPage(at(5), awake(5))
  await app.tap('定时设置')
  expect(app.text()).toContain('08:00')
  // Refused by the form itself, so this attempt does not appear among the requests counted at the
  // end.
  await app.type('上报频率', '0')
  await app.tap('确定')
  expect(app.text()).toContain('上报频率在1-1440小时之间')
  await app.type('上报频率', '6')
  app.fail('AddSetCommand')
  await app.tap('确定')
  expect(app.text()).toContain('可能已经成功')
  await app.tap('确定')
  expect(app.text()).toContain('指令下发成功')
  expect(app.backend.find(devices, 5)!.mode).toBe('2,08:00,6')
  await app.tap('定时设置')
  expect(app.text()).toMatch(/定时模式 唤醒时间： 08:00 上报频率： 6/)
  await app.type('上报频率', '12')
  // The mode is stored although no answer comes, and the page reports success without another
  // request.
  app.fail('AddSetCommand', 'unanswered')
  await app.tap('确定')
  expect(app.text()).toContain('提交成功')
  // The three are the failed attempt with 6, its repetition and the unanswered one with 12.
  expect([app.sent('AddSetCommand').length, app.backend.find(devices, 5)!.mode]).toEqual([3, '2,08:00,12'])
})

test('a vehicle without a position leads nowhere', async () => {
  const app = await openPage(at(7), awake(7))
  expect(app.text()).toContain('该设备暂无位置')
  await app.tap('导航')
  expect(app.text()).toContain('暂无车辆位置')
  await app.tap('分享位置')
  expect(app.sent('sharelocation')).toEqual([])
})

test('a device that was never heard tells no time', async () => {
  const app = await openPage(at(12), { as: 'fleet' })
  expect(app.text()).toMatch(/未激活.*通讯时间： -/)
})

test('an address that was cut off tells that there is no such device', async () => {
  // The parameter breaks off inside its JSON, so no id can be read and the page has nothing to ask
  // for.
  const app = await openPage('qm/pages/tboxDevice/detail?detail=%7B%22id', { as: 'fleet' })
  expect(app.text()).toContain('没有找到该设备')
  expect(app.sent('ApptboxDevice')).toEqual([])
})
