import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { Ends } from './cargo'
import type { LOST } from './codes'
import type { Paged, Rows } from './paging'
import type { MoneySearch } from './payables'

/** What a customer owes the company for a cargo. */
export interface CargoReceivable extends Ends {
  id: number
  sourceNo: string
  cooperatName: string
  fullName: string
  useCarTime: string
  /** dictionary ReceiptType */
  type: number
  /** in full, and received so far */
  amount: number
  receiptAmount: number
  /** `EnumReceiptStatus` */
  status: number
}
/** A delivered cargo that hasn't been billed; `allPrice` is what will be. */
export interface BillableCargo {
  id: number
  sourceNo: string
  cooperationId: number
  cooperatName: string
  allPrice: number
}
export type NewReceivable = Pick<BillableCargo, 'id' | 'cooperationId' | 'sourceNo'> & { amount: number }

/** Money that came in for a receivable. */
export interface CargoReceipt extends Ends {
  id: number
  sourceNo: string
  cooperatName: string
  sjCarNumber: string
  fullName: string
  useCarTime: string
  amount: number
  /** dictionary IncomePayType */
  payType: number
  collectionTime: string
  remark: string
  /** stored vouchers, joined with "," */
  payImg: string
}
export interface NewReceipt {
  /** the receivable */
  id: number
  amount: number
  payType: number
  collectionTime: string
  remark: string
  payImg: string
}

export const receivables = calls(fleet, {
  AppReceiptQueryPageList: post<MoneySearch, Rows<CargoReceivable, { tAmount: number; pendingPayment: number }>>(
    '/api/AppReceipt/QueryPageList',
  ),
  /** refused while it has receipts */
  AppReceiptDel: post<{ id: number }, StatusReply>('/api/AppReceipt/Del'),
  AppReceiptGetCargoQueryPageList: post<Paged & { keywords: string }, Rows<BillableCargo>>(
    '/api/AppReceipt/GetCargoQueryPageList',
  ),
  /** all of them or none */
  AppReceiptAddBatchReceipt: post<NewReceivable[], StatusReply>('/api/AppReceipt/AddBatchReceipt'),
  /** 3 lost, 0 expected after all */
  AppReceiptUpdateStatus: post<{ id: number; status: 0 | typeof LOST }, StatusReply>('/api/AppReceipt/UpdateStatus'),
})
export const receipts = calls(fleet, {
  /** `data2` is what they come to */
  AppReceiptYSQueryPageList: post<Paged & { keywords: string; status: string }, Rows<CargoReceipt, number>>(
    '/api/AppReceiptYS/QueryPageList',
  ),
  AppReceiptYSAddReceiptYSys: post<NewReceipt, StatusReply>('/api/AppReceiptYS/AddReceiptYSys'),
  AppReceiptYSDel: post<{ id: [number] }, StatusReply>('/api/AppReceiptYS/Del'),
})
