import Decimal from 'decimal.js'
import type { ChargeBill, XjCoupon, XjOrderCoupon } from '$ajax/electricPile'
import { parseDate } from '@/utils/dates'
import { decimal } from '@/utils/money'
import { invalidity } from './coupons'

/** What may lower a bill: only 小桔's orders have any of it. */
export interface Reductions {
  /** the one that the user has chosen */
  orderCoupon?: XjOrderCoupon
  /** so many tenths of the service fee are paid: "8" */
  serviceTenths?: string
  /** the user's deduction coupons as they came */
  coupons?: readonly XjCoupon[]
  /** yuan */
  credit?: number
}

export interface Bill {
  /** from the wallet */
  toPay: number
  /** all reductions but the credit */
  reduced: number
  /** off the service fee: "2.00" */
  serviceReduced: string
  /** service fee that is left: "8.00" */
  service: string
  /** the deduction coupon that pays a part */
  coupon?: XjCoupon
  /** paid from the credit */
  credit: number
}

const cents = (amount: Decimal) => amount.toDecimalPlaces(2)

function afterCoupon(total: Decimal, { CouponType, Discount, Amount }: XjOrderCoupon): Decimal {
  const kind = Number(CouponType)
  if (kind === 2) return total.times(decimal(Discount)).div(10)
  const counts = kind === 3 || (kind === 1 && total.gte(decimal(Amount)))
  return counts ? total.minus(decimal(Discount)) : total
}

/** Only the coupon that ends first is looked at. */
const firstGood = (coupons: readonly XjCoupon[]) =>
  coupons
    .filter(one => !invalidity(one))
    .sort((one, other) => Number(parseDate(one.endTime)) - Number(parseDate(other.endTime)))[0]

export function countBill(
  order: Pick<ChargeBill, 'totalMoney' | 'totalSeviceMoney'>,
  { orderCoupon, serviceTenths, coupons = [], credit = 0 }: Reductions = {},
): Bill {
  const total = decimal(order.totalMoney)
  const service = decimal(order.totalSeviceMoney)

  let left = orderCoupon ? afterCoupon(total, orderCoupon) : total
  const isDiscounted = /^\d+(\.\d+)?$/.test(serviceTenths ?? '')
  const factor = isDiscounted ? cents(decimal(serviceTenths).div(10)) : new Decimal(1)
  const serviceReduced = cents(service.minus(service.times(factor)))
  left = left.minus(serviceReduced)
  let reduced = new Decimal(0)
  if (left.gte(0)) {
    left = cents(left)
    reduced = cents(total.minus(left))
  }

  const first = firstGood(coupons)
  const coupon = first && left.gte(decimal(first.amount)) ? first : undefined
  if (coupon) {
    left = cents(left.minus(decimal(coupon.amount)))
    reduced = cents(reduced.plus(decimal(coupon.amount)))
  }

  left = Decimal.max(left, 0)
  const fromCredit = Decimal.min(decimal(credit), left)
  return {
    toPay: cents(left.minus(fromCredit)).toNumber(),
    reduced: reduced.toNumber(),
    serviceReduced: serviceReduced.toFixed(2),
    service: service.minus(serviceReduced).toFixed(2),
    coupon,
    credit: fromCredit.toNumber(),
  }
}
