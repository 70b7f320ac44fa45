/*
 * Checks and records orders to suppliers, then books their goods into stock. `buy` validates the
 * whole request before it draws line ids and adds the record. `store` works from such records: it
 * adds what earlier stock entries count for a bought line to what the current call brings, and
 * goes to `takeIn` once all deliveries have passed. The purchase itself holds no arrivals or
 * returns; `arrived` and `sentBack` recount them from entries and removals, linked by the bought
 * line's id.
 */
import type { NewPurchase, PurchaseLine } from '../../../src/maintenance/api/buying.ts'
import { taxIn } from '../../../src/maintenance/components/goods/prices.ts'
import { multiply, sum } from '../../../src/utils/money.ts'
import { must } from '../../replies.ts'
import { isDay } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { moment } from '../asked.ts'
import { nextId, numbered } from '../numbers.ts'
import { colleague } from '../people/staff.ts'
import { partOf, parts } from '../stock/parts.ts'
import { positions, warehouses } from '../stock/places.ts'
import { counted, entries, exact, PURCHASED, removals, SENT_BACK, takeIn, type Entry } from '../stock/stock.ts'
import { mustTell } from '../told.ts'
import { suppliers } from './suppliers.ts'

/**
 * Stock entries point at this id as `procureitemId`, so it has to stay the same for as long as
 * goods of the line are counted.
 */
export interface BoughtLine extends Omit<PurchaseLine, 'amount' | 'storageNumber'> {
  id: number
}
/** What was ordered. What came, and what went back, follows from the stock. */
export interface PurchaseKept extends Omit<NewPurchase, 'amount' | 'itemlist'> {
  id: number
  companyId: number
  procureNo: string
  lines: BoughtLine[]
}
export const purchases = collection<PurchaseKept>('id')

/** so many have come of each bought line */
export const arrived = ({ rows }: World): Map<number, number> =>
  counted(
    rows(entries).flatMap(({ lines }) => lines),
    ({ procureitemId }) => procureitemId,
    ({ count }) => count,
  )
/** and so many have gone back */
export function sentBack({ rows }: World): Map<number, number> {
  // A removal line names only the batch it took from, so this leads from a batch back to its
  // bought line. Batches without one are counted together under 0.
  const boughtAs = new Map(rows(entries).flatMap(({ lines }) => lines.map(line => [line.id, line.procureitemId])))
  const gone = rows(removals).filter(({ isDone, exporttype }) => isDone && exporttype === SENT_BACK)
  return counted(
    gone.flatMap(({ lines }) => lines),
    ({ batchId }) => boughtAs.get(batchId) ?? 0,
    ({ number }) => number,
  )
}

/**
 * Judges what `Number` makes of the value: 0 and '12.5' pass, and so does null, which becomes 0.
 * Undefined and 'abc' become NaN and fail, as do -1 and Infinity.
 */
export const isPrice = (amount: unknown): boolean => Number(amount) >= 0 && Number.isFinite(Number(amount))

type Sent = Omit<Partial<NewPurchase>, 'itemlist'> & { itemlist?: Partial<PurchaseLine>[] }
export function buy(world: World, companyId: number, sent: Sent): PurchaseKept {
  const supplierId = Number(sent.supplierId) || 0
  must(world.find(suppliers, supplierId), '供应商不能为空')
  const userId = colleague(world, companyId, sent.userId, '采购人不能为空')
  const procureTime = moment(sent.procureTime)
  must(isDay(procureTime), '采购时间不能为空')
  must(sent.itemlist?.length, '请选择配件')
  const read = sent.itemlist.map((line): Omit<BoughtLine, 'id'> => {
    const part = partOf(world, companyId, line.partId)
    must(part, '该配件不存在或已被删除')
    // A missing tax rate counts as 0, but an undefined number or price turns into NaN and is
    // refused by the checks below.
    const [number, entryprice, taxRate] = [line.number, line.entryprice, line.taxRate || 0].map(Number)
    must(number! > 0 && Number.isFinite(number), `【${part.partName}】数量必须大于0`)
    const salsePrice = Number(line.salsePrice) || 0
    must([entryprice, taxRate, salsePrice].every(isPrice), `【${part.partName}】请输入正确的单价和税率`)
    const tax = taxIn({ entryprice: entryprice!, taxRate: taxRate! })
    mustTell(line, { amount: multiply(number, entryprice).toNumber(), taxAmount: tax.taxAmount })
    // The tax figures kept are those from `taxIn`, and the part id is that of the part found, not
    // the values as they were sent.
    return {
      ...{ partId: part.id, number: number!, entryprice: entryprice!, taxRate: taxRate!, ...tax },
      ...{
        salsePrice,
        carNumber: String(line.carNumber ?? ''),
        quality: Number(line.quality) || 0,
      },
    }
  })
  // The total is number times price over all lines: 2 at 10 and 3 at 5 make 35.
  mustTell(sent, { amount: sum(read.map(line => multiply(line.number, line.entryprice))).toNumber() })
  // Ids are drawn after the checks, so an order refused there uses none up. The lines of returns
  // draw from the same 'bought' sequence.
  const lines = read.map(line => ({ id: nextId(world, 'bought'), ...line }))
  return world.add(purchases, next => {
    // Lifts a lower id to 801; a `next` of 802 stays 802.
    const id = Math.max(next, 801)
    const [categoryId, remarks] = [Number(sent.categoryId) || 0, String(sent.remarks ?? '')]
    const kept = { supplierId, userId, categoryId, procureTime, remarks, lines }
    return { id, companyId, procureNo: numbered('CG', id, procureTime), ...kept }
  })
}

/**
 * Apart from `purchase` and `came`, these fields go on to the stock entry unchanged.
 */
interface Delivery extends Pick<
  Entry,
  'entrytime' | 'entryuserId' | 'aepotId' | 'allDiscount' | 'freightprcie' | 'remarks'
> {
  purchase: PurchaseKept
  /** how many of which bought lines, and where they lie */
  came: { lineId: number; number: number; aepotholdingsId: number }[]
}
/** Goods come in, of several purchases at once: all of it or nothing. */
export function store(world: World, deliveries: Delivery[]): Entry[] {
  // A running count, raised with each row below, so one bought line named twice, even in two
  // deliveries, is measured together. With 10 ordered and 4 here already, a 5 passes, and a 2
  // after it is refused because only 1 is still open.
  const before = arrived(world)
  for (const { purchase, came, ...entry } of deliveries) {
    colleague(world, purchase.companyId, entry.entryuserId, '请选择入库人')
    must(isDay(entry.entrytime), '请选择入库时间')
    const warehouse = world.find(warehouses, entry.aepotId)
    // The warehouse has to belong to the company that bought the goods, and one with a `status`
    // other than 0 is refused.
    must(warehouse?.companyId === purchase.companyId && !warehouse.status, `${purchase.procureNo}采购单的仓库不能为空`)
    must(came.length, '请选择配件')
    for (const { lineId, number, aepotholdingsId } of came) {
      const line = purchase.lines.find(({ id }) => id === lineId)
      must(line, '该采购配件不存在')
      const open = exact(line.number - (before.get(lineId) ?? 0))
      const name = world.find(parts, line.partId)!.partName
      must(number > 0, `【${name}】入库数量必须大于0`)
      must(number <= open, `【${name}】超出待入库数量${open}`)
      before.set(lineId, (before.get(lineId) ?? 0) + number)
      const isThere = world.find(positions, aepotholdingsId)?.aepotId === entry.aepotId
      // A position of 0 means none was chosen and passes; any other has to lie in the warehouse of
      // this delivery.
      must(!aepotholdingsId || isThere, `【${name}】的仓位不在该仓库`)
    }
    // The goods' cost, without freight, caps the discount: 4 pieces at 25 allow at most 100 off.
    const cost = sum(
      came.map(({ lineId, number }) => multiply(number, purchase.lines.find(({ id }) => id === lineId)!.entryprice)),
    )
    must(isPrice(entry.freightprcie), '请输入正确的运费')
    must(isPrice(entry.allDiscount) && cost.gte(entry.allDiscount), `最多优惠${cost}元`)
  }
  // Booking waits until the loop has gone through all deliveries; within the loop, a refusal of
  // the second would come after the first was already in stock.
  return deliveries.map(({ purchase, came, ...entry }) =>
    takeIn(world, {
      ...{ companyId: purchase.companyId, entrytype: PURCHASED, procureId: purchase.id, ...entry },
      lines: came.map(({ lineId: procureitemId, number: count, aepotholdingsId }) => {
        // Price and tax are copied from the order line, so a delivery can't change them. The
        // `procureitemId` written along with them is what `arrived` counts by the next time.
        const { partId, entryprice, taxRate, noTaxAmount, taxAmount, carNumber } = purchase.lines.find(
          ({ id }) => id === procureitemId,
        )!
        const price = { entryprice, taxRate, noTaxAmount, taxAmount }
        return { partId, procureitemId, aepotholdingsId, count, ...price, carNumber }
      }),
    }),
  )
}
