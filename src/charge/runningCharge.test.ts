/*
 * Follows charges whose start got no answer, or whose driver left too early, until they are found
 * again. `arrive` brings a driver from the finder to a station and returns `begun`, the backend's
 * charge at that pile, and `starts`, the number of starts sent. `loseSight` then leaves a charge
 * running that the app doesn't know of. Most tests compare the order on the live page with
 * `begun`, and some count the starts to show that none went out twice.
 */
import { expect, test } from 'vitest'
import { charges } from '#backend/content/charging/charges'
import { codeOf, piles } from '#backend/content/charging/stations'
import { settle } from '#backend/content/rewards/ledger'
import { openPage, type TestApp } from '#tests/openPage'
import { device, navigateTo, reLaunch } from '@/runtime'

const FINDER = 'charge/pages/charging/charging'
const STATION = 'charge/pages/plantDetails/plantDetails'
const LIVE = 'charge/pages/inCharging/inCharging'
const RUNS = '当前有进行中的订单'

/** A driver at a station, the finder below it. */
async function arrive(user = 1002) {
  const app = await openPage(FINDER, { user, prepare: backend => void settle(backend, user, 'money', 100) })
  // A user with a running charge is asked about it as soon as the finder opens, and the question
  // has to go before a station can be tapped.
  if (app.text().includes(RUNS)) await app.tap('关闭')
  await app.tap('.station-row')
  const [pile] = app.backend.rows(piles).filter(({ stationId }) => String(stationId) === app.query().id)
  device.scan = async () => codeOf(pile!)
  const begun = () => app.backend.rows(charges).find(({ connectorID }) => connectorID === pile!.connectorID)
  return { app, begun, starts: () => app.sent('StartChargeByQrCode').length }
}

/** It begins, but neither its answer nor a look at it comes through. */
async function loseSight(app: TestApp) {
  const answer = app.hold('StartChargeByQrCode')
  await app.tap('扫码充电')
  // Both failures are set only after the tap. The orders are also read before the start goes out,
  // and that first look must succeed; a failure set earlier would be spent on it. With
  // "unanswered" the backend still begins the charge and only its answer is lost.
  app.fail('StartChargeByQrCode', 'unanswered')
  app.fail('GetMyChargeOrderList')
  await answer()
  expect(app.text()).toContain('可能已经成功')
}

// User 1001 already has a running charge. The orders read before the start are left out of the
// search, so only the new one can be found.
test('a charge whose start was never answered is found and followed, not the one that ran before', async () => {
  const { app, begun, starts } = await arrive(1001)
  app.fail('StartChargeByQrCode', 'unanswered')
  await app.tap('扫码充电')
  await app.wait(5100)
  expect([app.route(), app.query().orderId, starts()]).toEqual([LIVE, begun()!.startChargeSeq, 1])
})

test('without a network it is looked for with the next code, and no other goes out', async () => {
  const { app, begun, starts } = await arrive()
  await loseSight(app)
  await app.tap('扫码充电')
  await app.wait(5100)
  expect([app.route(), app.query().orderId, starts()]).toEqual([LIVE, begun()!.startChargeSeq, 1])
})

// The failed start has set `starts.inDoubt`, which tells the finder to look again.
test('or by the finder, once the driver is back there', async () => {
  const { app, begun } = await arrive()
  await loseSight(app)
  await app.back()
  expect(app.text()).toContain(RUNS)
  await app.tap('去查看')
  expect([app.route(), app.query().orderId]).toEqual([LIVE, begun()!.startChargeSeq])
})

test('a finder that is opened anew asks once', async () => {
  const { app } = await arrive()
  await loseSight(app)
  // `starts.inDoubt` is kept in a module and is still true after the relaunch. The opening and the
  // flag are two reasons to ask, yet one 关闭 has to be enough.
  await reLaunch(FINDER)
  await app.wait(1)
  await app.tap('关闭')
  expect(app.text()).not.toContain(RUNS)
})

// In both cases `follow` skips the live page and calls `offerCharge`, whose question then appears
// over the finder.
test.each([
  ['while the pile gets ready', false],
  ['before the answer', true],
])('who goes back %s hears that the charge runs', async (_, isEarly) => {
  const { app, begun } = await arrive()
  const answer = isEarly && app.hold('StartChargeByQrCode')
  await app.tap('扫码充电')
  await app.back()
  if (answer) await answer()
  expect([app.route(), app.text().includes(RUNS)]).toEqual([FINDER, true])
  await app.tap('去查看')
  expect([app.route(), app.query().orderId]).toEqual([LIVE, begun()!.startChargeSeq])
})

test('a pile in use may be the driver’s own: the charge is offered with the refusal', async () => {
  const { app, begun } = await arrive()
  await app.tap('扫码充电')
  await app.wait(5100)
  await app.back()
  // The second scan of the same pile is refused. `tell` then reads the running charges, finds the
  // driver's own and shows the refusal as the title of the offer.
  await app.tap('扫码充电')
  expect(app.text()).toContain('充电桩正在使用中')
  await app.tap('去查看')
  expect([app.route(), app.query().orderId]).toEqual([LIVE, begun()!.startChargeSeq])
})

test('who may have started one can start one though their orders can’t be read', async () => {
  const { app, begun, starts } = await arrive()
  app.fail('StartChargeByQrCode')
  // One call of `fail` covers one request, so four of them make several looks in a row fail.
  for (let times = 0; times < 4; times++) app.fail('GetMyChargeOrderList', 500)
  await app.tap('扫码充电')
  // A plain `fail` keeps the start from the backend, unlike "unanswered", so there is no charge
  // yet. The second start is the one that creates it.
  expect([app.text().includes('可能已经成功'), begun()]).toEqual([true, undefined])
  await app.tap('扫码充电')
  await app.tap('再次提交')
  await app.wait(5100)
  expect([app.route(), app.query().orderId, starts()]).toEqual([LIVE, begun()!.startChargeSeq, 2])
})

test('a start that got lost at 小桔’s pile isn’t looked for among the own network’s charges', async () => {
  const { app, begun, starts } = await arrive(1001)
  const [pile] = app.backend.rows(piles).filter(({ stationId }) => stationId === 4001)
  // Kept because the scanner is about to read the other pile's code; it is put back before the own
  // station is scanned again.
  const own = device.scan
  await navigateTo(STATION, { id: 4001, sourceType: 4 })
  await app.wait(1)
  device.scan = async () => codeOf(pile!)
  await app.tap('扫码充电')
  await app.type('请输入车牌号', '粤BD12345')
  app.fail('XjStartChargeByQrCode')
  await app.tap('提交')
  expect(app.text()).toContain('可能已经成功')
  await app.back()
  await app.back()
  device.scan = own
  await app.tap('扫码充电')
  await app.wait(5100)
  // Two starts, as 小桔's counts too. The key under which a lost start is remembered begins with the
  // source, so the own network's start goes out without a question.
  expect([app.route(), app.query().orderId, starts()]).toEqual([LIVE, begun()!.startChargeSeq, 2])
})
