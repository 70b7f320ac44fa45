import { calls, get } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** How a device stands. */
export interface TboxDeviceState {
  /** when it was last heard, in ms */
  systime?: number
}

export const devices = calls(fleet, {
  tboxDeviceGetDeviceState: get<{ id: number }, StatusReply<TboxDeviceState | null>>(
    '/api/ApptboxDevice/GetDeviceState',
  ),
})
