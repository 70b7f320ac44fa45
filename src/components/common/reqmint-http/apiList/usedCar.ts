import type { Amount } from '@/components/car/series'
import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { SellerCard } from './sellers'
import { orElse, type ContentReply } from './replies'

/** A used truck for sale, or one whose lease somebody else may take over. */
export const SALES = { sale: 0, sublease: 1 } as const
export type SalesType = (typeof SALES)[keyof typeof SALES]

/** A used truck as lists tell of it; whose list it is decides how much. */
export interface TruckRow {
  id: number
  carName: string
  /** its cover */
  carImg?: string
  createTime?: string
  carTypeName?: string
  /** 10,000 km */
  workMileage?: Amount
  /** see `SALES`; it may come as a text */
  salesType?: SalesType | '0' | '1'
  /** 万, of a sale */
  fullPayment?: Amount
  /** yuan, of a sublease */
  monthlyRent?: Amount
  /** of a sale: the seller sees to its transfer, and helps to join a transport firm */
  isTransfer?: number | boolean
  isDavid?: number | boolean
  isInstalments?: number | boolean | ''
  /** the end of its compulsory insurance */
  expirationDate?: string
}

/** `accountType` 0: of a truck */
export interface TruckPhoto {
  photoUrl: string
  accountType: number
}

/** What a seller tells of a truck. Dates come with a time and are sent without. */
export interface ListedTruck {
  /** 0 for a new one */
  id: number
  sellerId: number
  salesType: SalesType
  carName: string
  brandId: number
  seriesId: number
  carTypeId: number
  /* of a sale: 万, and cm */
  fullPayment: number
  downPayment?: number
  isInstalments: boolean | ''
  dimensionsLength: number
  dimensionsWidth: number
  dimensionsHeight: number
  /* of a sublease: whole yuan, and months */
  monthlyRent: number
  deposit: number
  periods: number
  rentBusinessName: string
  startRentTime: string
  endRentTime: string
  /** kg */
  totalWeight: number
  ratedLoad: number
  /** the range in km */
  mileage: number
  /** m³ */
  volume: number
  /** 10,000 km */
  workMileage: number
  /** first registration */
  drivingPermitDate: string
  /** the end of the compulsory insurance */
  expirationDate: string
  isTransfer: number
  isDavid: number
  message: string
  /** where it can be seen: province, city and district joined by "/", the district alone, and the street */
  areaCrumb: string
  areaName: string
  carAdders: string
  /** stored paths of its licence and of the lease: for review, and for the seller alone */
  drivingPath?: string
  contractPath?: string
}

/** A truck on its way to the review. */
export interface SubmittedTruck extends Omit<ListedTruck, 'salesType'> {
  salesType: `${SalesType}`
  idInfo: TruckPhoto[]
}

export interface TruckDetail {
  carinfo: ListedTruck & {
    brandName?: string
    seriesName?: string
    carTypeName?: string
    createTime: string
    shelvesTime?: string
    /** its labels are shown in any case */
    expirationDates?: boolean
  }
  sellerInfo?: SellerCard | null
  carphoto?: TruckPhoto[] | null
}

export interface TruckSearch {
  /** a city's name, empty for the whole country */
  AreaName: string
  /** 0: any */
  brandId: number
  /** a vehicle type's id, 0 for any */
  cartype: number
  keyword: string
  salesType: SalesType | ''
  /** 1 as they are, 3 newest, 4 cheapest, 5 dearest */
  sort: 1 | 3 | 4 | 5
  page: number
}

type Trucks = ContentReply<TruckRow[] | null>
/** `maintainerId` is the truck's id, 6 the kind of favourite */
interface Kept {
  maintainerId: number
  userId: number
  type: 6
}

/** The used-truck market. Its lists go on until a page is empty. */
export const usedCar = calls(content, {
  /* for everybody */
  getCarInfoBySearch: get<TruckSearch, Trucks>('/api/UsedCar/GetCarInfoBySearch'),
  getUsedCarCityInfo: get<void, ContentReply<{ cityId: number; cityName: string }[] | null>>(
    '/api/UsedCar/GetUsedCarCityInfo',
  ),
  /** vehicle types; none at all is a failure */
  UsedCarGetCarTypeInfoList: post<void, ContentReply<{ id: number; name: string }[]>>(
    '/api/UsedCar/GetCarTypeInfoList',
    { accept: ({ data }, usual) => usual && !!data?.length, ...orElse('获取车型数据失败') },
  ),
  getSellerCarDetialById: get<{ carId: number | string }, ContentReply<TruckDetail>>(
    '/api/UsedCar/GetSellerCarDetialById',
  ),
  /** others at about this price */
  recommendCar: get<{ carId: number | string; page: number }, Trucks>('/api/UsedCar/RecommendCar'),
  getCarInfoBySellerId: get<{ SellerId: number | string; page: number }, Trucks>('/api/UsedCar/GetCarInfoBySellerId'),

  /* favourites */
  GetUserCollectionList: get<{ UserId: number; page: number }, Trucks>('/api/UsedCar/GetUserCollectionList'),
  /** not empty when the member keeps this truck; visitors keep none */
  getCarCollectionByUser: get<{ userId: number | undefined; maintainerId: number | string }, ContentReply<unknown[]>>(
    '/api/UsedCar/getCarCollectionByUser',
  ),
  addUsedCarCollection: post<Kept, ContentReply>('/api/UsedCar/addCollection'),
  CancelUsedCarCollection: post<Kept, ContentReply>('/api/UsedCar/CancelCollection'),

  /* the seller's own */
  /** `Audit` 0 under review, 1 approved; `IsShelves` 1 off the shelf */
  getMyCarInfoById: get<{ sellerId: number | string; Audit: 0 | 1; IsShelves: 0 | 1; page: number }, Trucks>(
    '/api/UsedCar/GetMyCarInfoById',
  ),
  /** Files a truck, or an edit of it; either is reviewed first. */
  carInfoSubmit: post<SubmittedTruck, ContentReply>('/api/UsedCar/CarInfoSubmit'),
  setCarIsTop: post<{ Id: number }, ContentReply>('/api/UsedCar/SetCarIsTop'),
  /** 1 takes it off the shelf, 0 puts it back */
  updateCarIsShelves: post<{ id: number; isShelves: 0 | 1 }, ContentReply>('/api/UsedCar/UpdateCarIsShelves'),
  deleteCarByid: get<{ id: number }, ContentReply>('/api/UsedCar/DeleteCarByid'),
})
