import { allRows } from '@/components/list/allRows'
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
 * For `listed` of a form: the stock-ins of just these goods. A colleague's isn't taken for one's own: it has a time of its own.
 */
export async function entriesOf(
  entrytime: string,
  goods: Goods[],
  isIt: (entry: StockEntry) => boolean,
): Promise<{ id: number }[]> {
  const its = { keyword: goods[0]!.partName, entrytype: String(PURCHASED) }
  const rows = await allRows(
    async asked => (await stock.apiStockinfoGetStockentryListByPost({ ...its, ...asked })).data,
  )
  const then = rows.filter(row => timewhole(row.entrytime) === timewhole(entrytime))
  const entries = await Promise.all(
    then.map(async ({ id }) => (await stock.apiStockinfoStockentryDetailByPost({ id })).data),
  )
  return entries.flatMap(entry => {
    const brought = entry?.itemlist.map(({ partName, count: number }) => ({ partName, number })) ?? []
    return entry && isIt(entry) && listed(brought) === listed(goods) ? [{ id: entry.id }] : []
  })
}
