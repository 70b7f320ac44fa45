import type { DeviceAlarm } from '../../../src/qm/api/devices.ts'
import { random } from '../../random.ts'
import { status } from '../../replies.ts'
import { collection, type World } from '../../world.ts'
import { desk, type Desk } from '../organisation/desk.ts'
import { fittedDevices } from '../vehicles/devices.ts'
import { seenCars } from '../vehicles/lists.ts'

const CODES = [2, 39, 18, 33, 19, 8, 34, 16]

/** What devices have reported, the newest first. */
export const alarms = collection<Omit<DeviceAlarm, 'carNumber'> & { carId: number }>('id', ({ rows }) => {
  const chance = random('alarms')
  const now = Math.floor(Date.now() / 1000)
  return Array.from({ length: 46 }, (_, index) => ({
    id: 46 - index,
    carId: chance.pick(rows(fittedDevices)).carId,
    alarm: chance.pick(CODES),
    isdispose: index > 13 || index % 4 === 3,
    gpstime: now - index * 4100 - chance.whole(60, 3000),
    x: 113.9 + chance.share() * 0.4,
    y: 22.5 + chance.share() * 0.3,
  }))
})

export function seenAlarms(call: World & Pick<Desk, 'sees'>): DeviceAlarm[] {
  const plates = new Map(seenCars(call).map(({ id, carNumber }) => [id, carNumber]))
  return call.rows(alarms).flatMap(({ carId, ...alarm }) => {
    const carNumber = plates.get(carId)
    return carNumber === undefined ? [] : [{ ...alarm, carNumber }]
  })
}

export default desk(({ post }) => {
  post<{ alarm?: number; carNumber?: string; isdispose?: string }>(
    '/api/ApptboxDevice/GetUserWarningListById',
    call => {
      const { alarm, carNumber = '', isdispose } = call.body
      const found = seenAlarms(call).filter(
        row =>
          (!alarm || row.alarm === Number(alarm)) &&
          row.carNumber.includes(carNumber) &&
          (isdispose !== 'false' || !row.isdispose),
      )
      return status.ok({ data: call.page(found), count: found.length })
    },
  )

  post('/api/ApptboxDevice/GetUserWarningInfo', call =>
    status.ok(seenAlarms(call).find(({ isdispose }) => !isdispose) ?? null),
  )
})
