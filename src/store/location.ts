import { device, requestPermissions, setStorage, toast } from '@/runtime'
import { transformFromWGSToGCJ } from '@/utils/geo'
import { MapKeyError, reverseGeocoder2 } from '@/utils/maps'
import { useStore, type Location } from '.'

interface Position {
  latitude: number
  longitude: number
}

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
export function ownPosition(): Position | undefined {
  const { latitude, longitude } = useStore().location
  return latitude && longitude ? { latitude: Number(latitude), longitude: Number(longitude) } : undefined
}

/** Whoever asks while an answer is on its way gets that one. */
function together<T>(work: (store: Store, reason: string) => Promise<T>): (reason?: string) => Promise<T> {
  let running: { store: Store; answer: Promise<T> } | undefined
  return (reason = '') => {
    const store = useStore()
    if (running?.store !== store) {
      const mine = { store, answer: work(store, reason) }
      running = mine
      void mine.answer.finally(() => {
        if (running === mine) running = undefined
      })
    }
    return running.answer
  }
}

const askPhone = together(async (_, reason): Promise<Position | undefined> => {
  if (!(await requestPermissions('location', reason))) return undefined
  try {
    const { latitude, longitude } = await device.position()
    return transformFromWGSToGCJ(latitude, longitude)
  } catch {
    setStorage('getLocationRefuse', true)
    return undefined
  }
})

/* ── the place that the app goes by ── */

/**
 * The user's position with its city, from the store or, the first time, from the phone; false when there is none to be
 * had. `reason` tells the user what it is for. Where they are by now, `findPlace` knows.
 */
export const getLocation = async (reason = ''): Promise<Located | false> => known(useStore()) ?? locate(reason)

const locate = together(async (store, reason): Promise<Located | false> => {
  const position = await askPhone(reason)
  if (!position) return false
  const place = store.location.city ? undefined : await placeOf(position)
  // Whatever city the user has picked by now is the one they mean.
  if (store.location.city) store.setLocation({ ...store.location, ...position, errMsg: undefined })
  else if (place) store.setLocation({ ...position, ...place })
  else store.setLocation({ city: '', errMsg: '模糊定位失败' })
  return known(store) ?? false
})

async function placeOf({ latitude, longitude }: Position) {
  try {
    const { address } = await reverseGeocoder2(latitude, longitude, false)
    const { province, district } = address
    // Cities that are a province of their own have no other; counties that belong to no city are one themselves.
    const city = address.city || (/(省|自治区)$/.test(province) ? district : province)
    return city ? { city, province, address: { ...address, city } } : undefined
  } catch (error) {
    if (error instanceof MapKeyError) toast(error.message, 1500, false, 'fail')
    return undefined
  }
}

/* ── where the phone is now: it drives, while the app goes on by the city of its start, or by one that was picked ── */

/** `isOld`: it couldn't be found any more, and was here last. */
type Found<T> = T & { isOld: boolean }

/** so long a last position waits for a new one, in ms */
const PATIENCE = 3000
const soon = <T>(work: Promise<T>): Promise<T | undefined> =>
  Promise.race([work, new Promise<undefined>(resolve => setTimeout(resolve, PATIENCE))])

async function refresh(store: Store, reason: string): Promise<Found<Position> | undefined> {
  const now = await askPhone(reason)
  if (now) store.setLocation({ ...store.location, ...now })
  const last = ownPosition()
  return last && { ...last, isOld: !now }
}

/** Asks the phone anew; `ownPosition()` has it, too, afterwards. */
export async function findPosition(reason = ''): Promise<Found<Position> | undefined> {
  const store = useStore()
  const found = await refresh(store, reason)
  // The app goes by the first city that the phone is found in.
  if (found?.isOld === false && !store.location.city) void findPlace(reason)
  return found
}

/**
 * The same before a list of distances: it keeps nobody waiting who has been found before. All its pages count from the place
 * of the first one, wherever the phone finds itself meanwhile: else rows would come twice, or never.
 */
export function findForDistances(reason = ''): (page: number) => Promise<Position | undefined> {
  async function find() {
    const finding = findPosition(reason)
    const now = await (ownPosition() ? soon(finding) : finding)
    if (ownPosition() && now?.isOld !== false) toast('没有获取到您现在的位置，距离按上次的位置计算', 3000)
  }
  const found = find()
  let from: Position | undefined
  return async page => {
    await found
    if (page === 1) from = ownPosition()
    return from
  }
}

/** Asks the phone anew, and the map service for the address there. */
export const findPlace = together(async (store, reason): Promise<Found<Pick<Located, 'address'>> | undefined> => {
  const position = await refresh(store, reason)
  const place = position && !position.isOld ? await placeOf(position) : undefined
  const { location } = store
  if (place) store.setLocation({ ...location, ...(location.city ? undefined : place), address: place.address })
  // Pickers of cities leave the address alone: it is that of the last place where the phone was found.
  const { city = '', ...address } = store.location.address ?? {}
  return city ? { address: { ...address, city }, isOld: !place } : undefined
})

/** The city from which somebody enquires, as sellers read it. */
export async function enquirersCity(): Promise<string> {
  const allowed = await requestPermissions('location', '用于告诉卖家您所在的城市')
  const place = allowed ? await soon(findPlace()) : undefined
  return place?.address.city || useStore().location.city || '未提供地址'
}
