import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { Paged, Rows } from './paging'

/** The workbench's figures. */
export interface CargoReport {
  /** today: cargo published, orders taken, money paid */
  tcargocount: number
  tordercount: number
  tpayout: number
  /** what drivers get, what they were paid, and what is still open */
  allAmount: number
  payout: number
  unpayout: number
  /** cargo by `EnumCargoStatus` */
  cargo: { status: number; count: number }[] | null
}
/** Bad debts count as open, and once more by themselves. */
export interface FinanceSums {
  income: number
  receipt: number
  pendingCollection: number
  badAmount: number
  payable: number
  payment: number
  pendingPayment: number
  paybadAmount: number
}
/** What a driver or a vehicle has carried in a period, by the time at which the truck was needed. */
export interface CarriedRow {
  numbers: number
  allPrice: number
  comPanyPrice: number
  price: number
}
interface Period extends Paged {
  startTime: string
  endTime: string
}

export const reports = calls(fleet, {
  AppCargoGetReportInfo: post<{ startTime: string; endTime: string }, StatusReply<CargoReport>>(
    '/api/AppCargo/GetReportInfo',
  ),
  AppCargoGetCargoCountList: post<object, StatusReply<FinanceSums>>('/api/AppCargo/GetCargoCountList'),
  AppCargoReportGetDriverOrderReportList: post<Period & { fullName: string }, Rows<CarriedRow & { fullName: string }>>(
    '/api/AppCargoReport/GetDriverOrderReportList',
  ),
  AppCargoReportGetProportionReportList: post<Period & { carNumber: string }, Rows<CarriedRow & { carNumber: string }>>(
    '/api/AppCargoReport/GetProportionReportList',
  ),
})
