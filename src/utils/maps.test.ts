/*
 * Tests the map calls without a network: a replaced carrier records each request's address and
 * answers with a prepared reply. The key comes from a function that the tests replace as well, so
 * they can delay it, refuse it or count its readings. The first tests look at how questions are
 * written and replies tidied, the last two at the queue and at a missing key.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setCarrier, type Carrier } from '../runtime/transport'
import { getDrivingRoute, getInputtips, MapKeyError, reverseGeocoder2, useMapKey } from './maps'

let questions: URL[]
let before: Carrier

/** The map service as it answers `reply`. */
const service = (reply: object) => (request: Request) => {
  // Recorded as soon as the request arrives, so a test can see a question before it is answered.
  questions.push(new URL(request.url))
  return Promise.resolve(Response.json(reply))
}

beforeEach(() => {
  questions = []
  before = setCarrier(service({}))
  useMapKey(async () => 'k1')
})
// The carrier and the key reader outlast a test, so both are put back, and so is the clock in case
// a test has faked it.
afterEach(() => {
  setCarrier(before)
  useMapKey(async () => undefined)
  vi.useRealTimers()
})

test('an address, whole and in parts', async () => {
  // The service writes an empty field as an empty list; the result must have an empty text there.
  const addressComponent = { country: '中国', province: '北京市', city: [], district: '东城区' }
  setCarrier(service({ status: '1', regeocode: { formatted_address: '北京市东城区1号', addressComponent } }))
  expect((await reverseGeocoder2(39.90912345678, 116.4)).regeocodeData.formatted_address).toBe('北京市东城区1号')
  expect(questions[0]!.pathname).toMatch(/\/v3\/geocode\/regeo$/)
  // Longitude goes first, unlike in the call, and the latitude is cut to six decimals.
  expect(Object.fromEntries(questions[0]!.searchParams)).toEqual({ location: '116.4,39.909123', key: 'k1' })
  expect(await reverseGeocoder2(39.9, 116.4, false)).toEqual({
    latitude: 39.9,
    longitude: 116.4,
    address: { country: '中国', province: '北京市', city: '', district: '东城区', address: '北京市东城区1号' },
  })

  setCarrier(service({ status: '1', regeocode: { formatted_address: [], addressComponent: [] } }))
  expect((await reverseGeocoder2(1, 1)).regeocodeData.formatted_address).toBe('')
})

test('routes and tips', async () => {
  setCarrier(service({ status: '1', route: { paths: [{ distance: '12345' }] } }))
  const route = await getDrivingRoute({ origin: '1,2', destination: '3,4', waypoints: ['5,6', '7,8'], strategy: 1 })
  // The service sends the distance as text, the caller gets a number.
  expect(route.paths[0]!.distance).toBe(12345)
  expect(questions[0]!.searchParams.get('waypoints')).toBe('5,6;7,8')

  setCarrier(
    service({
      status: '1',
      tips: [
        { name: '加油站', location: [] },
        { name: '南门', location: '1,2' },
      ],
    }),
  )
  const { tips } = await getInputtips('门', '深圳市', true)
  expect(tips.map(tip => tip.location)).toEqual(['', '1,2'])
  expect(Object.fromEntries(questions[1]!.searchParams)).toEqual({
    keywords: '门',
    city: '深圳市',
    citylimit: 'true',
    key: 'k1',
  })
})

test('what the service refuses is a failure', async () => {
  // The second reply claims success but lacks the address, which must count as a failure too.
  for (const reply of [{ status: '0', info: 'INVALID_USER_KEY' }, { status: '1' }]) {
    setCarrier(service(reply))
    await expect(reverseGeocoder2(1, 1)).rejects.toThrow('地图服务请求失败')
  }
})

test('five calls at a time, in order, and one key for all', async () => {
  const open: (() => void)[] = []
  const answer = service({ status: '1', tips: [] })
  setCarrier(async request => {
    const response = answer(request)
    // Holds each answer back until the test calls its entry in `open`, so the calls stay under
    // way.
    await new Promise<void>(resolve => open.push(resolve))
    return response
  })
  const readKey = vi.fn(async () => 'k2')
  useMapKey(readKey)
  const calls = Promise.all([...'abcdefgh'].map(keyword => getInputtips(keyword)))
  const asked = () => questions.map(url => url.searchParams.get('keywords')).join('')
  await vi.waitFor(() => expect(asked()).toBe('abcde'))
  // Finishing any one call, here the fourth, makes room for exactly one more: f.
  open[3]!()
  await vi.waitFor(() => expect(asked()).toBe('abcdef'))
  // Resolving the fourth a second time does nothing; the others make room for g and h.
  open.forEach(finish => finish())
  await vi.waitFor(() => expect(asked()).toBe('abcdefgh'))
  // The last two have joined the list only now, so it has to be run through again.
  open.forEach(finish => finish())
  await calls
  expect(readKey).toHaveBeenCalledTimes(1)
})

test('without a key every call fails in time, and the next one asks for the key anew', async () => {
  vi.useFakeTimers()
  // This key never arrives, so only the time limit can end the calls.
  useMapKey(() => new Promise(() => {}))
  const calls = Promise.allSettled([...'abcdefgh'].map(keyword => getInputtips(keyword)))
  // Ten seconds must do for all eight, including the three beyond the first five: the waiting
  // doesn't add up by turns.
  await vi.advanceTimersByTimeAsync(10_000)
  for (const call of await calls) expect(call).toEqual({ status: 'rejected', reason: new MapKeyError() })
  expect(questions).toEqual([])

  // Fails on the first reading and gives the key from the second on, so a failure that was
  // remembered would break the last call.
  const readKey = vi.fn(async (): Promise<string | undefined> => 'k3').mockRejectedValueOnce(new Error('offline'))
  useMapKey(readKey)
  setCarrier(service({ status: '1' }))
  await expect(getInputtips('a')).rejects.toThrow('获取配置文件失败')
  // A successful reply without tips gives an empty list, whereas an address missing from its reply
  // is a failure.
  await expect(getInputtips('a')).resolves.toEqual({ tips: [] })
})
