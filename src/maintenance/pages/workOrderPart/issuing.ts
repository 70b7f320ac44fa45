import { decimal, sum } from '@/utils/money'
import { FULL } from '../../api/codes'
import type { PartsIssue, PartsIssueOrder, StockBatchRow } from '../../api/stock'

/** A part that an order needs, with the batches that it can be taken from. */
export interface Wanted {
  id: number
  name: string
  /** as messages call it */
  told: string
  number: number
  receiveNumber: number
  /** still to be handed out */
  open: number
  batches: StockBatchRow[]
}
/** How many are taken for which line, from which batch. */
export type Numbers = Record<string, number | null>

/** Several lines may need the same boxes. An entry holds several parts, in several places. */
const batchOf = ({ stockId, partName, entryNo, aepotinfoId, holdingsName }: StockBatchRow) =>
  [stockId, partName, entryNo, aepotinfoId, holdingsName].join()
export const keyOf = (row: StockBatchRow): string => `${row.id} ${batchOf(row)}`

/** 1.1 − 0.3 is 0.8. */
const less = (number: number | undefined, taken: number) => decimal(number).minus(decimal(taken)).toNumber()

/** What was asked for has one name in repairs, and one in all other orders. */
const openOf = (workType: number, { number, count, receiveNumber }: StockBatchRow) =>
  less(workType === FULL ? number : count, receiveNumber)

/** These lines of an order: those that can be served first, and then those of which there is nothing. */
export function wantedOf(
  { workType, itemslist }: PartsIssueOrder,
  lines: readonly string[],
  rows: readonly StockBatchRow[],
): Wanted[] {
  const wanted = itemslist
    .filter(({ id }) => lines.includes(String(id)))
    .map(({ id, projectName, partName, number, receiveNumber }): Wanted => {
      const batches = rows.filter(row => String(row.id) === String(id))
      const [first] = batches
      return {
        id,
        name: first?.partName ?? projectName,
        told: workType === FULL ? projectName : partName,
        number: first?.number ?? number,
        receiveNumber: first?.receiveNumber ?? receiveNumber,
        open: first ? openOf(workType, first) : 0,
        batches,
      }
    })
  const served = wanted.filter(({ batches }) => batches.length)
  return [...served.sort((a, b) => a.id - b.id), ...wanted.filter(({ batches }) => !batches.length)]
}

/** Takes what is there, batch by batch; nothing is promised to two lines. */
export function proposed(wanted: readonly Wanted[], rows: readonly StockBatchRow[]): Numbers {
  const open = new Map(wanted.map(line => [String(line.id), line.open]))
  const left = new Map(rows.map(row => [batchOf(row), Number(row.stockCountSy)]))
  return Object.fromEntries(
    rows.map(row => {
      const id = String(row.id)
      const number = Math.max(0, Math.min(open.get(id) ?? 0, left.get(batchOf(row))!))
      open.set(id, less(open.get(id), number))
      left.set(batchOf(row), less(left.get(batchOf(row)), number))
      return [keyOf(row), number || null]
    }),
  )
}

const taken = (wanted: readonly Wanted[], numbers: Numbers) =>
  wanted.flatMap(({ batches, ...line }) =>
    batches.flatMap(row => {
      const number = numbers[keyOf(row)] ?? 0
      return number > 0 ? [{ line, row, number }] : []
    }),
  )

/** Why it can't be handed out like this; empty when it can. */
export function problemOf(wanted: readonly Wanted[], numbers: Numbers): string {
  if (!wanted.length) return '没有可领料的配件'
  const all = taken(wanted, numbers)
  if (!all.length) return '领料数量需要大于0'
  const open = new Map(wanted.map(line => [line.id, line.open]))
  const left = new Map(all.map(({ row }) => [batchOf(row), row.stockCountSy]))
  for (const { line, row, number } of all) {
    const there = left.get(batchOf(row))!
    if (number > open.get(line.id)!) return `【${line.told}】配件领取数量不能超过待领取数量：${line.open}`
    if (number > there) return `【${line.told}】库存不足，仅剩${there}`
    open.set(line.id, less(open.get(line.id), number))
    left.set(batchOf(row), less(there, number))
  }
  return ''
}

/** what leaves the shelves, as it is sent */
export type Goods = Pick<PartsIssue, 'allExportNumber' | 'exportNumber' | 'exportstockId' | 'exportAllCb' | 'items'>
export function goodsOf(workType: number, wanted: readonly Wanted[], numbers: Numbers): Goods {
  const all = taken(wanted, numbers)
  const total = sum(all.map(({ number }) => number)).toNumber()
  return {
    allExportNumber: total,
    exportNumber: total,
    exportstockId: [...new Set(all.map(({ row }) => row.aepotinfoId))],
    // The cost of each batch counts once, however many are taken.
    ...(workType !== FULL && { exportAllCb: sum(all.map(({ row }) => row.dprice)).toNumber() }),
    items: all.map(({ row, number }) => ({
      ...row,
      exportstockId: row.aepotinfoId,
      betchNo: row.entryNo,
      exportNumber: number,
    })),
  }
}
