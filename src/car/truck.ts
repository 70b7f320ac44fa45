import type { RestrictionRecord, RestrictionTarget } from '$ajax/regulations'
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
 * Whether the restriction may be meant for this truck. Its driver relies on what they are shown, and is fined for what they
 * aren't: it is left out only if it tells figures, and each of them surely speaks of others.
 */
export function mayConcern(truck: Truck, { target }: RestrictionRecord, cityCode: number | string): boolean {
  if (!target) return true
  const { truckType, outPlateTypeBitmap, tailCharTypeBitmap, mLoad, length } = target
  const areOthers = [
    isSome(truckType, ALL_CLASSES) ? isOtherClass(truck, truckType) : undefined,
    isSome(outPlateTypeBitmap, STRANGERS | OWN) ? isOtherPlate(truck, target, String(cityCode)) : undefined,
    tailCharTypeBitmap ? false : undefined, // nobody has told which bit is which character
    isOtherSize(truck, 'total_weight', Number(mLoad) / 1000),
    isOtherSize(truck, 'car_lenght', Number(length)),
  ].filter(each => each !== undefined)
  return !areOthers.length || areOthers.includes(false)
}

const ALL_CLASSES = 0b1111
/** plates of other cities, and of the city itself */
const [STRANGERS, OWN] = [0b11, 0b11100]
/** A list of all there are says nothing of whom it is for: the other figures do. */
const isSome = (bits: number | undefined, all: number): bits is number => !!bits && (bits & all) !== all

/** What the office that registers it makes of tonnes and metres; one of 4495 kg is told as 4.5 t. */
const classBy = (mass: number, length: number) =>
  mass >= 12 ? 3 : mass > 4.5 || length >= 6 ? 2 : mass > 1.8 || length > 3.5 ? 1 : 0

/** Where its own figures contradict its class, the truck may be of either. */
function isOtherClass(truck: Truck, classes: number): boolean {
  const told = TRUCK_TYPES.indexOf(truck.type)
  const [mass, long] = [sizeOf(truck, 'total_weight'), sizeOf(truck, 'car_lenght')]
  if (told < 0 || !mass || !long) return false
  const others = ALL_CLASSES & ~(1 << told) & ~(1 << classBy(mass, long))
  return !(classes & ~others)
}

/** 济南 has taken 莱芜 in: the plates of either may count as its own. */
const ONE_CITY = ['370100', '371200']
function isOtherPlate({ cityAdminCode, plate }: Truck, target: RestrictionTarget, cityCode: string): boolean {
  if (!cityAdminCode || isNowhere(cityAdminCode)) return false
  const isOwn = cityAdminCode === cityCode
  if (!isOwn && [cityAdminCode, cityCode].every(code => ONE_CITY.includes(code))) return false
  // A city may count plates of another as its own, or not all of its own.
  const { localPlatePrefix, outPlateTypeBitmap } = target
  const isNamed = new RegExp(`${plate.region}(${plate.prefix}|(?![A-Z]))`).test(localPlatePrefix ?? '')
  if (localPlatePrefix && isOwn !== isNamed) return false
  return !(outPlateTypeBitmap! & ~(isOwn ? STRANGERS : OWN))
}

/** nothing for what was mistyped */
function sizeOf({ parameter }: Truck, name: Measure): number | undefined {
  const text = parameter[name]
  return isOdd(name, text) ? undefined : Number(text) || undefined
}
/** Limits hold above them, or up to them when they are negative. No limit, no answer. */
function isOtherSize(truck: Truck, name: Measure, limit: number): boolean | undefined {
  if (!limit) return undefined
  const size = sizeOf(truck, name)
  return !!size && (limit > 0 ? size <= limit : size > -limit)
}
