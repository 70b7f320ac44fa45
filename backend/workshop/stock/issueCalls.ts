/*
 * Serves the handing out of parts to work orders: which orders still wait for parts, what was
 * issued, what one order needs and which batches could supply it. The amounts already given come
 * from received, keyed by order line, and are set against the number on the line. Those calls only
 * read; the last one turns the form into picks and a handover and leaves the stock rules to issue.
 */
import type {
  PartsIssue,
  PartsIssueOrder,
  PartsIssueRecord,
  PartsOrderRow,
  StockBatchRow,
} from '../../../src/maintenance/api/stock.ts'
import { sum } from '../../../src/utils/money.ts'
import { must, paged, status } from '../../replies.ts'
import { isDay } from '../../time.ts'
import { isBetween, latest, moment, speaksOf } from '../asked.ts'
import { desk } from '../desk.ts'
import { CANCELLED, foundOrder, LABOUR, orders } from '../orders/orders.ts'
import { carOf, partsStatus } from '../orders/telling.ts'
import { namesOf } from '../people/staff.ts'
import { mustTell } from '../told.ts'
import { issue, partsOf } from './issuing.ts'
import { partCategories, parts } from './parts.ts'
import { positions, warehouses } from './places.ts'
import { batchesOf, FOR_ORDERS, received, removals } from './stock.ts'

interface Asked {
  keyWords?: string
  strCreateTime?: string
  endCreateTime?: string
  strExporttime?: string
  endExporttime?: string
}

/** Parts that orders need, and those that they were given. */
export default desk(({ post }) => {
  post<Asked>('/api/WorkOrderPart/QueryPageList', call => {
    const { keyWords, strCreateTime, endCreateTime } = call.body
    const given = received(call)
    const found = call
      .rows(orders)
      .filter(order => call.sees(order) && order.workStatus !== CANCELLED)
      .filter(({ billingdate }) => isBetween(billingdate, strCreateTime, endCreateTime))
      .sort(latest('billingdate'))
      .flatMap((order): PartsOrderRow[] => {
        // A line is open while less than its number was given: 3 of 4 is open, 4 of 4 is not. A
        // line missing from the map counts as 0 given.
        const open = partsOf(order).filter(line => (given.get(line.id) ?? 0) < line.number)
        // Orders whose part lines are all supplied, or that have none, disappear from the list.
        if (!open.length) return []
        const { id, workOrderNo, billingdate } = order
        const { carNumber, customName, phone } = carOf(call, order)
        if (!speaksOf(keyWords, carNumber, customName, phone)) return []
        // Tells the full number on the line, not the rest that is still to be given.
        const project = open.map(({ projectName: partName, number }) => ({ partName, number }))
        return [{ id, workOrderNo, billingdate, customName, carNumber, project }]
      })
    return paged(call, found)
  })

  post<Asked>('/api/WorkOrderPart/GetPartExportList', call => {
    const { keyWords, strExporttime, endExporttime } = call.body
    // Removal lines carry only batch ids, so the part, category and entry number are reached
    // through this index.
    const batches = new Map(batchesOf(call, call.me.companyId).map(each => [each.batch.id, each]))
    const found = call
      .rows(removals)
      .filter(row => call.sees(row) && row.isDone && row.exporttype === FOR_ORDERS)
      .filter(({ exporttime }) => isBetween(exporttime, strExporttime, endExporttime))
      .sort(latest('exporttime'))
      .flatMap((row): PartsIssueRecord[] => {
        // issue stores the order's id on removals of this type, which is why the order is taken to
        // exist.
        const { carNumber, customName, phone } = carOf(call, call.find(orders, row.workOrderId)!)
        const receiveUserName = namesOf(call, row.receiveUserId)
        if (!speaksOf(keyWords, carNumber, customName, phone, receiveUserName)) return []
        // The warehouse belongs to the whole removal, since issue writes one for each warehouse;
        // the shelf position below comes from each batch.
        const { id, exportNo, exporttime, aepotId: exportstockId } = row
        const project = row.lines.map(({ batchId, number }) => {
          const { batch, entry } = batches.get(batchId)!
          const { partName, partCategoryId } = call.find(parts, batch.partId)!
          const { partCategoryName } = call.find(partCategories, partCategoryId)!
          const { aepotholdingsId } = batch
          return { partName, number, partCategoryName, entryNo: entry.entryNo, aepotholdingsId }
        })
        const entryuserName = namesOf(call, row.exportuserId)
        const who = { customName, carNumber, receiveUserName, entryuserName }
        return [{ id, exportNo, exporttime, ...who, exportstockId, project }]
      })
    return paged(call, found)
  })

  post<{ id?: number }>('/api/WorkOrderPart/GetDetail', call => {
    const order = call.find(orders, call.body.id)
    if (!order || !call.sees(order)) return status.ok(null)
    const { id, workType, billingdate, lines } = order
    const { carNumber, customName } = carOf(call, order)
    const given = received(call)
    const itemslist = partsOf(order).map(line => {
      // A part line can point to the labour it belongs to through belongManHourId, which is
      // matched with the labour line's projectId. Without a match the labour name stays empty.
      const work = lines.find(({ type, projectId }) => type === LABOUR && projectId === line.belongManHourId)
      const receiveNumber = given.get(line.id) ?? 0
      return {
        ...{ id: line.id, projectName: line.projectName, partName: line.projectName, number: line.number },
        ...{ manHourName: work?.projectName ?? '', receiveNumber },
        partsStatus: partsStatus(receiveNumber, line.number),
      }
    })
    const told: PartsIssueOrder = { id, workType, carNumber, customName, billingdate, itemslist }
    return status.ok(told)
  })

  post<{ workOrderId?: number; id?: string }>('/api/WorkOrderPart/WorkOrderPartReceiveList', call => {
    const order = foundOrder(call, call.body.workOrderId)
    // The ids come as one comma-separated text and are compared as text, so "12,15" picks two
    // lines, but a space after the comma would lose the second. Without an id no line matches and
    // the answer is an empty list.
    const asked = String(call.body.id ?? '').split(',')
    const given = received(call)
    // Used-up batches are dropped, as nothing can be picked from them.
    const inStock = batchesOf(call, order.companyId).filter(({ left }) => left > 0)
    // Gives one row for each pairing of a line with a batch of its part: a line with three batches
    // in stock yields three rows, one without stock yields none. On a part line, projectId is the
    // part's id.
    const told = partsOf(order)
      .filter(({ id }) => asked.includes(String(id)))
      .flatMap(line =>
        inStock
          .filter(({ batch }) => batch.partId === line.projectId)
          .map(({ batch, entry, left }): StockBatchRow => {
            const { aepotholdingsId, entryprice } = batch
            // The row mixes two sources: number, count and receiveNumber describe the order line
            // and repeat for each of its batches, while stockCountSy, the shelf position and the
            // entry price belong to the batch.
            return {
              ...{ id: line.id, stockId: batch.id, partId: batch.partId, partName: line.projectName },
              ...{ number: line.number, count: line.number, receiveNumber: given.get(line.id) ?? 0 },
              ...{ stockCountSy: left, aepotinfoId: entry.aepotId, entryNo: entry.entryNo, aepotholdingsId },
              aepotName: call.find(warehouses, entry.aepotId)!.aepotName,
              holdingsName: call.find(positions, aepotholdingsId)?.holdingsName ?? '',
              ckprice: call.find(parts, batch.partId)!.ckprice,
              ...{ exportAllCb: entryprice, dprice: entryprice },
            }
          }),
      )
    return status.ok(told)
  })

  post<Partial<PartsIssue>>('/api/WorkOrderPart/PartsExpor', call => {
    const { workOrderId, exporttime, remarks, items = [] } = call.body
    // A missing person becomes NaN here; issue checks both people before anything is taken out.
    const [receiveUserId, exportuserId] = [Number(call.body.receiveUserId), Number(call.body.exportuserId)]
    must(isDay(exporttime ?? ''), '出库时间不能为空')
    // In a pick, lineId is the order line to be supplied and batchId the batch it is taken from,
    // so one line may occur in several picks.
    const picks = items.map(({ id, stockId, exportNumber }) => ({
      ...{ lineId: Number(id), batchId: Number(stockId), number: Number(exportNumber) },
    }))
    // Picks of 2 and 3 give 5, and the form has to carry that total in both allExportNumber and
    // exportNumber.
    const all = sum(picks.map(({ number }) => number)).toNumber()
    // The totals, warehouses and names are worked out here and handed to mustTell with the form.
    // Each warehouse is listed once, in the order of its first item.
    mustTell(call.body, {
      ...{ allExportNumber: all, exportNumber: all, exportstockId: [...new Set(items.map(row => row.aepotinfoId))] },
      ...{ receiveUserIdName: namesOf(call, receiveUserId), exportuserIdName: namesOf(call, exportuserId) },
    })
    for (const row of items) mustTell(row, { exportstockId: row.aepotinfoId, betchNo: row.entryNo })
    const handover = { receiveUserId, exportuserId, exporttime: moment(exporttime), remarks: String(remarks ?? '') }
    // Comes last, so the form has been checked as a whole before any stock moves.
    issue(call, foundOrder(call, workOrderId), picks, handover)
    return status.ok(1, '领料成功')
  })
})
