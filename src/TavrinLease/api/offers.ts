import { calls, get, post } from '@/runtime'
import { leaseForCustomers, type StatusReply } from '@/store/backends'
import type { Page, Paging } from './sides'
import type { LeaseStore } from './stores'
import type { RentPlan, VehicleTags } from './vehicles'

/** A vehicle series that stores rent out. */
export interface LeaseSeries {
  seriesId: number
  seriesName: string
  picPath: string
  /** the lowest rent, yuan a month */
  monthly: number
  /** km, kWh, kg */
  minxuhang: number
  maxxuhang: number
  minBattery: number
  maxBattery: number
  minLoadWeight: number
  maxLoadWeight: number
}

/** A vehicle that a store offers: what its order begins with. */
export interface Offer extends VehicleTags {
  storeId: number
  /** the store's */
  name: string
  address: string
  /** the model, for its parameters */
  vehicleId: number
  vehicleName: string
  /** the lowest of its plans; without a plan there is none */
  deposit: number | null
  monthly: number | null
}

/** One of the plans by which a store rents out a model. */
export interface OfferedPlan extends RentPlan, VehicleTags {
  /** an order names it as `rantId` */
  id: number
  storeId: number
  storeName: string
  vehicleId: number
  vehicleName: string
  imglist: { img: string }[]
}

export interface SeriesFilter {
  /** a usage of the catalogue; 0 for all */
  usageID: number
  /** a province, city or district; 0 for the whole country */
  areaId: number
  /** orders of the list, by rent and by range: 1 from high to low, 2 from low to high */
  minPrice: number
  orderXh: number
}

/** What can be rented; anybody may look. */
export const offers = calls(leaseForCustomers, {
  AppAppQueryPageList: post<Paging & SeriesFilter & { areaName?: string }, Page<LeaseSeries>>(
    '/api/App/AppQueryPageList',
  ),
  /** the series of one store */
  AppQueryPageListSJ: post<Paging & { storeId: number } & SeriesFilter, Page<LeaseSeries>>(
    '/api/App/AppQueryPageListSJ',
  ),
  AppAppCxfaPageList: post<Paging & { vehicleId: number; storeId?: number }, Page<OfferedPlan>>(
    '/api/App/AppCxfaPageList',
  ),
  /** `name` is a store's */
  AppAppDetailQueryPageList: post<Paging & { seriesID: number; name?: string }, Page<Offer>>(
    '/api/App/NewAppDetailQueryPageList',
  ),
  AppGetDetail: get<{ Id: number }, StatusReply<LeaseStore>>('/api/App/GetDetail'),
})
