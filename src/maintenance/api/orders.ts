import { calls, get, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Work orders from the quote to the bill. */
export const orders = calls(workshop, {
  apiWorkOrderBuildOrderByPost: post('/api/WorkOrder/BuildOrder'),
  apiWorkOrderCancelOrderInfoByPost: post('/api/WorkOrder/CancelOrderInfo'),
  apiWorkOrderCompleteWorkOrderByPost: post('/api/WorkOrder/CompleteWorkOrder'),
  apiWorkOrderConfirmOrderquoteByPost: post('/api/WorkOrder/ConfirmOrderquote'),
  apiWorkOrderDelOrderInfoByPost: post('/api/WorkOrder/DelOrderInfo'),
  apiWorkOrderGetTotalOrderDetailByPost: post('/api/WorkOrder/GetTotalOrderDetail'),
  apiWorkOrderGetWorkOrderPayDetailByPost: post('/api/WorkOrder/GetWorkOrderPayDetail'),
  apiWorkOrderIsUserSettlementByGet: get('/api/WorkOrder/IsUserSettlement'),
  apiWorkOrderReWorkOrderByPost: post('/api/WorkOrder/ReWorkOrder'),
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
