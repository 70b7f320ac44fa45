import { calls, get, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { Part } from './catalogue'
import type { Paged, PageReply } from './paging'

/** A bought part as it is sent. Prices are for one, tax included. */
export interface PurchaseLine {
  partId: number
  number: number
  entryprice: number
  salsePrice: number
  /** number × price */
  amount: number
  taxRate: number
  noTaxAmount: number
  taxAmount: number
  carNumber: string
  quality: number
  storageNumber: number
}
export interface NewPurchase {
  supplierId: number
  /** the buyer */
  userId: number
  /** `ProcureCategoryType` */
  categoryId: number
  procureTime: string
  remarks: string
  amount: number
  itemlist: PurchaseLine[]
}
/** Its other sums are counted once it is there. */
type Uncounted = Record<'number' | 'includingTax' | 'allprice' | 'taxation', 0>
/** A stored line tells its part, too; its `id` is its own. `storageNumber` have come. */
export interface StoredPurchaseLine extends PurchaseLine, Omit<Part, 'id'> {
  id: number
}
export interface Purchase extends Omit<NewPurchase, 'itemlist'> {
  id: number
  procureNo: string
  supplierName: string
  contacts: string
  contactsTel: string
  fullName: string
  /** `EnumProcureStorageStatus` */
  storageStatus: number
  /** bought, and sent back since */
  number: number
  returnnum: number
  stockProcureitemList: StoredPurchaseLine[]
}
export interface PurchaseRow {
  id: number
  supplierName: string
  storageStatus: number
  /** all parts, joined with "," */
  partName: string
  procureNo: string
  procureTime: string
  /** what the parts cost, and the tax in it */
  unitPrice: number
  taxAmount: number
}

/** Goods that are bought and come in at once. */
export interface QuickPurchase {
  supplierId: number
  supplierIdName: string
  contacts: string
  contactsTel: string
  userId: number
  userIdName: string
  entryuserId: number
  entryuserIdName: string
  /** the warehouse */
  entrystockId: number
  entrystockIdName: string
  entrytime: string
  procureType: number
  invoiceType: number
  /** who speaks for the supplier */
  manufacturerDB: string
  /** what the lines come to, under two names, and the tax in one of each */
  partprice: number
  includingTax: number
  taxation: number
  /** how many parts in all */
  entryallcount: number
  /** in no sum */
  freightprcie: number
  allDiscount: number
  /** less the discount */
  allprice: number
  remarks: string
  itemlist: (PurchaseLine & { aepotholdingsId: number | null })[]
}

/** What is left of a delivery, and can go back. */
export interface ReturnableBatch {
  id: number
  stockId: number
  procureitemId: number
  partId: number
  partName: string
  returnNumber: number
  entryNo: string
  unitPrice: number
  stockCountSy: number
  quality: number
  holdingsName: string
}
interface ReturnLine {
  stockId: number
  procureitemId: number
  partId: number
  returnPrice: number
  amount: number
  number: number
  betchNo: string
  quality: number
}
export interface NewReturn {
  id: 0
  status: 0
  procureId: number
  procureNo: string
  supplierId: number
  returnCategory: number
  returnTime: string
  /** who takes the goods out */
  userId: number
  fullName: string
  /** `EnumProcureReturnType` */
  returnType: number
  returnReason: string
  amount: number
  number: number
  allDiscount: number
  remarks: string
  itemlist: (ReturnLine & { stockEntryId: number; stockNumber: number })[]
}
/** A return that hasn’t left the warehouse yet. */
export interface PendingReturn {
  id: number
  supplierId: number
  number: number
  amount: number
  returnTime: string
  userId: number
  returnType: number
  ietms: (ReturnLine & { id: number; entrystockId: number; aepotholdingsId: number })[]
}
export interface ReturnRemoval {
  id: number
  supplierId: number
  exportAllcount: number
  exportAllprice: number
  exporttime: string
  exportuserId: number
  returnType: number
  allDiscount: number
  remarks: string
  chukuinfo: (ReturnLine & {
    returnitemId: number
    exportstockId: number
    aepotholdingsId: number
    noStorageNumber: number
  })[]
}

/** Purchase orders, and goods that go back. */
export const buying = calls(workshop, {
  /** answers the new order’s id */
  apiProcureAddByPost: post<NewPurchase & Uncounted, StatusReply<number>>('/api/Procure/Add'),
  /** takes the goods of a return out of the warehouse */
  apiProcureAddReturnExporByPost: post<ReturnRemoval, StatusReply>('/api/Procure/AddReturnExpor'),
  /** answers the return’s id; its goods are still there */
  apiProcureAddReturnOrderByPost: post<NewReturn, StatusReply<number>>('/api/Procure/AddReturnOrder'),
  /** null once the goods have left */
  apiProcureGetNoReturnItmesListByGet: get<{ id: number }, StatusReply<PendingReturn | null>>(
    '/api/Procure/GetNoReturnItmesList',
  ),
  apiProcureGetProcureItmesListByPost: post<Paged & { procureId: number }, PageReply<ReturnableBatch>>(
    '/api/Procure/GetProcureItmesList',
  ),
  apiProcureGetStockProcureDetailByPost: post<{ id: number }, StatusReply<Purchase | null>>(
    '/api/Procure/GetStockProcureDetail',
  ),
  /** answers the new stock-in’s id */
  apiProcurePutCgStorageByPost: post<QuickPurchase, StatusReply<number>>('/api/Procure/PutCGStorage'),
  apiProcureQueryStockProcureListByPost: post<Paged & { keyword: string; WorkOrderId: null }, PageReply<PurchaseRow>>(
    '/api/Procure/QueryStockProcureList',
  ),
})
