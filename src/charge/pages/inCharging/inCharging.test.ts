/*
 * Follows a running charge on its live page: the figures that come by polling, the stop, and the
 * page that comes next. Most of it checks useLiveCharge() by counting LongChargeInfo requests
 * against the time that app.wait() lets pass. Its looks are a second apart, counted from the last
 * answer, so the waits are a little longer than whole seconds.
 */
import { expect, test } from 'vitest'
import { charges, newCharge } from '#backend/content/charging/charges'
import { piles } from '#backend/content/charging/stations'
import { openPage } from '#tests/openPage'
import { redirectTo } from '@/runtime'

const FINDER = 'charge/pages/charging/charging'
const LIVE = 'charge/pages/inCharging/inCharging'
/**
 * Set by open() and read by the tests after it, so a test that uses it has to call open() first.
 */
let orderId = ''
const open = async () => {
  const app = await openPage(FINDER, { user: 1001 })
  orderId = app.backend.rows(charges)[0]!.startChargeSeq
  await app.tap('去查看')
  return app
}
const asked = (app: Awaited<ReturnType<typeof open>>) => app.sent('LongChargeInfo').length

test('figures come every second, one request at a time, and only while somebody looks', async () => {
  const app = await open()
  // Showing the page only starts the timer; the first look comes a second later.
  expect(asked(app)).toBe(0)
  await app.wait(3100)
  // Looks at 1, 2 and 3 seconds; the extra 100 milliseconds let the third one in.
  expect(asked(app)).toBe(3)
  expect(app.text()).toContain('已充时长 6分钟')
  const release = app.hold('LongChargeInfo')
  await app.wait(5000)
  // The fourth request stays open, and the next timer starts only after an answer, so five seconds
  // add just this one.
  expect(asked(app)).toBe(4)
  await release()
  await app.leaveAndReturn()
  // The pile's name is read at each show: on opening and on the return.
  expect(app.sent('GetConnectiorName')).toHaveLength(2)
})

test('a stop that never arrived leaves the figures running, and an end is told once', async () => {
  const app = await open()
  await app.wait(1100)
  await app.tap('停止')
  app.fail('StopCharge', 500)
  await app.tap('确定')
  expect(app.text()).toContain('可能已经成功')
  const before = asked(app)
  await app.wait(2100)
  expect(asked(app)).toBeGreaterThan(before)

  app.backend.find(charges, orderId)!.stopped = Date.now() - 10_000
  await app.wait(5000)
  // Five seconds have room for several looks, yet the end is told once: when ended() returns true,
  // rest() stops the timer.
  expect(app.text().match(/充电已结束/g)).toHaveLength(1)
  await app.tap('确定')
  expect(app.route()).toBe(FINDER)
})

// The text is both the ending of the test's name and the switch: an empty one leaves the answer
// alone.
test.each(['', ', also without an answer'])(
  'a stopped charge leads to the orders%s, not back to its page',
  async lost => {
    const app = await open()
    if (lost) app.fail('StopCharge', 'unanswered')
    await app.tap('停止')
    await app.tap('确定')
    expect(app.text()).toContain('停止成功')
    expect(app.backend.find(charges, orderId)!.stopped).toBeDefined()
    await app.wait(2100)
    expect([app.route(), app.query()]).toEqual(['charge/pages/myorder/myorder', { sourceType: '2' }])
    // The live page was replaced, so one step back from the orders reaches the finder.
    await app.back()
    expect(app.route()).toBe(FINDER)
  },
)

test("小桔's charge leads to its bill", async () => {
  // Opened without an orderId, the page asks for nothing; this gives a backend to which the charge
  // can be added before the page is opened for it.
  const app = await openPage(LIVE, { user: 1001 })
  expect(asked(app)).toBe(0)
  const pile = app.backend.rows(piles).find(({ stationId }) => stationId === 4001)!
  const { startChargeSeq } = app.backend.add(charges, () =>
    newCharge({ ...app.backend.rows(charges)[0]!, connectorID: pile.connectorID, created: Date.now() }),
  )
  await redirectTo(LIVE, { orderId: startChargeSeq, sourceType: 4 })
  await app.tap('停止')
  await app.tap('确定')
  await app.wait(2100)
  expect([app.route(), app.query()]).toEqual(['charge/pages/myorder/payment', { id: startChargeSeq, sourceType: '4' }])
})

test('a guest signs in, and nothing is asked for them', async () => {
  const app = await openPage(`${LIVE}?orderId=ZV1`)
  expect([app.route(), asked(app), app.sent('GetConnectiorName')]).toEqual(['pages/user/login_page', 0, []])
  expect(app.text()).not.toContain('登录失效')
})
