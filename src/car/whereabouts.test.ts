/*
 * Drives whole pages of the test app while the phone's position, the map service's answer and the
 * stored location are changed under them. Most tests open a page, move the phone or rename the
 * place, then leave and return or open it again, and read which city code was requested and which
 * city name is on the page. Two further groups check that distances count from the right place and
 * that a seller is told where the buyer is. The position is shared state on `device`, so it is set
 * to Shenzhen before each test, and a test that needs another must replace it before the page
 * asks.
 */
import { beforeEach, expect, test } from 'vitest'
import type { RepairShopRow } from '$ajax/maintain'
import { isForSale, trucks } from '#backend/content/trucks/trucks'
import { openPage, type TestApp } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { useNearbyShops } from '@/maintain/nearby'
import { device, navigateTo } from '@/runtime'
import { useStore } from '@/store'

const LIST = 'car/pages/regulations/regulations'
const PICKER = 'car/pages/regulations/cityselect'
const HOME = 'pages/home/home'
const SHENZHEN = { latitude: 22.5459, longitude: 114.0528 }
const GUANGZHOU = { latitude: 23.1255, longitude: 113.259 }
/**
 * Replaces the phone's position for whatever asks next. Without a place the promise rejects, as on
 * a phone that has no signal; a page that has already asked is not affected.
 */
const isAt = (place: typeof SHENZHEN | undefined) => {
  device.position = () => (place ? Promise.resolve(place) : Promise.reject(new Error('no signal')))
}
/** The map service names the next places so. */
function name(app: TestApp, addressComponent: object) {
  // Keeps the fetch it finds and passes on to it what isn't a geocode request. Called twice in a
  // test, the later wrapper answers geocoding first, so the newest name counts.
  const { fetch } = app.backend
  app.backend.fetch = async request =>
    request.url.includes('/geocode/regeo')
      ? Response.json({ status: '1', regeocode: { formatted_address: '路边', addressComponent } })
      : fetch(request)
}
/** for which cities restrictions were asked */
const asked = (app: TestApp) => app.sent('GetRegulationsByCityCode').map(({ path }) => path.split('/').at(-3))
/**
 * The short wait lets position, place name and restrictions come in one after the other before the
 * test looks at the page.
 */
async function open(app: TestApp, page = LIST) {
  await navigateTo(page)
  await app.wait(10)
}
// A test leaves its own `device.position` behind, even one that never resolves, so the next must
// start from a known place.
beforeEach(() => isAt(SHENZHEN))

test('who has driven on sees the restrictions of where they are now, whatever city they go by elsewhere', async () => {
  const app = await openPage(HOME)
  await open(app)
  // Compares the whole list and not just its last entry: opening the page has to ask for a single
  // city, once.
  expect(asked(app)).toEqual(['440300'])
  await app.back()
  isAt(GUANGZHOU)
  // Hangzhou is neither the old place nor the new one. Were the list to go by the stored city, it
  // would ask for neither 440300 nor 440100, and the next check would show it.
  useStore().setLocation({ ...useStore().location, city: '杭州市' })
  await open(app)
  expect(asked(app).at(-1)).toBe('440100')
  await app.tap('广州市')
  expect(app.text()).toContain('广州市 (当前城市)')
  // Looking up the place for restrictions must leave the city that the user goes by elsewhere
  // untouched.
  expect(useStore().location.city).toBe('杭州市')

  // the phone was in a pocket over night
  await app.back()
  // The position changes before the app is left, since returning is what makes the page look
  // again.
  isAt(SHENZHEN)
  await app.leaveAndReturn()
  await app.wait(10)
  expect(asked(app).at(-1)).toBe('440300')
})

test('a phone that can’t be found any more is where it was last, and the page says so', async () => {
  const app = await openPage(HOME)
  await open(app)
  await app.back()
  // Shenzhen was found on the first visit and is what the page can fall back to; without that
  // visit there would be no last place to show.
  isAt(undefined)
  await open(app)
  expect(app.text()).toContain('深圳市')
  expect(app.text()).toContain('没有获取到您现在的位置')
  await open(app, PICKER)
  // A place from an earlier search must not be marked as the current city, but as the last one
  // located.
  expect(app.text()).not.toContain('当前城市')
  expect(app.text()).toContain('深圳市 (上次定位)')
})

test('a phone that takes its time to find itself is where it was last until then', async () => {
  const app = await openPage(HOME)
  await open(app)
  await app.back()
  // Holds the resolver of the latest search. It does nothing until the page asks for a position,
  // so `find()` has to come after `open`.
  let find = () => {}
  device.position = () => new Promise(resolve => (find = () => resolve(GUANGZHOU)))
  await open(app)
  expect(app.text()).toContain('定位中')
  // Equals `PATIENCE` in whereabouts.ts: after 3000 ms the timer there shows the stored address
  // and marks it as old, while the search itself goes on.
  await app.wait(3000)
  expect(app.text()).toMatch(/深圳市.*上次所在的深圳市的限行.*重型货车禁行/s)
  // The late answer still replaces the old place, and the note about the last one has to go with
  // it.
  find()
  await app.wait(1)
  expect(app.text()).toContain('广州市')
  expect(app.text()).not.toContain('上次所在')
})

test('a city that was picked holds while the page is open', async () => {
  const app = await openPage(HOME)
  await open(app)
  await app.tap('深圳市')
  await app.tap('广州市')
  // Returning normally looks for the phone again; after a pick it must not, or Shenzhen (440300)
  // would push out the chosen Guangzhou.
  await app.leaveAndReturn()
  await app.wait(10)
  expect(asked(app).at(-1)).toBe('440100')
  await app.back()
  // The pick ends with the page: opened anew, it starts from the position once more.
  await open(app)
  expect(asked(app).at(-1)).toBe('440300')
})

test('whoever picks the city where they are is followed on from there', async () => {
  const app = await openPage(HOME)
  await open(app)
  await app.tap('深圳市')
  await app.tap('广州市')
  await app.tap('广州市')
  // Picking the entry marked as the current city undoes the earlier pick, so the move to Guangzhou
  // below is followed on return.
  await app.tap('深圳市(当前城市)')
  expect(asked(app).at(-1)).toBe('440300')
  isAt(GUANGZHOU)
  await app.leaveAndReturn()
  await app.wait(10)
  expect(asked(app).at(-1)).toBe('440100')
})

test('where nothing is known of the city, no other city’s restrictions stand', async () => {
  const app = await openPage(HOME)
  await open(app)
  // Makes sure that there were cells to begin with; otherwise the empty list expected below would
  // prove nothing.
  expect(app.all('.van-cell').length).toBeGreaterThan(1)
  name(app, { province: '西藏自治区', city: '林芝市', district: '巴宜区' })
  await app.leaveAndReturn()
  await app.wait(10)
  expect(app.text()).toContain('暂无林芝市的限行信息')
  expect(app.all('.van-cell')).toEqual([])
  // An empty part of the address comes as an empty array, not as an empty text, so code that reads
  // it can't rely on a string.
  name(app, { province: '广东省', city: '东莞市', district: [] })
  await app.leaveAndReturn()
  await app.wait(10)
  expect(asked(app).at(-1)).toBe('441999')
  expect(app.text()).toContain('全市国三及以下柴油货车禁行')
})

// Both places have an empty array for their city. The name then has to come from the district for
// 仙桃市, but from the province for 重庆市, whose district 云阳县 must not be taken for the city.
test.each([
  ['a county that is a city of its own', { province: '湖北省', city: [], district: '仙桃市' }, '仙桃市', '429095'],
  ['a municipality', { province: '重庆市', city: [], district: '云阳县' }, '重庆市', '500099'],
])('%s', async (_, place, city, code) => {
  const app = await openPage(HOME)
  name(app, place)
  await open(app)
  expect(app.text()).toContain(city)
  expect(asked(app)).toEqual([code])
})

test('distances to shops and stations are those of today', async () => {
  const app = await openPage(HOME)
  await open(app, 'maintain/pages/index/index')
  isAt(GUANGZHOU)
  await open(app, 'maintain/pages/shop_list/shop_list')
  // With one digit the two may differ by less than 0.05: 23.1255 passes against 23.12, while
  // Shenzhen's 22.5459 would not.
  expect(Number(app.sent('GetShopListBySearch').at(-1)!.query.Latitude)).toBeCloseTo(23.12, 1)
  isAt(SHENZHEN)
  await open(app, 'driverStation/pages/index/index')
  expect(app.sent('GetHPostHouseList2').at(-1)!.body).toMatchObject({ latitude: expect.closeTo(22.54, 1) as number })
})

test('a list of distances counts from one place, though the phone finds itself only while it is read', async () => {
  let find = () => {}
  device.position = () => new Promise(resolve => (find = () => resolve(GUANGZHOU)))
  // Hides the helper of the same name. It notes the whole degree of latitude per request: 22 for
  // Shenzhen, 23 for Guangzhou.
  const asked: number[] = []
  let shops!: ReturnType<typeof useNearbyShops>
  const app = await openWith(() => {
    useStore().setLocation({ ...SHENZHEN, city: '深圳市' })
    const row = (at: number) => ({ maintainerId: at }) as unknown as RepairShopRow
    shops = useNearbyShops(async ({ Latitude }, page) => {
      asked.push(Math.floor(Latitude))
      return { data: [row(page)] }
    })
    // Not awaited, because the position stays open until `find()` is called and the test has to go
    // on meanwhile.
    void shops.list.start()
    return () => null
  })
  await app.wait(3000)
  expect(app.text()).toContain('距离按上次的位置计算')
  find()
  await app.wait(1)
  // The position is known by now, yet page two must still count from 22, or distances within one
  // list would have two origins. The refresh starts a new list and may move to 23.
  await shops.list.more()
  await shops.list.refresh()
  expect(asked).toEqual([22, 22, 23])
})

test('a seller hears where a buyer is, though the app hadn’t asked the phone before', async () => {
  const app = await openPage(HOME, { user: 1001 })
  const truck = app.backend.rows(trucks).find(isForSale)!
  await navigateTo('towhandcar/pages/carDetails/carDetails', { id: truck.id })
  await app.wait(10)
  await app.tap('询底价')
  expect(app.sent('MoreInsertDealerInquiry')[0]!.body).toMatchObject([{ AreaName: '深圳市' }])
})

test('whoever steps back while the phone still looks for itself stays where they are, and the seller hears of them', async () => {
  // A search that never ends, so the inquiry can't wait for it without limit.
  device.position = () => new Promise(() => {})
  const app = await openPage(HOME, { user: 1001 })
  const truck = app.backend.rows(trucks).find(isForSale)!
  await navigateTo('towhandcar/pages/carDetails/carDetails', { id: truck.id })
  await app.wait(10)
  await app.tap('询底价')
  await app.back()
  // Gives the wait for the phone time to run out after the user has left. The inquiry must still
  // go out once, and its outcome must not move the user away from the home page.
  await app.wait(3000)
  expect([app.route(), app.sent('MoreInsertDealerInquiry').length]).toEqual([HOME, 1])
})
