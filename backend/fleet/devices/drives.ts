import { transformFromWGSToGCJ } from '../../../src/utils/geo.ts'
import { place, type Position } from '../../map/streets.ts'
import { random } from '../../random.ts'
import { DAY } from '../../time.ts'
import type { Device } from './register.ts'

/** One drive between two crossings: first east or west, then north or south. Times are in ms. */
interface Drive {
  from: Position
  to: Position
  begin: number
  end: number
  /** km/h */
  speed: number
  km: number
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const BLOCK_KM = 0.53

/** from and until when a vehicle is out, how long it stands between two drives, and how often it stays at home */
const habits = {
  road: { from: 0.1, until: 23.8, stands: [1, 18], off: 0.03 },
  day: { from: 6.5, until: 20, stands: [8, 55], off: 0.15 },
  early: { from: 4.5, until: 7, stands: [2, 10], off: 0.1 },
}
const SLOWEST = 26

export const midnight = (time: number): number => new Date(time).setHours(0, 0, 0, 0)
export const nextDay = (day: number): number => midnight(day + 30 * HOUR)

const blocks = (from: Position, to: Position) => Math.abs(to[0] - from[0]) + Math.abs(to[1] - from[1])

/** What a device's vehicle drives on the day that begins at `day`. The same day is always the same, and ends where the
 *  next begins. */
function drivesOn({ imei, home, habit, fittedAt = 0, lockedAt = Infinity }: Device, day: number): Drive[] {
  const chance = random(`${imei} ${new Date(day).toDateString()}`)
  const { from, until, stands, off } = habits[habit]
  const drives: Drive[] = []
  if (chance.share() < off) return drives
  const close = day + until * HOUR
  const longest = (a: Position, b: Position) => ((blocks(a, b) * BLOCK_KM) / SLOWEST) * HOUR
  let at = home
  let time = day + from * HOUR + chance.whole(0, 25) * MINUTE
  const go = (to: Position) => {
    const km = blocks(at, to) * BLOCK_KM
    const speed = chance.whole(SLOWEST, 54)
    const end = time + (km / speed) * HOUR
    if (km) drives.push({ from: at, to, begin: time, end, speed, km })
    at = to
    time = end + chance.whole(stands[0]! * 60, stands[1]! * 60) * 1000
  }
  for (;;) {
    const next: Position = [home[0] + chance.whole(-22, 22), home[1] + chance.whole(-22, 22)]
    const isLate = time + longest(at, next) + stands[1]! * MINUTE + longest(next, home) > close
    go(isLate ? home : next)
    // A lock takes hold where the current drive ends.
    if (isLate) return drives.filter(({ begin }) => begin >= fittedAt && begin < lockedAt)
  }
}
/** The drives that tell where it is on a day: a locked vehicle stays where its last one led. */
const drivesFor = (device: Device, day: number) => drivesOn(device, midnight(Math.min(day, device.lockedAt ?? day)))

function* daysBetween(from: number, until: number) {
  for (let day = midnight(from); day <= until; day = nextDay(day)) yield day
}
export const drivesBetween = (device: Device, from: number, until: number): Drive[] =>
  [...daysBetween(from, until)].flatMap(day => drivesOn(device, day))

/** The position of which `transformFromWGSToGCJ` makes this one. */
function toWGS([longitude, latitude]: Position): { x: number; y: number } {
  let [x, y] = [longitude, latitude]
  for (let turn = 0; turn < 2; turn++) {
    const shown = transformFromWGSToGCJ(y, x)
    x += longitude - shown.longitude
    y += latitude - shown.latitude
  }
  return { x: Number(x.toFixed(6)), y: Number(y.toFixed(6)) }
}

function along({ from, to }: Drive, share: number): Position {
  const [east, north] = [to[0] - from[0], to[1] - from[1]]
  const gone = share * blocks(from, to)
  const across = Math.min(gone, Math.abs(east))
  return place(from[0] + Math.sign(east) * across, from[1] + Math.sign(north) * (gone - across))
}

export interface Whereabouts {
  /** WGS-84 */
  x: number
  y: number
  /** degrees from north, clockwise */
  dir: number
  /** km/h; 0 while it stands */
  speed: number
  /** since when it stands, or now, in ms */
  since: number
}

/** Where the vehicle is at a moment, by the drives of that day. */
function locate(device: Device, drives: Drive[], time: number): Whereabouts {
  const drive = drives.findLast(({ begin }) => begin <= time)
  if (!drive) return { ...toWGS(place(...device.home)), dir: 90, speed: 0, since: midnight(time) }
  const share = Math.min(1, (time - drive.begin) / (drive.end - drive.begin))
  const [here, before] = [along(drive, share), along(drive, Math.max(0, share - 0.01))]
  const turn = Math.atan2((here[0] - before[0]) * Math.cos((here[1] * Math.PI) / 180), here[1] - before[1])
  const isDriving = time < drive.end
  return {
    ...toWGS(here),
    dir: Math.round((turn * 180) / Math.PI + 360) % 360,
    speed: isDriving ? Math.round(drive.speed + 8 * Math.sin(time / 47_000)) : 0,
    since: isDriving ? time : drive.end,
  }
}
export const whereabouts = (device: Device, time: number): Whereabouts =>
  locate(device, drivesFor(device, midnight(time)), time)

/** How often a device reports, in ms. */
export function interval({ deviceType, mode }: Pick<Device, 'deviceType' | 'mode'>, isDriving: boolean): number {
  if (deviceType !== 0) return isDriving ? 10_000 : 5 * MINUTE
  const [model, first, second] = mode.split(',')
  return model === '1' ? Number(first) * 1000 : Number(second) * HOUR
}

/** Until when a device has told anything. */
export const told = (device: Device, now = Date.now()): number => Math.min(now, device.heardUntil ?? now)

/** All that a device has reported between two moments. */
export function trackOf(device: Device, from: number, until: number): (Whereabouts & { time: number })[] {
  const points: (Whereabouts & { time: number })[] = []
  if (device.isBlind) return points
  const last = Math.min(until, told(device))
  const first = Math.max(from, device.fittedAt ?? 0)
  for (const day of daysBetween(first, last)) {
    const drives = drivesFor(device, day)
    for (let time = Math.max(first, day); time <= last && time < nextDay(day);) {
      const at = locate(device, drives, time)
      points.push({ ...at, time })
      const next = time + interval(device, at.speed > 0)
      const starts = drives.find(({ begin }) => begin > time)?.begin ?? Infinity
      time = device.deviceType === 0 ? next : Math.min(next, starts)
    }
  }
  return points
}

/** Where it has stood between two moments, in ms. */
export function stopsOf(device: Device, from: number, until: number): (Whereabouts & { until: number })[] {
  if (device.isBlind) return []
  const last = Math.min(until, told(device))
  const drives = drivesBetween(device, from - 3 * DAY, last)
  const ends = [{ end: midnight(from - 3 * DAY) }, ...drives]
  return ends.flatMap(({ end }, index) => {
    const next = Math.min(drives[index]?.begin ?? last, last)
    return next > Math.max(end, from) ? [{ ...whereabouts(device, Math.max(end, 0)), since: end, until: next }] : []
  })
}

/** What it has driven on the day that begins at `day`, with one decimal. */
export function kmOn(device: Device, day: number): number {
  const last = told(device)
  const km = drivesOn(device, day).reduce((sum, drive) => {
    const share = Math.min(1, Math.max(0, (last - drive.begin) / (drive.end - drive.begin)))
    return sum + share * drive.km
  }, 0)
  return Math.round(km * 10) / 10
}
