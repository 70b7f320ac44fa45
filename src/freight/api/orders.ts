import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { Cargo, CargoMoney, Ends } from './cargo'
import type { STATUS } from './codes'
import type { Paged, Rows } from './paging'

type Trip = Pick<
  Cargo,
  | 'sourceNo'
  | 'isSetOrder'
  | 'distance'
  | 'useCarTime'
  | 'useCarType'
  | 'carType'
  | 'volume'
  | 'remark'
  | 'cconsigneeTel'
  | 'cooperationName'
>

/** One driver's carriage of one cargo, with what must be known of it on the way. */
export interface CargoOrder extends Trip, CargoMoney, Ends {
  id: number
  orderNo: string
  cargoId: number
  /** `EnumCargoStatus`, the same as its cargo's */
  orderStatus: number
  carNumber: string
  fullName: string
  /** the driver's phone */
  phone: string
  /** taken, loaded and delivered; empty until then */
  createTime: string
  entruckingTime: string
  arriveEndTime: string
  /** why it was cancelled; once delivered the driver's remark */
  cancelReason: string
  /** photos of the delivery, joined with "," */
  arriveImg: string
  /** who has signed for it at the company, and when */
  signName: string
  signTime: string
}
export interface OrderDetail extends CargoOrder {
  cargoRoute: Cargo['cargoRoute']
  /** the driver once more */
  driverName: string
  driverTel: string
}
export interface OrderRow extends CargoOrder {
  driverName: string
  driverTel: string
  sjCarNumber: string
}

export interface OrderSearch extends Paged {
  keywords: string
  /** several, joined with "," */
  orderStatus: string
  startUseCarTime?: string
  endUseCarTime?: string
  /** exactly these; part of a name goes into `keywords` */
  carNumber?: string
  fullName?: string
}
/** the freight in all, as rows tell it, and what drivers get for it */
export interface OrderSums {
  allPrice: number
  tAmount: number
}

/** Staff follow their drivers' orders. */
export const orders = calls(fleet, {
  AppDriverOrderQueryPageList: post<OrderSearch, Rows<OrderRow, OrderSums>>('/api/AppDriverOrder/QueryPageList'),
  AppDriverOrderGetDriverOrderDetail: post<{ id: number }, StatusReply<OrderDetail>>(
    '/api/AppDriverOrder/GetDriverOrderDetail',
  ),
  /** The company has got the goods. How the order stands doesn't change. */
  AppDriverOrderSign: post<{ id: number; updateId: number }, StatusReply>('/api/AppDriverOrder/Sign'),
})

/** How a driver brings an order further. The token says who drives, not `createId`. */
export interface OrderStep {
  id: number
  createId: number
  orderStatus: typeof STATUS.cancelled | typeof STATUS.loaded | typeof STATUS.delivered
  cancelReason?: string
  arriveImg?: string
}
/** A month of a driver's. */
export interface FlowRow {
  id: number
  orderMonth: string
  amount: number
  orderSize: number
}

/** Drivers have their own. */
export const drives = calls(fleet, {
  DriverCargoDriverOrderList: post<OrderSearch, Rows<OrderRow, OrderSums>>('/api/DriverCargo/DriverOrderList'),
  DriverCargoGetDriverOrderDetail: post<{ id: number }, StatusReply<OrderDetail>>(
    '/api/DriverCargo/GetDriverOrderDetail',
  ),
  DriverCargoUpdateddriverInfo: post<OrderStep, StatusReply>('/api/DriverCargo/UpdateddriverInfo'),
  DriverCargoGetDriverMeetSummaryReport: post<
    { driverId: number; startTime: string; endTime: string },
    StatusReply<FlowRow[]>
  >('/api/DriverCargo/GetDriverMeetSummaryReport'),
})
