import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** The video service answers inside `data`; `error` 0 is a success, 103 a device that is still waking up. */
export type VideoReply<Result> = StatusReply<{ error: number; reason?: string; result?: Result | null } | null>

export interface Camera {
  channel: number
  name: string
}
/** A recording of an ADAS device, "2024-05-01 09:05:10" to "2024-05-01 09:35:10". */
export interface AdasClip {
  begin_time: string
  end_time: string
}
/** A recording that is being played; the device stops without a heartbeat. */
export interface RemotePlayHandle {
  channel: number
  play_id: string
  device_id: string
}

/** Live and recorded video of ADAS devices (channel 2). `device_id` is the device's number, a text. */
export const devicelive = calls(fleet, {
  deviceliveGetDeviceLiveProperty: post<{ device_id: string }, VideoReply<{ camera?: Camera[] }>>(
    '/api/Appdevicelive/GetDeviceLiveProperty',
    { inAddress: true },
  ),
  devicelivegetdeviceliveaddr: get<
    { device_id: string; channel: number; source: 3 },
    VideoReply<{ channel: number; live_addr: string }>
  >('/api/Appdevicelive/getdeviceliveaddr'),
  deviceliveGetRemoteTimelines: get<
    { device_id: string; channel: number; media_type: 0; begin_time: string; end_time: string },
    VideoReply<{ timelines?: AdasClip[] | null }[]>
  >('/api/Appdevicelive/GetRemoteTimelines'),
  deviceliveStartRemotePlay: get<
    AdasClip & {
      channel: number
      device_id: string
      play_type: 2
      media_type: 0
      sourceType: 1
      stream_type: 0
    },
    VideoReply<{ play_url: string; play_id: string }>
  >('/api/Appdevicelive/StartRemotePlay'),
  deviceliveRemotePlayHeart: get<RemotePlayHandle, StatusReply>('/api/Appdevicelive/RemotePlayHeart'),
  deviceliveCloseRemotePlay: get<RemotePlayHandle, StatusReply>('/api/Appdevicelive/CloseRemotePlay'),
  deviceliveGetDeviceStopDetail: post<
    {
      device_id: string
      start_time: string
      end_time: string
      page_info: { page_num: number; page_size: number }
    },
    StatusReply<{
      list?: { address: string; duration: number; start_time: string; end_time: string }[] | null
    } | null>
  >('/api/Appdevicelive/GetDeviceStopDetail'),
})

/** A recording of a DMS device. */
export interface DmsClip {
  starttime: string
  endtime: string
  channel: number
}
/** A point of a DMS track, in WGS-84. */
export interface DmsPoint {
  callon: number | string
  callat: number | string
  updatetime: string | number
  speed: number
}

/** Video and tracks of DMS devices (channel 9). `deviceid` is the device's number, a text. */
export const adasXj = calls(fleet, {
  AdasXjXjplayVideoeStart: post<
    { deviceid: string; channels: number[]; playtype: 'flv' },
    StatusReply<{ channel: number; playurlvideo: string; playurlaudio?: string }[] | null>
  >('/api/AdasXj/XjplayVideoeStart'),
  AdasXjXjplayVideoeStop: post<{ deviceid: string; channels: number[]; videoclosetype: 0 }, StatusReply>(
    '/api/AdasXj/XjplayVideoeStop',
  ),
  AdasXjquerymedialist: post<
    {
      deviceid: string
      channel: number
      starttime: string
      endtime: string
      mediatype: 3
      storetype: 0
      offset: 8
    },
    StatusReply<DmsClip[] | null>
  >('/api/AdasXj/querymedialist'),
  AdasXjGetmediaControl: post<
    DmsClip & { deviceid: string; playcontrol: 0; playrate: 1; playtype: 'flv'; offset: 8 },
    StatusReply<{ playurlvideo?: string } | null>
  >('/api/AdasXj/GetmediaControl'),
  AdasXjquerytracks: post<
    {
      id: number
      deviceid: string
      timezone: 8
      begintime: string
      endtime: string
      begintimeText: string
      endtimeText: string
      curTime: number
      curTimeText: string
    },
    StatusReply<{ records?: DmsPoint[] | null } | null>
  >('/api/AdasXj/querytracks'),
})
