import { format } from '@/utils/dates'
import type { SettledBill } from '../../api/money'
import type { TotalOrderDetail } from '../../api/orders'
import { totalsOf } from '../order/prices'

/** What a settled order came to, for whoever takes the money: always the order's own word, never an address's. */
export function settledBill({ id, workOrderNo, customId, porject, addporject, jdinfo }: TotalOrderDetail): SettledBill {
  const { managePrice = 0, allDiscounts = 0, invoice = 0, gSprice = 0, pJprice = 0 } = jdinfo ?? {}
  const { addPrice } = totalsOf({ itemlist: porject, additemlist: addporject, jdinfo })
  return {
    orderId: id,
    orderNo: workOrderNo,
    customersUserId: customId,
    paymentstypeId: 2,
    payType: 1,
    addPrice,
    managePrice,
    taxPrice: managePrice,
    zdyh: allDiscounts,
    allDiscounts,
    gSprice,
    pJprice,
    isfp: Number(invoice) === 1,
    endorderTime: format((jdinfo as { endorderTime?: string } | null)?.endorderTime, 'yyyy-MM-dd hh:mm:ss'),
  }
}
