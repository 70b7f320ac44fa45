import { device, requestPermissions, setStorage, toast } from '@/runtime'
import { transformFromWGSToGCJ } from '@/utils/geo'
import { MapKeyError, reverseGeocoder2 } from '@/utils/maps'
import { useStore, type Location } from '.'

/** Where the user is, in GCJ-02, with the city that the phone found or that the user has picked. */
export interface Located extends Location {
  latitude: number
  longitude: number
  address: { country?: string; province?: string; city: string; district?: string; address?: string }
}

/** The map service's key comes with the remote configuration. */
export async function mapKey(): Promise<string | undefined> {
  const store = useStore()
  return store.appConfig.AMAPKEY ?? (await store.getAppConfig()).AMAPKEY
}

type Store = ReturnType<typeof useStore>

function known({ location }: Store): Located | undefined {
  const { latitude, longitude, city, address } = location
  if (!city || !latitude || !longitude) return undefined
  return { ...location, latitude, longitude, address: { ...address, city } }
}

/** Where the user is, as far as the phone has told; in GCJ-02, for a map. */
export function ownPosition(): { latitude: number; longitude: number } | undefined {
  const { latitude, longitude } = useStore().location
  return latitude && longitude ? { latitude: Number(latitude), longitude: Number(longitude) } : undefined
}

let search: { store: Store; answer: Promise<Located | false> } | undefined

/**
 * The user's position with its city, from the store or, the first time, from the phone; false when there is none to be
 * had. `reason` tells the user what it is for.
 */
export async function getLocation(reason = ''): Promise<Located | false> {
  const store = useStore()
  const before = known(store)
  if (before) return before
  if (search?.store !== store) {
    const mine = { store, answer: locate(store, reason) }
    search = mine
    void mine.answer.finally(() => {
      if (search === mine) search = undefined
    })
  }
  return search.answer
}

async function locate(store: Store, reason: string): Promise<Located | false> {
  if (!(await requestPermissions('location', reason))) return false
  let position
  try {
    const { latitude, longitude } = await device.position()
    position = transformFromWGSToGCJ(latitude, longitude)
  } catch {
    setStorage('getLocationRefuse', true)
    return false
  }
  const place = store.location.city ? undefined : await placeOf(position)
  // Whatever city the user has picked by now is the one they mean.
  if (store.location.city) store.setLocation({ ...store.location, ...position, errMsg: undefined })
  else if (place) store.setLocation({ ...position, ...place })
  else store.setLocation({ city: '', errMsg: '模糊定位失败' })
  return known(store) ?? false
}

async function placeOf({ latitude, longitude }: { latitude: number; longitude: number }) {
  try {
    const { address } = await reverseGeocoder2(latitude, longitude, false)
    // The four municipalities are their own province.
    const city = address.city || address.province
    return city ? { city, province: address.province, address: { ...address, city } } : undefined
  } catch (error) {
    if (error instanceof MapKeyError) toast(error.message, 1500, false, 'fail')
    return undefined
  }
}
