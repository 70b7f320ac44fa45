/*
 * Drives the station page against a test backend, from a scanned code to the page that follows the
 * charge. `open` stores its page in the shared `app` and replaces `device.scan`, so it comes first
 * in each test that uses the page, and a second call moves `started` to the new one. The last test
 * needs no page and calls `picturesOf` directly.
 */
import { expect, test } from 'vitest'
import { charges } from '#backend/content/charging/charges'
import { codeOf, piles } from '#backend/content/charging/stations'
import { settle } from '#backend/content/rewards/ledger'
import { openPage, type TestApp } from '#tests/openPage'
import { device, getStorage } from '@/runtime'
import { picturesOf } from './pictures'

const LIVE = 'charge/pages/inCharging/inCharging'
const STATION = 'charge/pages/plantDetails/plantDetails'
let app: TestApp
const open = async (source: 2 | 4 = 2) => {
  app = await openPage(`${STATION}?id=${source}001&sourceType=${source}`, {
    user: 1001,
  })
  const own = app.backend.rows(piles).filter(({ stationId }) => stationId === source * 1000 + 1)
  device.scan = async () => codeOf(own[0]!)
  return own
}
const started = () => app.sent('StartChargeByQrCode')

test('a scanned code starts one charge, which is followed once the pile is ready', async () => {
  await open()
  await app.tap('扫码充电')
  expect(app.text()).toContain('设备初始化')
  await app.tap('.van-button--primary')
  // The pile gets 5000 ms to be ready: at 4900 the driver is still at the station, at 5100 the
  // live page is open. The press on the primary button in between must not send a second start.
  await app.wait(4900)
  expect([app.route(), started().length]).toEqual([STATION, 1])
  await app.wait(200)
  expect([app.route(), app.query()]).toEqual([LIVE, { orderId: app.backend.rows(charges)[0]!.startChargeSeq }])
})

// Going back after the answer unmounts the page, which ends the wait with false; going back before
// it means that the wait never begins. 6000 ms is beyond the 5000 either would take.
test.each([false, true])('who has gone back meanwhile is left alone (before the answer: %s)', async isEarly => {
  await open()
  const release = isEarly && app.hold('StartChargeByQrCode')
  await app.tap('扫码充电')
  await app.back()
  if (release) await release()
  await app.wait(6000)
  expect(app.route()).not.toBe(LIVE)
  expect(app.text()).not.toContain('设备初始化')
})

test('a refusal says why; an empty wallet leads to recharging', async () => {
  const [, , broken] = await open()
  device.scan = async () => codeOf(broken!)
  await app.tap('扫码充电')
  expect(app.text()).toContain('充电桩故障')
  await app.tap('关闭')
  await open()
  // Comes after `open`, since `app.backend` now belongs to the new page.
  settle(app.backend, 1001, 'money', 0)
  await app.tap('扫码充电')
  expect(app.text()).toContain('用户余额不足 是否马上充值？')
  await app.tap('确定')
  expect(app.route()).toBe('charge/pages/chargingWallet/chargingWallet')
})

test("小桔's piles start with a plate, which is remembered once one has", async () => {
  await open(4)
  await app.tap('扫码充电')
  await app.tap('提交')
  expect(app.text()).toContain('请输入车牌号')
  await app.type('车牌号', '粤BD12345')
  await app.tap('提交')
  await app.wait(5000)
  expect([app.route(), app.query().sourceType]).toEqual([LIVE, '4'])
  expect(getStorage('chargeCarNumber')).toBe('粤BD12345')
  // `started` also finds the request `XjStartChargeByQrCode`, which carries `userId` where the own
  // network's takes `UserId`.
  expect(started()[0]!.body).toMatchObject({ userId: 1001, plateNum: '粤BD12345' })
})

test('a start that never arrived is not sent again without a question', async () => {
  await open()
  app.fail('StartChargeByQrCode')
  await app.tap('扫码充电')
  expect(app.text()).toContain('可能已经成功')
  await app.tap('扫码充电')
  await app.tap('先不提交')
  // The failed start counts as sent, so 1 means that the second scan added none.
  expect(started()).toHaveLength(1)
})

test('free piles are counted among all, and a free lock is lowered', async () => {
  const own = await open()
  await app.tap('终端列表(空闲')
  expect(app.all('.record-card')).toHaveLength(own.length)
  expect(app.text()).toContain('03号快充枪 故障')
  await app.tap('降地锁')
  await app.tap('降地锁', 2)
  // Without the lookahead a text "请选择地锁编号" would match as well.
  expect(app.text()).toMatch(/请选择地锁(?!编号)/)
  await app.tap('A1')
  await app.tap('降地锁', 2)
  expect(app.text()).toContain('降地锁成功')
})

// Text that is no JSON, JSON that is no array, and an array with nothing but empty entries all end
// in an empty list.
test.each([null, 'no list', '{"a":1}', '["",null]'])('a station without pictures (%s)', pictures => {
  expect(picturesOf(pictures)).toEqual([])
})
