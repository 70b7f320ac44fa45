/*
 * Opens a partner station's page with different piles, hours and users, and reads the result from
 * its text and route. Pile states are written in `prepare`, before the page loads them. Expected
 * prices come from the backend's own rows, so they hold when the sample data changes.
 */
import { expect, test, vi } from 'vitest'
import { partnerPiles, partnerStations, type PartnerPile } from '#backend/content/charging/partner/stations'
import { keepFramesHere } from '#tests/frames'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

keepFramesHere()
const PAGE = 'charge/pages/plantDetails2/plantDetails2?id=5001'

test('only speeds with a free pile have a tab', async () => {
  const opened = (taken: (pile: PartnerPile) => boolean) =>
    openPage(PAGE, {
      prepare: ({ rows }) => {
        for (const pile of rows(partnerPiles)) pile.state = taken(pile) ? 'busy' : 'free'
      },
    })
  const slow = await opened(pile => pile.isFast)
  // The lookbehind fails if "快充 " stands right before the slow tab, and [1-9] demands that at
  // least one pile is free.
  expect(slow.text()).toMatch(/(?<!快充 )慢充 空闲 [1-9]/)
  const none = await opened(() => true)
  expect(none.text()).not.toMatch(/快充|慢充/)
  expect(none.text()).toMatch(/空闲 0 \/总数[1-9]/)
})

test('prices of the day, with the period of this hour marked', async () => {
  vi.setSystemTime('2026-05-08T12:00')
  const app = await openPage(PAGE)
  await app.tap('当前计价时段')
  // 12 o'clock is past the end of 08:00-11:00 and before that of 11:00-14:00, so the mark has to
  // stand directly before the second.
  expect(app.text()).toMatch(/08:00-11:00.*当前计费时段 11:00-14:00/)
})

test('a station that tells no periods has one price all day', async () => {
  const app = await openPage(PAGE.replace('5001', '5004'))
  const price = app.backend.find(partnerStations, 5004)!.periods[0]!.elecPrice
  await app.tap('当前计价时段')
  // Without policies `periodsOf` makes a single period from "00" to "24", which `hour` writes as
  // 00:00 and 24:00.
  expect(app.text()).toContain(`当前计费时段 00:00-24:00 ${price.toFixed(4)} 元/度`)
})

test('a guest signs in before a pile is scanned; a scanned one opens its page', async () => {
  const guest = await openPage(PAGE)
  await guest.tap('扫码充电')
  expect(guest.route()).toBe('pages/user/login_page')

  const app = await openPage(PAGE, { user: 1001 })
  device.permission = async () => true
  device.scan = async () => 'KD500101'
  await app.tap('扫码充电')
  expect(app.route()).toBe('pages/webview/webview-nav')
  expect(app.query().url).toContain('/partner/charge')
})
