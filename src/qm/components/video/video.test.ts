import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { stream, type Ending } from '@/components/media/streams'
import { formatAddress, rpxToPx } from '@/runtime'
import { settings } from '@/settings'
import { devices } from '#backend/fleet/devices/register'
import { jobs } from '#backend/fleet/organisation/jobs'
import { streams } from '#backend/fleet/devices/streams'
import { openPage, type TestApp } from '#tests/openPage'

/** What plays, by its address: a way to end it. There is no video in this browser, only a clock that runs. */
const playing = new Map<string, { element: HTMLMediaElement; end: (how: Ending) => void }>()
const real = { connect: stream.connect, intercomUrl: settings.intercomUrl }
beforeEach(() => {
  // Right after midnight there would be no recordings yet.
  vi.useFakeTimers({ now: new Date().setHours(12, 0, 0, 0), toFake: ['Date'] })
  playing.clear()
  stream.connect = (element, url, _options, end) => {
    setTimeout(() => element.dispatchEvent(new Event('canplay')))
    const clock = setInterval(() => element.dispatchEvent(new Event('playing')) && (element.currentTime += 1), 1000)
    playing.set(url, { element, end })
    return () => {
      clearInterval(clock)
      playing.delete(url)
    }
  }
})
/** The page that carries the voice is the operator's. */
beforeAll(() => void Object.assign(settings, { intercomUrl: 'about:blank' }))
afterAll(() => {
  stream.connect = real.connect
  Object.assign(settings, { intercomUrl: real.intercomUrl })
})

const DETAIL = 'qm/pages/tboxDevice/detail'
let app: TestApp
async function open(page: '监控' | '回放', id: number, prepare?: (backend: TestApp['backend']) => void) {
  app = await openPage(formatAddress(DETAIL, { detail: JSON.stringify({ id }) }), { as: 'fleet', prepare })
  await app.tap(page)
}
/** Whatever has happened, no camera sends once its page is left. */
afterEach(async () => {
  if (app.route() !== DETAIL) await app.back()
  expect([app.route(), sending(), shown()]).toEqual([DETAIL, [], 0])
})
/** how many cameras show a picture; some send their sound apart */
const shown = () => [...playing.keys()].filter(url => !url.includes('audio')).length
const sending = () => app.backend.rows(streams).map(({ channel }) => channel)
const called = (call: string) => app.sent(`/api/${call}`).length

test('all cameras of a vehicle play; one that fails says why and can be tried again', async () => {
  await open('监控', 3)
  expect(shown()).toBe(3)
  await app.back()
  expect(shown()).toBe(0)

  app.fail('getdeviceliveaddr', 500)
  await app.tap('监控')
  expect(app.text()).toContain('请求出错')
  expect(shown()).toBe(2)
  await app.tap('重试')
  expect(shown()).toBe(3)
  expect(app.text()).not.toContain('重试')
})

test('live video ends after three minutes, or when it is lost, and plays again at a tap', async () => {
  await open('监控', 4)
  expect(sending()).toEqual([1, 2])
  playing.values().next().value!.end('lost')
  await app.wait(1)
  expect(app.text()).toContain('视频已中断')
  expect(sending()).toEqual([2])
  await app.wait(181_000)
  expect(app.text()).toContain('播放时间已到，自动停止')
  expect([sending(), shown()]).toEqual([[], 0])
  await app.tap('重新播放', 1)
  expect([sending(), shown()]).toEqual([[2], 1])
})

test('no camera goes on sending when nobody looks, not even one that starts after its page has gone', async () => {
  await open('监控', 4)
  await app.back()
  expect(sending()).toEqual([])

  const answer = app.hold('XjplayVideoeStart')
  await app.tap('监控')
  await app.back()
  await app.tap('监控')
  await answer()
  expect([sending(), shown()]).toEqual([[1, 2], 2])
  await app.leaveAndReturn()
  expect([sending(), shown()]).toEqual([[1, 2], 2])
})

test('a stop that got lost is sent again, unless the camera was started anew', async () => {
  await open('监控', 4)
  for (const returns of [true, false]) {
    app.fail('XjplayVideoeStop')
    await app.back()
    expect(sending()).toEqual([1])
    if (returns) await app.tap('监控')
    window.dispatchEvent(new Event('online'))
    await app.wait(1)
    expect(sending()).toEqual(returns ? [1, 2] : [])
  }
})

test.each([
  ['监控', 'XjplayVideoeStart'],
  ['回放', 'GetmediaControl'],
] as const)('%s: a camera whose answer got lost is stopped all the same', async (page, call) => {
  await open(page, 4)
  await app.back()
  app.fail(call, 'unanswered')
  await app.tap(page)
  expect(app.text()).toContain('请检查网络连接')
  expect(shown()).toBe(0)
})

test('the vehicle is heard once: the cameras are silent during a call, and a call that fails is closed', async () => {
  await open('监控', 3)
  const silent = () => [...playing.values()].every(({ element }) => element.muted)
  const say = async (data: object) => {
    const source = (app.find('iframe') as HTMLIFrameElement).contentWindow
    window.dispatchEvent(Object.assign(new Event('message'), { data, source, origin: 'null' }))
    await app.wait(1)
  }
  await app.tap('开启对讲')
  expect(app.find('iframe')!.getAttribute('src')).toMatch(/\?imei=0\d{11}$/)
  await app.tap('请求中...')
  expect(app.text()).toContain('正在连接中...')
  await say({ status: 1, loading: true })
  await app.wait(12_000)
  await say({ status: 1, loading: false, msg: '正在通话中...' })
  await app.wait(30_000)
  expect([app.text().includes('通话中...'), silent()]).toEqual([true, true])
  playing.values().next().value!.end('lost')
  await app.wait(1)
  await app.tap('重新播放')
  expect([shown(), silent()]).toEqual([3, true])
  await app.tap('通话中...')
  expect([app.find('iframe'), silent()]).toEqual([null, false])

  await app.tap('静音')
  await app.tap('开启对讲')
  await say({ status: 1, loading: true })
  await app.wait(20_000)
  expect(app.text()).toContain('连接超时')
  expect([app.find('iframe'), silent()]).toEqual([null, true])

  await app.tap('开启对讲')
  await say({ status: 0, msg: '对方已挂断' })
  expect(app.text()).toContain('对方已挂断')
  expect(app.find('iframe')).toBeNull()
})

test('who may not talk has no call', async () => {
  await open('监控', 3, ({ rows }) => {
    for (const job of rows(jobs)) job.rights = job.rights.filter(({ actionName }) => actionName !== 'voice')
  })
  expect(shown()).toBe(3)
  expect(app.text()).not.toContain('开启对讲')
})

/** Chooses yesterday: a day with all its recordings, whatever the time is. */
async function takeYesterday() {
  await app.tap('.replay-screen > header button')
  await app.wait(500)
  const days = app.all('.van-calendar__day:not(.van-calendar__day--disabled)')
  days.at(-2)!.click()
  await app.wait(500)
}
async function rest(minute: number) {
  const strip = app.find('.time-line__strip')!
  strip.scrollLeft = rpxToPx(5) * minute
  strip.dispatchEvent(new Event('scroll'))
  await app.wait(300)
}

test('a device is woken; its first recording plays and stays alive; another takes its place; leaving ends it', async () => {
  await open('回放', 3, backend => void (backend.find(devices, 3)!.naps = 2))
  expect(app.text()).toContain('设备正在唤醒中')
  await app.wait(4100)
  await takeYesterday()
  // It began the evening before, and is still one of this day's.
  expect(app.text()).toContain('23:41 - 00:07')
  expect([sending(), shown()]).toEqual([[1], 1])
  await app.wait(51_000)
  expect(called('Appdevicelive/RemotePlayHeart')).toBe(2)

  const [first] = playing.keys()
  const [strip] = app.all('.time-line__day i').slice(-1)
  await rest((parseFloat(strip!.style.left) / 100) * 1440 + 1)
  expect(shown()).toBe(1)
  expect(playing.has(first!)).toBe(false)
  expect(sending()).toEqual([1])

  await app.back()
  await app.wait(60_000)
  expect([sending(), shown()]).toEqual([[], 0])
  expect(called('Appdevicelive/RemotePlayHeart')).toBe(2)
})

test('a recording that starts too late is closed: after leaving, and after another was chosen', async () => {
  await open('回放', 3)
  const answer = app.hold('StartRemotePlay')
  await takeYesterday()
  await rest(3)
  await answer()
  expect([sending(), shown()]).toEqual([[1], 1])

  const late = app.hold('StartRemotePlay')
  await rest(5)
  await app.back()
  await late()
  expect([sending(), shown()]).toEqual([[], 0])
})

test.each([3, 4])('another camera shows its own recordings, and none of the one before (vehicle %i)', async id => {
  await open('回放', id)
  await takeYesterday()
  await app.wait(1000)
  await app.tap('暂停')
  const answer = app.hold(id === 3 ? 'GetRemoteTimelines' : 'querymedialist')
  await app.tap('.replay-screen > header button', 1)
  await app.tap(id === 3 ? '驾驶室' : '通道2')
  expect([sending(), shown(), app.all('.time-line__day i').length]).toEqual([[], 0, 0])
  await answer()
  expect([sending(), shown()]).toEqual([[2], 1])
  expect(app.find('[aria-label="播放"]')).toBeNull()
})

test('a recording ends with its length, is closed, and plays again from its beginning', async () => {
  await open('回放', 3)
  await takeYesterday()
  await app.wait(1_590_000)
  expect(app.text()).toContain('播放时间已到，自动停止')
  expect([sending(), shown()]).toEqual([[], 0])
  await app.tap('重新播放')
  expect([sending(), shown()]).toEqual([[1], 1])
})

test('a device that never wakes is given up after half a minute’s tries', async () => {
  await open('回放', 3, backend => void (backend.find(devices, 3)!.naps = 99))
  await app.wait(70_000)
  expect(called('Appdevicelive/GetRemoteTimelines')).toBe(30)
  expect(app.text()).toContain('无可回放的数据')
})
