import { decimal, multiply, sum } from '../../../utils/money.ts'
import { LABOUR } from '../../api/codes.ts'
import type { OrderTotals, Settlement } from '../../api/orders'

interface Priced {
  unitPrice?: number | string | null
  number?: number | string | null
  discount?: number | string | null
}

/** What a line costs the customer, and what its discount takes off. Every decimal counts: only the bill is rounded. */
export function priceOf({ unitPrice, number, discount }: Priced): { jmPrice: number; ySprice: number } {
  const base = multiply(unitPrice, number)
  const charged = base.times(decimal(discount).div(100))
  return { jmPrice: base.minus(charged).toNumber(), ySprice: charged.toNumber() }
}

interface PricedLine extends Priced {
  type: number
  /** the parts of labour */
  children?: readonly PricedLine[]
}
interface Order {
  itemlist: readonly PricedLine[]
  additemlist?: readonly Priced[] | null
  jdinfo?: Partial<Pick<Settlement, 'managePrice' | 'taxation' | 'allDiscounts'>> | null
}

/** An order's totals. A discount above all the rest makes `ySprice` negative. */
export function totalsOf({ itemlist, additemlist, jdinfo }: Order): OrderTotals {
  const lines = itemlist.flatMap((line): PricedLine[] => [line, ...(line.children ?? [])])
  const labour = lines.filter(({ type }) => Number(type) === LABOUR)
  const parts = lines.filter(line => !labour.includes(line))
  const items = additemlist ?? []
  const net = (priced: readonly Priced[]) => sum(priced.map(line => priceOf(line).ySprice))
  const [gSprice, pJprice, addPrice] = [net(labour), net(parts), net(items)]
  const fees = [jdinfo?.managePrice, jdinfo?.taxation].map(decimal)
  const allDiscounts = decimal(jdinfo?.allDiscounts)
  const itemSum = sum([gSprice, pJprice, addPrice])
  const dSprice = sum([itemSum, ...fees])
  return {
    gSprice: gSprice.toNumber(),
    pJprice: pJprice.toNumber(),
    addPrice: addPrice.toNumber(),
    managePrice: fees[0]!.toNumber(),
    taxation: fees[1]!.toNumber(),
    allDiscounts: allDiscounts.toNumber(),
    yHprice: sum([...lines, ...items].map(line => priceOf(line).jmPrice)).toNumber(),
    dSprice: dSprice.toNumber(),
    ySprice: dSprice.minus(allDiscounts).toNumber(),
    itemSum: itemSum.toNumber(),
  }
}
