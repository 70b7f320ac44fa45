import type { Fact } from '@/components/record/FactList.vue'
import { useShownRecord } from '@/components/record/useRecord'
import { Failure } from '@/runtime'
import { timewhole } from '@/utils/dates'
import { EnumStockexporttype } from '../../../api/codes'
import { stock, type StockRemoval } from '../../../api/stock'

/** The stock-out that a page shows. */
export const useRemoval = (id: number) =>
  useShownRecord(async () => {
    const { data } = await stock.apiStockexportGetDetailByPost({ id })
    if (!data) throw new Failure('出库单不存在')
    return data
  })

export const factsOf = (removal: StockRemoval): (Fact | false)[] => [
  ['车牌号', removal.carNumber],
  ['出库人', removal.entryuserName],
  !!removal.receiveUserName && ['领料人', removal.receiveUserName],
  ['出库时间', timewhole(removal.exporttime)],
  ['出库类型', EnumStockexporttype[removal.exporttype]],
]
