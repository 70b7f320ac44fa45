import { Failure } from '../runtime/failure'
import { send } from '../runtime/transport'
import { settings } from '../settings'

const patience = 10_000
const callsAtOnce = 5

/** The remote configuration, or the map service's key in it, couldn't be had. */
export class MapKeyError extends Failure {
  override readonly name = 'MapKeyError'
  constructor() {
    super('获取配置文件失败')
  }
}

let readKey: () => Promise<string | undefined> = async () => undefined
let key: Promise<string> | undefined

/** Says where the key comes from. It is read at the first call, and again after a failure. */
export function useMapKey(read: () => Promise<string | undefined>): void {
  readKey = read
  key = undefined
}

async function fetchKey(): Promise<string> {
  const late = new Promise<undefined>(resolve => setTimeout(resolve, patience))
  const found = await Promise.race([readKey().catch(() => undefined), late])
  if (found) return found
  key = undefined
  throw new MapKeyError()
}

let free = callsAtOnce
const waiting: (() => void)[] = []

async function inTurn<Result>(call: () => Promise<Result>): Promise<Result> {
  if (free) free--
  else await new Promise<void>(resolve => waiting.push(resolve))
  try {
    return await call()
  } finally {
    const next = waiting.shift()
    if (next) next()
    else free++
  }
}

/** The service answers 200 to everything; `status` "1" is its success. */
async function ask<Reply>(path: string, question: object): Promise<Reply> {
  const query = { ...question, key: await (key ??= fetchKey()) }
  const { body } = await inTurn(() => send({ url: settings.mapApiUrl + path, query, timeout: patience }))
  if ((body as { status?: string } | null)?.status !== '1') throw new Error('地图服务请求失败', { cause: body })
  return body as Reply
}

/** The service writes an empty text as []. */
type Words = string | []
const words = (value: Words | undefined): string => (typeof value === 'string' ? value : '')

interface Regeocode {
  formatted_address: Words
  addressComponent?: { country?: Words; province?: Words; city?: Words; district?: Words }
}

export interface AddressRecord {
  regeocodeData: { formatted_address: string }
}

export interface Place {
  latitude: number
  longitude: number
  /** `city` is empty in the four municipalities */
  address: { country: string; province: string; city: string; district: string; address: string }
}

/** The address of a GCJ-02 position: as the service's record, or with `raw` false taken apart. */
export function reverseGeocoder2(latitude: number, longitude: number, raw?: true): Promise<AddressRecord>
export function reverseGeocoder2(latitude: number, longitude: number, raw: false): Promise<Place>
export async function reverseGeocoder2(
  latitude: number,
  longitude: number,
  raw = true,
): Promise<AddressRecord | Place> {
  // more than six decimals are refused
  const location = [longitude, latitude].map(degrees => Number(Number(degrees).toFixed(6))).join()
  const { regeocode } = await ask<{ regeocode?: Regeocode }>('/v3/geocode/regeo', { location })
  if (!regeocode) throw new Error('地图服务请求失败')
  const address = words(regeocode.formatted_address)
  if (raw) return { regeocodeData: { ...regeocode, formatted_address: address } }
  const { country, province, city, district } = regeocode.addressComponent ?? {}
  return {
    latitude,
    longitude,
    address: {
      country: words(country),
      province: words(province),
      city: words(city),
      district: words(district),
      address,
    },
  }
}

export interface RouteQuestion {
  /** "longitude,latitude", as are the others */
  origin: string
  destination: string
  /** in driving order */
  waypoints?: readonly string[]
  strategy?: number
}

/** Driving routes, `distance` in metres */
export async function getDrivingRoute({
  waypoints = [],
  strategy = 1,
  ...ends
}: RouteQuestion): Promise<{ paths: { distance: number }[] }> {
  const { route } = await ask<{ route?: { paths?: { distance: string }[] } }>('/v3/direction/driving', {
    ...ends,
    strategy,
    waypoints: waypoints.join(';') || undefined,
  })
  return { paths: (route?.paths ?? []).map(path => ({ ...path, distance: Number(path.distance) })) }
}

export interface Tip {
  name: string
  /** "longitude,latitude", empty for a tip that is no place */
  location: string
  /** where it lies: "广东省深圳市南山区" */
  district: string
}

/** Suggestions for a keyword, with `cityLimit` only those within the city */
export async function getInputtips(keywords: string, city?: string, cityLimit = false): Promise<{ tips: Tip[] }> {
  const query = { keywords, city, citylimit: cityLimit || undefined }
  const { tips = [] } = await ask<{ tips?: { name: string; location: Words; district?: Words }[] }>(
    '/v3/assistant/inputtips',
    query,
  )
  return { tips: tips.map(tip => ({ ...tip, location: words(tip.location), district: words(tip.district) })) }
}
