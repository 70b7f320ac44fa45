import { calls, get, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Purchase orders, and goods that go back. */
export const buying = calls(workshop, {
  apiProcureAddByPost: post('/api/Procure/Add'),
  apiProcureAddReturnExporByPost: post('/api/Procure/AddReturnExpor'),
  apiProcureAddReturnOrderByPost: post('/api/Procure/AddReturnOrder'),
  apiProcureAuditByPost: post('/api/Procure/Audit'),
  apiProcureDelByPost: post('/api/Procure/Del'),
  apiProcureGetNoReturnItmesListByGet: get('/api/Procure/GetNoReturnItmesList'),
  apiProcureGetProcureItmesListByPost: post('/api/Procure/GetProcureItmesList'),
  apiProcureGetProcurePartsListByPost: post('/api/Procure/GetProcurePartsList'),
  apiProcureGetStockProcureDetailByPost: post('/api/Procure/GetStockProcureDetail'),
  apiProcurePutCgStorageByPost: post('/api/Procure/PutCGStorage'),
  apiProcurePutProcureStockentryByPost: post('/api/Procure/PutProcureStockentry'),
  apiProcureQueryStockProcureListByPost: post('/api/Procure/QueryStockProcureList'),
  apiProcureUpdateProcureStockPayByPost: post('/api/Procure/UpdateProcureStockPay'),
  apiProcureUpdateStockProcureByPost: post('/api/Procure/UpdateStockProcure'),
})
