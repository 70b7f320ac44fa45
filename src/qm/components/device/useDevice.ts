import { reactive } from 'vue'
import type { Position } from '@/components/map/positions'
import { hush, report } from '@/runtime'
import { format, type DateLike } from '@/utils/dates'
import { transformFromWGSToGCJ } from '@/utils/geo'
import { reverseGeocoder2 } from '@/utils/maps'
import { spotOf, stateOf } from '../../api/deviceCodes'
import { devices, type TboxDeviceState } from '../../api/devices'
import { useRefresh, type Refresh } from './useRefresh'

export interface FollowedDevice extends Refresh {
  /** as the backend keeps it: edit and hand on this one. Before the first answer, what the opener knew */
  record: TboxDeviceState
  isLoaded: boolean
  state: number | undefined
  stateText: string
  /** where it is, or was last while it knows no position */
  position: Position | undefined
  /** of that position; '' until it is found */
  address: string
}

export function positionOf(device: Pick<TboxDeviceState, 'x' | 'y'>): Position | undefined {
  const spot = spotOf(device)
  return spot && transformFromWGSToGCJ(spot.y, spot.x)
}

/** "2024-05-01 08:03:09"; a device that was never heard tells 0. */
export const timeText = (time: DateLike): string => format(time || null, 'yyyy-MM-dd hh:mm:ss') || '-'

/** A device with its state, its register record and its address, fresh every 30 seconds. The page says when to begin: `reload()`. */
export function useDevice(
  known: TboxDeviceState,
  {
    long = false,
    indicator = 'always',
  }: {
    /** for how long, or how fast: "静止 3时5分" */
    long?: boolean
    /** when a load shows an indicator */
    indicator?: 'always' | 'first'
  } = {},
): FollowedDevice {
  let latest = 0
  const refresh = useRefresh(30, async isInFront => {
    const mine = ++latest
    const loading = isInFront && (indicator === 'always' || !device.isLoaded)
    try {
      const id = Number(known.id)
      const { data: live } = await devices.tboxDeviceGetDeviceState({ id }, { loading })
      const { data: register } = await devices.ApptboxDeviceGetDetail({ id }, { loading })
      if (mine !== latest) return
      device.record = { id, imei: known.imei, ...register, ...live }
      Object.assign(device, stateOf(device.record, Date.now(), long))
      device.isLoaded = true
      place()
    } catch (error) {
      if (mine === latest) report(isInFront || !(error instanceof Error) ? error : hush(error))
    }
  })

  function place() {
    const position = positionOf(device.record)
    if (!position || (isStill(position) && device.address)) return
    Object.assign(device, { position, address: '' })
    reverseGeocoder2(position.latitude, position.longitude).then(
      ({ regeocodeData }) => {
        // A late answer belongs to a place that the vehicle has left.
        if (isStill(position)) device.address = regeocodeData.formatted_address || '-'
      },
      () => {}, // it stays without an address
    )
  }
  const isStill = ({ latitude, longitude }: Position) =>
    device.position?.latitude === latitude && device.position.longitude === longitude

  const device: FollowedDevice = reactive({
    record: known,
    isLoaded: false,
    state: known.state,
    stateText: known.stateText ?? '',
    position: positionOf(known),
    address: known.address ?? '',
    get left() {
      return refresh.left
    },
    get runs() {
      return refresh.runs
    },
    reload: refresh.reload,
  })
  return device
}
