/*
 * Works out what the app shows of a device: its live reading, its register record and the tab it
 * belongs under. The reading is not stored; liveOf derives it from the device's drives at a given
 * moment, and runStatusOf hands that reading to stateOf. Callers get devices through seenDevices,
 * which filters by the company that companyOfDevice finds, and both seenDevice and ownDevice build
 * on that filter.
 */
import { LOCKED, stateOf, WIRED, WIRELESS } from '../../../src/qm/api/deviceCodes.ts'
import type { TboxDeviceState } from '../../../src/qm/api/devices.ts'
import { must } from '../../replies.ts'
import type { World } from '../../world.ts'
import type { Eye } from '../organisation/desk.ts'
import { cars, companyOf } from '../vehicles/cars.ts'
import { interval, kmOn, midnight, told, whereabouts } from './drives.ts'
import { devices, type Device } from './register.ts'

type Live = Required<Pick<TboxDeviceState, 'x' | 'y' | 'dir' | 'speed' | 'systime' | 'gpstime'>> &
  Pick<TboxDeviceState, 'battery' | 'voltage' | 'mileage' | 'accStatus'> & { lookStatus: string }

/** What a device tells of itself now. */
export function liveOf(world: World, device: Device, now = Date.now()): Live {
  const { deviceType, lockedAt, carId } = device
  const last = told(device, now)
  const rhythm = deviceType === WIRELESS ? interval(device, false) : 10_000
  // While the device is telling, its time drops back to the last beat of its rhythm, so calls
  // within one beat agree: with 10_000, a now of 1_234_567 gives 1_230_000. A silent device keeps
  // its last time unrounded.
  const systime = last === now ? now - (now % rhythm) : last
  const { x, y, dir, speed, since } = whereabouts(device, systime)
  // A wireless device never counts as running, whatever its speed, and neither does one that has
  // gone silent.
  const runs = speed > 0 && last === now && deviceType !== WIRELESS
  const isKnown = last > 0 && !device.isBlind
  // systime is in ms but gpstime in seconds, taken from since when the device doesn't run. The
  // battery depends on the id alone: id 5 gives 85 % 63 = 22, so 56.
  return {
    x: isKnown ? x : 0,
    y: isKnown ? y : 0,
    dir: isKnown ? dir : 0,
    speed: runs ? speed : 0,
    systime,
    gpstime: isKnown ? Math.floor((runs ? systime : since) / 1000) : 0,
    ...(last && deviceType === WIRELESS ? { battery: 34 + ((device.id * 17) % 63) } : {}),
    ...(last && deviceType !== WIRELESS ? { voltage: runs ? 27.6 : 24.9, accStatus: runs ? 'ACC开' : 'ACC关' } : {}),
    ...(last && deviceType === WIRED
      ? { mileage: Math.round((world.find(cars, carId)?.mileagekm ?? 0) + kmOn(device, midnight(now))) }
      : {}),
    lookStatus: deviceType === WIRED && last ? (lockedAt ? LOCKED : '未锁车') : '',
  }
}

/**
 * The car's company wins; ownerId counts only when no car is found.
 */
export const companyOfDevice = (world: World, { carId, ownerId }: Device): number => {
  const car = world.find(cars, carId)
  return car ? companyOf(world, car) : ownerId
}

/** A device's register record. */
export function recordOf(world: World, device: Device): TboxDeviceState {
  const { id, imei, deviceName, deviceModel, simCardNumber, deviceType, channel, carId, looktake, createTime } = device
  const carNumber = world.find(cars, carId)?.carNumber ?? ''
  const companyId = companyOfDevice(world, device)
  return {
    id,
    imei,
    deviceName,
    deviceModel,
    simCardNumber,
    deviceType,
    channel,
    carId,
    carNumber,
    companyId,
    looktake,
    createTime,
  }
}

export const seenDevices = (call: Eye): Device[] =>
  call.rows(devices).filter(device => call.sees({ companyId: companyOfDevice(call, device) }))

/** A device that the caller may see, by its id or by its number. */
export const seenDevice = (call: Eye, { id, imei }: { id?: unknown; imei?: unknown }): Device | undefined =>
  seenDevices(call).find(device => (id ? device.id === Number(id) : !!imei && device.imei === String(imei)))

export function ownDevice(call: Eye, key: { id?: unknown; imei?: unknown }): Device {
  const device = seenDevice(call, key)
  must(device, '该设备不存在或已被删除')
  return device
}

/** The device list's tabs: every device is online, offline or in no vehicle. */
export function runStatusOf(world: World, device: Device, now = Date.now()) {
  if (!device.carId) return { isOnline: false, isOffline: false, isLoose: true, isMoving: false }
  // Both calls get the same now, so the reading and the judgement of its age can't drift apart.
  const { state } = stateOf({ deviceType: device.deviceType, ...liveOf(world, device, now) }, now)
  return {
    isOnline: state === 1 || state === 3,
    isOffline: state === 0 || state === 2,
    isLoose: false,
    isMoving: state === 3,
  }
}
