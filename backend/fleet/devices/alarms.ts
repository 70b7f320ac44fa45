/*
 * Serves the alarms of two kinds of device. Those of GPS devices are rows of a collection,
 * generated once with their state, which the desk can mark as dealt with. Those of video terminals
 * are not stored but drawn anew for each request, from seeds that give the same result again. Both
 * kinds are limited to what the caller may see, by seenCars or seenDevices.
 */
import { EnumAdasAlarmTypes } from '../../../src/qm/api/deviceCodes.ts'
import type { AdasAlarm, DeviceAlarm } from '../../../src/qm/api/devices.ts'
import { random } from '../../random.ts'
import { paged, status } from '../../replies.ts'
import { collection } from '../../world.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { seenCars } from '../vehicles/lists.ts'
import { midnight, nextDay, told, whereabouts } from './drives.ts'
import { devices, type Device } from './register.ts'
import { recordOf, seenDevices } from './state.ts'
import { spaced } from './tracks.ts'

/**
 * Each code must be a key of EnumAdasAlarmTypes, since its description is looked up without a
 * check.
 */
const VIDEO_CODES = [3, 2, 30, 37, 15, 38, 20, 12]
const CODES = [2, 39, 18, 33, 19, 8, 34, 16]

/** What GPS devices have reported, the newest first. */
export const alarms = collection<Omit<DeviceAlarm, 'carNumber'> & { carId: number }>('id', ({ rows }) => {
  const chance = random('alarms')
  const now = Date.now()
  // Leaves out video terminals, devices without a car and those that have a heardUntil.
  const able = rows(devices).filter(
    ({ deviceType, carId, heardUntil }) => deviceType !== 2 && carId && heardUntil === undefined,
  )
  return Array.from({ length: 46 }, (_, index) => {
    const device = chance.pick(able)
    // Steps of 4,100 seconds, shifted by 60 to 3,000 more. The shift stays smaller than the step,
    // so times fall steadily and the rows come out newest first.
    const time = now - index * 4_100_000 - chance.whole(60, 3000) * 1000
    const { x, y } = device.isBlind ? { x: 0, y: 0 } : whereabouts(device, time)
    // Ids fall with age, from 46 to 1. Among the newest 14 each fourth is dealt with, which leaves
    // 11 open; older ones are closed.
    return {
      id: 46 - index,
      carId: device.carId,
      alarm: chance.pick(CODES),
      x,
      y,
      isdispose: index > 13 || index % 4 === 3,
      gpstime: Math.floor(time / 1000),
    }
  })
})

export function seenAlarms(call: Eye): DeviceAlarm[] {
  // Doubles as the permission filter: an alarm whose car is not in the map is dropped.
  const plates = new Map(seenCars(call).map(({ id, carNumber }) => [id, carNumber]))
  return call.rows(alarms).flatMap(({ carId, ...alarm }) => {
    const carNumber = plates.get(carId)
    return carNumber === undefined ? [] : [{ ...alarm, carNumber }]
  })
}

/** What a video terminal has reported: a few a day, the same whenever they are asked for. */
function videoAlarms(device: Device, from: number, until: number): Omit<AdasAlarm, 'carNumber'>[] {
  const last = Math.min(until, told(device))
  const times: number[] = []
  for (let day = midnight(from); day <= last; day = nextDay(day)) {
    // Seeded by device and day, and drawn for the whole day before the range is applied. Cutting
    // the range first would change what is drawn, and the same alarm would move between requests.
    const chance = random(`${device.imei} alarms ${new Date(day).toDateString()}`)
    times.push(...Array.from({ length: chance.whole(2, 5) }, () => day + chance.whole(0, 86_399) * 1000))
  }
  return times
    .filter(time => time >= from && time <= last)
    .map(time => {
      const { x, y } = whereabouts(device, time)
      // Taken from the alarm's own second, so it needs no further draw and stays the same for that
      // time.
      const code = VIDEO_CODES[Math.floor(time / 1000) % VIDEO_CODES.length]!
      const alarm_desc = EnumAdasAlarmTypes[code]!
      return { alarm_desc, device_id: device.imei, alarm_time: spaced(time), lat: y, lng: x }
    })
}

export default desk(({ post }) => {
  post<{ alarm?: number; carNumber?: string; isdispose?: string }>(
    '/api/ApptboxDevice/GetUserWarningListById',
    call => {
      // Filter values may be missing: no alarm code means any code, and only the text 'false'
      // narrows the list to open alarms.
      const { alarm, carNumber = '', isdispose } = call.body
      const found = seenAlarms(call).filter(
        row =>
          (!alarm || row.alarm === Number(alarm)) &&
          row.carNumber.includes(carNumber) &&
          (isdispose !== 'false' || !row.isdispose),
      )
      return paged(call, found)
    },
  )

  // Rows are stored newest first, so this finds the newest open alarm, or answers null.
  post('/api/ApptboxDevice/GetUserWarningInfo', call =>
    status.ok(seenAlarms(call).find(({ isdispose }) => !isdispose) ?? null),
  )

  // Without `_id` it means every alarm that the caller may see.
  post<{ _id?: string; isdispose?: boolean }>('/api/ApptboxDevice/UpdateWarningState', call => {
    const { _id, isdispose } = call.body
    const seen = new Set(seenAlarms(call).map(({ id }) => id))
    // Goes back to the stored rows, because seenAlarms hands out copies and a change to those
    // would be lost.
    const meant = call.rows(alarms).filter(({ id }) => seen.has(id) && (_id === undefined || String(id) === _id))
    if (_id !== undefined && !meant.length) return status.refuse('该告警不存在')
    // Without an id the alarms are closed whatever isdispose says; with one, isdispose may also
    // open the alarm again.
    for (const alarm of meant) alarm.isdispose = _id === undefined || isdispose === true
    return status.ok(1, '操作成功')
  })

  type Asked = { carNumber?: string; deviceId?: string; startTime: number; endTime: number }
  post<Asked>('/api/ApptboxDevice/WarningListmg', call => {
    const { carNumber = '', deviceId, startTime, endTime } = call.body
    // Times are in milliseconds. A terminal without a plate counts as having an empty one, so it
    // is listed only when no plate is asked for.
    const found = seenDevices(call)
      .filter(({ deviceType, imei }) => deviceType === 2 && (!deviceId || imei === deviceId))
      .map(device => ({ device, plate: recordOf(call, device).carNumber ?? '' }))
      .filter(({ plate }) => plate.includes(carNumber))
      .flatMap(({ device, plate }) =>
        videoAlarms(device, startTime, endTime).map(alarm => ({ ...alarm, carNumber: plate })),
      )
      .sort((a, b) => b.alarm_time.localeCompare(a.alarm_time))
    return paged(call, found)
  })
})
