import { calls, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { CarFields, CarModelNames, CustomerFields } from './cars'
import type { Paged, PageReply } from './paging'

interface ById {
  id: number
}

/** A line of an order: labour, or a part that the labour needs. Ids of several colleagues are joined with ",". */
export interface WorkOrderItem {
  /** a new line has none until the order was saved */
  id?: number
  /** 1 labour, 2 part */
  type: number
  /** what it is in the catalogue */
  projectId: number
  projectName: string
  /** its category there, and what that is called for labour */
  projectType: number
  manHourName?: string
  number: number
  unitPrice: number
  /** how many per cent of the price are charged */
  discount: number
  /** travels with the line; `jmPrice` is what the discount takes off */
  jMprice: number
  jmPrice?: number
  /** In what is sent: quantity × price, before the discount. */
  ySprice: number
  /** who pays it: an id of `apiCommonAppGetServiceTypeXlByGet` with type 2 */
  feeType: number
  salseUser: string
  salseUserName: string
  builderUser: string
  builderUserName: string
  remarks: string
  /** of a part: the `projectId` of its labour */
  belongManHourId?: number
  stockId: number
  belongDep: number
  /** of labour: the builders' task, once it was dispatched */
  buildId?: number
  /** `EnumWorkBuildStatus` */
  status?: number
  /** `EnumWorkOrderPartsStatus` */
  partsStatus?: number
}

/** Something that is charged besides labour and parts. */
export interface WorkOrderAddItem {
  id?: number
  addProjectId: number
  addProjectName: string
  addProjectNo: string
  unitPrice: number
  number: number
  discount: number
  remarks: string
  belongDep: number
  ySprice: number
  jmPrice?: number
  type?: number
}

/** What was agreed when the order was settled. `gSprice` and `pJprice` are fees here. */
export interface Settlement {
  id: number
  /** what the customer has to pay */
  ssPrice: number
  managePrice: number
  taxation: number
  allDiscounts: number
  gSprice: number
  pJprice: number
  invoice: 0 | 1
  jDtime: string
}

/** How it was paid. */
export interface Payment {
  info: { skPrice: number; sktype: number }[] | null
  skTime: string
  skUserId: number
  skRemark: string
  /** the part that is paid later */
  gzPrice: number
  gzUserId: number
  gzRemark: string
  hkTime: string
}

/** What an order's totals are called, in the order, in its list and when it is sent. */
export interface OrderTotals {
  /** labour, parts and further items, less their discounts */
  gSprice: number
  pJprice: number
  addPrice: number
  managePrice: number
  taxation: number
  /** taken off the whole bill */
  allDiscounts: number
  /** what the lines' discounts take off */
  yHprice: number
  /** before and after `allDiscounts` */
  dSprice: number
  ySprice: number
  itemSum: number
}

/** An order as it is stored. Editors send back every field that they loaded. */
export interface TotalOrderDetail extends OrderTotals {
  id: number
  workOrderNo: string
  /** `EnumWorkType` */
  workType: number
  /** `EnumWorkStatus`; 0 in a form that was never saved */
  workStatus: number
  customerCarId: number
  customId: number
  carNumber: string
  customName: string
  phone: string
  modeName: string
  /** who brings the car */
  repairerUser: string
  repairerTel: string
  /** who takes it in */
  receiveUser: number
  receiveUserName: string
  billingdate: string
  /** the booking and the reception that it was made from; 0 without */
  prebookId: number
  meetcarId: number
  /** `EnumShopCustomerVisitType` */
  visitType: number
  vistExplain: string
  businessSource: number
  /** 2 is an insurance claim: then the next three count */
  serviceType: number
  insuranceId: number | null
  loseAmount: number | null
  loseName: string
  inPlantMileage: number | null
  inPlantOil: number | null
  errorDescribe: string
  repairSuggestions: string
  carReport: string
  remarks: string
  /** stored paths joined with "," */
  pickImg: string
  sceneImg: string
  porject: WorkOrderItem[]
  addporject: WorkOrderAddItem[]
  carInfo: (CarFields & CarModelNames & Pick<CustomerFields, 'vipType' | 'customerSource'> & { price: number }) | null
  jdinfo: Settlement | null
  payInfo: Payment | null
}

/** An order as the editors send it: totals, names and states are the backend's. */
export type SentOrder = Partial<Omit<TotalOrderDetail, 'id' | 'porject' | 'addporject'>>
export interface NewOrder extends SentOrder {
  itemlist: WorkOrderItem[]
  additemlist?: WorkOrderAddItem[]
}
export interface ChangedOrder extends SentOrder, ById {
  porject: WorkOrderItem[]
  addporject?: WorkOrderAddItem[] | null
}

/** What is agreed when an order is settled: fees on labour and parts, tax, and what is taken off the whole bill. */
export interface NewSettlement extends Omit<Settlement, 'id' | 'ssPrice'>, NoCard {
  workOrderId: number
  /** what further items come to */
  addPrice: number
}
type NoCard = typeof noCard
/** Nobody pays with cards, deposits or points here. The backend wants to be told so. */
export const noCard = {
  customersCardId: 0,
  cardAmount: 0,
  depositAmount: 0,
  points: 0,
  pointsAmount: 0,
  cardItems: [
    {
      cardCZAmount: 0,
      cardsalesId: 0,
      cardZSAmount: 0,
      czsyAmount: 0,
      zssyAmount: 0,
      templateName: '',
      cardNumber: '',
      validPeriod: '',
    },
  ],
}

/** A line as lists show it. Builders are those who were sent to work. */
export interface OrderRowLine {
  /** 1 labour, 2 part */
  type: number
  projectName: string
  /** ids joined with "," */
  buildUserId: string
  builderUserName: string
  /** `EnumWorkOrderItemStatus` */
  buildStatus: number
}
export interface OrderRow {
  id: number
  workOrderNo: string
  workType: number
  workStatus: number
  /** `EnumPayStatus` */
  payStatus: number
  carNumber: string
  customName: string
  modeName: string
  totalPrices: number
  billingdate: string
  receiveUserName: string
  project: OrderRowLine[]
}
/** What lists of orders are asked for; several codes are joined with ",". */
interface AskedOrders extends Paged {
  keyword: string
  payStatus?: string
  strCreateTime?: string
  endCreateTime?: string
}

/** An order with what its customer has to pay. */
export interface OrderBill {
  id: number
  carNumber: string
  customName: string
  ySprice: number
  billingdate: string
  workType: number
  workStatus: number
}

/** Work orders from the quote to the bill. */
export const orders = calls(workshop, {
  apiWorkOrderBuildOrderByPost: post<ById, StatusReply>('/api/WorkOrder/BuildOrder'),
  apiWorkOrderCancelOrderInfoByPost: post<ById & { cancelReason: string }, StatusReply>(
    '/api/WorkOrder/CancelOrderInfo',
  ),
  apiWorkOrderCompleteWorkOrderByPost: post<ById, StatusReply>('/api/WorkOrder/CompleteWorkOrder'),
  apiWorkOrderConfirmOrderquoteByPost: post<ById, StatusReply>('/api/WorkOrder/ConfirmOrderquote'),
  apiWorkOrderGetTotalOrderDetailByPost: post<ById, StatusReply<TotalOrderDetail | null>>(
    '/api/WorkOrder/GetTotalOrderDetail',
  ),
  apiWorkOrderReWorkOrderByPost: post<ById, StatusReply>('/api/WorkOrder/ReWorkOrder'),
  /** answers the new order's id */
  apiWorkOrderSaveTotalOrderInfoByPost: post<NewOrder, StatusReply<number>>('/api/WorkOrder/SaveTotalOrderInfo'),
  apiWorkOrderStatementWorkOrderByPost: post<NewSettlement, StatusReply>('/api/WorkOrder/StatementWorkOrder'),
  apiWorkOrderUpdateTotalOrderInfoByPost: post<ChangedOrder, StatusReply<number>>(
    '/api/WorkOrder/UpdateTotalOrderInfo',
  ),
  apiWorkOrderWorkOrderListByPost: post<AskedOrders & { workType: string; workStatus: string }, PageReply<OrderRow>>(
    '/api/WorkOrder/WorkOrderList',
  ),
  /** `carNumber` also finds names */
  apiWorkOrderWorkOrderPayPageListByPost: post<
    Paged & {
      carNumber: string
      workStatus: string | null
      workType: number | null
      strCreateTime: string
      endCreateTime: string
    },
    PageReply<OrderBill>
  >('/api/WorkOrder/WorkOrderPayPageList'),

  apiWashCarOrderAddByPost: post<NewOrder, StatusReply<number>>('/api/WashCarOrder/Add'),
  apiWashCarOrderQueryWashCarOrderListByPost: post<
    AskedOrders & { WorkOrderId?: null; receiveUser?: number },
    PageReply<OrderRow>
  >('/api/WashCarOrder/QueryWashCarOrderList'),

  /** undoes the settlement */
  apiWorkorderSettleCancelWorkOrderSettleByPost: post<{ workOrderId: number }, StatusReply>(
    '/api/WorkorderSettle/CancelWorkOrderSettle',
  ),
  /** undoes the receipt */
  apiWorkorderSettleCancleWorkOrderByPost: post<{ workOrderId: number; skRemark: string }, StatusReply>(
    '/api/WorkorderSettle/CancleWorkOrder',
  ),
})
