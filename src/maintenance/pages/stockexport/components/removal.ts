/*
 * Reads a stock-out for its pages, prepares the facts they list and finds out whether it is still
 * to go. `removalOf` gives a record or throws, so its callers needn't handle missing data.
 */
import { allRows } from '@/components/list/allRows'
import type { Fact } from '@/components/record/FactList.vue'
import { Failure } from '@/runtime'
import { timewhole } from '@/utils/dates'
import { EnumStockexporttype } from '../../../api/codes'
import { stock, type StockRemoval } from '../../../api/stock'

export async function removalOf(id: number): Promise<StockRemoval> {
  const { data } = await stock.apiStockexportGetDetailByPost({ id })
  if (!data) throw new Failure('出库单不存在')
  return data
}
/** The record doesn't tell whether its goods have gone: those that are to go have a list of their own. */
export async function isPending(id: number): Promise<boolean> {
  // Neither plate nor type narrows the list; what `allRows` asks for is spread last and wins.
  const list = stock.apiStockexportQueryStockexportListByPost
  const all = await allRows(async asked => (await list({ carNumber: '', exporttype: null, ...asked })).data)
  // Ids may come as texts: compared strictly, "9005" wouldn't match 9005, and a waiting stock-out
  // would pass for done.
  return all.some(row => Number(row.id) === Number(id))
}

export const factsOf = (removal: StockRemoval): (Fact | false)[] => [
  ['车牌号', removal.carNumber],
  ['出库人', removal.entryuserName],
  !!removal.receiveUserName && ['领料人', removal.receiveUserName],
  ['出库时间', timewhole(removal.exporttime)],
  ['出库类型', EnumStockexporttype[removal.exporttype]],
]
