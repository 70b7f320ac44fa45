import { calls, get } from '@/runtime'
import { freightCars, freightCities } from '@/store/backends'

export interface FreightCity {
  cityId: number
  cityName: string
  /** the letter under which it stands */
  cityInitials?: string
}
/** What a driver has earned in a month. */
export interface Income {
  driverName: string
  /** yuan, with decimals */
  driverSalary: string
}
interface Reply<T> {
  data?: T | null
}

/* The partner who rents and sells cars to freight drivers. The page does without what doesn't come. */
const quiet = { quiet: true }
/** says nothing of its success but what it brings */
const plain = { quiet: true, accept: () => true }
export const joining = calls(freightCities, {
  getCitys: get<void, Reply<{ listing?: FreightCity[] | null; recommends?: FreightCity[] | null }>>(
    '/api/basic/getCitys',
    plain,
  ),
  getCityInfoByLocation: get<{ lat: number; lng: number }, Reply<FreightCity>>(
    '/api/driverjoin/getCityInfoByLocation',
    plain,
  ),
})
export const requirement = calls(freightCars, {
  config: get<void, Reply<{ obtainCarType?: { value: number | string; label: string }[] | null }>>(
    '/car/requirement/config',
    plain,
  ),
  rank: get<{ cityId: number }, Reply<Income[]>>('/car/requirement/rank', quiet),
  sendCode: get<{ mobile: string }, { code: number; message?: string }>('/mobile/code/send'),
})
