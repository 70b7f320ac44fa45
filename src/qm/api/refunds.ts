import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { CarReturn } from './contracts'

export const refundStates: Record<number, string> = { 0: '未完成', 2: '已完成' }

/** A deposit that the fleet owes a customer after a return, and its payment. */
export interface DepositRefund {
  id: number
  driverName: string
  carNumber: string
  /** to be paid back, and by when */
  ytAmount: number
  ytTime: string
  /** paid back, and when */
  amount: number | null
  refundTime: string
  /** 0 unpaid, 2 paid */
  refundStatus: number
  remark: string
  /** stored paths, joined with "," */
  remarkImg: string
}

export interface RefundDueCustomerRow {
  driverId: number
  driverName: string
  phone: string
  carNumber: string
  ytAmount: number
  /** when the car came back */
  tcTime: string
}

/** A deposit refund entry, as the car picker offers it. */
export type RefundCarChoice = Pick<DepositRefund, 'id' | 'carNumber' | 'driverName' | 'ytAmount' | 'ytTime'>

export interface ReturnRecordRow {
  id: number
  driverName: string
  driverPhone: string
  /** a text */
  status: string
  tcTime: string
  vehicleManager: string
}
export type ReturnRecord = CarReturn & { id: number }

type Paged = { pageIndex: number; pageSize: number }

export const refunds = calls(fleet, {
  /** `type`: 0 oldest first, 1 newest first */
  FinanceRefundGetList: post<
    { driverName: string; type: number; pageIndex: number },
    StatusReply<{ data: RefundDueCustomerRow[] }>
  >('/api/AppFinanceRefund/GetList'),
  FinanceRefundGetYfOrYfRefundList: post<
    Paged & { refundStatus: number; driverName: string; carNumber: string },
    StatusReply<DepositRefund[]>
  >('/api/AppFinanceRefund/GetYfOrYfRefundList'),
  FinanceRefundRefundSubmit: post<DepositRefund, StatusReply>('/api/AppFinanceRefund/RefundSubmit'),
  FinanceRefundGetRefundCarNumber: get<void, StatusReply<RefundCarChoice[]>>(
    '/api/AppFinanceRefund/GetRefundCarNumber',
  ),
  FinanceRefundGetAPPRefundcarList: post<
    Paged & { fullName: string; carNumber?: string },
    StatusReply<{ data: ReturnRecordRow[] }>
  >('/api/AppFinanceRefund/GetAPPRefundcarList'),
  FinanceRefundGetAPPRefundcarDetail: get<{ id: number }, StatusReply<ReturnRecord>>(
    '/api/AppFinanceRefund/GetAPPRefundcarDetail',
  ),
  FinanceRefundGetRefundjlDto: post<Paged & { driverName: string; carNumber: string }, StatusReply<DepositRefund[]>>(
    '/api/AppFinanceRefund/GetRefundjlDto',
  ),
  FinanceRefundGetByRefundjlDto: post<{ id: number }, StatusReply<DepositRefund>>(
    '/api/AppFinanceRefund/GetByRefundjlDto',
  ),
})
