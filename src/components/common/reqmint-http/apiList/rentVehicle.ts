import type { Amount } from '@/components/car/series'
import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import { withData, type ContentReply } from './replies'
import type { DealerQuote, SeriesInfo, SeriesNews } from './vehicle'

type Id = number | string

/** A series that can be rented. Rents are in yuan a month; a value of 0 is missing. */
export interface RentalSeriesEntry {
  carId: number
  carName: string
  photo?: string
  leasePrice?: Amount
  maxLeasePrice?: Amount
  /** driving range in km */
  minXuHang?: Amount
  maxXuHang?: Amount
  /** cargo volume in m³ */
  minvolume?: Amount
  maxvolume?: Amount
}
export interface RentalCategory {
  id: number
  name: string
  list?: RentalSeriesEntry[] | null
}

interface Rents {
  /** yuan a month */
  minLeasePrice?: Amount
  maxLeasePrice?: Amount
}
export interface RentalModel extends Rents {
  carID: number
  carName: string
  /** 0 on sale, 1 production stopped */
  stopProduction?: Id
  /** what certified dealers ask at least, in yuan a month */
  vipMinShopPrice?: Amount
}
export interface RentalNews extends SeriesNews {
  /** its comments */
  couponDto?: unknown[] | null
}
export interface RentalSeriesDetail {
  cateforyinfo?: (SeriesInfo & Rents)[]
  carinfo?: RentalModel[]
  seriesNewinfo?: RentalNews[]
}

/** Who rents a series or a model out. Its position is in GCJ-02, unlike that of a quote. */
export interface RentalDealer extends DealerQuote {
  leasePrice?: Amount
  maxLeasePrice?: Amount
  /** a picture of the dealer's */
  carPhoto?: string
}

export interface RentalModelDetail {
  /** missing when the model has expired */
  vehicleinfo?: {
    vehicleId: number
    vehicleName?: string
    picPath?: string
    /** its class, by which similar vehicles are found */
    usageId?: number
  } | null
  picCount?: number
  /** one of its plans */
  vehiclePlaninfo?: Pick<RentalPlan, 'periods' | 'deposit' | 'monthly'> | null
  /** the guide rent, in the first of them */
  vehiclePrice?: { minPrice?: Amount; maxPrice?: Amount }[] | null
}

/** For how long an operator rents a model out, and for how much. */
export interface RentalPlan {
  operatorId: number
  operatorName: string
  logo?: string
  address?: string
  tel?: string
  /** months */
  periods: number
  /** yuan */
  deposit: Amount
  monthly: Amount
}

/** yuan a month, both ends included */
interface RentBand {
  MinPrice: Id
  MaxPrice: Id
}

/** Vehicles for rent. These calls have twins of nearly the same names under /api/Vehicle, with other fields. */
export const rentVehicle = calls(content, {
  /** everything that is for rent in a city, 0 the whole country */
  getRentSeriesListNew: get<RentBand & { AreaID: Id }, ContentReply<RentalCategory[] | null>>(
    '/api/Index/GetRentSeriesListNew',
  ),
  GetIndexCarByCategoryById: get<{ seriesid: number; OperatorId: 0 }, ContentReply<RentalSeriesDetail | null>>(
    '/api/Index/GetCarByCategoryById',
    withData,
  ),
  /** `AreaName` is a city without "市", empty for the whole country */
  GetRentVehicleTVehicleOperatorBysId: get<
    { sid: number; AreaName: string; OperatorId: 0 },
    ContentReply<RentalDealer[] | null>
  >('/api/RentVehicle/GetTVehicleOperatorBysId', withData),

  /** A model that is gone has no `vehicleinfo`, whatever `res` says. */
  GetRentCarDetial: get<{ VehicleID: Id }, ContentReply<RentalModelDetail | null>>(
    '/api/RentVehicle/GetRentCarDetial',
    { accept: () => true },
  ),
  GetRentVehicleGetTVehicleOperatorByCId: get<
    { cid: Id; AreaName: string; OperatorId: '0' },
    ContentReply<RentalDealer[] | null>
  >('/api/RentVehicle/GetTVehicleOperatorByCId', withData),
  /** `Periods` is a number of months, 0 any */
  GetSearchRentCarPaged: get<
    RentBand & { VehicleID: Id; AreaID: Id; Periods: number },
    ContentReply<RentalPlan[] | null>
  >('/api/RentVehicle/GetSearchRentCarPaged'),
})
