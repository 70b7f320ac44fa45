/*
 * Supplies a work order from chosen batches. issue tests the whole request first, covering
 * amounts, parts, stock and people, and calls takeOut only afterwards, so a refusal in these tests
 * leaves no warehouse half done.
 */
import { must } from '../../replies.ts'
import type { World } from '../../world.ts'
import { CANCELLED, PART, type Order } from '../orders/orders.ts'
import { colleague } from '../people/staff.ts'
import { batchesOf, exact, FOR_ORDERS, mustBeThere, received, takeOut, type Removal, type Removals } from './stock.ts'

export const partsOf = ({ lines }: Order) => lines.filter(({ type }) => type === PART)

type Handover = Pick<Removals, 'exportuserId' | 'receiveUserId' | 'exporttime' | 'remarks'>

/** Hands an order the parts that it needs. Each warehouse writes down its own. */
export function issue(world: World, order: Order, picks: Removal[], handover: Handover): Removals[] {
  must(order.workStatus !== CANCELLED, '工单已取消，不能领料')
  must(picks.length, '领料数量需要大于0')
  const { companyId } = order
  const given = received(world)
  for (const line of partsOf(order)) {
    // With 5 on the line and 2 given, 3 are open. Picks for the same line are added up first, so 2
    // and 1 from two batches pass, but 2 and 2 do not.
    const open = exact(line.number - (given.get(line.id) ?? 0))
    const asked = picks.reduce((sum, pick) => exact(sum + (pick.lineId === line.id ? pick.number : 0)), 0)
    must(asked <= open, `【${line.projectName}】配件领取数量不能超过待领取数量：${open}`)
  }
  const batches = batchesOf(world, companyId)
  const byId = new Map(batches.map(each => [each.batch.id, each]))
  const batchOf = ({ batchId }: Removal) => byId.get(batchId)
  for (const pick of picks) {
    const line = partsOf(order).find(({ id }) => id === pick.lineId)
    // Also catches picks for a line that is not one of this order's part lines, which the loop
    // above passes over.
    must(line && batchOf(pick)?.batch.partId === line.projectId, '该批次不能用于该配件')
  }
  mustBeThere(world, picks, batches)
  for (const id of [handover.exportuserId, handover.receiveUserId])
    colleague(world, companyId, id, '领料人和出库人不能为空')
  // The loop above has proved that each pick has a batch, so the assertions hold here.
  const warehouses = [...new Set(picks.map(pick => batchOf(pick)!.entry.aepotId))]
  return warehouses.map(aepotId =>
    takeOut(world, {
      ...{ companyId, exporttype: FOR_ORDERS, ...handover, aepotId, workOrderId: order.id, returnId: 0, isDone: true },
      lines: picks.filter(pick => batchOf(pick)!.entry.aepotId === aepotId),
    }),
  )
}
