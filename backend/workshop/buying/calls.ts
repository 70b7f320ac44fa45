/*
 * Answers the shop's calls about buying parts and sending them back. A purchase holds only what
 * was ordered; what arrived and what went back is looked up by line id and joined in when it is
 * told. Goods can be bought first and stored later, or both in one call that undoes the purchase
 * if storing fails. A return takes two calls: one writes a plan, and another compares the sent
 * removal with that plan and carries it out.
 */
import type {
  NewPurchase,
  NewReturn,
  PendingReturn,
  Purchase,
  PurchaseRow,
  QuickPurchase,
  ReturnableBatch,
  ReturnRemoval,
} from '../../../src/maintenance/api/buying.ts'
import { multiply, sum } from '../../../src/utils/money.ts'
import { must, paged, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import { latest, moment, speaksOf } from '../asked.ts'
import { desk, type Shop } from '../desk.ts'
import { namesOf } from '../people/staff.ts'
import { partTeller } from '../stock/partCalls.ts'
import { parts } from '../stock/parts.ts'
import { positions, warehouses } from '../stock/places.ts'
import { batchesOf } from '../stock/stock.ts'
import { arrived, buy, purchases, sentBack, store, type BoughtLine, type PurchaseKept } from './purchases.ts'
import { mustTell } from '../told.ts'
import { hasLeft, planReturn, returnable, returns, sendBack, type ReturnKept } from './returns.ts'
import { suppliers } from './suppliers.ts'

/** `EnumProcureStorageStatus` */
export const storageStatus = ({ lines }: PurchaseKept, came: Map<number, number>): number =>
  lines.every(({ id, number }) => (came.get(id) ?? 0) >= number) ? 1 : lines.some(({ id }) => came.get(id)) ? 2 : 0

/**
 * For calls that can't go on without a purchase. A foreign one is refused in the same words as an
 * unknown one, so the answer doesn't give away that it exists.
 */
const found = (call: Shop, id: unknown): PurchaseKept => {
  const purchase = call.find(purchases, id)
  must(call.sees(purchase), '采购单不存在')
  return purchase!
}
/**
 * Number times price, added up over the lines: 2 at 10 and 3 at 5 make 35. It turns into a plain
 * number only after the last addition.
 */
const total = (lines: BoughtLine[], price: 'entryprice' | 'taxAmount') =>
  sum(lines.map(line => multiply(line.number, line[price]))).toNumber()
/**
 * Takes undefined as well, which is what a lookup gives for a line of which nothing went back.
 */
const count = (numbers: (number | undefined)[]) => sum(numbers).toNumber()

/**
 * The arrivals are passed in, so that a list gathers them once and not for each row. Supplier and
 * parts must still exist, as their names are read without a check.
 */
function tellRow(world: World, purchase: PurchaseKept, came: Map<number, number>): PurchaseRow {
  const { id, supplierId, procureNo, procureTime, lines } = purchase
  return {
    ...{ id, supplierName: world.find(suppliers, supplierId)!.supplierName, procureNo, procureTime },
    storageStatus: storageStatus(purchase, came),
    partName: lines.map(({ partId }) => world.find(parts, partId)!.partName).join(','),
    ...{ unitPrice: total(lines, 'entryprice'), taxAmount: total(lines, 'taxAmount') },
  }
}

/** What is bought and comes in at once tells its sums and everybody's names. */
function mustTellPurchase(world: World, { lines, supplierId }: PurchaseKept, sent: Partial<QuickPurchase>) {
  const partprice = total(lines, 'entryprice')
  // The discount comes off the whole sum: goods for 1000 with a discount of 50 must be told as
  // 950. A missing discount counts as 0.
  const allprice = sum([partprice, -(sent.allDiscount ?? 0)]).toNumber()
  // The sums are worked out from the purchase as kept, and the names looked up by id, so the
  // figures in the body are only compared and never adopted.
  mustTell(sent, {
    ...{ partprice, includingTax: partprice, allprice, taxation: count(lines.map(line => line.taxAmount)) },
    entryallcount: count(lines.map(({ number }) => number)),
    ...{ userIdName: namesOf(world, sent.userId), entryuserIdName: namesOf(world, sent.entryuserId) },
    supplierIdName: world.find(suppliers, supplierId)!.supplierName,
    entrystockIdName: world.find(warehouses, sent.entrystockId)?.aepotName,
  })
}

/** A return whose goods are still there. */
function tellReturn(world: World, plan: ReturnKept): PendingReturn {
  const { id, supplierId, returnTime, userId, returnType, lines } = plan
  // Indexed by batch id within the return's own company. Each line needs its batch in here, or
  // reading it below throws.
  const batches = new Map(batchesOf(world, plan.companyId).map(each => [each.batch.id, each]))
  const ietms = lines.map(({ id: lineId, batchId, returnPrice, number }) => {
    const { batch, entry } = batches.get(batchId)!
    const { procureitemId, partId, aepotholdingsId } = batch
    return {
      ...{ id: lineId, stockId: batchId, procureitemId, partId, aepotholdingsId, entrystockId: entry.aepotId },
      ...{ returnPrice, number, amount: multiply(returnPrice, number).toNumber(), betchNo: entry.entryNo, quality: 0 },
    }
  })
  // Totals come from the lines: 2 at 15 and 1 at 20 give number 3 and amount 50. The discount
  // isn't taken off here.
  return {
    ...{ id, supplierId, returnTime, userId, returnType, ietms },
    ...{ number: count(ietms.map(line => line.number)), amount: count(ietms.map(line => line.amount)) },
  }
}
/** It leaves as it was written. */
function mustTellReturn(world: World, plan: ReturnKept, sent: Partial<ReturnRemoval>) {
  const { supplierId, number, amount, returnTime, userId, returnType, ietms } = tellReturn(world, plan)
  // The removal form has other names for the plan's fields, such as exporttime for returnTime;
  // this is where they are matched.
  mustTell(sent, {
    ...{ supplierId, exportAllcount: number, exportAllprice: amount, exporttime: returnTime, exportuserId: userId },
    ...{ returnType, allDiscount: plan.allDiscount },
  })
  // Only lines that were sent are compared; a body without chukuinfo passes this loop.
  for (const line of sent.chukuinfo ?? []) {
    const written = ietms.find(({ id }) => id === line.returnitemId)
    must(written, '该退货配件不存在')
    // The line's id is dropped because the sent line carries it as returnitemId, and the warehouse
    // goes by exportstockId there.
    const { id: _, entrystockId: exportstockId, ...rest } = written
    mustTell(line, { ...rest, exportstockId, noStorageNumber: rest.number })
  }
}

export default desk(({ get, post }) => {
  post<{ keyword?: string }>('/api/Procure/QueryStockProcureList', call => {
    const came = arrived(call)
    // Rows are told before they are searched, because the keyword is compared with supplier and
    // part names, which the stored purchase has only as ids.
    const rows = call
      .rows(purchases)
      .filter(call.sees)
      .sort(latest('procureTime'))
      .map(purchase => tellRow(call, purchase, came))
    return paged(
      call,
      rows.filter(({ supplierName, partName }) => speaksOf(call.body.keyword, supplierName, partName)),
    )
  })

  post<{ id?: number }>('/api/Procure/GetStockProcureDetail', call => {
    const purchase = call.find(purchases, call.body.id)
    if (!purchase || !call.sees(purchase)) return status.ok(null)
    // The lines are split off so that they don't appear raw in the answer; they return below
    // joined with their parts.
    const { lines, ...kept } = purchase
    const { supplierName, contacts, mobile: contactsTel } = call.find(suppliers, kept.supplierId)!
    // Gathered once for the whole purchase and then read for each line.
    const [came, back, tellPart] = [arrived(call), sentBack(call), partTeller(call)]
    // In each item the line is spread after the part, so where both have a field of the same name,
    // such as id, the line's wins.
    const told: Purchase = {
      ...{ ...kept, supplierName, contacts, contactsTel, fullName: namesOf(call, kept.userId) },
      ...{ storageStatus: storageStatus(purchase, came), amount: total(lines, 'entryprice') },
      number: count(lines.map(({ number }) => number)),
      returnnum: count(lines.map(({ id }) => back.get(id))),
      stockProcureitemList: lines.map(line => ({
        ...tellPart(call.find(parts, line.partId)!),
        ...line,
        amount: multiply(line.number, line.entryprice).toNumber(),
        storageNumber: came.get(line.id) ?? 0,
      })),
    }
    return status.ok(told)
  })

  post<Partial<NewPurchase>>('/api/Procure/Add', call => {
    must(call.body.categoryId, '采购类型不能为空')
    // The company is that of the calling account, whatever the body says.
    return status.ok(buy(call, call.me.companyId, call.body).id, '保存成功')
  })

  /** Buys, and has it all in stock: either both or nothing. */
  post<Partial<QuickPurchase>>('/api/Procure/PutCGStorage', call => {
    // The quick form names some fields differently: procureType is the category, and the time of
    // entry serves as the time of purchase too.
    const { procureType: categoryId, entrytime, entryuserId, entrystockId, itemlist = [], ...sent } = call.body
    // Bought first, because storing needs the ids of the purchase's lines.
    const purchase = buy(call, call.me.companyId, { ...sent, categoryId, procureTime: moment(entrytime), itemlist })
    try {
      // Compares with the kept lines and so can only run after buying; it stands inside the try so
      // that a mismatch takes the purchase back.
      mustTellPurchase(call, purchase, call.body)
      // Everything bought arrives in full. Places are taken from the sent list by position, so the
      // purchase's lines must be in the order in which they were sent.
      const [entry] = store(call, [
        {
          ...{
            purchase,
            entrytime: moment(entrytime),
            entryuserId: Number(entryuserId),
            aepotId: Number(entrystockId),
          },
          ...{ freightprcie: Number(sent.freightprcie) || 0, allDiscount: Number(sent.allDiscount) || 0 },
          remarks: String(sent.remarks ?? ''),
          came: purchase.lines.map(({ id: lineId, number }, index) => ({
            ...{ lineId, number, aepotholdingsId: Number(itemlist[index]!.aepotholdingsId) || 0 },
          })),
        },
      ])
      return status.ok(entry!.id, '入库成功')
    } catch (error) {
      // Removes exactly the row made above, compared by identity, and passes the error on so that
      // the caller still learns the reason. Only the purchase is undone here, so store must not
      // leave anything behind when it throws.
      call.remove(purchases, row => row === purchase)
      throw error
    }
  })

  post<{ procureId?: number }>('/api/Procure/GetProcureItmesList', call => {
    // What is left of a batch is told both as the stock and as the number to return, so the form
    // starts with returning all of it.
    const told = returnable(call, found(call, call.body.procureId)).map(({ batch, entry, left }): ReturnableBatch => ({
      ...{ id: batch.id, stockId: batch.id, procureitemId: batch.procureitemId, partId: batch.partId },
      ...{ partName: call.find(parts, batch.partId)!.partName, returnNumber: left, stockCountSy: left, quality: 0 },
      ...{ entryNo: entry.entryNo, unitPrice: batch.entryprice },
      holdingsName: call.find(positions, batch.aepotholdingsId)?.holdingsName ?? '',
    }))
    return paged(call, told)
  })

  // The id given back is the plan's, with which the two calls below are then made.
  post<Partial<NewReturn>>('/api/Procure/AddReturnOrder', call =>
    status.ok(planReturn(call, found(call, call.body.procureId), call.body).id, '退货单已生成'),
  )
  get('/api/Procure/GetNoReturnItmesList', call => {
    const plan = call.find(returns, call.query.id)
    // A plan that was carried out is answered like an unknown one, since its goods can't be told
    // any more.
    if (!plan || !call.sees(plan) || hasLeft(call, plan)) return status.ok(null)
    return status.ok(tellReturn(call, plan))
  })
  post<Partial<ReturnRemoval>>('/api/Procure/AddReturnExpor', call => {
    const plan = call.find(returns, call.body.id)
    must(plan && call.sees(plan), '退货单不存在')
    // Before anything leaves, so a mismatch keeps the goods in stock.
    mustTellReturn(call, plan, call.body)
    // Works from the plan alone: a line left out of the body doesn't change what goes back.
    sendBack(call, plan)
    return status.ok(1, '退货成功')
  })
})
