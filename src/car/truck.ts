import type { RestrictionRecord } from '$ajax/regulations'
import { getStorage } from '@/runtime'
import { isNowhere } from './plateCityCode'

export const TRUCK_TYPES = ['微型货车', '小型货车', '中型货车', '重型货车']
export const AXES = ['1轴', '2轴', '3轴', '4轴', '5轴', '6轴', '6轴以上']

/** The most that a truck can measure; what is above it was mistyped. */
export const MOST = { total_weight: 100, ratified_weight: 100, car_lenght: 25, car_width: 5, car_height: 10 }
export type Measure = keyof typeof MOST

/** The one truck that its driver has told about. It stays on the phone, and all of it are texts. */
export interface Truck {
  /** of the city that has given out its plate */
  cityAdminCode: string
  plate: { region: string; prefix: string; carid: string }
  type: string
  parameter: Record<Measure | 'axis', string>
}

export const TRUCK = 'myCarInfo'
export function storedTruck(): Truck | undefined {
  const stored = getStorage<Partial<Truck>>(TRUCK)
  return stored?.plate && stored.parameter ? (stored as Truck) : undefined
}

/** "1.2.3", or more than a truck can measure */
export const isOdd = (name: Measure, text: string): boolean =>
  (text.match(/\./g)?.length ?? 0) > 1 || Number(text) > MOST[name]
export const isPlateNumber = (text: string): boolean => /^[A-Z\d]*$/i.test(text)

/**
 * Whether the restriction may be meant for this truck. Its driver relies on what they are shown: only what surely isn't for
 * them is left out. So a restriction that tells no figures stays, as does one that a mistyped value speaks against.
 */
export function mayConcern(truck: Truck, { target }: RestrictionRecord, cityCode: number | string): boolean {
  if (!target) return true
  const { truckType, outPlateTypeBitmap, localPlatePrefix, mLoad, length } = target
  const type = TRUCK_TYPES.indexOf(truck.type)
  if (truckType && type >= 0 && !(truckType & (1 << type))) return false
  if (outPlateTypeBitmap && truck.cityAdminCode && !isNowhere(truck.cityAdminCode)) {
    const [strangers, own] = [0b11, 0b11100]
    const isOwn = truck.cityAdminCode === String(cityCode)
    // A city may count plates of another as its own, or not all of its own.
    const { region, prefix } = truck.plate
    const isSure = !localPlatePrefix || isOwn === new RegExp(`${region}(${prefix}|(?![A-Z]))`).test(localPlatePrefix)
    if (isSure && !(outPlateTypeBitmap & ~(isOwn ? strangers : own))) return false
  }
  const measured = [
    isWithin(truck, 'total_weight', Number(mLoad) / 1000),
    isWithin(truck, 'car_lenght', Number(length)),
  ].filter(each => each !== undefined)
  // Where it tells weight and length, either may be enough.
  return !measured.length || measured.includes(true)
}

/** Whether a limit holds for the truck: above it, or up to it when it is negative. No limit, no answer. */
function isWithin({ parameter }: Truck, name: Measure, limit: number): boolean | undefined {
  if (!limit) return undefined
  const text = parameter[name]
  const size = Number(text)
  if (!size || isOdd(name, text)) return true
  return limit > 0 ? size > limit : size <= -limit
}
