import { calls, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { Paged, PageReply } from './paging'

/** What the shop writes down about a customer's car. Days are "2024-03-05", '' when not known. */
export interface CarFields {
  carNumber: string
  vin: string
  engineNO: string
  /** `EnumCarGradeId` */
  carGradeId: number
  /** 1 a person's, 2 a firm's */
  carStats: number
  /** 1 private, 2 for hire */
  useType: number
  carType: number
  carGroupId: number
  carCategory: number
  modelId: number
  /** who brings it */
  repairerUser: string
  repairerTel: string
  nowMileage: number | null
  /** when it should be looked after next */
  maintainMileage: number | null
  maintainTime: string
  nsTime: string
  jqExpTime: string
  jqInsurance: number
  syExpTime: string
  syInsurance: number
}

/** What it writes down about the customer. */
export interface CustomerFields {
  /** 1 a person, 2 a firm */
  customType: number
  customName: string
  phone: string
  /** 0 man, 1 woman */
  gender: number
  otherTel: string
  birthday: string
  /** other than 0: a member */
  vipType: number
  customerSource: number
  addType: number
  customerPreference: string
  drivingNumber: string
  expDrivingTime: string
  /** `EnumShopCustomerVisitType` */
  visitType: number
  /** `EnumShopCustomerIntroducerType` */
  introducerType: number
  introducer: string
  introduceTime: string
  /** the colleague who looks after them */
  serviceUser: number
  /** management fees on labour and parts, in per cent */
  qT_Gsglf: number | null
  qT_Pjglf: number | null
  /** whether they may pay later, and up to how much */
  qT_Isgz: boolean
  qT_Gzed: number
  /** for invoices */
  kP_Kptt: string
  kP_Nsrsbh: string
  kP_Khyh: string
  kP_Gsdz: string
  kP_Gssjh: string
  kP_Yhzh: string
}

/** What a car's model is called, '' for those that the shop doesn't know. */
export interface CarModelNames {
  brandName: string
  seriesName: string
  modeName: string
  model_year: string
  fronttiresize: string
  reartiresize: string
}

/** A car as it is told. `carModelName` is its `modeName`. */
export interface ShopCar extends CarFields, CarModelNames {
  id: number
  customersId: number
  carModelName: string
  price: number
}
export interface ShopCustomer extends CustomerFields {
  id: number
  serviceUserName: string
  /** what they owe, and how much they may still owe */
  qT_gzuse: number
  qT_gzedsy: number
}

/** A car with its customer, as the car pickers hand it over: `id` is the car's. */
export interface PickedCar extends CarModelNames {
  id: number
  customersId: number
  carNumber: string
  vin: string
  customName: string
  phone: string
  vipType: number
}

/** A customer with a car, or without any. `id` is the customer's. */
export interface CustomerRow {
  id: number
  customersCarId: number | null
  carNumber: string
  modeName: string
  customName: string
  phone: string
}

type OrNull<Fields> = { [Name in keyof Fields]: Fields[Name] | null }
/** Both as one record, as the forms send them. Photos are stored paths joined with ",". */
export type SentCustomerCar = Partial<OrNull<CarFields & CustomerFields>> & {
  customerCarId: number | null
  carImg: string
  img: string
}

/** Customers and their cars. */
export const cars = calls(workshop, {
  apiAppShopCustomersCarAddByPost: post<SentCustomerCar, StatusReply<number>>('/api/AppShopCustomersCar/Add'),
  /** without a car (`customerCarId` null or 0) the customer gets their first one */
  apiAppShopCustomersCarEditByPost: post<SentCustomerCar & { customersId: number }, StatusReply<number>>(
    '/api/AppShopCustomersCar/Edit',
  ),
  apiAppShopCustomersCarGetDetailByPost: post<
    { customersId?: number; customersCarId?: number },
    StatusReply<{ carInfo: ShopCar | null; customersInfo: ShopCustomer | null; carImg: string; img: string }>
  >('/api/AppShopCustomersCar/GetDetail'),
  apiAppShopCustomersCarQueryMeetCarinfoListByPost: post<Paged & { customName: string }, PageReply<CustomerRow>>(
    '/api/AppShopCustomersCar/QueryMeetCarinfoList',
  ),
})
