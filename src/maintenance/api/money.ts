import { calls, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { WorkOrderItem } from './orders'
import type { Paged, PageReply } from './paging'

/** So much, paid in this way (`PaymentMethod`). */
export interface ReceiptLine {
  payAcount: string
  skPrice: number
  sktype: string | number
}
/** What a settlement came to, as it is handed over to those who take the money. */
export interface SettledBill {
  orderId: number
  orderNo: string
  customersUserId: number
  paymentstypeId: number
  payType: number
  addPrice: number
  managePrice: number
  /** the management fee once more; it is no tax */
  taxPrice: number
  zdyh: number
  allDiscounts: number
  /** with an invoice */
  isfp: boolean
  endorderTime: string
  /** fees on labour and parts */
  gSprice: number
  pJprice: number
}
/** What is taken for a settled order. What its bill was made of comes along; the backend counts with its own settlement. */
export interface Receipt extends SettledBill {
  /** the bill: what the lines and the credit come to */
  ssPrice: number
  itemlist: ReceiptLine[]
  /** the part that is paid later, by this customer; 0 without */
  gzPrice: number
  gzUserId: number
  hkTime: string
  gzRemark: string
  skTime: string
  skUserId: number
  skRemark: string
}

/** What a customer still owed when an order was paid. */
export interface CreditRecord {
  id: number
  carNumber: string
  customName: string
  customersUserId: number
  phone: string
  /** the order’s receptionist */
  receiveUser: number
  workOrderNo: string
  owdTime: string
  /** when it is due, and whether that day has passed: `EnumIsExpTimeText` */
  hkTime: string
  isExpTime: number
  /** the bill, the part left open then, what was paid of it since, and what is open now */
  oweAllprice: number
  oweGzprice: number
  oweYsprice: number
  owdSyprice: number
}
export interface NewRepayment {
  customersUserId: number
  /** all three name who took it */
  skUserId: number
  receiveUser: number
  jdUserId: number
  skTime: string
  remarks: string
  yHprice: number
  /** what is written off, and what was paid: the same */
  dsPrice: number
  ssPrice: number
  oweList: { oweId: number; ssPrice: number }[]
  itemlist: ReceiptLine[]
}

/** Work that the shop paid itself. */
export interface ExpenseRow {
  id: number
  carNumber: string
  customName: string
  modeName: string
  expenseAmount: number
  expenseTime: string
  project: { projectName: string }[]
}
export interface ExpenseOrder extends Omit<ExpenseRow, 'project'> {
  expenseNo: string
  inPlantMileage: number
  receiveUserName: string
  carReport: string
  remarks: string
  itemlist: Pick<WorkOrderItem, 'type' | 'projectId' | 'belongManHourId' | 'projectName' | 'unitPrice' | 'number'>[]
}

/** What came in, and what was done for it. */
export interface DailyFigures {
  /** the bills that were settled */
  ssPrice: number
  /** washes, and all other orders */
  ycCount: number
  jcCount: number
  /** cars that came for the first time */
  pCuCount: number
}

/** What customers pay and owe, what staff have spent. */
export const money = calls(workshop, {
  /** a customer pays what was left open */
  apiBakPayAddGzByPost: post<NewRepayment, StatusReply>('/api/BakPay/AddGz'),
  apiBakPayAddSellByPost: post<Receipt, StatusReply>('/api/BakPay/AddSell'),
  /** `data2`: what these records came to */
  apiFinancialoweQueryfinancialoweListByPost: post<
    Paged & {
      keyword: string
      IsExpTime: number | null
      /** always empty: the next two ask for a time */
      strCreateTime: ''
      endCreateTime: ''
      strGZTime?: string
      endGZTime?: string
    },
    PageReply<CreditRecord, { data2: number }>
  >('/api/Financialowe/QueryfinancialoweList'),
  apiExpenseOrderGetDetailByPost: post<{ id: number }, StatusReply<ExpenseOrder | null>>('/api/ExpenseOrder/GetDetail'),
  apiExpenseOrderQueryPageListByPost: post<
    Paged & { keyword: string; workOrderId: null; expenseNo: string; strCreateTime?: string; endCreateTime?: string },
    PageReply<ExpenseRow>
  >('/api/ExpenseOrder/QueryPageList'),
  apiReportStatisticsGetWorkOrderDailyByPost: post<
    { strCreateTime: string; endCreateTime: string },
    StatusReply<DailyFigures>
  >('/api/ReportStatistics/GetWorkOrderDaily'),
})
