import { calls, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { Paged, PageReply } from './paging'

/** A part in stock, over all warehouses. */
export interface StockRow {
  id: number
  partName: string
  partNo: string
  specifications: string
  basicunit: string
  partCategoryName: string
  /** 0 on the shelf, others off it */
  partStatus: number
  stockCountSy: number
  /** what lies where */
  itemlist: { aepotName: string; stockCountSy: number }[]
}

/** A bought line that hasn’t come, or not all of it. */
export interface PendingEntry {
  /** the purchase order’s line, and the order */
  id: number
  procureId: number
  procureNo: string
  procureTime: string
  partId: number
  partName: string
  partNo: string
  basicunit: string
  /** ordered, and still to come */
  number: number
  drnumber: number
  yjcgprice: number
  carNumber: string
}
/** What came in of one purchase order. */
export interface OrderStockIn {
  /** the purchase order */
  id: number
  entryuserId: number
  entrytime: string
  aepotinfoId: number
  rkNumber: number
  allprice: number
  freightprcie: number
  allDiscount: number
  rukuinfo: OrderStockInLine[]
}
export interface OrderStockInLine {
  procureitemId: number
  partId: number
  partName: string
  partNo: string
  noStorageNumber: number
  entryprice: number
  amount: number
  /** the place; several ways to say that there is none */
  aepotholdingsId?: number | '' | null
  carNumber: string
  quality: number
}

export interface EntryRow {
  id: number
  entryNo: string
  entrytypeName: string
  partName: string
  entrytime: string
}
/** Goods that came in. */
export interface StockEntry {
  id: number
  entryNo: string
  /** `EnumStockentrytype` */
  entrytype: number
  entrytypeName: string
  entryusername: string
  entrytime: string
  aepotName: string
  /** the purchase order that they were bought with, or 0 */
  businessID: number
  procureNo: string
  supplierName: string
  itemlist: {
    id: number
    partName: string
    partNo: string
    basicunit: string
    count: number
    entryprice: number
    taxAmount: number
    holdingsName: string
  }[]
  freightprcie: number
  allDiscount: number
  /** less the discount */
  allprice: number
  paylist: { fkTime: string; ssPrice: number }[]
  /** 0: not audited */
  audit: number
  remarks: string
}

export interface RemovalRow {
  id: number
  exportuserId: number
  /** `EnumStockexporttype` */
  exporttype: number
  carNumber: string
  exporttime: string
  partName: string
}
/** Goods that went out, or are still to go. */
export interface StockRemoval {
  id: number
  exportNo: string
  carNumber: string
  /** who takes them out, and who gets them */
  entryuserName: string
  receiveUserName: string
  exporttime: string
  exporttype: number
  /** 0: not audited */
  audit: number
  itemlist: {
    partName: string
    partCategoryName: string
    count: number
    aepotName: string
    entryNo: string
    /** left in that batch */
    stockCountSy: number
  }[]
}

/** An order that still needs parts. */
export interface PartsOrderRow {
  id: number
  workOrderNo: string
  billingdate: string
  customName: string
  carNumber: string
  project: { partName: string; number: number }[]
}
export interface PartsIssueOrder {
  id: number
  workType: number
  carNumber: string
  customName: string
  billingdate: string
  itemslist: PartsIssueLine[]
}
export interface PartsIssueLine {
  id: number
  projectName: string
  partName: string
  /** the labour that needs it */
  manHourName: string
  number: number
  receiveNumber: number
  /** `EnumWorkOrderPartsStatus` */
  partsStatus: number
}
/** A batch that can serve a line. The same batch may serve several; `stockId` is its id. */
export interface StockBatchRow {
  /** the order’s line */
  id: number
  stockId: number
  partId: number
  partName: string
  /** asked for; one name for repairs, one for all other orders */
  number: number
  count: number
  receiveNumber: number
  stockCountSy: number
  aepotinfoId: number
  aepotName: string
  aepotholdingsId: number
  holdingsName: string
  entryNo: string
  ckprice: number
  exportAllCb: number
  dprice: number
}
export interface PartsIssue {
  workOrderId: number
  receiveUserId: number
  receiveUserIdName: string
  receiveTime: string
  exportuserId: number
  exportuserIdName: string
  exporttime: string
  remarks: string
  allExportNumber: number
  exportNumber: number
  exportstockId: number[]
  exportAllCb?: number
  items: (StockBatchRow & { exportNumber: number; exportstockId: number; betchNo: string })[]
}
/** Parts that an order was given from one warehouse. */
export interface PartsIssueRecord {
  id: number
  exportNo: string
  exporttime: string
  customName: string
  carNumber: string
  receiveUserName: string
  entryuserName: string
  /** the warehouse */
  exportstockId: number
  project: {
    partName: string
    number: number
    partCategoryName: string
    entryNo: string
    aepotholdingsId: number
  }[]
}
interface AskedIssues extends Paged {
  keyWords: string
  strCreateTime?: string
  endCreateTime?: string
  strExporttime: string
  endExporttime: string
}
interface ById {
  id: number
}

/** Goods that come in and go out. */
export const stock = calls(workshop, {
  apiStockinfoGetDrStockentryListByPost: post<Paged & { keyword: string; entrytype: '' }, PageReply<PendingEntry>>(
    '/api/Stockinfo/GetDrStockentryList',
  ),
  apiStockinfoGetStockentryListByPost: post<Paged & { keyword: string; entrytype: string }, PageReply<EntryRow>>(
    '/api/Stockinfo/GetStockentryList',
  ),
  apiStockinfoPlProcureStockentryByPost: post<OrderStockIn[], StatusReply>('/api/Stockinfo/PlProcureStockentry'),
  apiStockinfoQueryStockinfoListByPost: post<
    Paged & { keyword: string; WorkOrderId: null; partcategoryId: number | null; partStatus: number | null },
    PageReply<StockRow>
  >('/api/Stockinfo/QueryStockinfoList'),
  apiStockinfoSetAuditfalseByPost: post<ById, StatusReply>('/api/Stockinfo/SetAuditfalse'),
  apiStockinfoSetAudittrueByPost: post<ById, StatusReply>('/api/Stockinfo/SetAudittrue'),
  apiStockinfoStockentryDetailByPost: post<ById, StatusReply<StockEntry | null>>('/api/Stockinfo/StockentryDetail'),

  /** carries it out with what is there, and answers what has gone */
  apiStockexportAddRkByPost: post<ById, StatusReply<StockRemoval>>('/api/Stockexport/AddRk'),
  apiStockexportGetDetailByPost: post<ById, StatusReply<StockRemoval | null>>('/api/Stockexport/GetDetail'),
  apiStockexportQueryPageListByPost: post<
    Paged & { carNumber: string; exporttype: number | null },
    PageReply<RemovalRow>
  >('/api/Stockexport/QueryPageList'),
  apiStockexportQueryStockexportListByPost: post<
    Paged & { carNumber: string; exporttype: number | null },
    PageReply<RemovalRow>
  >('/api/Stockexport/QueryStockexportList'),
  apiStockexportSetAuditfalseByPost: post<ById, StatusReply>('/api/Stockexport/SetAuditfalse'),
  apiStockexportSetAudittrueByPost: post<ById, StatusReply>('/api/Stockexport/SetAudittrue'),

  apiWorkOrderPartGetDetailByPost: post<ById, StatusReply<PartsIssueOrder | null>>('/api/WorkOrderPart/GetDetail'),
  apiWorkOrderPartGetPartExportListByPost: post<AskedIssues & { status: 2 }, PageReply<PartsIssueRecord>>(
    '/api/WorkOrderPart/GetPartExportList',
  ),
  apiWorkOrderPartPartsExporByPost: post<PartsIssue, StatusReply>('/api/WorkOrderPart/PartsExpor'),
  apiWorkOrderPartQueryPageListByPost: post<AskedIssues & { status: 0 }, PageReply<PartsOrderRow>>(
    '/api/WorkOrderPart/QueryPageList',
  ),
  /** `id`: lines joined with "," */
  apiWorkOrderPartWorkOrderPartReceiveListByPost: post<
    { workOrderId: number; id: string },
    StatusReply<StockBatchRow[]>
  >('/api/WorkOrderPart/WorkOrderPartReceiveList'),
})
