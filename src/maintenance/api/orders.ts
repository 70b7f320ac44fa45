import { calls, get, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'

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
  /** its category there */
  projectType: number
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
  invoice: unknown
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
  carInfo: Record<string, unknown> | null
  jdinfo: Settlement | null
  payInfo: Payment | null
}

/** Work orders from the quote to the bill. */
export const orders = calls(workshop, {
  apiWorkOrderBuildOrderByPost: post<ById, StatusReply>('/api/WorkOrder/BuildOrder'),
  apiWorkOrderCancelOrderInfoByPost: post<ById & { cancelReason: string }, StatusReply>(
    '/api/WorkOrder/CancelOrderInfo',
  ),
  apiWorkOrderCompleteWorkOrderByPost: post<ById, StatusReply>('/api/WorkOrder/CompleteWorkOrder'),
  apiWorkOrderConfirmOrderquoteByPost: post<ById, StatusReply>('/api/WorkOrder/ConfirmOrderquote'),
  apiWorkOrderDelOrderInfoByPost: post('/api/WorkOrder/DelOrderInfo'),
  apiWorkOrderGetTotalOrderDetailByPost: post<ById, StatusReply<TotalOrderDetail | null>>(
    '/api/WorkOrder/GetTotalOrderDetail',
  ),
  apiWorkOrderGetWorkOrderPayDetailByPost: post('/api/WorkOrder/GetWorkOrderPayDetail'),
  apiWorkOrderIsUserSettlementByGet: get('/api/WorkOrder/IsUserSettlement'),
  apiWorkOrderReWorkOrderByPost: post<ById, StatusReply>('/api/WorkOrder/ReWorkOrder'),
  apiWorkOrderSaveFastOrderInfoByPost: post('/api/WorkOrder/SaveFastOrderInfo'),
  apiWorkOrderSaveTotalOrderInfoByPost: post('/api/WorkOrder/SaveTotalOrderInfo'),
  apiWorkOrderStatementWorkOrderByPost: post('/api/WorkOrder/StatementWorkOrder'),
  apiWorkOrderUpdateTotalOrderInfoByPost: post('/api/WorkOrder/UpdateTotalOrderInfo'),
  apiWorkOrderWorkOrderListByPost: post('/api/WorkOrder/WorkOrderList'),
  apiWorkOrderWorkOrderPayPageListByPost: post('/api/WorkOrder/WorkOrderPayPageList'),

  apiWashCarOrderAddByPost: post('/api/WashCarOrder/Add'),
  apiWashCarOrderDelByPost: post('/api/WashCarOrder/Del'),
  apiWashCarOrderQueryWashCarOrderListByPost: post('/api/WashCarOrder/QueryWashCarOrderList'),

  apiWorkorderSettleCancelWorkOrderSettleByPost: post('/api/WorkorderSettle/CancelWorkOrderSettle'),
  apiWorkorderSettleCancleWorkOrderByPost: post('/api/WorkorderSettle/CancleWorkOrder'),
})
