import { navigateTo, redirectTo } from '@/runtime'
import type { TboxDeviceState } from '../../api/devices'

/** Opens a device's own page. What is known of it shows there at once, and comes by no address: anybody may write one. */
export const openDevice = (known: TboxDeviceState) =>
  navigateTo('qm/pages/tboxDevice/detail', { detail: JSON.stringify({ id: known.id }) }, known)

/** Opens a device's track, on the page of its own platform; `instead` of the page in front. */
export function openTrack({ id, imei, deviceType, channel }: TboxDeviceState, instead = false) {
  const go = instead ? redirectTo : navigateTo
  return channel === 9
    ? go('qm/pages/DMS/trajectory', { deviceid: imei, id })
    : go('qm/pages/map/trajectory', { id, imei, deviceType, channel })
}
