import { usePage } from '@/runtime'
import { getInputtips } from '@/utils/maps'
import { joined } from '@/utils/text'
import type { RoutePoint } from '../api/cargo'

/** Where a truck goes, wherever it was taken from. */
export type Place = Omit<RoutePoint, 'addrType'>

const nowhere: Place = {
  province: '',
  city: '',
  district: '',
  address: '',
  addrName: '',
  latitude: '',
  longitude: '',
  contacts: '',
  contactsTel: '',
}
/** A place, and nothing else of the record that it comes from; an empty one of none. */
export const placeOf = (record?: unknown): Place => {
  const given = (record ?? {}) as Record<string, unknown>
  // An address may carry anything.
  const textOf = (value: unknown) => (typeof value === 'object' ? '' : String(value ?? ''))
  const texts = Object.keys(nowhere).map(name => [name, textOf(given[name])])
  return Object.fromEntries(texts) as unknown as Place
}

/** "广东省深圳市宝安区". A city that is a province of its own is said once. */
export const regionOf = ({ province, city, district }: Pick<Place, 'province' | 'city' | 'district'>): string =>
  [...new Set([province, city, district])].join('')

/** 装 where a route begins, 卸 where it ends, 经 between them */
export const markOf = (index: number, { length }: readonly unknown[]): '装' | '经' | '卸' =>
  index === 0 ? '装' : index === length - 1 ? '卸' : '经'

/** what people call it, */
export const nameOf = (place: Place): string => place.addrName || regionOf(place)
/** and where it lies, as far as its name doesn't say so */
export const wayTo = (place: Place): string => joined('', place.addrName && regionOf(place), place.address)

/**
 * An address that was only added to leads to the same gate, as long as it names a house: "福海大道" with a number behind it
 * may lie kilometres away.
 */
export const isSameHouse = (before: string, now: string): boolean =>
  now === before || (before.includes('号') && now.startsWith(before))

const PATIENCE = 4000

/** Waits for the map service, but not for long: who sends a truck goes on without what it doesn't tell. */
export function usePatience() {
  const { after } = usePage()
  return <Told>(work: Promise<Told>): Promise<Told | undefined> => {
    const tooLate = new Promise<undefined>(resolve => after(PATIENCE, () => resolve(undefined)))
    return Promise.race([work.catch(() => undefined), tooLate])
  }
}

/** Looks up where a typed address lies. What nobody knows stays empty. */
export function useLocating() {
  const patiently = usePatience()
  return async <P extends Place>(place: P): Promise<P> => {
    if (place.latitude && place.longitude) return place
    const { tips = [] } = (await patiently(getInputtips(place.address, place.city, true))) ?? {}
    const best = tips.find(tip => tip.district.endsWith(place.district)) ?? tips[0]
    const [longitude = '', latitude = ''] = best?.location.split(',') ?? []
    return { ...place, longitude, latitude }
  }
}
