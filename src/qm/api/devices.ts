import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** How a device stands. */
export interface TboxDeviceState {
  /** when it was last heard, in ms */
  systime?: number
}

/** Something that a vehicle's device has reported. */
export interface DeviceAlarm {
  id: number
  /** a code of the dictionary "userWarningAlarm" */
  alarm: number
  carNumber: string
  /** somebody has dealt with it */
  isdispose: boolean
  /** in seconds */
  gpstime: number
  /** WGS-84 */
  x: number
  y: number
}

export interface AlarmQuery {
  pageIndex: number
  pageSize: number
  /** "false": only those that nobody has dealt with */
  isdispose: 'false' | ''
  alarm?: number
  carNumber?: string
}

export const devices = calls(fleet, {
  tboxDeviceGetDeviceState: get<{ id: number }, StatusReply<TboxDeviceState | null>>(
    '/api/ApptboxDevice/GetDeviceState',
  ),
  tboxDeviceGetUserWarningListById: post<AlarmQuery, StatusReply<{ data: DeviceAlarm[] | null }>>(
    '/api/ApptboxDevice/GetUserWarningListById',
  ),
  tboxDeviceGetUserWarningInfo: post<object, StatusReply<DeviceAlarm | null>>('/api/ApptboxDevice/GetUserWarningInfo'),
})
