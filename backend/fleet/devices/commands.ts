/*
 * Answers requests that send commands to devices and list what was sent. An order to lock or
 * unlock is checked against device, vehicle and connection, then leaves its mark in `commandLog`
 * and in the device's `lockedAt`, from which the drives are cut off. The reporting mode of a
 * wireless device takes another way: it is checked, stored in `device.mode` and read back from
 * there, without an entry in the log.
 */
import { fuelCommands } from '../../../src/qm/api/deviceCodes.ts'
import type { SentCommand } from '../../../src/qm/api/devices.ts'
import { random } from '../../random.ts'
import { mustTell, paged, status } from '../../replies.ts'
import { daysAgo, now } from '../../time.ts'
import { collection } from '../../world.ts'
import { desk } from '../organisation/desk.ts'
import { staff } from '../organisation/staff.ts'
import { cars } from '../vehicles/cars.ts'
import { devices } from './register.ts'
import { runStatusOf, seenDevice, seenDevices } from './state.ts'

/** Every lock command that was sent, the newest first. */
export const commandLog = collection<Omit<SentCommand, 'carNumber'> & { id: number; deviceId: number; carId: number }>(
  'id',
  ({ rows }) => {
    const chance = random('commands')
    const wired = rows(devices).filter(({ deviceType, carId }) => deviceType === 1 && carId)
    return Array.from({ length: 36 }, (_, index) => {
      const device = chance.pick(wired)
      // Ids fall while the times go back, so both agree on the order: index 0 is id 36, 0.4 days
      // ago; index 2 is id 34, 3.8 days ago.
      return {
        id: 36 - index,
        deviceId: device.id,
        carId: device.carId,
        cmdstate: [0, 0, 0, -2, 0, -3, 0, 1][index % 8]!,
        content: index % 3 ? fuelCommands.lock.name : fuelCommands.unlock.name,
        sender: rows(staff)[index % 3]!.fullName,
        sendtime: daysAgo(0.4 + index * 1.7),
      }
    })
  },
)

const words = { [fuelCommands.lock.cmd]: fuelCommands.lock.name, [fuelCommands.unlock.cmd]: fuelCommands.unlock.name }

export default desk(({ get, post }) => {
  post<{ id?: number; imei?: string; deviceNum?: string; carNumber: string; param: { cmd: 100 | 101 } }>(
    '/api/ApptboxDevice/SetCommand',
    call => {
      const { id, imei, deviceNum, carNumber, param } = call.body
      const device = seenDevice(call, { id, imei: imei ?? deviceNum })
      const content = words[param?.cmd]
      if (!device || device.deviceType !== 1 || !content) return status.refuse('该设备不支持此操作')
      // Both must name the same vehicle: nobody's power is cut by mistake.
      const car = call.find(cars, device.carId)
      // For a device in no vehicle the request must carry an empty number. The imei counts only if
      // `deviceNum` was sent, as the device may have been found by its id.
      if ((deviceNum && device.imei !== deviceNum) || (car?.carNumber ?? '') !== carNumber)
        return status.refuse('设备与车辆不一致，请刷新后重试')
      const { isOnline } = runStatusOf(call, device)
      // Written before the refusal below, so that an order to a silent device is listed too, with
      // cmdstate -2.
      call.add(commandLog, next => ({
        id: next,
        deviceId: device.id,
        carId: device.carId,
        content,
        cmdstate: isOnline ? 0 : -2,
        sender: call.me.fullName,
        sendtime: now(),
      }))
      if (!isOnline) return status.refuse('设备不在线，指令未送达')
      // A second lock keeps the first moment; a later one would let drives in between count as
      // driven.
      device.lockedAt = param.cmd === fuelCommands.lock.cmd ? (device.lockedAt ?? Date.now()) : undefined
      return status.ok(1, '指令下发成功')
    },
  )

  post<{ carNumber?: string; imei?: string }>('/api/ApptboxDevice/commandSendLis', call => {
    const { imei } = call.body
    const seen = new Set(seenDevices(call).flatMap(device => (!imei || device.imei === imei ? [device.id] : [])))
    // Each entry holds the vehicle of its time, so the number shown stays right after the device
    // has moved to another.
    const rows = call
      .rows(commandLog)
      .filter(({ deviceId }) => seen.has(deviceId))
      .map(({ carId, ...row }) => ({ ...row, carNumber: call.find(cars, carId)?.carNumber ?? '' }))
      .filter(({ carNumber }) => carNumber.includes(call.body.carNumber ?? ''))
    return paged(call, rows)
  })

  post<{ id: number; userId: number; model: number; modeValue: string }>('/api/ApptboxDevice/AddSetCommand', call => {
    const { id, model, modeValue } = call.body
    mustTell(call.body, { userId: call.me.id }, '登录信息已变更，请重新登录')
    const device = seenDevice(call, { id })
    if (!device || device.deviceType !== 0) return status.refuse('该设备不支持此操作')
    const [first = '', second = ''] = String(modeValue).split(',')
    const isWhole = (text: string, most: number) => /^\d+$/.test(text) && Number(text) >= 1 && Number(text) <= most
    const isRight =
      Number(model) === 1
        ? isWhole(first, 720 * 60) && isWhole(second, 1440 * 60)
        : Number(model) === 2 && /^\d\d:\d\d$/.test(first) && isWhole(second, 1440)
    if (!isRight) return status.refuse('上报设置有误')
    // `interval` splits this text again: model 1 with '30,600' becomes '1,30,600', a report every
    // 30 seconds.
    device.mode = `${model},${modeValue}`
    return status.ok(1, '指令下发成功')
  })
  get('/api/AppCarinfo/SelSetCommand', call => {
    const device = seenDevice(call, { id: call.query.id })
    return status.ok({ command: device?.deviceType === 0 ? `MODE,${device.mode}#` : '' })
  })
})
