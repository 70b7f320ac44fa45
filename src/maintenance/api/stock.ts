import { calls, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Goods that come in and go out. */
export const stock = calls(workshop, {
  apiStockinfoGetDetailByPost: post('/api/Stockinfo/GetDetail'),
  apiStockinfoGetDrStockentryListByPost: post('/api/Stockinfo/GetDrStockentryList'),
  apiStockinfoGetStockentryListByPost: post('/api/Stockinfo/GetStockentryList'),
  apiStockinfoPlProcureStockentryByPost: post('/api/Stockinfo/PlProcureStockentry'),
  apiStockinfoQueryPageKcListByPost: post('/api/Stockinfo/QueryPageKcList'),
  apiStockinfoQueryStockinfoListByPost: post('/api/Stockinfo/QueryStockinfoList'),
  apiStockinfoSetAuditfalseByPost: post('/api/Stockinfo/SetAuditfalse'),
  apiStockinfoSetAudittrueByPost: post('/api/Stockinfo/SetAudittrue'),
  apiStockinfoSetStockCwByPost: post('/api/Stockinfo/SetStockCW'),
  apiStockinfoStockentryDetailByPost: post('/api/Stockinfo/StockentryDetail'),

  apiStockexportAddRkByPost: post('/api/Stockexport/AddRk'),
  apiStockexportGetDetailByPost: post('/api/Stockexport/GetDetail'),
  apiStockexportQueryPageitemListByPost: post('/api/Stockexport/QueryPageitemList'),
  apiStockexportQueryPageListByPost: post('/api/Stockexport/QueryPageList'),
  apiStockexportQueryStockexportListByPost: post('/api/Stockexport/QueryStockexportList'),
  apiStockexportSetAuditfalseByPost: post('/api/Stockexport/SetAuditfalse'),
  apiStockexportSetAudittrueByPost: post('/api/Stockexport/SetAudittrue'),

  apiWorkOrderPartGetDetailByPost: post('/api/WorkOrderPart/GetDetail'),
  apiWorkOrderPartGetPartExportListByPost: post('/api/WorkOrderPart/GetPartExportList'),
  apiWorkOrderPartGetPartStockentryListByPost: post('/api/WorkOrderPart/GetPartStockentryList'),
  apiWorkOrderPartPartsExporByPost: post('/api/WorkOrderPart/PartsExpor'),
  apiWorkOrderPartQueryPageListByPost: post('/api/WorkOrderPart/QueryPageList'),
  apiWorkOrderPartReturnPartsByPost: post('/api/WorkOrderPart/ReturnParts'),
  apiWorkOrderPartWorkOrderPartReceiveListByPost: post('/api/WorkOrderPart/WorkOrderPartReceiveList'),
  apiWorkOrderPartWorkOrderPartReturnListByPost: post('/api/WorkOrderPart/WorkOrderPartReturnList'),
})
