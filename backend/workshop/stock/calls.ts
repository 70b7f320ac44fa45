/*
 * Answers the calls about a workshop's stock: what lies where, which purchased goods are still to
 * come, what came in and what goes out. Amounts on hand are derived from batches through
 * batchesOf, and amounts still awaited from purchase lines less what arrived reports. Booking in
 * goes through mustTellLine and then store, while a removal is carried out by carryOut and told by
 * tellRemoval. Purchases, entries and removals pass call.sees before they are told or changed.
 */
import { EnumStockentrytype } from '../../../src/maintenance/api/codes.ts'
import type {
  EntryRow,
  OrderStockIn,
  OrderStockInLine,
  PendingEntry,
  RemovalRow,
  StockEntry,
  StockRemoval,
  StockRow,
} from '../../../src/maintenance/api/stock.ts'
import { multiply, sum } from '../../../src/utils/money.ts'
import { must, paged, status } from '../../replies.ts'
import { now } from '../../time.ts'
import type { Collection, World } from '../../world.ts'
import { isOneOf, latest, moment, speaksOf } from '../asked.ts'
import { arrived, purchases, store, type PurchaseKept } from '../buying/purchases.ts'
import { suppliers } from '../buying/suppliers.ts'
import { desk, type ShopCall } from '../desk.ts'
import { orders } from '../orders/orders.ts'
import { carOf } from '../orders/telling.ts'
import { namesOf } from '../people/staff.ts'
import { isPart, knownParts, partTeller } from './partCalls.ts'
import { mustTell } from '../told.ts'
import { partCategories, parts } from './parts.ts'
import { positions, warehouses } from './places.ts'
import { batchesOf, carryOut, entries, exact, PURCHASED, removals, type Removals } from './stock.ts'

/**
 * Joins the names with commas in the order of the ids. An id without a part throws, and an empty
 * list gives an empty string.
 */
const partNames = (world: World, ids: number[]) => ids.map(id => world.find(parts, id)!.partName).join(',')
/**
 * A removal need not belong to a work order; without one the plate is an empty string, which the
 * lists and searches below can use as it is.
 */
const plate = (world: World, { workOrderId }: Removals) => {
  const order = world.find(orders, workOrderId)
  return order ? carOf(world, order).carNumber : ''
}

/**
 * Resolves each line from its batch id to the part, its category, the warehouse and the entry that
 * brought it in. The batches are read anew on each call, so stockCountSy is what is left of the
 * batch now, while count is what this removal takes.
 */
function tellRemoval(call: ShopCall, removal: Removals): StockRemoval {
  const { id, exportNo, exporttime, exporttype, audit, lines } = removal
  const batches = new Map(batchesOf(call, removal.companyId).map(each => [each.batch.id, each]))
  return {
    ...{ id, exportNo, carNumber: plate(call, removal), exporttime, exporttype, audit },
    ...{ entryuserName: namesOf(call, removal.exportuserId), receiveUserName: namesOf(call, removal.receiveUserId) },
    itemlist: lines.map(({ batchId, number: count }) => {
      // A line keeps only a batch id, so the batch must be among those of the removal's own
      // company; otherwise this destructuring throws.
      const { batch, entry, left: stockCountSy } = batches.get(batchId)!
      const { partName, partCategoryId } = call.find(parts, batch.partId)!
      const { partCategoryName } = call.find(partCategories, partCategoryId)!
      const { aepotName } = call.find(warehouses, entry.aepotId)!
      return { partName, partCategoryName, count, aepotName, entryNo: entry.entryNo, stockCountSy }
    }),
  }
}

/**
 * Works out a line's part, price and amount from the purchase and hands them to mustTell together
 * with what was sent. For 3 pieces bought at 12.5 the amount is 37.5. If the purchase has no such
 * line, nothing is compared here.
 */
function mustTellLine({ find }: World, { lines }: PurchaseKept, sent: OrderStockInLine) {
  const bought = lines.find(({ id }) => id === Number(sent.procureitemId))
  if (!bought) return
  const { partId, entryprice, carNumber } = bought
  const { partName, partNo } = find(parts, partId)!
  const amount = multiply(sent.noStorageNumber, entryprice).toNumber()
  mustTell(sent, { partId, partName, partNo, entryprice, amount, carNumber })
}

export default desk(({ post }) => {
  interface AskedStock {
    keyword?: string
    partcategoryId?: number | null
    partStatus?: number | null
  }
  post<AskedStock>('/api/Stockinfo/QueryStockinfoList', call => {
    const { keyword, partcategoryId, partStatus } = call.body
    const categories = call.rows(partCategories)
    // Matches the category itself or its direct parent, so asking for 1 also finds parts filed
    // under 11 or 12. Without a category, or with 0, every part passes.
    const isIn = (id: number) =>
      !partcategoryId || id === partcategoryId || categories.find(row => row.id === id)!.parentId === partcategoryId
    // A null or absent partStatus makes the row compare with itself and pass. The ?? matters
    // because 0 is a real status to filter by, which || would drop.
    const found = knownParts(call).filter(
      row => isPart(keyword, row) && isIn(row.partCategoryId) && (partStatus ?? row.partStatus) === row.partStatus,
    )
    // Both are prepared once, before paging, so that telling a row does not gather the whole stock
    // again.
    const [tellPart, stock] = [partTeller(call), batchesOf(call, call.me.companyId)]
    const places = call.rows(warehouses).filter(call.sees)
    return paged(call, found, (row): StockRow => {
      const { stockCount: stockCountSy, ...part } = tellPart(row)
      // Adds up what is left of this part's batches in each warehouse the caller sees. With 4 and
      // 6 left in one warehouse, its row says 10.
      const itemlist = places.map(({ id, aepotName }) => {
        const here = stock.filter(({ batch, entry }) => batch.partId === row.id && entry.aepotId === id)
        return { aepotName, stockCountSy: exact(here.reduce((all, { left }) => all + left, 0)) }
      })
      // Warehouses holding none of the part are left out, so itemlist can be empty while the part
      // itself is still listed.
      return { ...part, partStatus: row.partStatus, stockCountSy, itemlist: itemlist.filter(each => each.stockCountSy) }
    })
  })

  /* ── what comes in ── */
  post<{ keyword?: string }>('/api/Stockinfo/GetDrStockentryList', call => {
    // Keyed by purchase line id; a line that is not in the map has had nothing delivered.
    const came = arrived(call)
    const found = call
      .rows(purchases)
      .filter(call.sees)
      .sort(latest('procureTime'))
      .flatMap(({ id: procureId, procureNo, procureTime, supplierId, lines }) => {
        const { supplierName } = call.find(suppliers, supplierId)!
        return lines.flatMap((line): PendingEntry[] => {
          const { id, partId, number, entryprice: yjcgprice, carNumber } = line
          // With 10 ordered and 4 arrived, 6 are still to come. At 0 the line is complete and
          // drops out of the list.
          const drnumber = exact(number - (came.get(id) ?? 0))
          const { partName, partNo, basicunit } = call.find(parts, partId)!
          if (!drnumber || !speaksOf(call.body.keyword, partName, supplierName)) return []
          const order = { procureId, procureNo, procureTime }
          // The id is that of the purchase line, the one procureitemId has to carry when the goods
          // are booked in; number stays the full amount ordered.
          return [{ id, ...order, partId, partName, partNo, basicunit, number, drnumber, yjcgprice, carNumber }]
        })
      })
    return paged(call, found)
  })

  post<Partial<OrderStockIn>[]>('/api/Stockinfo/PlProcureStockentry', call => {
    must(Array.isArray(call.body) && call.body.length, '请选择需要入库的配件')
    // The argument is built completely before store runs, so a purchase refused anywhere in the
    // batch stops the call before store gets any of them.
    store(
      call,
      call.body.map(({ id, rukuinfo = [], ...sent }) => {
        const purchase = call.find(purchases, id)
        must(purchase && call.sees(purchase), '采购单不存在')
        for (const line of rukuinfo) mustTellLine(call, purchase, line)
        // Two pieces at 30 and five at 4 give rkNumber 7 and allprice 80. Freight and discount are
        // not part of this total. The lines go first because allprice is worked out with the
        // prices they were sent with.
        mustTell(sent, {
          rkNumber: sum(rukuinfo.map(line => line.noStorageNumber)).toNumber(),
          allprice: sum(rukuinfo.map(line => multiply(line.noStorageNumber, line.entryprice))).toNumber(),
        })
        // Form values may arrive as text, hence the conversions. Missing or unreadable freight,
        // discount and shelf position become 0.
        return {
          ...{ purchase, entrytime: moment(sent.entrytime), entryuserId: Number(sent.entryuserId), remarks: '' },
          ...{ aepotId: Number(sent.aepotinfoId), freightprcie: Number(sent.freightprcie) || 0 },
          allDiscount: Number(sent.allDiscount) || 0,
          came: rukuinfo.map(({ procureitemId, noStorageNumber, aepotholdingsId }) => ({
            ...{ lineId: Number(procureitemId), number: Number(noStorageNumber) },
            aepotholdingsId: Number(aepotholdingsId) || 0,
          })),
        }
      }),
    )
    return status.ok(1, '入库成功')
  })

  post<{ keyword?: string; entrytype?: string }>('/api/Stockinfo/GetStockentryList', call => {
    const found = call
      .rows(entries)
      .filter(row => call.sees(row) && isOneOf(call.body.entrytype, row.entrytype))
      .sort(latest('entrytime'))
      .flatMap(({ id, entryNo, entrytype, entrytime, procureId, lines }): EntryRow[] => {
        const partIds = lines.map(({ partId }) => partId)
        const partName = partNames(call, partIds)
        // An entry may have no purchase behind it; both lookups then find nothing and the supplier
        // counts as an empty name in the search.
        const supplier = call.find(suppliers, call.find(purchases, procureId)?.supplierId)
        if (!speaksOf(call.body.keyword, partName, supplier?.supplierName ?? '')) return []
        return [{ id, entryNo, entrytypeName: EnumStockentrytype[entrytype]!, partName, entrytime }]
      })
    return paged(call, found)
  })

  post<{ id?: number }>('/api/Stockinfo/StockentryDetail', call => {
    const entry = call.find(entries, call.body.id)
    // An unknown entry and one the caller may not see get the same null answer.
    if (!entry || !call.sees(entry)) return status.ok(null)
    const { id, entryNo, entrytype, entrytime, entryuserId, aepotId, procureId, lines, paylist, audit, remarks } = entry
    const purchase = call.find(purchases, procureId)
    // The goods alone, count times entry price. The told allprice is this less the discount: 80
    // with a discount of 5 gives 75. Freight is told beside it and not added.
    const cost = sum(lines.map(({ count, entryprice }) => multiply(count, entryprice)))
    const told: StockEntry = {
      ...{ id, entryNo, entrytype, entrytypeName: EnumStockentrytype[entrytype]!, entrytime, audit, remarks, paylist },
      ...{ entryusername: namesOf(call, entryuserId), aepotName: call.find(warehouses, aepotId)!.aepotName },
      ...{ businessID: entrytype === PURCHASED ? procureId : 0, procureNo: purchase?.procureNo ?? '' },
      supplierName: call.find(suppliers, purchase?.supplierId)?.supplierName ?? '',
      itemlist: lines.map(({ partId, aepotholdingsId, count, entryprice, taxAmount, id: lineId }) => {
        const { partName, partNo, basicunit } = call.find(parts, partId)!
        const holdingsName = call.find(positions, aepotholdingsId)?.holdingsName ?? ''
        return { id: lineId, partName, partNo, basicunit, count, entryprice, taxAmount, holdingsName }
      }),
      ...{ freightprcie: entry.freightprcie, allDiscount: entry.allDiscount },
      allprice: cost.minus(entry.allDiscount).toNumber(),
    }
    return status.ok(told)
  })

  /* ── what goes out ── */
  const list = (path: string, isDone: boolean) =>
    post<{ carNumber?: string; exporttype?: number | null }>(path, call => {
      const { carNumber, exporttype } = call.body
      // The two lists differ only in isDone. A type of 0, null or undefined lets all types
      // through.
      const found = call
        .rows(removals)
        .filter(row => call.sees(row) && row.isDone === isDone && (!exporttype || row.exporttype === exporttype))
        .filter(row => speaksOf(carNumber, plate(call, row)))
        .sort(latest('exporttime'))
      // Removal lines name batches and not parts, so this map leads from one to the other.
      const partOf = new Map(batchesOf(call, call.me.companyId).map(({ batch }) => [batch.id, batch.partId]))
      return paged(call, found, (row): RemovalRow => {
        const { id, exportuserId, exporttype: type, exporttime, lines } = row
        // The set names a part once even if the removal draws it from several batches.
        const partName = partNames(call, [...new Set(lines.map(({ batchId }) => partOf.get(batchId)!))])
        return { id, exportuserId, exporttype: type, carNumber: plate(call, row), exporttime, partName }
      })
    })
  list('/api/Stockexport/QueryStockexportList', false)
  list('/api/Stockexport/QueryPageList', true)

  // For calls that change a removal: refuses with the same message whether it is unknown or out of
  // the caller's sight. GetDetail answers null instead.
  const found = (call: ShopCall, id: unknown) => {
    const removal = call.find(removals, id)
    must(removal && call.sees(removal), '出库单不存在')
    return removal
  }
  post<Record<string, unknown>>('/api/Stockexport/GetDetail', call => {
    const removal = call.find(removals, call.body.id)
    return status.ok(removal && call.sees(removal) ? tellRemoval(call, removal) : null)
  })
  post<Record<string, unknown>>('/api/Stockexport/AddRk', call => {
    const removal = found(call, call.body.id)
    carryOut(call, removal, now())
    // Told after carryOut, so the remainders in the reply are read once the removal has been
    // carried out.
    return status.ok(tellRemoval(call, removal), '出库成功')
  })

  // Registers a pair of calls for a collection, one setting the flag to 1 and one back to 0.
  // Repeating a call leaves the same state.
  const audit = <Row extends { companyId: number; audit: number }>(room: string, of: Collection<Row>, name: string) => {
    for (const [action, state, message] of [
      ['SetAudittrue', 1, '审核成功'],
      ['SetAuditfalse', 0, '已撤销审核'],
    ] as const)
      post<{ id?: number }>(`/api/${room}/${action}`, call => {
        const row = call.find(of, call.body.id)
        must(row && call.sees(row), `${name}不存在`)
        // Assigned straight to the row that find returned; no separate save follows, so this
        // relies on find handing out the kept row.
        row.audit = state
        return status.ok(1, message)
      })
  }
  audit('Stockinfo', entries, '入库单')
  audit('Stockexport', removals, '出库单')
})
