import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** The rows of one page. */
export type PageReply<Row> = StatusReply<{ data: Row[] }>
export interface Paging {
  pageIndex: number
  pageSize?: number
}
/** What a record list asks for: its own fields and whatever the address that opened it named. */
export type Filter<Fields extends string> = Paging & { [field in Fields]?: string | number } & Record<string, unknown>
export interface ById {
  id: number
}

/** A vehicle's file. Files are stored paths joined with ",", times are texts of local time. */
export interface Vehicle {
  id: number
  companyId: number
  /** the fleet that it belongs to, and its name */
  fleetCompanyId: number
  cdName: string
  carNumber: string
  colour: string
  /** a model's id, and its name */
  model: number
  modelName: string
  /** dictionary `Car_carType` */
  carType: number
  /** the VIN */
  frameNumber: string
  engineNumber: string
  /** whom it belongs to */
  carBelonging: string
  maintainKm: number
  nextMaintainKm: number
  mileagekm: number
  /** the company under whose name it is registered */
  attachment: string
  /** dictionary `Car_carStandard`; 0 = not told */
  rohs: number
  /** dictionary `Car_rentingStatus` */
  rentingStatus: number
  /** the traffic-platform account that it is registered with */
  isZyba: number | null
  remark: string
  carImg: string
  createTime: string
  /** the customer who rents it now, and the end of the contract */
  fullName: string
  leaseDriverId: number
  endTime: string
  insureEndTime: string
  nextCheckTime: string
  /** its device and the device's IMEI; 0 without one */
  deviceId: number
  deviceNum: string
}

/** A vehicle as the vehicle list shows it. */
export interface VehicleRow {
  id: number
  carNumber: string
  modelName: string
  /** dictionary `ContractInfoType`; '' when it isn't rented */
  type: number | ''
  fullName: string
  /** monthly rent */
  amount: number
  zqDay: string
  idleDay: number
  mileagekm: number
  createTime: string
}
export type FoundVehicle = Pick<Vehicle, 'id' | 'carNumber' | 'modelName'>

/** An inspection or a policy that runs out; `id` is that record's own. */
export interface InspectionDue {
  id: number
  carNumber: string
  modelName: string
  nextCheckTime: string
}
export interface InsuranceDue {
  id: number
  carNumber: string
  modelName: string
  insureType: number
  insureEndTime: string
}

export interface MileageDay {
  day: string
  /** km */
  number: number
}

export interface FleetBrand {
  id: number
  name: string
  codeNo: string
}
/** A model holds its brand by name and code. */
export interface FleetModel {
  id: number
  brandName: string
  codeNo: string
  name: string
}

/** What the pickers of vehicles list. Which fields a row has depends on the list; these are in all of them. */
export interface PickedVehicle {
  id: number
  carNumber: string
  companyId?: number
  fleetCompanyId?: number
  brandName?: string
  modelName?: string
  /** the customer, in the lists of rented vehicles */
  fullName?: string
  driverName?: string
  leaseDriverId?: number
  contractId?: number
  /** dictionary `ContractInfoType` */
  type?: number
  /** what is left of the deposit, and since when */
  ytAmount?: number
  ytTime?: string
}

/** What a photo of a vehicle licence says: plate, engine and frame number. */
export interface ReadLicence {
  hmhp?: string
  fdjhm?: string
  clsbdh?: string
  message?: string
}

type Due = Paging & { carNumber: string; type?: 0 | 1 }
type Search = Paging & { name: string }

export const vehicles = calls(fleet, {
  /** `rentingStatus` "1" lists the rented vehicles, "0" the others */
  CarinfoGetCarinfoList: post<Paging & { rentingStatus: '0' | '1' }, PageReply<VehicleRow>>(
    '/api/AppCarinfo/GetCarinfoList',
  ),
  CarinfoAdd: post<Partial<Vehicle>, StatusReply>('/api/AppCarinfo/Add'),
  CarinfoGetDetail: post<ById, StatusReply<Vehicle>>('/api/AppCarinfo/GetDetail'),
  CarinfoEdit: post<Partial<Vehicle> & ById, StatusReply>('/api/AppCarinfo/Edit'),
  CarinfoGetCarInsureListDq: post<Due, PageReply<InsuranceDue>>('/api/AppCarinfo/GetCarInsureListDq'),
  CarinfoCarInfoCheckupListDq: post<Due, PageReply<InspectionDue>>('/api/AppCarinfo/CarInfoCheckupListDq'),
  GetCarMileageList: post<
    Paging & { carNumber: string; month: number; monthtext: string; monthValue: number },
    PageReply<MileageDay>
  >('/api/AppCarinfo/GetCarMileageList'),
  AppCarinfoDelete: post<{ id: [number] }, StatusReply>('/api/AppCarinfo/Delete'),
  AppCarinfoGetAutoAppCarinfoList: post<{ carNumber: string; rentingStatus?: string }, StatusReply<FoundVehicle[]>>(
    '/api/AppCarinfo/GetAutoAppCarinfoList',
  ),

  CarBrandGetCarBrandList: post<Search, PageReply<FleetBrand>>('/api/AppCarBrand/GetCarBrandList'),
  CarBrandAdd: post<Partial<FleetBrand>, StatusReply>('/api/AppCarBrand/Add'),
  CarBrandEdit: post<Partial<FleetBrand> & ById, StatusReply>('/api/AppCarBrand/Edit'),
  CarBrandGetDetail: post<ById, StatusReply<FleetBrand>>('/api/AppCarBrand/GetDetail'),
  CarBrandDelete: post<ById, StatusReply>('/api/AppCarBrand/Delete'),

  CarModelGetCarModelList: post<Search, PageReply<FleetModel>>('/api/AppCarModel/GetCarModelList'),
  CarModelAdd: post<Partial<FleetModel>, StatusReply>('/api/AppCarModel/Add'),
  CarModelEdit: post<Partial<FleetModel> & ById, StatusReply>('/api/AppCarModel/Edit'),
  CarModelGetDetail: post<ById, StatusReply<FleetModel>>('/api/AppCarModel/GetDetail'),
  CarModelDelete: post<ById, StatusReply>('/api/AppCarModel/Delete'),
})

/** Pickers ask once, so what isn't on that page can't be chosen. */
export const WHOLE_LIST = { pageIndex: 1, pageSize: 10_000 }

/** What forms choose from: vehicles by what is to be done with them, plates, brands and models. */
export const vehicleChoices = calls(fleet, {
  CommonGetCarInfoXl: post<void, StatusReply<PickedVehicle[]>>('/api/AppCommon/GetCarInfoXl'),
  CommonGetCarInfoAppHC: post<void, StatusReply<PickedVehicle[]>>('/api/AppCommon/GetCarInfoAppHC'),
  CommonGetCarInfoAppYZ: post<void, StatusReply<PickedVehicle[]>>('/api/AppCommon/GetCarInfoAppYZ'),
  CommonGetCarInfoAppJC: post<void, StatusReply<PickedVehicle[]>>('/api/AppCommon/GetCarInfoAppJC'),
  CommonGetCarInfoXlC: post<void, StatusReply<PickedVehicle[]>>('/api/AppCommon/GetCarInfoXlC'),
  CommonGetCarNoBindDevices: post<void, StatusReply<PickedVehicle[]>>('/api/AppCommon/GetCarNoBindDevices'),
  CommonGetCarBrandPhotoXl: post<Paging, StatusReply<PickedVehicle[]>>('/api/AppCommon/GetCarBrandPhotoXl'),
  CommonGetCarBrandList: post<Partial<Paging>, StatusReply<FleetBrand[]>>('/api/AppCommon/GetCarBrandList'),
  CommonGetCarModelList: post<Paging, StatusReply<FleetModel[]>>('/api/AppCommon/GetCarModelList'),
  /** the accounts of the traffic platform that a vehicle can be registered with */
  GetCarJginfoXl: post<void, StatusReply<{ id: number; titleName: string }[] | null>>('/api/AppCommon/GetCarJginfoXl'),
  IdentificationImgBaiduXSZ: post<{ imgType: 1; image: string }, StatusReply<ReadLicence | null>>(
    '/api/AppCommon/IdentificationImgBaiduXSZ',
  ),
})
