import { TboxNumDeviceType, WIRED, WIRELESS } from '../../../api/deviceCodes'
import { devices } from '../../../api/devices'

/** Video terminals come with their platform; staff fit the others. */
export const fittedTypes = [WIRELESS, WIRED].map(value => ({ value, text: TboxNumDeviceType[value]! }))

/** The device is in that vehicle already: the answer to its form got lost. */
export async function isFitted(form: { imei: string; carNumber: string }): Promise<boolean> {
  const imei = form.imei.trim()
  const asked = { pageIndex: 1, pageSize: 10_000, deviceRunStatus: 0, offlineSort: 1, carNumber: imei } as const
  const { data } = await devices.tboxDeviceList(asked)
  return !!data.data?.some(device => device.imei === imei && device.carNumber === form.carNumber.trim().toUpperCase())
}
