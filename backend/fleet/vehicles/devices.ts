/*
 * Vehicles 1 to 36 each get one device here, which can be found by vehicle or asked for its state
 * by its own id.
 */
import { status } from '../../replies.ts'
import { desk } from '../organisation/desk.ts'
import { collection, type World } from '../../world.ts'

/** The device in a vehicle. */
export interface FittedDevice {
  id: number
  imei: string
  carId: number
}
export const fittedDevices = collection<FittedDevice>('id', () =>
  Array.from({ length: 36 }, (_, index) => ({
    id: index + 1,
    imei: String(868120300000001 + index * 17),
    carId: index + 1,
  })),
)
export const deviceOf = ({ rows }: World, carId: number): FittedDevice | undefined =>
  rows(fittedDevices).find(device => device.carId === carId)

export default desk(({ get }) => {
  get('/api/ApptboxDevice/GetDeviceState', ({ query, find }) => {
    const device = find(fittedDevices, query.id)
    if (!device) return status.refuse('该设备不存在')
    // The reported time trails the clock by 47 seconds per id, so device 3 is 141 seconds behind.
    return status.ok({ id: device.id, imei: device.imei, systime: Date.now() - device.id * 47_000 })
  })
})
