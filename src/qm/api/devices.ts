import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** A device in a vehicle: its register record, its live state, or one over the other. */
export interface TboxDeviceState {
  id: number
  /** the device's number, a text: it may begin with zeros */
  imei: string
  deviceName?: string
  deviceModel?: string
  simCardNumber?: string
  /** see `TboxNumDeviceType` */
  deviceType?: number
  /** the video platform of a device of type 2: see `EnumAdasChannelPageUrl` */
  channel?: number
  /** 0: in no vehicle */
  carId?: number
  carNumber?: string
  companyId?: number
  /** see `lockScenes` */
  looktake?: number | null
  lookStatus?: string
  /** longitude and latitude in WGS-84, numbers or texts; 0 when it has no position */
  x?: number | string
  y?: number | string
  /** degrees */
  dir?: number
  /** km/h */
  speed?: number
  /** when it was last heard, in ms */
  systime?: number
  /** when it last knew its position, in s */
  gpstime?: number
  /** % */
  battery?: number
  /** V */
  voltage?: number
  /** km */
  mileage?: number
  accStatus?: string
  createTime?: string | number
  /** told by `computeState` */
  state?: number
  stateText?: string
  /** found for its position */
  address?: string
}

/** Something that a vehicle's device has reported. */
export interface DeviceAlarm {
  id: number
  /** see `TboxEnumAlarm`, also the dictionary "userWarningAlarm" */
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
  userId?: string
  belonging?: number
  dataAuthority?: string
}

/** What a video terminal has reported, with the platform's own name for it. */
export interface AdasAlarm {
  alarm_desc: string
  carNumber: string
  device_id: string
  alarm_time: string
  /** WGS-84 */
  lat: number
  lng: number
}
export interface AdasAlarmQuery {
  pageIndex: number
  pageSize: number
  carNumber: string
  deviceId: string
  event_type: string
  /** ms */
  startTime: number
  endTime: number
  /** "2024-05-01T00:00:00" */
  startSystime: string
  endSystime: string
}

/** A point of a track, in WGS-84. `systime` is in ms, on tracks of ADAS devices in s. */
export interface TrackPoint {
  x: number | string
  y: number | string
  systime: number
  /** km/h */
  speed: number
}
export interface TrackQuery {
  id: number
  /** ms */
  startTime: number
  endTime: number
  startTimeText: string
  endTimeText: string
  curTime: number
  curTimeText: string
  channel: number | null
  deviceType: number | null
  imei: string | null
}

/** Where a vehicle stood, in WGS-84; from `gpstime` to `gpstime1`, in s. */
export interface DeviceStop {
  x: number | string
  y: number | string
  gpstime: number
  gpstime1: number
}

export interface SentCommand {
  carNumber: string
  /** see `commandResults` */
  cmdstate: number
  content: string
  sender: string
  sendtime: string
}

/** Cuts a vehicle's power, or gives it back: JT/T 808's terminal control. The device is told by its `id` and `deviceNum`
 *  or by its `imei` alone. */
export interface LockCommand {
  id?: number
  deviceNum?: string
  imei?: string
  carNumber: string
  msgId: 33029
  seq: 10
  timeout: 5
  param: { cmd: 100 | 101 }
}

type Rows<Row> = StatusReply<{ data?: Row[] | null }>
type Id = { id: number | string }
export const devices = calls(fleet, {
  tboxDeviceAdd: post<
    Pick<TboxDeviceState, 'carNumber' | 'carId' | 'imei' | 'simCardNumber' | 'deviceType' | 'companyId'> & {
      fleetCompanyId: number
    },
    StatusReply
  >('/api/ApptboxDevice/Add'),
  /** takes the whole record, as it was stored but for what is changed */
  ApptboxDeviceEdit: post<
    Omit<TboxDeviceState, 'companyId'> & { companyId: number | null; isUpdate: true },
    StatusReply
  >('/api/ApptboxDevice/Edit'),
  ApptboxDeviceGetDetail: post<Id, StatusReply<TboxDeviceState | null>>('/api/ApptboxDevice/GetDetail'),
  tboxDeviceList: post<
    { pageIndex: number; pageSize: number; deviceRunStatus: number; carNumber: string; offlineSort: 0 | 1 },
    Rows<TboxDeviceState>
  >('/api/ApptboxDevice/List'),
  /** a new vehicle and its device at once */
  tboxDeviceAddCarboxDevice: post<
    {
      fleetCompanyId: number
      cdName: string
      carNumber: string
      model: number
      modelName: string
      carType: number
      frameNumber: string
      engineNumber: string
      imei: string
      carId: 0
      deviceModel: string
      deviceName: string
      deviceType: number
      simCardNumber: string
    },
    StatusReply
  >('/api/ApptboxDevice/AddCarboxDevice'),
  tboxDeviceGetDeviceState: get<Id, StatusReply<TboxDeviceState | null>>('/api/ApptboxDevice/GetDeviceState'),
  tboxDeviceGetdeviceLocation: post<TrackQuery, StatusReply<TrackPoint[] | null>>(
    '/api/ApptboxDevice/GetdeviceLocation',
  ),
  tboxDeviceSetCommand: post<LockCommand, StatusReply>('/api/ApptboxDevice/SetCommand'),
  tboxDeviceGetUserWarningListById: post<AlarmQuery, Rows<DeviceAlarm>>('/api/ApptboxDevice/GetUserWarningListById'),
  /** Without `_id` every alarm of the company counts as dealt with: name it, or call `setAllDispose`. */
  tboxDeviceUpdateWarningState: post<{ _id: string; isdispose: boolean }, StatusReply>(
    '/api/ApptboxDevice/UpdateWarningState',
  ),
  setAllDispose: post<void, StatusReply>('/api/ApptboxDevice/UpdateWarningState'),
  tboxDeviceGetUserWarningInfo: post<object, StatusReply<DeviceAlarm | null>>('/api/ApptboxDevice/GetUserWarningInfo'),
  tboxDevicecommandSendLis: post<
    { companyName: string; imei: string; carNumber: string; pageIndex: number; pageSize: number },
    Rows<SentCommand>
  >('/api/ApptboxDevice/commandSendLis'),
  /** times in s */
  GetTboxDeviceStop: post<
    { carNumber: string; imei: string; startTime: number; endTime: number },
    StatusReply<DeviceStop[] | null>
  >('/api/ApptboxDevice/GetTboxDeviceStop'),
  /** How a wireless device reports; `modeValue`: "300,120" every 300 s for 120 minutes, "08:30,24" from then every 24 hours. */
  AddSetCommand: post<{ id: number; userId: number; model: number; modeValue: string }, StatusReply>(
    '/api/ApptboxDevice/AddSetCommand',
  ),
  /** `command`: "…,model,first value,second value#" */
  GetSelSetCommand: get<Id, StatusReply<{ command?: string | null } | null>>('/api/AppCarinfo/SelSetCommand'),
  AppUsersharelocation: post<{ sharedeviceidvalue: string; url: string }, StatusReply<{ url?: string } | null>>(
    '/api/AppUser/sharelocation',
  ),
  /** times in s, also those of the points */
  tboxDeviceGetAdasLocation: post<
    { deviceId: string; startTime: number; endTime: number },
    StatusReply<TrackPoint[] | null>
  >('/api/ApptboxDevice/GetAdasLocation'),
  tboxDeviceGetAdasMileageList: post<
    {
      carNumber: string
      carId: number
      month: number
      monthtext: string
      monthValue: number
      /** s */
      startGpstime: number
      endGpstime: number
      pageIndex: number
      pageSize: number
    },
    Rows<{ gpstime: string | number; number: number }>
  >('/api/ApptboxDevice/GetAdasMileageList'),
  tboxDeviceWarningListmg: post<AdasAlarmQuery, Rows<AdasAlarm>>('/api/ApptboxDevice/WarningListmg'),
})
