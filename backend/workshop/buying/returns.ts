/*
 * Plans which goods go back to a supplier and later takes them out of stock. `planReturn` checks
 * the wanted batches against what is left of the purchase and records a plan, without removing
 * anything. `sendBack` checks the plan again, as the stock may have shrunk in between, and writes
 * the removals. These carry the plan's id, by which `hasLeft` tells a finished return from an open
 * one.
 */
import type { NewReturn } from '../../../src/maintenance/api/buying.ts'
import { multiply, sum } from '../../../src/utils/money.ts'
import { must } from '../../replies.ts'
import { isDay } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { moment } from '../asked.ts'
import { nextId } from '../numbers.ts'
import { colleague, namesOf } from '../people/staff.ts'
import { batchesOf, mustBeThere, removals, SENT_BACK, takeOut, type Left, type Removals } from '../stock/stock.ts'
import { mustTell } from '../told.ts'
import { isPrice, type PurchaseKept } from './purchases.ts'

/** Goods that shall go back. They are gone once the warehouse has handed them out. */
export interface ReturnKept extends Pick<NewReturn, 'procureId' | 'returnTime' | 'userId' | 'returnType' | 'remarks'> {
  id: number
  companyId: number
  supplierId: number
  allDiscount: number
  /**
   * `batchId` is the id of a stock entry's line. `returnPrice` is set per line and isn't tied to
   * the price the goods were bought at.
   */
  lines: { id: number; batchId: number; returnPrice: number; number: number }[]
}
export const returns = collection<ReturnKept>('id')

/** What is left of a purchase. */
export const returnable = (world: World, { companyId, lines }: PurchaseKept): Left[] =>
  batchesOf(world, companyId).filter(
    ({ batch, left }) => left > 0 && lines.some(({ id }) => id === batch.procureitemId),
  )

export function planReturn(world: World, purchase: PurchaseKept, sent: Partial<NewReturn>): ReturnKept {
  const { companyId, supplierId, id: procureId } = purchase
  const userId = colleague(world, companyId, sent.userId, '出库人不能为空')
  must([1, 2, 3].includes(Number(sent.returnType)), '退货原因不能为空')
  const returnTime = moment(sent.returnTime)
  must(isDay(returnTime), '退货时间不能为空')
  // Only batches of this purchase with something left can be picked, so a batch of another
  // purchase is refused just like a used up one.
  const left = returnable(world, purchase)
  const picked = (sent.itemlist ?? []).map(line => {
    const { stockId, returnPrice, number } = line
    const found = left.find(({ batch }) => batch.id === Number(stockId))
    must(found, '该批次不可退货')
    must(isPrice(returnPrice), '请输入正确的退货单价')
    const { partId, procureitemId } = found.batch
    const amount = multiply(returnPrice, number).toNumber()
    mustTell(line, { partId, procureitemId, amount, betchNo: found.entry.entryNo })
    return { batchId: Number(stockId), returnPrice: Number(returnPrice), number: Number(number) }
  })
  must(picked.length, '请选择需要退货的配件')
  // The lines have no ids of their own yet, so each goes into the check with a `lineId` of 0.
  mustBeThere(
    world,
    picked.map(line => ({ ...line, lineId: 0 })),
    left,
  )
  const amount = sum(picked.map(({ returnPrice, number }) => multiply(returnPrice, number)))
  const allDiscount = Number(sent.allDiscount) || 0
  // The discount can't exceed the value of the goods: 2 at 30 and 1 at 15 allow up to 75.
  must(isPrice(allDiscount) && amount.gte(allDiscount), `最多优惠${amount}元`)
  const number = sum(picked.map(line => line.number)).toNumber()
  mustTell(sent, {
    supplierId,
    procureNo: purchase.procureNo,
    fullName: namesOf(world, userId),
    number,
    amount: amount.toNumber(),
  })
  // Drawn once the plan has passed its checks, from the sequence that purchase lines use too.
  const lines = picked.map(line => ({ id: nextId(world, 'bought'), ...line }))
  const kept = { userId, returnType: Number(sent.returnType), remarks: String(sent.remarks ?? '') }
  return world.add(returns, next => {
    const id = Math.max(next, 851)
    return { id, companyId, procureId, supplierId, returnTime, ...kept, allDiscount, lines }
  })
}

/**
 * One removal is enough to count as gone, though a return spread over several warehouses has
 * several.
 */
export const hasLeft = ({ rows }: World, { id }: ReturnKept): boolean => rows(removals).some(row => row.returnId === id)

/** Takes the goods out, each warehouse its own. */
export function sendBack(world: World, plan: ReturnKept): Removals[] {
  must(!hasLeft(world, plan), '该退货单已出库，不能重复出库')
  const { companyId, userId: exportuserId, returnTime: exporttime, id: returnId, remarks } = plan
  const lines = plan.lines.map(({ id: lineId, batchId, number }) => ({ lineId, batchId, number }))
  const batches = batchesOf(world, companyId)
  mustBeThere(world, lines, batches)
  // The plan doesn't keep a warehouse, so it is looked up through the entry that brought the batch
  // in.
  const placeOf = new Map(batches.map(({ batch, entry }) => [batch.id, entry.aepotId]))
  // The set names each warehouse once: batches lying in 1, 2 and 1 make two removals, the first
  // with two lines. With `isDone` set, `sentBack` counts them right away.
  return [...new Set(lines.map(({ batchId }) => placeOf.get(batchId)!))].map(aepotId =>
    takeOut(world, {
      ...{ companyId, exporttype: SENT_BACK, exporttime, exportuserId, receiveUserId: 0, aepotId, workOrderId: 0 },
      ...{ returnId, isDone: true, remarks, lines: lines.filter(({ batchId }) => placeOf.get(batchId) === aepotId) },
    }),
  )
}
