/*
 * Answers where a device drove, where it stopped and how far it went each day, for several callers
 * that differ in units and field names. Each route finds a device the caller may see, turns the
 * sent times into ms, asks the drives for the track, stops or distance, and renames the result.
 * The track routes refuse an unknown device through ownDevice, while the stop and mileage routes
 * answer with an empty list.
 */
import { transformFromWGSToGCJ } from '../../../src/utils/geo.ts'
import { addressAt } from '../../map/service.ts'
import { mustTell, paged, status } from '../../replies.ts'
import { DAY, timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { desk } from '../organisation/desk.ts'
import { kmOn, midnight, stopsOf, trackOf } from './drives.ts'
import { ownDevice, recordOf, seenDevice, seenDevices } from './state.ts'

const seconds = (time: number) => Math.floor(time / 1000)
/** "2024-05-01 08:03:09" */
export const spaced = (time: number): string => timeText(new Date(time)).replace('T', ' ')
/**
 * The T makes it a date-time without a zone, which is read as local time. Text that can't be read
 * gives NaN, not an error.
 */
export const moment = (text: unknown): number => Date.parse(String(text).replace(' ', 'T'))

/**
 * Mind the order: the conversion takes y before x, but addressAt takes longitude before latitude.
 */
function addressIn(world: World, x: number, y: number) {
  const { longitude, latitude } = transformFromWGSToGCJ(y, x)
  return addressAt(world, [longitude, latitude])
}

export default desk(({ post }) => {
  // Times come in and go out in ms here, unlike in the next route.
  post<{ id: number; startTime: number; endTime: number }>('/api/ApptboxDevice/GetdeviceLocation', call => {
    const { id, startTime, endTime } = call.body
    const device = ownDevice(call, { id })
    return status.ok(
      trackOf(device, Number(startTime), Number(endTime)).map(({ x, y, speed, time }) => ({
        x,
        y,
        speed,
        systime: time,
      })),
    )
  })
  // This one speaks seconds both ways: a startTime of 1_700_000_000 becomes 1_700_000_000_000 for
  // trackOf, and each point's time is divided back down.
  post<{ deviceId: string; startTime: number; endTime: number }>('/api/ApptboxDevice/GetAdasLocation', call => {
    const { deviceId, startTime, endTime } = call.body
    const device = ownDevice(call, { imei: deviceId })
    return status.ok(
      trackOf(device, Number(startTime) * 1000, Number(endTime) * 1000).map(({ x, y, speed, time }) => ({
        x,
        y,
        speed,
        systime: seconds(time),
      })),
    )
  })
  // The device is found by its number alone; the id sent along is then held against the one found.
  post<{ id: number; deviceid: string; begintime: string; endtime: string }>('/api/AdasXj/querytracks', call => {
    const { deviceid, begintime, endtime } = call.body
    const device = ownDevice(call, { imei: deviceid })
    mustTell(call.body, { id: device.id }, '设备信息已变更，请刷新后重试')
    return status.ok({
      records: trackOf(device, moment(begintime), moment(endtime)).map(({ x, y, speed, time }) => ({
        callon: x,
        callat: y,
        speed,
        updatetime: spaced(time),
      })),
    })
  })

  post<{ carNumber: string; imei: string; startTime: number; endTime: number }>(
    '/api/ApptboxDevice/GetTboxDeviceStop',
    call => {
      const { carNumber, imei, startTime, endTime } = call.body
      const device = seenDevice(call, { imei })
      // The plate has to match the car the device sits in now, so a device that has moved to
      // another car shows no stops under the old plate.
      if (!device || recordOf(call, device).carNumber !== carNumber) return status.ok([])
      const stops = stopsOf(device, Number(startTime) * 1000, Number(endTime) * 1000)
      return status.ok(
        stops.reverse().map(({ x, y, since, until }) => ({ x, y, gpstime: seconds(since), gpstime1: seconds(until) })),
      )
    },
  )
  post<{ device_id: string; start_time: string; end_time: string }>('/api/Appdevicelive/GetDeviceStopDetail', call => {
    const device = seenDevice(call, { imei: call.body.device_id })
    // Only devices of type 2 have stop details here; others get the same empty list as an unseen
    // device.
    if (!device || device.deviceType !== 2) return status.ok({ list: [] })
    const stops = stopsOf(device, moment(call.body.start_time), moment(call.body.end_time)).reverse()
    return status.ok({
      list: stops.map(({ x, y, since, until }) => ({
        address: addressIn(call, x, y),
        duration: seconds(until - since),
        start_time: spaced(since),
        end_time: spaced(until),
      })),
    })
  })

  // The days of a month, the newest first, as the video platform counts them.
  type Month = { carId: number; carNumber: string; startGpstime: number; endGpstime: number }
  post<Month>('/api/ApptboxDevice/GetAdasMileageList', call => {
    const { carId, carNumber, startGpstime, endGpstime } = call.body
    const device = seenDevices(call).find(
      each => each.deviceType === 2 && each.carId === Number(carId) && recordOf(call, each).carNumber === carNumber,
    )
    const rows: { gpstime: string; number: number }[] = []
    const first = midnight(startGpstime * 1000)
    // Days still to come are cut off, so a request for the whole current month begins with today.
    const last = Math.min(midnight(endGpstime * 1000), midnight(Date.now()))
    // Half a day back from midnight lands around noon of the day before, and midnight then finds
    // that day's start. Subtracting a full DAY could miss it where clocks change and a day has 23
    // or 25 hours. Without a device the loop never starts and the page is empty.
    for (let day = last; device && day >= first; day = midnight(day - DAY / 2))
      rows.push({ gpstime: timeText(new Date(day)), number: kmOn(device, day) })
    return paged(call, rows)
  })
})
