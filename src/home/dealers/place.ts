import type { StoreCard } from '$ajax/dealer'
import { useStore } from '@/store'
import { bMapTransQQMap, getDistance } from '@/utils/geo'
import { getInputtips } from '@/utils/maps'

interface Place {
  /** GCJ-02; 0 while unknown */
  latitude: number
  longitude: number
  /** km from the user, 0 when either position is unknown */
  distance: string | 0
}

/** Where a store is. One that hasn't told its position is looked up by its address. */
export async function findPlace({ latitude, longitude, address }: StoreCard): Promise<Place> {
  const { lat, lng } = bMapTransQQMap(longitude, latitude)
  const [x, y] = lat === null && address ? await lookUp(address) : [lng, lat]
  const user = useStore().location
  return {
    latitude: y ?? 0,
    longitude: x ?? 0,
    distance: getDistance(y, x, user.latitude, user.longitude),
  }
}

async function lookUp(address: string): Promise<(number | undefined)[]> {
  const answer = await getInputtips(address).catch(() => undefined)
  return (answer?.tips[0]?.location || '0,0').split(',').map(Number)
}
