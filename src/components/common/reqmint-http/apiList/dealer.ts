import type { Amount } from '@/components/car/series'
import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'
import type { DealerQuote } from './vehicle'

type Id = number | string

/** What a lead is about: its `TypeID`. */
export const LEAD = { price: 1, rental: 2, testDrive: 3, usedTruck: 5, campaign: 6, promotion: 7 } as const

/** A lead: somebody wants to hear from a dealer. Every enquiry of the app travels as one or more of these. */
export interface DealerInquiry {
  /** whom it goes to; 0 leaves the choice to our staff */
  DealerId: Id
  /** the vehicle, or whatever else of the dealer's it is about */
  CarId?: Id
  /** a city; "未提供地址" when none is known */
  AreaName: string
  FullName: string
  Gender: boolean
  /** the signed-in user */
  wxID: number | undefined
  Mobile: string
  Explain?: string
  /** how many, and how soon: 0 within a day, 1 within a week, 2 within a month */
  num?: number
  plan?: number
  Inquirytype: '1' | 1
  IP: 'app'
  /** the dealer's phone */
  DealTel: string | 0
  /** see `LEAD` */
  TypeID: Id
}

/** A vehicle that the user may like as well. */
export interface SimilarCar {
  carName: string
  carPhoto?: string
  /** 万 */
  price?: Amount
  /** the official range */
  chargingTime?: Amount
}

/** A row of the list of all dealers. */
export interface DealerSummary {
  dealerId: number
  dealerName: string
  dealerLogo?: string
  isCertified?: number
  /** 1 = 4S store */
  shopType?: number
  shopAddress?: string
}
export interface StoreCard {
  operatorName: string
  logoPath?: string
  isCertified?: number
  address?: string
  /** BD-09; 0 when the position is missing */
  latitude?: Amount
  longitude?: Amount
  /** picture of its certificate */
  certPath?: string
  /** HTML */
  profile?: string
  tel?: string
}
/** A model that a store has on offer. */
export interface StoreCar {
  carId: number
  dealerId: number
  carName: string
  carPhoto?: string
  /** 万 */
  shopPrice?: Amount
  /** yuan a month */
  leasePrice?: Amount
  /** what it is used for; its name stands in the remote data file */
  usageId?: number
  /** level id */
  jiBie?: number
}
export interface DealerStoreDetail {
  operatorVehicle?: StoreCard | null
  /** stands in for `operatorVehicle` */
  dealer?: StoreCard | null
  doorphotolist?: { photoUrl: string }[] | null
  wcarinfo?: StoreCar[] | null
  newinfo?: { newsId: number; title: string; createTime?: string; photoUrl?: string }[] | null
  /** sales consultants */
  xiaos?: { mainpushpictures?: string; shopname: string }[] | null
  /** reaches all of them */
  tel?: string
  isCxlm?: number
  /** 999 marks a member of the integrity alliance */
  isCxlmRank?: number
}

/** A promotion as lists carry it. */
export interface PromotionRow {
  newsId: number
  title: string
  operatorName?: string
  createTime?: string
  photoUrl?: string
}
export interface Promotion {
  title?: string
  operatorName?: string
  createTime?: string
  /** HTML */
  content?: string
  beginTime?: string
  endTime?: string
  dealerId: number
  address?: string
}
export interface PromotedCar {
  vehicleID: number
  vehicleName: string
  /** 万 */
  promoPrice?: Amount
}

export interface Activity {
  startTime: string
  endTime: string
  activityTitle: string
  /** joined by "," */
  tips?: string
  /** HTML */
  activityContent?: string
  /** 0: no dealer */
  operatorId?: number
  operatorName?: string
  opLogo?: string
  opAddress?: string
  /** 0: no repair shop */
  maintainerId?: number
  maintainerName?: string
  mLogo?: string
  mAddress?: string
}

/** Dealers, what they offer, and the leads that they get. */
export const dealer = calls(content, {
  /** `AreaName` is a city without "市", empty for the whole country */
  getCarinquiryDealerList: get<
    { CarID?: Id; Type: 1; AreaName: string; OperatorId: 0 },
    ContentReply<DealerQuote[] | null>
  >('/api/News/GetCarinquiryDealerList'),
  moreInsertDealerInquiry: post<DealerInquiry[], ContentReply>('/api/InquiryManager/MoreInsertDealerInquiry'),
  getRecommendationCar: get<{ cartype: string; typeid: string }, ContentReply<SimilarCar[] | null>>(
    '/api/InquiryManager/GetRecommendationCar',
  ),

  /** `areaName` empty: the whole country */
  getTDealersPaged: get<
    { areaName: string; keyword: string; page: number },
    ContentReply<{ count: number; activityInfos?: DealerSummary[] | null }>
  >('/api/Dealer/GetTDealersPaged'),
  getDealerDetialByDealerId: get<{ DealerId: Id; DealerType: string }, ContentReply<DealerStoreDetail | null>>(
    '/api/Dealer/GetDealerDetialByDealerId',
  ),

  GetOperatorsalesNewList: get<
    {
      page: number
      pageSize?: number
      /** 1345 all promotions, 1 a dealer's own */
      type: 1345 | 1
      operatorid?: Id
      /** vehicle type, 0 any */
      usageID?: number
      areaname?: string
      /** 万; a `maxprice` of 0 is no bound */
      minprice?: number
      maxprice?: number
    },
    ContentReply<PromotionRow[] | null>
  >('/api/Index/GetOperatorsalesNewList'),
  getDealerNewsById: get<{ NewsID: Id; Accounttype: 0 }, ContentReply<Promotion | null>>(
    '/api/DealerNews/GetDealerNewsById',
  ),
  GetOperatorNewsCarList: get<{ newsId: Id }, ContentReply<PromotedCar[] | null>>(
    '/api/DealerNews/GetOperatorNewsCarList',
  ),
  getActivitiesDetial: get<
    { activitieId: Id },
    ContentReply<{ aPhoto?: { photoUrl: string }[] | null; activitieinfo: Activity }>
  >('/api/OperatorActivities/getActivitiesDetial'),
})
