import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { CargoOrder, OrderRow } from './orders'
import type { LOST } from './codes'
import type { Paged, Rows } from './paging'
import type { Ends } from './cargo'

/** What the company owes a driver for a delivered order. */
export interface CargoPayable extends Ends, Pick<CargoOrder, 'sourceNo' | 'orderNo' | 'cargoId' | 'fullName'> {
  id: number
  /** `EnumCargoRepaymentStatus`; `yfstatus` is what was paid, whether it counts as lost or not */
  status: number
  yfstatus: number
  driverTel: string
  cooperationName: string
  useCarTime: string
  createTime: string
  /** in full, and paid so far */
  amount: number
  paidAmount: number
  remark: string
}
export interface MoneySearch extends Paged {
  keywords: string
  /** several, joined with ","; empty for all */
  status: string
  useCarTimeStart: string
  useCarTimeEnd: string
}

/** Money that a driver got for a payable. */
export interface CargoPayment extends Ends {
  id: number
  sourceNo: string
  orderNo: string
  cooperationName: string
  fullName: string
  drivePhone: string
  amount: number
  paytime: string
  remark: string
  /** stored vouchers, joined with "," */
  payImg: string
}
export interface NewPayment {
  /** the payable */
  id: [number]
  amount: number
  paytime: string
  remark: string
  /** who is paid: the driver */
  drivername: string
  payImg: string
}

export const payables = calls(fleet, {
  AppMeetQueryPageList: post<MoneySearch, Rows<CargoPayable, { tAmount: number; pendingAmount: number }>>(
    '/api/AppMeet/QueryPageList',
  ),
  /** the amount is the order's */
  AppMeetAdd: post<{ orderId: number; remark: string }, StatusReply<number>>('/api/AppMeet/Add'),
  /** with its payments */
  AppMeetDel: post<{ id: [number] }, StatusReply>('/api/AppMeet/Del'),
  /** 3 lost, 0 expected after all */
  AppMeetUpdateMeetStatus: post<{ id: number; status: 0 | typeof LOST }, StatusReply>('/api/AppMeet/UpdateMeetStatus'),
  /** delivered orders without a payable */
  AppMeetUnsettledQueryPageList: post<Paged & { fullName: string }, Rows<OrderRow>>(
    '/api/AppMeet/UnsettledQueryPageList',
  ),
})
export const payments = calls(fleet, {
  AppMeetpayment: post<NewPayment, StatusReply>('/api/AppMeet/payment'),
  /** `data2` is what they come to */
  AppMeetPayQueryPageList: post<Paged & { keywords: string }, Rows<CargoPayment, number>>(
    '/api/AppMeet/PayQueryPageList',
  ),
  AppMeetDelpayment: post<{ id: [number] }, StatusReply>('/api/AppMeet/Delpayment'),
})
