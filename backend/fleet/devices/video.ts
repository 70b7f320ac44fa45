/*
 * Lists a device's recordings and hands out addresses where its cameras play, live or from a clip.
 * Routes first look the device up through deviceOn, and most then ask isAwake before they go on to
 * clipsOf or to a stream. Devices on channel 2 get their answers wrapped by fine or failed, those
 * on channel 9 get plain data. The rows in streams are the shared state: opening adds one, a
 * heartbeat renews its heard, and closing removes it.
 */
import { status } from '../../replies.ts'
import { DAY } from '../../time.ts'
import type { World } from '../../world.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { drivesBetween, midnight, told } from './drives.ts'
import type { Device } from './register.ts'
import { seenDevice } from './state.ts'
import { address, close, open, streams, type Stream } from './streams.ts'
import { moment, spaced } from './tracks.ts'

/** It records while it drives, half an hour a clip; and every night one clip that passes midnight. */
export function clipsOf(device: Device, from: number, until: number): { from: number; until: number }[] {
  const HALF = 1_800_000
  const last = Math.min(until, told(device))
  // The search starts a day early to catch a drive that began before the range. Clips are counted
  // from the drive's own begin, so their bounds stay the same whatever range is asked for: a drive
  // of 70 minutes gives clips of 30, 30 and 10.
  const clips = drivesBetween(device, from - DAY, last).flatMap(({ begin, end }) =>
    Array.from({ length: Math.ceil((end - begin) / HALF) }, (_, index) => ({
      from: begin + index * HALF,
      until: Math.min(end, begin + (index + 1) * HALF),
    })),
  )
  // The night clip runs from 18 min 40 s before midnight to 7 min 40 s after it, and only devices
  // with the road habit have it.
  const night = midnight(from)
  if (device.habit === 'road') clips.unshift({ from: night - 1_120_000, until: night + 460_000 })
  // A clip that merely touches the start of the range is left out, and so is one that ends later
  // than the device has told of.
  return clips.filter(clip => clip.until > from && clip.from < last && clip.until <= told(device))
}

/** The video service's own answer, inside the reply. */
const fine = (result: unknown) => status.ok({ error: 0, reason: '', result })
/**
 * The outer reply is still ok, so a client has to read error: 1 for not found, 2 for not online,
 * 103 for waking up.
 */
const failed = (error: number, reason: string) => status.ok({ error, reason, result: null })

/** A DMS camera sends one thing at a time. */
function send(call: World, stream: Omit<Stream, 'id'>): string {
  // Closing first keeps one stream for each camera; the device's other channels play on.
  close(call, ({ imei, channel }) => imei === stream.imei && channel === stream.channel)
  return open(call, stream).url
}

export default desk(({ get, post }) => {
  // The channel compared here belongs to the device as a whole and isn't the number of a camera.
  // An unseen device and one on another channel both give undefined, so callers can't tell them
  // apart.
  const deviceOn = (channel: number, call: Eye, imei: unknown) => {
    const device = seenDevice(call, { imei })
    return device?.channel === channel ? device : undefined
  }
  const isAwake = (device: Device) => told(device) >= Date.now() - 1000

  post<{ device_id: string }>('/api/Appdevicelive/GetDeviceLiveProperty', call => {
    const device = deviceOn(2, call, call.body.device_id)
    if (!device) return failed(1, '未找到该设备')
    return fine({ camera: device.cameras.map((name, index) => ({ channel: index + 1, name })) })
  })
  get('/api/Appdevicelive/getdeviceliveaddr', call => {
    const device = deviceOn(2, call, call.query.device_id)
    const channel = Number(call.query.channel)
    // Cameras count from 1 but the array from 0. A channel of 0 or one that isn't a number finds
    // nothing and fails the same way.
    if (!device || !device.cameras[channel - 1]) return failed(1, '未找到该设备')
    if (!isAwake(device)) return failed(2, '设备不在线')
    return fine({ channel, live_addr: address(call, { imei: device.imei, channel }) })
  })
  get('/api/Appdevicelive/GetRemoteTimelines', call => {
    const device = deviceOn(2, call, call.query.device_id)
    if (!device || !device.cameras[Number(call.query.channel) - 1]) return failed(1, '未找到该设备')
    // Each request uses up one nap: with naps at 2, two requests answer 103 and the third goes on.
    // The client is expected to ask again.
    if (device.naps > 0) {
      device.naps--
      return failed(103, '设备正在唤醒')
    }
    if (!isAwake(device)) return failed(2, '设备不在线')
    const clips = clipsOf(device, moment(call.query.begin_time), moment(call.query.end_time))
    return fine([
      { timelines: clips.map(({ from, until }) => ({ begin_time: spaced(from), end_time: spaced(until) })) },
    ])
  })
  get('/api/Appdevicelive/StartRemotePlay', call => {
    const { device_id, channel, begin_time, end_time } = call.query
    const device = deviceOn(2, call, device_id)
    const clip = { from: moment(begin_time), until: moment(end_time) }
    // Written as a negation so that an unreadable time is refused too: NaN makes the comparison
    // false.
    if (!device || !(clip.until > clip.from)) return failed(1, '该录像不存在')
    // Setting heard puts the stream under the silence limit, so it ends unless RemotePlayHeart
    // keeps renewing it.
    const { id, url } = open(call, { imei: device.imei, channel: Number(channel), clip, heard: Date.now() })
    return fine({ play_id: id, play_url: url })
  })
  get('/api/Appdevicelive/RemotePlayHeart', call => {
    const stream = call.find(streams, call.query.play_id)
    if (stream) stream.heard = Date.now()
    // 0 tells the client that the stream is gone and has to be started anew.
    return fine(stream ? 1 : 0)
  })
  get('/api/Appdevicelive/CloseRemotePlay', call => fine(close(call, ({ id }) => id === call.query.play_id)))

  post<{ deviceid: string; channels: number[] }>('/api/AdasXj/XjplayVideoeStart', call => {
    const device = deviceOn(9, call, call.body.deviceid)
    if (!device || !isAwake(device)) return status.ok([])
    return status.ok(
      call.body.channels
        .filter(channel => device.cameras[channel - 1])
        .map(channel => {
          // Both addresses lead to the same stream and differ only in the track they ask for, so
          // closing it ends picture and sound together. Without heard it sends until it is closed.
          const url = send(call, { imei: device.imei, channel })
          return { channel, playurlvideo: `${url}?only=video`, playurlaudio: `${url}?only=audio` }
        }),
    )
  })
  post<{ deviceid: string; channels: number[] }>('/api/AdasXj/XjplayVideoeStop', call => {
    const device = deviceOn(9, call, call.body.deviceid)
    // Without a device the number compared is undefined, which matches no stream, so nothing is
    // closed.
    return status.ok(close(call, ({ imei, channel }) => imei === device?.imei && call.body.channels.includes(channel)))
  })
  post<{ deviceid: string; channel: number; starttime: string; endtime: string }>(
    '/api/AdasXj/querymedialist',
    call => {
      const { deviceid, channel, starttime, endtime } = call.body
      const device = deviceOn(9, call, deviceid)
      if (!device || !isAwake(device)) return status.ok([])
      const clips = clipsOf(device, moment(starttime), moment(endtime))
      return status.ok(
        clips.map(({ from, until }) => ({ starttime: spaced(from), endtime: spaced(until), channel: Number(channel) })),
      )
    },
  )
  post<{ deviceid: string; channel: number; starttime: string; endtime: string }>(
    '/api/AdasXj/GetmediaControl',
    call => {
      const { deviceid, channel, starttime, endtime } = call.body
      const device = deviceOn(9, call, deviceid)
      if (!device) return status.ok({ playurlvideo: '' })
      const clip = { from: moment(starttime), until: moment(endtime) }
      return status.ok({
        playurlvideo: open(call, { imei: device.imei, channel: Number(channel), clip, heard: Date.now() }).url,
      })
    },
  )
})
