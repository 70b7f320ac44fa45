/*
 * Plays back a device's track as a fleet user would, and checks the time shown on the page and the
 * requests sent. The helper alters device 1 in the backend before the page opens, then the tests
 * start, pause and speed up the replay. Two more cases cover asking for an address during playback
 * and a device without a track.
 */
import { devices } from '#backend/fleet/devices/register'
import { openPage, type TestApp } from '#tests/openPage'
import { beforeEach, expect, test, vi } from 'vitest'

// Shortly after midnight there is no track yet.
beforeEach(() => void vi.useFakeTimers({ now: new Date().setHours(12, 0), toFake: ['Date'] }))

/**
 * Gives undefined when no time is on the page. The stamps are compared as strings, which follows
 * time as long as their parts keep a fixed width.
 */
const shown = (app: TestApp) => /定位时间: ([\d-]+ [\d:]+)/.exec(app.text())?.[1]
const open = async (query = 'id=1&imei=06481200137&deviceType=1&channel=0', page = 'map') => {
  const app = await openPage(`qm/pages/${page}/trajectory?${query}`, {
    as: 'fleet',
    prepare: backend => void Object.assign(backend.find(devices, 1)!, { habit: 'early', heardUntil: undefined }),
  })
  return app
}

test('a track runs to its end, as fast as wanted, and begins anew at the usual speed', async () => {
  const app = await open()
  await app.tap('开始回放')
  const first = shown(app)
  expect(first).toMatch(/00:00:00$/)
  await app.tap('播放')
  await app.wait(1000)
  const fifth = shown(app)
  expect(fifth! > first!).toBe(true)
  await app.tap('暂停')
  await app.wait(1000)
  expect(shown(app)).toBe(fifth)

  await app.tap('播放')
  for (let times = 0; times < 4; times++) await app.tap('加速')
  expect(app.text()).toContain('播放速度8x')
  await app.wait(600_000)
  await app.wait(200)
  expect(app.find('[aria-label="播放"]')).toBeTruthy()
  expect(app.text()).toContain(' 1x')
  expect(shown(app)! > fifth!).toBe(true)
  await app.tap('播放')
  // After 1 ms the replay should still stand at its first point; a longer wait could let it move
  // on.
  await app.wait(1)
  expect(shown(app)).toBe(first)
})

test.each([
  ['id=1&imei=06481200137&deviceType=1&channel=0', 'map', 'GetdeviceLocation', { id: 1, imei: '06481200137' }],
  ['id=1', 'map', 'GetdeviceLocation', { id: 1, imei: null, deviceType: null, channel: null }],
  ['id=3&imei=068120300000052&deviceType=2&channel=2', 'map', 'GetAdasLocation', { deviceId: '068120300000052' }],
  ['id=4&deviceid=06481200548', 'DMS', 'querytracks', { id: 4, deviceid: '06481200548', timezone: 8 }],
])('%s on the %s page asks %s, with the number as a text', async (query, page, path, body) => {
  const app = await open(query, page)
  await app.tap('开始回放')
  // The leading zero of 06481200137 would be lost in a number, so the expected value is a string,
  // while id is a number.
  expect(app.sent(path)[0]?.body).toMatchObject(body)
})

test('who asks for an address on the way gets to read it', async () => {
  const app = await open()
  await app.tap('开始回放')
  await app.tap('播放')
  await app.tap('点击查看地址')
  const asked = shown(app)
  await app.wait(1000)
  expect(app.text()).toMatch(/地址: 广东省/)
  expect(shown(app)).toBe(asked)
})

test('an empty track keeps the choice of the time', async () => {
  const app = await openPage('qm/pages/map/trajectory?id=7', { as: 'fleet' })
  await app.tap('开始回放')
  expect(app.text()).toContain('暂无数据')
  expect(app.text()).toContain('选择时间')
})
