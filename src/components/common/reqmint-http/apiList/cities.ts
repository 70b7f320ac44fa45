import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import { withData, type ContentReply } from './replies'

/** A city in which the trade has dealers. */
export interface City {
  cityId: number
  cityName: string
}

export const cities = calls(content, {
  getCityByid: get<void, ContentReply<City[]>>('/api/Index/GetCityByid', withData),
  /** the GCJ-02 position of an address, which is spelt so in this call */
  getgeocoderLatitude: get<{ Address: string }, ContentReply<{ lat: number; lng: number }>>(
    '/api/UsedCar/GetgeocoderLatitude',
  ),
})
