/*
 * Takes payments for orders and repayments of credit, and lists the orders that were put on
 * credit. The posting calls pass the request on to `pay` and `repay`. The list reads the repaid
 * sums once, makes a record of each order with `tell`, and only then filters, since plate, name
 * and overdue mark exist only on the record.
 */
import type { CreditRecord, NewRepayment, Receipt } from '../../../src/maintenance/api/money.ts'
import { sum } from '../../../src/utils/money.ts'
import { paged, status } from '../../replies.ts'
import { today } from '../../time.ts'
import type { World } from '../../world.ts'
import { isBetween, latest, speaksOf } from '../asked.ts'
import { customers } from '../cars/cars.ts'
import { desk } from '../desk.ts'
import { foundOrder, orders, type Order } from '../orders/orders.ts'
import { carOf } from '../orders/telling.ts'
import { openCredit, pay, repaid, repay } from './paying.ts'

/**
 * Needs an order with `payInfo` and `jdinfo`; `paid` holds the repaid sum by order id.
 */
function tell(world: World, order: Order, paid: Map<number, number>): CreditRecord {
  const { id, workOrderNo, receiveUser, payInfo, jdinfo } = order
  const { gzUserId, gzPrice, hkTime, skTime } = payInfo!
  const { customName, phone } = world.find(customers, gzUserId)!
  const owdSyprice = openCredit(order, paid)
  // Overdue takes both an open rest and a due day before today: credit due today isn't overdue
  // yet, nor is credit fully repaid.
  return {
    ...{ id, workOrderNo, carNumber: carOf(world, order).carNumber, customersUserId: gzUserId, customName, phone },
    ...{ receiveUser, owdTime: skTime, hkTime, isExpTime: owdSyprice && hkTime.slice(0, 10) < today() ? 1 : 0 },
    ...{ oweAllprice: jdinfo!.ssPrice, oweGzprice: gzPrice, oweYsprice: paid.get(id) ?? 0, owdSyprice },
  }
}

export default desk(({ post }) => {
  post<Partial<Receipt>>('/api/BakPay/AddSell', call => {
    pay(call, foundOrder(call, call.body.orderId), call.body)
    return status.ok(1, '收款成功')
  })
  post<Partial<NewRepayment>>('/api/BakPay/AddGz', call => {
    repay(call, call.me.companyId, call.body)
    return status.ok(1, '收款成功')
  })

  post<{ keyword?: string; IsExpTime?: number | null; strGZTime?: string; endGZTime?: string }>(
    '/api/Financialowe/QueryfinancialoweList',
    call => {
      const { keyword, IsExpTime, strGZTime, endGZTime } = call.body
      const paid = repaid(call)
      // Without `IsExpTime` each row is compared with itself and passes; 0 keeps those not
      // overdue, 1 the overdue ones.
      const found = call
        .rows(orders)
        .filter(order => call.sees(order) && order.payInfo?.gzPrice)
        .map(order => tell(call, order, paid))
        .filter(
          row =>
            speaksOf(keyword, row.carNumber, row.customName) &&
            (IsExpTime ?? row.isExpTime) === row.isExpTime &&
            isBetween(row.owdTime, strGZTime, endGZTime),
        )
        .sort(latest('owdTime'))
      const page = paged(call, found)
      // `data2` adds up the open rest of all rows found, not just of the page shown.
      return { ...page, data: { ...page.data, data2: sum(found.map(({ owdSyprice }) => owdSyprice)).toNumber() } }
    },
  )
})
