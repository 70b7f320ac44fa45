import { navigateTo, redirectTo } from '@/runtime'
import type { TboxDeviceState } from '../../api/devices'

/** Opens a device's track, on the page of its own platform; `instead` of the page in front. */
export function openTrack({ id, imei, deviceType, channel }: TboxDeviceState, instead = false) {
  const go = instead ? redirectTo : navigateTo
  return channel === 9
    ? go('qm/pages/DMS/trajectory', { deviceid: imei, id })
    : go('qm/pages/map/trajectory', { id, imei, deviceType, channel })
}
