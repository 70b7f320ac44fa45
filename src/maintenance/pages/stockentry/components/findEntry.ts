import { timewhole } from '@/utils/dates'
import { PURCHASED } from '../../../api/codes'
import { stock, type StockEntry } from '../../../api/stock'

interface Goods {
  partName: string
  number: number
}
const listed = (goods: Goods[]) =>
  goods
    .map(({ partName, number }) => `${partName} ${number}`)
    .sort()
    .join()

/**
 * The stock-in of just these goods, if it is there: for whoever sent it and got no answer. A colleague's isn't taken for it:
 * it has a time of its own.
 */
export async function findEntry(
  entrytime: string,
  goods: Goods[],
  isIt: (entry: StockEntry) => boolean,
): Promise<StockEntry | undefined> {
  const asked = { keyword: goods[0]!.partName, entrytype: String(PURCHASED), pageIndex: 1, pageSize: 100 }
  const { data } = await stock.apiStockinfoGetStockentryListByPost(asked)
  for (const row of data?.data ?? []) {
    if (timewhole(row.entrytime) !== timewhole(entrytime)) continue
    const entry = (await stock.apiStockinfoStockentryDetailByPost({ id: row.id })).data
    const brought = entry?.itemlist.map(({ partName, count: number }) => ({ partName, number })) ?? []
    if (entry && isIt(entry) && listed(brought) === listed(goods)) return entry
  }
  return undefined
}
