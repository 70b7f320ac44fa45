/*
 * Mounts the partner's station list by itself and checks what it asks the backend for as position,
 * picked place and filters change, then how it opens orders and starts a charge. The phone's
 * position, scanner and page opener are replaced on `device`, so a test decides when they answer
 * and with what. Requests are read back from the app in the order they were sent, which shows both
 * a missing reload and one too many.
 */
import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { partnerPiles } from '#backend/content/charging/partner/stations'
import { keepFramesHere } from '#tests/frames'
import { openWith } from '#tests/openWith'
import { device, type NamedPage } from '@/runtime'
import { settings } from '@/settings'
import { useStore } from '@/store'
import PartnerStations from './PartnerStations.vue'
import { useNearby } from './useNearby'

keepFramesHere()
/**
 * The origin that a partner page speaks from; messages are answered according to it in the last
 * test.
 */
const PARTNER = `https://${settings.bridgeHosts[0]}`
const CHENGDU = { latitude: 30.57, longitude: 104.07 }
/**
 * Unless a test passes a position, the phone has permission but finds no signal.
 */
const open = (position: typeof device.position = () => Promise.reject(new Error('no signal'))) =>
  openWith(
    () => {
      device.permission = async () => true
      device.position = position
      return () => h(PartnerStations, { active: true })
    },
    { user: 1001 },
  )
type App = Awaited<ReturnType<typeof open>>
const asked = (app: App) => app.sent('getStationInfo').map(({ body }) => body as Record<string, unknown>)

test('stations are there before the position, and come anew around it', async () => {
  // `setTimeout` hands its third argument to `resolve`, so Chengdu is found after 3000 ms and the
  // list has to do without it until then.
  const app = await open(() => new Promise(resolve => setTimeout(resolve, 3000, CHENGDU)))
  expect(app.text()).toContain('龙岗区')
  expect(app.text()).not.toMatch(/已为你推荐深圳市数据|km/)
  await app.wait(3000)
  expect(app.text()).toMatch(/双流区.*km/s)
  expect(app.text()).not.toContain('龙岗区')
  // `location` starts with the longitude: 114 is around Shenzhen, 104 around Chengdu. Two entries
  // mean one load before the position and one after.
  expect(asked(app).map(({ location }) => String(location).slice(0, 3))).toEqual(['114', '104'])
  expect(app.text().match(/价格最低/g)).toHaveLength(1)
})

test('all pages of a list are around the place of its first', async () => {
  let nearby: ReturnType<typeof useNearby> | undefined
  await openWith(
    () => {
      nearby = useNearby(() => {})
      return () => h('p')
    },
    { user: 1001 },
  )
  // Asking for page 1 fixes the place for the pages after it. The store moves to Chengdu in
  // between, yet page 2 keeps the first place, or the list would skip or repeat stations; a new
  // page 1 takes up the move.
  const first = nearby!.place(1)
  useStore().setLocation({ ...CHENGDU, city: '成都市' })
  expect(nearby!.place(2)).toEqual(first)
  expect(nearby!.place(1)).toEqual({ ...CHENGDU, isOwn: true })
})

test('a place that was picked counts more than the position that comes late', async () => {
  const app = await open(() => new Promise(resolve => setTimeout(resolve, 3000, CHENGDU)))
  await app.tap('搜索')
  await app.type('搜索地点', '番禺')
  await app.wait(500)
  await app.tap('番禺区物流园')
  await app.tap('确定')
  expect(app.text()).toContain('番禺区物流园附近的充电桩')
  // The position arrives now, after the pick. A third request starting with 104 would mean that it
  // had pushed out the place the user chose.
  await app.wait(3000)
  expect(asked(app).map(({ location }) => String(location).slice(0, 3))).toEqual(['114', '113'])
})

test('without a position Shenzhen is shown, and the user told why', async () => {
  const app = await open()
  expect(app.text()).toContain('未授权位置信息,已为你推荐深圳市数据')
})

test('speed and tag narrow the list; the chosen tag lets go when it is tapped again', async () => {
  const app = await open()
  // A filter is found by the text it shows. Once a speed is chosen its button reads 慢充, which is
  // why the last call opens it under that name.
  const choose = async (filter: string, choice: string) => {
    await app.tap(filter)
    await app.tap(choice)
  }
  await choose('快慢充', '慢充')
  await choose('筛选', '有雨棚')
  await choose('筛选', '有雨棚')
  await choose('慢充', '全部')
  expect(app.text()).toContain('快慢充')
  // The first pair is the load on opening, before any choice. The tag falls back to empty on its
  // second tap while speed 2 stays.
  expect(asked(app).map(({ chargeType, tagId }) => [chargeType, tagId])).toEqual([
    ['', ''],
    [2, ''],
    [2, 5],
    [2, ''],
    ['', ''],
  ])
})

test('orders open once the platform knows the user, and ask for their page once', async () => {
  const app = await open()
  // The first tap meets a failed request and the second is asked to try later; neither may keep
  // the following taps from opening the page.
  app.fail('getUserCenterUrl', 500)
  await app.tap('订单')
  expect(app.text()).toContain('请求出错')
  await app.tap('订单')
  expect(app.text()).toContain('请稍后重试')
  for (let times = 0; times < 2; times++) {
    await app.tap('订单')
    expect(app.route()).toBe('pages/webview/webview-nav')
    expect(app.query().url).toContain(`seq=${app.query().uaAppend}`)
    await app.back()
  }
  // Four taps leave two requests, so coming back and tapping again doesn't ask for the address
  // anew.
  expect(app.sent('getUserCenterUrl')).toHaveLength(2)
})

test('a refused start is told, and the next one goes on', async () => {
  const app = await open()
  const [free, busy] = ['free', 'busy'].map(state => app.backend.rows(partnerPiles).find(pile => pile.state === state)!)
  // Three scans in turn: one that yields no code, one of a busy pile, and from then on the free
  // one, which also answers the page's own scan further down.
  const scan = vi.fn().mockResolvedValueOnce(undefined).mockResolvedValueOnce(busy!.code).mockResolvedValue(free!.code)
  device.scan = scan
  await app.tap('扫码充电')
  // A scan without a code ends there, with no start requested.
  expect(app.sent('getStartChargeUrl')).toEqual([])
  await app.tap('扫码充电')
  expect(app.text()).toContain('充电桩正在使用中')

  const showPage = vi.fn(async (_page: NamedPage) => {})
  device.showPage = showPage
  await app.tap('扫码充电')
  // Takes what the app handed to the page opener: the address, the agent that the address must
  // repeat as `seq`, and the function that answers the page's messages.
  const [{ address, agent, hear }] = showPage.mock.calls[0]!
  expect(address).toContain(`/partner/charge?seq=${agent}`)
  // Runs what it is given at once and passes its result on, so the scan goes through while the
  // calls are counted.
  const aside = vi.fn(ask => ask())
  // The same message from another origin gets no answer, and the scanner isn't opened for it.
  expect(await hear('https://elsewhere.example', { action: 'scanCode' }, aside)).toBeUndefined()
  expect(aside).not.toHaveBeenCalled()
  expect(await hear(PARTNER, { action: 'scanCode' }, aside)).toEqual({ action: 'scanCode', data: free!.code })
  expect(aside).toHaveBeenCalledOnce() // or the page would hide what the scanner asks
})
