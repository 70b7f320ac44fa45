import { calls, get, post } from '@/runtime'
import { lease, type StatusReply } from '@/store/backends'
import type { Page, Paging } from './sides'

export interface VehicleTags {
  /** km on the clock, as it was typed */
  mileage: string
  buyRent: boolean
  insurance: boolean
  vehicleCondition: boolean
  contractSign: boolean
}

export interface RentPlan {
  /** months, each with its rent */
  periods: number
  /** yuan; 0 for none */
  deposit: number
  /** yuan a month */
  monthly: number
}

/** A vehicle that a merchant's store rents out, with its plans. */
export interface StoreVehicle extends VehicleTags {
  id: number
  storeId: number
  storeName: string
  /** the model */
  vehicleId: number
  vehicleName: string
  /** on the shelf, where customers find it */
  putaway: boolean
  pic: { type: number; img: string }[]
  rant: RentPlan[]
}
/** What the form sends; 0 as the id of a new one. */
export type VehicleDraft = Omit<StoreVehicle, 'storeId'> & { storeId: string }

/** What merchants do with their vehicles. */
export const vehicles = calls(lease, {
  /** With `putaway` 1 the list holds what is off the shelf. */
  AppStoreVehicleGetVehicleList: post<Paging & { putaway?: 1 }, Page<StoreVehicle>>(
    '/api/AppStoreVehicle/GetVehicleList',
  ),
  AppStoreVehicleGetVehicleDetail: get<{ Id: number }, StatusReply<StoreVehicle>>(
    '/api/AppStoreVehicle/GetVehicleDetail',
  ),
  AppStoreVehicleAddVehicle: post<VehicleDraft, StatusReply<number>>('/api/AppStoreVehicle/AddVehicle'),
  AppStoreVehicleUpdateVehicle: post<VehicleDraft, StatusReply<number>>('/api/AppStoreVehicle/UpdateVehicle'),
  /** puts it on the shelf, or takes it off */
  AppStoreVehicleSetVehiclePutaway: post<{ id: number; putaway: boolean }, StatusReply>(
    '/api/AppStoreVehicle/SetVehiclePutaway',
  ),
})
