import type { Clip } from '@/components/media/clips'
import type { VideoStream } from '@/components/media/streams'
import { Failure, nextChance, TransportError } from '@/runtime'
import { parseDate } from '@/utils/dates'
import { adasXj, devicelive, type Camera, type VideoReply } from '../../api/video'

export interface Recording extends Clip {
  /** both times as the platform writes them */
  times: readonly [from: string, until: string]
}
/** A recording that a device sends until it is stopped. */
export interface Playing {
  liveUrl: string
  /** Without it every 25 seconds the device stops by itself. */
  beat?: () => Promise<unknown>
  stop: () => Promise<unknown>
}

/** What a device's video platform can do. `imei` is the device's number. */
export interface VideoPlatform {
  cameras(imei: string): Promise<Camera[]>
  /** Lets cameras send live. Each answers for itself. */
  start(imei: string, channels: number[]): Promise<Pick<VideoStream, 'liveUrl' | 'audioUrl'>>[]
  /** Missing where a camera sends only as long as somebody fetches its picture. */
  stop?(imei: string, channel: number): Promise<unknown>
  /** what the user waits for while recordings are looked for */
  waits: string
  /** the recordings of a day; undefined while the device is still waking up */
  recordings(imei: string, channel: number, day: string): Promise<Recording[] | undefined>
  play(imei: string, channel: number, recording: Recording): Promise<Playing>
}

/** What the video service answers inside a successful reply. */
function resultOf<Result>({ data }: Awaited<VideoReply<Result>>): Result {
  if (!data || data.error !== 0) throw new Failure(data?.reason || '请求失败')
  return data.result as Result
}
const recording = (from: string, until: string): Recording[] => {
  const [start, end] = [parseDate(from), parseDate(until)]
  return start && end ? [{ from: start.getTime(), until: end.getTime(), times: [from, until] }] : []
}
const quiet = { quiet: true }
const WAKING = 103

export const adas: VideoPlatform = {
  async cameras(device_id) {
    return resultOf(await devicelive.deviceliveGetDeviceLiveProperty({ device_id }, quiet))?.camera ?? []
  },
  start: (device_id, channels) =>
    channels.map(async channel => {
      const reply = await devicelive.devicelivegetdeviceliveaddr({ device_id, channel, source: 3 }, quiet)
      return { liveUrl: resultOf(reply)?.live_addr }
    }),

  waits: '设备正在唤醒中,请耐心等待...',
  async recordings(device_id, channel, day) {
    const reply = await devicelive.deviceliveGetRemoteTimelines(
      { device_id, channel, media_type: 0, begin_time: `${day} 00:00:00`, end_time: `${day} 23:59:59` },
      quiet,
    )
    const known = reply.data?.result?.[0]?.timelines ?? []
    if (reply.data?.error !== WAKING) resultOf(reply)
    else if (!known.length) return undefined
    return known.flatMap(({ begin_time, end_time }) => recording(begin_time, end_time))
  },
  async play(device_id, channel, { times: [begin_time, end_time] }) {
    const wish = { play_type: 2, media_type: 0, sourceType: 1, stream_type: 0 } as const
    const reply = await devicelive.deviceliveStartRemotePlay(
      { begin_time, end_time, channel, device_id, ...wish },
      quiet,
    )
    const { play_url, play_id } = resultOf(reply)
    const handle = { channel, play_id, device_id }
    return {
      liveUrl: play_url,
      beat: () => devicelive.deviceliveRemotePlayHeart(handle, quiet),
      stop: () => devicelive.deviceliveCloseRemotePlay(handle, quiet),
    }
  },
}

/** how often each device was told to send */
const starts = new Map<string, number>()
const countStart = (deviceid: string) => starts.set(deviceid, (starts.get(deviceid) ?? 0) + 1)

/** These cameras go on, at the vehicle's cost, until they hear that they should stop. */
async function stopDms(deviceid: string, channel: number): Promise<void> {
  const before = starts.get(deviceid)
  try {
    await adasXj.AdasXjXjplayVideoeStop({ deviceid, channels: [channel], videoclosetype: 0 }, quiet)
  } catch (error) {
    if (!(error instanceof TransportError)) throw error
    void nextChance().then(async () => {
      if (before === starts.get(deviceid)) await stopDms(deviceid, channel).catch(() => {})
    })
  }
}

export const dms: VideoPlatform = {
  cameras: async () => [1, 2].map(channel => ({ channel, name: `通道${channel}` })),
  start(deviceid, channels) {
    countStart(deviceid)
    const answer = adasXj.AdasXjXjplayVideoeStart({ deviceid, channels, playtype: 'flv' }, quiet)
    return channels.map(async channel => {
      const found = (await answer).data?.find(one => Number(one.channel) === channel)
      if (!found?.playurlvideo) throw new Failure('获取播放地址失败')
      return { liveUrl: found.playurlvideo, audioUrl: found.playurlaudio }
    })
  },
  stop: stopDms,

  waits: '',
  async recordings(deviceid, channel, day) {
    const { data } = await adasXj.AdasXjquerymedialist(
      {
        deviceid,
        channel,
        starttime: `${day} 00:00:00`,
        endtime: `${day} 23:59:59`,
        mediatype: 3,
        storetype: 0,
        offset: 8,
      },
      quiet,
    )
    return (data ?? []).flatMap(({ starttime, endtime }) => recording(starttime, endtime))
  },
  async play(deviceid, channel, { times: [starttime, endtime] }) {
    countStart(deviceid)
    const wish = { playcontrol: 0, playrate: 1, playtype: 'flv', offset: 8 } as const
    const stop = () => stopDms(deviceid, channel)
    try {
      const { data } = await adasXj.AdasXjGetmediaControl({ deviceid, channel, starttime, endtime, ...wish }, quiet)
      if (!data?.playurlvideo) throw new Failure('获取播放路径失败')
      return { liveUrl: data.playurlvideo, stop }
    } catch (error) {
      await stop().catch(() => {}) // it may have begun all the same
      throw error
    }
  },
}
