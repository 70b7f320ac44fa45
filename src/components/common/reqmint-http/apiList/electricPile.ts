import { calls, get, post } from '@/runtime'
import { content, pay, type StatusReply } from '@/store/backends'
import type { ContentCodeReply, ContentStatusReply } from './replies'

/** Whose stations and orders: 2 the own network's, 4 小桔's. */
export type StationSource = 2 | 4

/** A station near the user. */
export interface ChargingStation {
  id: number | string
  stationName: string
  /** metres */
  distance: number | null
  /** now: yuan a kWh */
  periodInfo?: { totalCost: number } | null
  statusInfo?: PileCounts | null
  /** GCJ-02 */
  stationLat: number | string
  stationLng: number | string
  address: string
}
export interface PileCounts {
  fastCount: number | string
  fastIdleCount: number | string
  slowCount: number | string
  slowIdleCount: number | string
}
export interface StationDetail {
  /** what its floor locks are asked with */
  stationId: number | string
  stationName: string
  address: string
  /** GCJ-02 */
  stationLat: number | string
  stationLng: number | string
  /** JSON text: a list of addresses, some of them empty */
  pictures?: string | null
  statusInfo?: PileCounts | null
  /** notes */
  parkFee?: string | null
  busineHours?: string | null
  hasParkingLock?: boolean
  fee?: PricePeriod[] | null
}
/** Prices are yuan a kWh. */
export interface PricePeriod {
  time: string
  cost: number
  serviceCost: number
}
export interface ChargeTerminal {
  connectorName: string
  connectorID: string
  /** "直流", "交流" */
  equipmentTypeName: string
  /** kW */
  eqPower: number
  /** 0 offline, 1 and 2 free, 3 busy, others out of order */
  status: number
}
export interface FloorLock {
  lockNum: string
  /** 1 may be lowered */
  lockStatus: number
  workplaceName: string
}

/** What lists and the live page tell of a charge: 1 starting, 2 charging, 3 stopping, 4 ended, 5 undetermined. */
type ChargeState = number

/** A charge in the user's list. */
export interface ChargeOrder {
  startChargeSeq: string
  stationName: string
  createTime: string
  startTime: string
  endTime: string
  /** 1 paid */
  paymentStatus: number
  startChargeSeqStat: ChargeState
  totalMoney: number
}
/** A charge as it runs. */
export interface LiveCharge {
  startChargeSeqStat: ChargeState
  /** kWh */
  totalPower: number
  /** minutes */
  duration: number
  /** yuan so far */
  totalMoney: number
  /** per cent */
  soc: number
  currentA: number
  voltageA: number
}
/** A charge's bill. */
export interface ChargeBill {
  startChargeSeq: string
  connectorID: string
  stationName: string
  startTime: string
  /** `NO_BILL_YET` until the bill is closed */
  endTime: string
  /** kWh */
  totalPower: number
  totalElecMoney: number
  totalSeviceMoney: number
  /** until it is paid, the bill's total; then what was paid */
  totalMoney: number
  /** what 小桔's credit has paid */
  dkamonut?: number
  carNumber?: string | null
}
export const NO_BILL_YET = '0001-01-01T00:00:00'

/** Takes its amount off one of 小桔's bills. */
export interface XjCoupon {
  id: number
  amount: number
  endTime: string
  /** 1 used */
  status: number
}
/** What 小桔 gives to new users. */
export interface XjGiftCoupon {
  /** 2: `discount` is in tenths, else in yuan */
  couponType: number
  discount: number
  couponDesc: string
}
/** What 小桔 lets an order be paid with. */
export interface XjOrderCoupon {
  CouponId: number | string
  CouponDesc: string
  /** 1 takes `Discount` off from `Amount` on, 2 leaves `Discount` tenths, 3 takes `Discount` off */
  CouponType: number
  Discount: number
  Amount: number
}
export interface ChargeSetting {
  settingName: string
  settingValue: string
}

export interface ChargePayment {
  startChargeSeq: string
  connectorID: string
  /** from the wallet */
  paidAmount: number
  /** an `XjOrderCoupon`'s, or 0 */
  couponID: number | string
  /** service fee after its discount: "8.00" */
  seviceMoney: string
  /** tenths, or 0 */
  seviceDiscount: number | string
  /** an `XjCoupon`'s, or 0 */
  dkCouponID: number
  /** from the credit */
  dkAmount: number
  totalMoney: number
}
/** What WeChat is asked to collect. */
export interface WxPayOrder {
  appId: string
  nonceStr: string
  /** the prepay id */
  package: string
  timeStamp: string
  paySign: string
}

/** What an operator behind our backend has answered; `ret` is 0 when it went well. */
interface PartnerResult<T> {
  ret: number
  msg?: string
  decryptData?: T | null
}
type Reply<T> = ContentCodeReply<T>
type PartnerReply<T> = Reply<PartnerResult<T> | null>

const partner = {
  accept: ({ data }: PartnerReply<unknown>, usual: boolean) => usual && Number(data?.ret) === 0,
  says: ({ data }: PartnerReply<unknown>) => data?.msg,
}
/** Some of them answer other numbers than 0 when all is well. */
const laxPartner = {
  ...partner,
  accept: ({ data }: PartnerReply<unknown>, usual: boolean) => usual && !!data && Number(data.ret) !== -1,
}
const start = { accept: ({ code }: Reply<unknown>) => !(Number(code) > 0) }
type Started = Reply<{ startChargeSeq?: string } | null>

/** Charging at the own network's and 小桔's stations. */
export const electricPile = calls(content, {
  /* stations */
  ElectricPileChargeList: post<
    {
      currLat: number | string
      currLng: number | string
      keyword: string
      pageIndex: number
      pageSize: number
      sourceType: StationSource
    },
    Reply<ChargingStation[] | null>
  >('/api/ElectricPile/ChargeList'),
  GetElectricPileStationDetails: get<{ stationId: string }, Reply<StationDetail>>(
    '/api/ElectricPile/GetStationDetails',
  ),
  GetChargeTerminalList: get<{ stationId: string }, Reply<ChargeTerminal[] | null>>(
    '/api/ElectricPile/GetChargeTerminalList',
  ),
  /** the period that applies now */
  GetPeriodByStationId: get<{ stationId: string }, Reply<(PricePeriod & { totalCost: number }) | null>>(
    '/api/ElectricPile/GetPeriodByStationId',
  ),
  IslockAuth: post<
    { stationIDs: (number | string)[]; lat?: number; lng?: number },
    PartnerReply<{ auth: boolean; locksinfo?: FloorLock[] | null }[]>
  >('/api/ElectricPile/IslockAuth', partner),
  DropLock: post<{ stationID: number | string; lockNum: string; lat?: number; lng?: number }, PartnerReply<unknown>>(
    '/api/ElectricPile/DropLock',
    partner,
  ),

  /* a charge */
  StartChargeByQrCode: post<{ UserId: number; QrCode: string }, Started>('/api/ElectricPile/StartChargeByQrCode', {
    ...start,
    asForm: true,
  }),
  XjStartChargeByQrCode: post<{ userId: number; plateNum: string; qrCode: string }, Started>(
    '/api/ElectricPile/XjStartChargeByQrCode',
    start,
  ),
  GetConnectiorNameByStartChargeSeq: get<{ startChargeSeq: string }, Reply<string>>(
    '/api/ElectricPile/GetConnectiorNameByStartChargeSeq',
  ),
  LongChargeInfo: get<{ startChargeSeq: string }, Reply<LiveCharge>>('/api/ElectricPile/LongChargeInfo'),
  StopCharge: post<{ startChargeSeq: string }, Reply<unknown>>(
    ({ startChargeSeq }) => `/api/ElectricPile/StopCharge?startChargeSeq=${encodeURIComponent(startChargeSeq)}`,
  ),

  /* orders and bills */
  GetMyChargeOrderList: get<
    { userId: number; pageIndex: number; pageSize: number; sourceType: StationSource },
    Reply<ChargeOrder[] | null>
  >('/api/ElectricPile/GetMyChargeOrderList'),
  /** the first is the order */
  GetMyChargeOrderDetail: get<{ StartChargeSeq: string }, Reply<ChargeBill[] | null>>(
    '/api/ElectricPile/GetMyChargeOrderDetail',
  ),
  /** what parking costs less: `waiverStatus` 1, so many hours */
  ParkingFree: post<
    { startChargeSeq: string; carNumber?: string | null },
    PartnerReply<{ waiverStatus?: number; duration?: number }>
  >('/api/ElectricPile/ParkingFree', { ...laxPartner, quiet: true }),
  /** prints a parking ticket at the station; `succStat` 1: it didn't */
  ParkingFreeWave: post<
    { StartChargeSeq: string; carNumber?: string | null },
    PartnerReply<{ succStat?: number; failReasonMsg?: string }>
  >('/api/ElectricPile/ParkingFreeWave', laxPartner),
  GetUserOrderCoupon: post<
    { startChargeSeq: string; selectedCouponId: ''; userSelected: true },
    PartnerReply<{ UsableCouponInfos?: XjOrderCoupon[] | null }>
  >('/api/ElectricPile/GetUserOrderCoupon', { ...laxPartner, quiet: true }),
  /** `data` says whether it is paid */
  ElectricPileOrderCharging: post<ChargePayment, Reply<unknown>>('/api/ElectricPile/OrderCharging', {
    accept: ({ data }, usual) => usual && !!data,
    says: ({ msg }) => (msg ? `支付失败：${msg}` : '支付失败'),
  }),

  /* what 小桔's users have */
  ElectricPileGetSettingInfo: get<void, Reply<ChargeSetting[] | null>>('/api/ElectricPile/GetSettingInfo', {
    quiet: true,
  }),
  UserBindCoupon: post<
    { outerUserId: number; activityId: string; tradeNo: number },
    PartnerReply<{ couponInfos?: XjGiftCoupon[] | null }>
  >('/api/ElectricPile/UserBindCoupon', partner),
  /** The records say `userId`, and `status` 1 for those that are used. */
  ElectricPileUsetYhqList: get<{ userid: number } | { userId: number; status?: 1 }, { data: XjCoupon[] }>(
    '/api/ElectricPile/UsetYhqList',
    { accept: ({ data }) => Array.isArray(data) },
  ),
  ElectricPileHxCdkey: post<{ cdkey: string; userId: number; phone: string }, ContentStatusReply>(
    '/api/ElectricPile/HxCdkey',
  ),

  /** opens a recharge; `no` is its number */
  ElectricPileUserAppRecharge: post<{ UserId: number; Money: number }, Reply<{ no: string }>>(
    '/api/ElectricPile/UserAppRecharge',
  ),
})

/** The pay host makes a WeChat payment of a recharge. */
export const payHost = calls(pay, {
  WxPayAppCreatePay: post<
    { productName: string; orderSn: string; totalPrice: number; notify_url: string },
    StatusReply<WxPayOrder>
  >('/api/WxPay/AppCreatePay', { accept: ({ status }) => status === 200 }),
})
