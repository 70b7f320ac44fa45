import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { RoutePoint } from './cargo'
import type { Paged, Rows } from './paging'

/** A firm for which the company carries cargo. */
export interface CooperationUnit {
  id: number
  name: string
  /** "60/40": the company's percent of the freight and the driver's */
  proportion: string
  contacts: string
  contactsTel: string
  addressContacts: string
}
export type UnitToSave = CooperationUnit & { proportiongs: number | string; proportionsj: number | string }

export const units = calls(fleet, {
  AppCooperationUnitsQueryPageList: post<Paged & { name: string }, Rows<CooperationUnit>>(
    '/api/AppCooperationUnits/QueryPageList',
  ),
  AppCooperationUnitsInsertCommaddressInfo: post<UnitToSave, StatusReply>(
    '/api/AppCooperationUnits/InsertCommaddressInfo',
  ),
  AppCooperationUnitsUpdatedCommaddressInfo: post<UnitToSave, StatusReply>(
    '/api/AppCooperationUnits/UpdatedCommaddressInfo',
  ),
  AppCooperationUnitsDelete: post<{ id: number }, StatusReply>('/api/AppCooperationUnits/Delete'),
  /** all of them, to choose one for a cargo */
  AppCommonGetCooperationUnitsList: post<object, StatusReply<Pick<CooperationUnit, 'id' | 'name' | 'proportion'>[]>>(
    '/api/AppCommon/GetCooperationUnitsList',
  ),
})

/** A place that the company often loads or unloads at. */
export interface CommonAddress extends Omit<RoutePoint, 'addrType'> {
  id: number
  number: number
  /** "装货地", "卸货地" or any other word */
  tag: string
  /** its position was chosen on the map */
  chooseAddress: boolean
}
export const addresses = calls(fleet, {
  AppCommaddressGetAddressList: post<Paged & { tag?: string; keyword?: string }, Rows<CommonAddress>>(
    '/api/AppCommaddress/GetAddressList',
  ),
  AppCommaddressDelete: post<{ id: number }, StatusReply>('/api/AppCommaddress/Delete'),
  AppCommaddressInsertCommaddressInfo: post<CommonAddress[], StatusReply>('/api/AppCommaddress/InsertCommaddressInfo'),
  AppCommaddressUpdatedCommaddressInfo: post<CommonAddress, StatusReply>('/api/AppCommaddress/UpdatedCommaddressInfo'),
})

/** Who drives which car. */
export interface DriverCarBinding {
  /** its own id, neither the driver's nor a cargo's */
  id: number
  driverId: number
  fullName: string
  carId: number
  carNumber: string
  phone: string
}
export const driverCars = calls(fleet, {
  AppDriverCarGetDriverCarList: post<Paged & { keywords: string }, Rows<DriverCarBinding>>(
    '/api/AppDriverCar/GetDriverCarList',
  ),
  /** a new one with id 0, or a changed one */
  AppDriverCarBindDriverCarInfo: post<Omit<DriverCarBinding, 'phone'> & { phone?: string }, StatusReply>(
    '/api/AppDriverCar/BindDriverCarInfo',
  ),
  AppDriverCarDelete: post<{ id: number }, StatusReply>('/api/AppDriverCar/Delete'),
  /** all drivers with a car */
  AppCargoGetAllsj: post<{ pageIndex: number; fullName: string }, StatusReply<DriverCarBinding[]>>(
    '/api/AppCargo/GetAllsj',
  ),
})
