/*
 * Checks the device routes and the drives beneath them on a whole backend, which is called
 * directly and not over a network. The tests send requests through `ask` and reach into the same
 * records with `device` and `backend.find`, so a change made there shows in the next reply. The
 * first two tests and the last one look at calculated drives and positions without any request.
 */
import { beforeEach, expect, test } from 'vitest'
import { transformFromWGSToGCJ } from '../../../src/utils/geo.ts'
import { createBackend, type Backend } from '../../index.ts'
import { place } from '../../map/streets.ts'
import { DAY } from '../../time.ts'
import { kmOn, midnight, nextDay, stopsOf, trackOf, whereabouts } from './drives.ts'
import { staff } from '../organisation/staff.ts'
import { cars } from '../vehicles/cars.ts'
import { deviceOf, devices, type Device } from './register.ts'

let backend: Backend
// oxlint-disable-next-line typescript/no-explicit-any -- replies differ by call
let ask: (path: string, body?: object) => Promise<{ status: number; message: string; data: any }>
// Tests lock vehicles and change owners and rights, so each one needs a world of its own.
beforeEach(() => {
  backend = createBackend({ print: () => {} })
  const headers = { Authorization: `Bearer ${backend.signIn(1002).access_token}` }
  ask = async (path, body) => {
    // These three paths are read with GET and take the body as a query; the others are posted as
    // JSON.
    const isRead = /GetDeviceState|SelSetCommand|GetRemoteTimelines/.test(path)
    const url = `http://localhost/fleet/api/${path}${isRead ? `?${new URLSearchParams(body as never)}` : ''}`
    const sent = isRead ? { headers } : { method: 'POST', headers, body: JSON.stringify(body ?? {}) }
    return (await backend.fetch(new Request(url, sent))).json()
  }
})
const device = (id: number) => backend.find(devices, id)!
/**
 * The page is large enough to hold a whole list, so its length can be compared with a count.
 */
const all = { pageIndex: 1, pageSize: 10_000, carNumber: '', offlineSort: 1 }
/**
 * Flat distance with fixed scales, good enough for short ways near 23 degrees north, where a
 * degree of longitude is about 111,000 × cos 23° ≈ 102,000 metres.
 */
const metres = (a: { x: number; y: number }, b: { x: number; y: number }) =>
  Math.hypot((a.x - b.x) * 102_000, (a.y - b.y) * 111_000)

test('a vehicle never jumps: not from report to report, not at midnight', () => {
  for (const { id } of backend.rows(devices).slice(0, 36)) {
    // A copy without `heardUntil` lets silent devices tell a track as well, and leaves the record
    // as it is.
    const one: Device = { ...device(id), heardUntil: undefined }
    const today = midnight(Date.now())
    const track = trackOf(one, today - 2 * DAY, today - 1)
    // Wired and video devices report every 10 seconds on a drive: at 54 km/h that is 150 metres,
    // well below 300. Wireless ones (type 0) may be silent for hours, so their gaps don't count.
    const jumps = track.filter((point, index) => index && metres(point, track[index - 1]!) > 300 && one.deviceType)
    expect(jumps, one.imei).toEqual([])
    // The two moments are looked up in the drives of different days, so this holds only if a day
    // ends where the next begins.
    expect(metres(whereabouts(one, today - 1), whereabouts(one, today))).toBeLessThan(1)
  }
})

test('a day’s drives, stops and distance tell the same story', () => {
  const day = midnight(Date.now() - 3 * DAY)
  const track = trackOf(device(1), day, nextDay(day) - 1)
  // After `slice(1)` the index lags by one, so `track[index]` is the point before `point`.
  const driven = track.slice(1).reduce((sum, point, index) => sum + metres(point, track[index]!), 0) / 1000
  // With 0 digits the ratio may be off by less than 0.5: this is a rough check, as the track cuts
  // corners between reports.
  expect(driven / kmOn(device(1), day)).toBeCloseTo(1, 0)
  const stops = stopsOf(device(1), day, nextDay(day))
  expect(stops.length).toBeGreaterThan(5)
  for (const { since, until } of stops)
    expect(track.filter(({ time, speed }) => speed > 0 && time > since && time < until)).toEqual([])
})

test('the counts are those of the lists, and each device is online, offline or in no vehicle', async () => {
  const { data: counts } = await ask('AppReportCarprofit/GetTboxInfoTj')
  const lengths = []
  for (const deviceRunStatus of [0, 1, 2, 3, 4])
    lengths.push((await ask('ApptboxDevice/List', { ...all, deviceRunStatus })).data.data.length)
  const { alltoxCount, zxtoxCount, lxtoxCount, wazCount, xstoxCount } = counts
  expect(lengths).toEqual([alltoxCount, zxtoxCount, lxtoxCount, wazCount, xstoxCount])
  // There are 36 devices in vehicles and four in none. Moving ones are no fourth group, so they
  // stay out of the sum.
  expect(zxtoxCount + lxtoxCount + wazCount).toBe(40)
})

test('a lock reaches only the vehicle that it names, is logged, and keeps it there', async () => {
  const order = (id: number, more = {}) => ({
    id,
    deviceNum: device(id).imei,
    msgId: 33029,
    seq: 10,
    timeout: 5,
    param: { cmd: 100 },
    carNumber: '',
    ...more,
  })
  const { carNumber } = (await ask('ApptboxDevice/GetDetail', { id: 1 })).data
  // Device 2 is wired too, so it gets past the check of its type and is refused for the number of
  // vehicle 1. That happens before anything is logged.
  expect((await ask('ApptboxDevice/SetCommand', order(2, { carNumber }))).status).toBe(500)
  expect((await ask('ApptboxDevice/SetCommand', order(1, { carNumber }))).status).toBe(200)
  expect((await ask('ApptboxDevice/GetDeviceState', { id: 1 })).data.lookStatus).toBe('已锁车')
  // Days after the lock, the position still comes from the drives of the day it was locked.
  expect(whereabouts(device(1), Date.now() + 5 * DAY)).toMatchObject({ speed: 0 })

  // Device 11 was last heard 61 hours ago: its order is refused, yet logged.
  const silent = (await ask('ApptboxDevice/GetDetail', { id: 11 })).data.carNumber
  expect((await ask('ApptboxDevice/SetCommand', order(11, { carNumber: silent }))).status).toBe(500)
  const log = (await ask('ApptboxDevice/commandSendLis', all)).data.data
  expect(log.slice(0, 2)).toMatchObject([
    { carNumber: silent, cmdstate: -2 },
    { carNumber, cmdstate: 0, content: '断油电' },
  ])
})

test('a video device is woken before it tells its clips; one of them passes midnight', async () => {
  const day = new Date(Date.now() - DAY).toLocaleDateString('sv')
  const clips = (id: number) =>
    ask('Appdevicelive/GetRemoteTimelines', {
      device_id: device(id).imei,
      channel: 1,
      begin_time: `${day} 00:00:00`,
      end_time: `${day} 23:59:59`,
    })
  const errors = []
  // Device 8 starts with three naps, so three requests fail and the fourth is answered.
  for (let tries = 0; tries < 4; tries++) errors.push((await clips(8)).data.error)
  expect(errors).toEqual([103, 103, 103, 0])
  const [first] = (await clips(3)).data.result[0].timelines
  // Compared as text, a bare date sorts after the times of the day before and ahead of those of
  // its own day.
  expect(first.begin_time < day && first.end_time > day).toBe(true)
})

test('a device of another company can be neither fitted nor stopped', async () => {
  const loose = backend.rows(devices).find(({ carId }) => !carId)!
  loose.ownerId = 99
  const car = backend.rows(cars).find(({ id }) => !deviceOf(backend, id))!
  const { id: carId, carNumber, fleetCompanyId } = car
  const fitted = { carId, carNumber, fleetCompanyId, imei: loose.imei, deviceType: 1 }
  expect((await ask('ApptboxDevice/Add', fitted)).message).toBe('该设备编号属于其他企业')

  const films = { deviceid: device(14).imei, channels: [1] }
  expect((await ask('AdasXj/XjplayVideoeStart', films)).data).toHaveLength(1)
  const stop = async () => (await ask('AdasXj/XjplayVideoeStop', films)).data
  backend.find(staff, 1)!.dataAuthority = ''
  expect(await stop()).toBe(0)
  backend.find(staff, 1)!.dataAuthority = '1,2,3'
  // The count of 1 also shows that the refused attempt had left the video running.
  expect(await stop()).toBe(1)
})

test('at night a vehicle stands at a crossing of the map, once its position is converted', () => {
  const { x, y } = whereabouts(device(1), midnight(Date.now()))
  // Positions are reported in WGS-84 while the map is in GCJ-02, so they must be converted before
  // they can be compared. Rounding to six decimals costs about 0.1 metre.
  const { longitude, latitude } = transformFromWGSToGCJ(y, x)
  const [east, north] = place(...device(1).home)
  expect(metres({ x: longitude, y: latitude }, { x: east, y: north })).toBeLessThan(1)
})
