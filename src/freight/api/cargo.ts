import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { STATUS } from './codes'
import type { CargoOrder } from './orders'
import type { Paged, Rows } from './paging'

/** A place on the way: where a cargo is loaded, passes or is unloaded. */
export interface RoutePoint {
  /** 1 loading, 2 on the way, 3 unloading */
  addrType?: number
  province: string
  city: string
  district: string
  address: string
  /** what the place is called; only some have a name */
  addrName: string
  /** GCJ-02, empty when unknown */
  latitude: string
  longitude: string
  contacts: string
  contactsTel: string
}

/** A kind of truck to choose: `dicValue` of the dictionary cargoCarModel, as JSON. */
export interface CarModelOption {
  value: string
  type?: string[]
  tags?: string[]
}
/** What was chosen of it: a cargo's `carType`, as JSON with these keys in this order. */
export interface CarModel {
  value: string
  activeTag: string[]
  activeType: string[]
}

/** What is typed for a cargo, and comes back as it was sent. */
interface CargoTerms {
  id: number
  /** `EnumCargoStatus` */
  status: number
  /** `EnumCargoIsSetOrder`; a new one may send 2 for a company dispatch */
  isSetOrder: number
  /** `EnumCargoSettlement` */
  settlement: number
  /** `EnumCargoAscription`, with the ids and names of those companies, fleets or drivers, joined with "," */
  ascription: number
  ascriptionId: string
  ascriptionName: string
  /** "1" the whole truck, "2" a part of it */
  useCarType: string
  /** `CarModel` as JSON */
  carType: string
  /** "2024-07-31 09:05:00" */
  useCarTime: string
  cargoRoute: RoutePoint[]
  /** km; 0 unknown */
  distance: number
  /** m³ and t, as typed */
  volume: string
  ton: string
  /** for loading and unloading */
  servicePrice: number
  /** of a company dispatch */
  messageMoney: number
  depositMoney: number
  /** the customer; 0 for none */
  cooperationId: number
  cooperationName: string
  /** "60/40": the company's percent and the driver's; empty without a customer */
  proportion: string
  /** the company's part of the freight */
  comPanyPrice: number
  /** who carries a recorded order; 0 or empty when nobody is named */
  driverId: number | string
  fullName: string
  carId: number
  carNumber: string
  customerName: string
  customerTel: string
  cconsignee: string
  cconsigneeTel: string
  remark: string
}

/** A cargo as it is sent. `price` is the whole freight. */
export interface CargoInfo extends CargoTerms {
  price: number
  driverPrice: number
  proportiongs?: number | string
  proportionsj?: number | string
  /** when it was saved */
  publishTime: string
  /** 0 the truck is needed at once, 1 at a chosen time */
  timeType?: number
  useCarTimeLabel?: string
  /** 2 a company dispatch; only sent with a changed one */
  cargoMode?: number
  /** stored photos */
  imgs: string[]
}

/** What a cargo's money comes to is told by `sums.ts`. */
export interface CargoMoney {
  /** the driver's part */
  price: number
  /** the freight without information fee and deposit */
  allPrice: number
  messageMoney: number
  depositMoney: number
  servicePrice: number
  /** 2 a company dispatch: `DISPATCH` */
  cargoMode: number
}

/** A cargo as it is read. `price` is the driver's part. */
export interface Cargo extends CargoTerms, CargoMoney {
  sourceNo: string
  publishTime: string
  /** stored photos, joined with "," */
  img: string
  /** whoever carries it; of another driver's order drivers may read only `orderStatus` */
  cargoOrder: CargoOrder | null
}

/** Where it goes, as lists tell it. */
export interface Ends {
  /** names of the places, where they have one */
  shortAddrStart: string
  shortAddrEnd: string
  cityStart: string
  districtStart: string
  cityEnd: string
  districtEnd: string
}
/** The hall has other names for the two cities. */
export type HallEnds = Omit<Ends, 'cityStart' | 'cityEnd'> & { startCity: string; endCity: string }

type Listed = Pick<
  Cargo,
  'id' | 'sourceNo' | 'status' | 'isSetOrder' | 'useCarTime' | 'useCarType' | 'carType' | 'distance'
> &
  CargoMoney
export type CargoRow = Listed & Ends
export type HallRow = Listed & HallEnds

export interface CargoSearch extends Paged {
  companyId: 0
  /** several, joined with "," */
  status: string
  isSetOrder?: number
  startUseCarTime: string
  endUseCarTime: string
  sourceNo: string
  keywords: string
}

/** What staff do with cargo. */
export const cargos = calls(fleet, {
  AppCargoQueryPageList: post<CargoSearch, Rows<CargoRow, { price: number }>>('/api/AppCargo/QueryPageList'),
  AppCargoGetDetail: get<{ Id: number }, StatusReply<Cargo>>('/api/AppCargo/GetDetail'),
  /** for drivers to take */
  AppCargoAddAppCargo: post<CargoInfo, StatusReply<number>>('/api/AppCargo/AddAppCargo'),
  /** a driver has been agreed on */
  AppCargoAddCargoOrder: post<CargoInfo, StatusReply<number>>('/api/AppCargo/AddCargoOrder'),
  /** a company dispatch */
  AppCargoAddCargoCollect: post<CargoInfo, StatusReply<number>>('/api/AppCargo/AddCargoCollect'),
  /** refused once its `status` isn't the sent one any more */
  AppCargoUpdateCargoInfo: post<CargoInfo, StatusReply>('/api/AppCargo/UpdateCargoInfo'),
  /** the same for a recorded order and a company dispatch */
  AppCargoupdateCargoOrder: post<CargoInfo, StatusReply>('/api/AppCargo/updateCargoOrder'),
  AppCargoUpdateAppCargoStatus: post<{ id: [number]; status: typeof STATUS.published }, StatusReply<number>>(
    '/api/AppCargo/UpdateAppCargoStatus',
  ),
  AppCargoDel: post<{ id: number }, StatusReply>('/api/AppCargo/Del'),
})

export interface HallSearch extends Paged {
  /** "深圳市,宝安区" */
  startPoint: string
  endPoint: string
  /** a day, and with it the two ends of that day */
  useCarTime: string
  startUseCarTime: string
  endUseCarTime: string
  /** 1, 3 or 4 of `EnumCargoAscription` */
  ascription: number
  status: typeof STATUS.published
}

/** What drivers see of it, and how they take it. Whoever isn't the first is refused with `TAKEN`. */
export const hall = calls(fleet, {
  DriverCargoIndexQueryPageList: post<HallSearch, Rows<HallRow>>('/api/DriverCargo/IndexQueryPageList'),
  DriverCargoGetDetail: get<{ Id: number }, StatusReply<Cargo>>('/api/DriverCargo/GetDetail'),
  /** answers the new order's id */
  DriverCargoAddDriverOrderInfo: post<{ cargoId: number }, StatusReply<number>>('/api/DriverCargo/AddDriverOrderInfo'),
})
export const TAKEN = '该货源已被其他司机接单'
