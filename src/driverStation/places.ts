import type { HPostHouse } from '$ajax/HPostHouse'
import { useStore, type Location } from '@/store'
import { getDistance } from '@/utils/geo'

type Position = Pick<HPostHouse, 'latitude' | 'longitude' | 'latitude2' | 'longitude2'>

/** A station's own position, or for what it lacks its second; 0 where both are unknown. */
export const positionOf = ({ latitude, latitude2, longitude, longitude2 }: Position) => ({
  latitude: Number(latitude) || Number(latitude2) || 0,
  longitude: Number(longitude) || Number(longitude2) || 0,
})

/** A station and how far it is: km as a text, 0 when that isn't known. */
export type Placed<Station = HPostHouse> = Station & { distance: string | 0 }

export function withDistance<Station extends Position>(
  stations: readonly Station[] | null | undefined,
  { latitude, longitude }: Pick<Location, 'latitude' | 'longitude'> = useStore().location,
) {
  return (stations ?? []).map((station): Placed<Station> => {
    const place = positionOf(station)
    return { ...station, distance: getDistance(place.latitude, place.longitude, latitude, longitude) }
  })
}

/** "0.00" is a distance. */
const kilometres = ({ distance }: Placed<object>) => (distance === 0 ? Infinity : Number(distance))
export const nearestFirst = <Station extends Placed<object>>(stations: readonly Station[]): Station[] =>
  [...stations].sort((one, other) => {
    const [near, far] = [kilometres(one), kilometres(other)]
    return near === far ? 0 : near - far
  })
