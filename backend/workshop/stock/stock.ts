import { PURCHASED } from '../../../src/maintenance/api/codes.ts'
import { must } from '../../replies.ts'
import { collection, type World } from '../../world.ts'
import { nextId, numbered } from '../numbers.ts'
import { parts } from './parts.ts'

/** So many of a part that came in together and lie in one place. */
export interface Batch {
  id: number
  partId: number
  /** the line of the purchase order that it was bought with */
  procureitemId: number
  aepotholdingsId: number
  count: number
  entryprice: number
  taxRate: number
  noTaxAmount: number
  taxAmount: number
  carNumber: string
}
/** Goods that came in. */
export interface Entry {
  id: number
  companyId: number
  entryNo: string
  /** `EnumStockentrytype` */
  entrytype: number
  entrytime: string
  entryuserId: number
  /** the warehouse */
  aepotId: number
  procureId: number
  allDiscount: number
  freightprcie: number
  remarks: string
  audit: number
  paylist: { fkTime: string; ssPrice: number }[]
  lines: Batch[]
}
export const entries = collection<Entry>('id')

/** So many that left a batch. */
export interface Removal {
  batchId: number
  number: number
  /** the order's part that they were for, or the line of the return */
  lineId: number
}
/** Goods that went out, or will: only then are they gone. */
export interface Removals {
  id: number
  companyId: number
  exportNo: string
  /** `EnumStockexporttype` */
  exporttype: number
  exporttime: string
  exportuserId: number
  receiveUserId: number
  aepotId: number
  workOrderId: number
  returnId: number
  isDone: boolean
  remarks: string
  audit: number
  lines: Removal[]
}
export const removals = collection<Removals>('id')

export { PURCHASED }
export const FOR_ORDERS = 8
export const SENT_BACK = 1

/** What is left of a batch, and where. */
export interface Left {
  batch: Batch
  entry: Entry
  left: number
}

export const counted = <Row>(
  rows: Row[],
  key: (row: Row) => number,
  number: (row: Row) => number,
): Map<number, number> => {
  const counts = new Map<number, number>()
  for (const row of rows) counts.set(key(row), exact((counts.get(key(row)) ?? 0) + number(row)))
  return counts
}
const gone = ({ rows }: World) => rows(removals).filter(({ isDone }) => isDone)

/** All batches of a shop, the oldest first. What is left follows from what came in and what went out. */
export function batchesOf(world: World, companyId: number): Left[] {
  const taken = counted(
    gone(world).flatMap(removal => (removal.companyId === companyId ? removal.lines : [])),
    ({ batchId }) => batchId,
    ({ number }) => number,
  )
  return world
    .rows(entries)
    .filter(entry => entry.companyId === companyId)
    .flatMap(entry =>
      entry.lines.map(batch => ({ batch, entry, left: exact(batch.count - (taken.get(batch.id) ?? 0)) })),
    )
    .sort((a, b) => a.entry.entrytime.localeCompare(b.entry.entrytime) || a.batch.id - b.batch.id)
}
/** how many of each part a shop has */
export const stockOf = (world: World, companyId: number): Map<number, number> =>
  counted(
    batchesOf(world, companyId),
    ({ batch }) => batch.partId,
    ({ left }) => left,
  )

/** how many of their parts orders have been given, by the order's line */
export const received = (world: World): Map<number, number> =>
  counted(
    gone(world)
      .filter(({ exporttype }) => exporttype === FOR_ORDERS)
      .flatMap(({ lines }) => lines),
    ({ lineId }) => lineId,
    ({ number }) => number,
  )

/** Quantities may have decimals: 1.1 − 0.3 is 0.8. */
export const exact = (quantity: number): number => Math.round(quantity * 10_000) / 10_000

type NewEntry = Omit<Entry, 'id' | 'entryNo' | 'audit' | 'paylist' | 'lines'> & { lines: Omit<Batch, 'id'>[] }
export function takeIn(world: World, { lines, ...entry }: NewEntry): Entry {
  for (const { partId, count } of lines) must(world.find(parts, partId) && count > 0, '入库数量必须大于0')
  return world.add(entries, next => {
    const id = Math.max(next, 8001)
    return {
      id,
      entryNo: numbered('RK', id, entry.entrytime),
      ...entry,
      audit: 0,
      paylist: [],
      lines: lines.map(line => ({ id: nextId(world, 'batch'), ...line })),
    }
  })
}

/** Takes goods out, or plans to. Ask `mustBeThere` first: nothing falls below 0. */
export function takeOut(world: World, removal: Omit<Removals, 'id' | 'exportNo' | 'audit'>): Removals {
  return world.add(removals, next => {
    const id = Math.max(next, 9001)
    return { id, exportNo: numbered('CK', id, removal.exporttime), ...removal, audit: 0 }
  })
}

/** Lets goods go that were waiting: as many as there are. */
export function carryOut(world: World, removal: Removals, at: string): void {
  must(!removal.isDone, '该出库单已出库，不能重复出库')
  const there = new Map(batchesOf(world, removal.companyId).map(({ batch, left }) => [batch.id, left]))
  const lines = removal.lines.flatMap(line => {
    const left = there.get(line.batchId) ?? 0
    const number = Math.min(line.number, left)
    there.set(line.batchId, exact(left - number))
    return number > 0 ? [{ ...line, number }] : []
  })
  must(lines.length, '库存不足')
  Object.assign(removal, { lines, isDone: true, exporttime: at })
}

/** A batch may be asked for more than once. */
export function mustBeThere(world: World, lines: Removal[], batches: Left[]): void {
  must(
    lines.every(({ number }) => number > 0),
    '数量必须大于0',
  )
  const there = new Map(batches.map(each => [each.batch.id, each]))
  const asked = counted(
    lines,
    ({ batchId }) => batchId,
    ({ number }) => number,
  )
  for (const [batchId, number] of asked) {
    const found = there.get(batchId)
    must(found, '该批次不存在')
    const name = world.find(parts, found.batch.partId)?.partName
    must(exact(number) <= found.left, `【${name}】库存不足，仅剩${found.left}`)
  }
}
