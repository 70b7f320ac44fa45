/*
 * Follows a user from the dealer list, filtered by city and name, to a store's page and on to the
 * map. The list test holds replies back to show that only the last choice counts. The store tests
 * share `openStore`, which prepares the dealer, the user's position and any failure before the
 * store's page loads, and records what the page hands to the phone.
 */
import { expect, test } from 'vitest'
import { dealers, type Dealer } from '#backend/catalogue/dealers'
import { openPage } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'
import { useStore } from '@/store'

const list = 'home/dealers/dealersList'
const store = 'home/dealers/dealersDetails'
const calls = 'GetTDealersPaged'

test('dealers by city and name; what an earlier choice brings late is not shown', async () => {
  const app = await openPage(list)
  expect(app.text()).toContain('共搜索到60家经销商')

  // Keeps the replies waiting through both city choices, so the one for 深圳市 arrives when 广州市 is
  // already chosen. The filter carries the chosen city as its label, so the second tap on 深圳市
  // opens it again.
  const arrive = app.hold(calls)
  await app.tap('全国')
  await app.tap('深圳市')
  await app.tap('深圳市')
  await app.tap('广州市')
  await arrive()
  expect(app.text()).toContain('共搜索到3家经销商')
  expect(app.text()).not.toContain('深圳')

  await app.type('经销商', ' 众联 ')
  await app.enter('经销商')
  // The word is sent with its spaces, and still finds the dealer.
  expect(app.sent(calls).at(-1)!.query).toEqual({ areaName: '广州市', keyword: ' 众联 ', page: '1' })
  expect(app.text()).toContain('" 众联 " 共搜索到1家经销商')
  await app.tap('广州众联')
  expect(app.route()).toBe(store)
})

/** Opens a store's page for a driver in Shenzhen, after changing its dealer. */
async function openStore(change: Partial<Dealer> = {}, missing?: string) {
  // The list comes first only to have a running app: the position and the failure can then be set
  // before the store's page asks for anything.
  const app = await openPage(`${list}`, { prepare: world => Object.assign(world.rows(dealers)[0]!, change) })
  const opened: string[] = []
  // Addresses are decoded so that the patterns in the tests can contain plain Chinese.
  device.open = address => void opened.push(decodeURIComponent(address))
  useStore().setLocation({ latitude: 22.5431, longitude: 114.0579, city: '深圳市' })
  if (missing) app.fail(missing)
  await navigateTo(store, { id: 1 })
  await app.wait(1)
  return { ...app, opened }
}

test('a store tells how far it is, and the map shows it there', async () => {
  // BD-09; the map takes GCJ-02
  const app = await openStore({ latitude: 22.6, longitude: 114.1 })
  // Converted, the store is at about 22.593, 114.093, which is over 6 km from the user at 22.5431,
  // 114.0579. The marker below must show the converted pair, not 22.6 and 114.1.
  expect(app.text()).toMatch(/\b6\.\d\dkm/)
  await app.tap('.address')
  expect(app.opened[0]).toMatch(/marker\?position=114\.093\d+,22\.593\d+/)
})

test.each([
  ['is found by its address', '深圳市宝安区宝安区物流园', true, /marker\?position=114\.1079,22\.5831/],
  ['is looked for by its address on the map', '村口大榕树旁', false, /search\?keyword=村口大榕树旁/],
])('a store without a position %s', async (_, address, found, map) => {
  // Zeros stand for an unknown position, so the address is looked up. If that finds something, a
  // distance and a marker follow; otherwise there is no distance and the map searches for the
  // address.
  const app = await openStore({ latitude: 0, longitude: 0, address })
  expect(/\.\d\dkm/.test(app.text())).toBe(found)
  await app.tap('.address')
  expect(app.opened[0]).toMatch(map)
})

test('a store opens also when the names of the uses are not to be had', async () => {
  // Opened once without a failure to prove that the heading is normally there; its absence below
  // then comes from the missing file.
  const named = await openStore()
  expect(named.find('h2')?.textContent).toBe('微面')
  const app = await openStore({}, 'app-data.json')
  expect(app.text()).toContain('云辕M2')
  expect(app.find('h2')).toBeNull()
})
