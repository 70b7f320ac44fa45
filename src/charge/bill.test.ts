/*
 * Runs `countBill` over a bill of 20 yuan with 10 of service fee in it, one kind of reduction at a
 * time or two together, and then over amounts whose cents need rounding. Expected results name
 * just the fields that matter to a case.
 */
import { expect, test } from 'vitest'
import type { XjCoupon, XjOrderCoupon } from '$ajax/electricPile'
import { format } from '@/utils/dates'
import { countBill, type Reductions } from './bill'

/**
 * `days` is both the id and the time left, so a negative one makes a coupon that has expired.
 */
const coupon = (amount: number, days: number, status = 0): XjCoupon => ({
  id: days,
  amount,
  status,
  endTime: format(Date.now() + days * 86_400_000, 'yyyy-MM-ddThh:mm:ss'),
})
const chosen = (CouponType: number, Discount: number, Amount = 0): XjOrderCoupon => ({
  CouponId: 1,
  CouponDesc: '券',
  CouponType,
  Discount,
  Amount,
})

// With 25 off, 20 becomes -5: `reduced` is not set below zero and stays 0, while `toPay` is raised
// to 0. Credit comes last: 20 less 2 of service fee less 5 leaves 13.
test.each<[string, Reductions, { toPay: number; reduced?: number; credit?: number; coupon?: XjCoupon }]>([
  ['nothing lowers it', {}, { toPay: 20, reduced: 0 }],
  ['service fee at 80 %', { serviceTenths: '8' }, { toPay: 18, reduced: 2 }],
  ['credit pays a part', { serviceTenths: '8', credit: 5 }, { toPay: 13, reduced: 2, credit: 5 }],
  ['credit pays all of it', { credit: 50 }, { toPay: 0, credit: 20 }],
  ['a setting that is no number counts for nothing', { serviceTenths: '八折' }, { toPay: 20 }],
  ['nine tenths', { orderCoupon: chosen(2, 9) }, { toPay: 18 }],
  ['5 off from 30 on', { orderCoupon: chosen(1, 5, 30) }, { toPay: 20 }],
  ['5 off from 20 on', { orderCoupon: chosen(1, 5, 20) }, { toPay: 15 }],
  ['5 off', { orderCoupon: chosen(3, 5) }, { toPay: 15, reduced: 5 }],
  ['more off than there is', { orderCoupon: chosen(3, 25) }, { toPay: 0, reduced: 0 }],
  ['the coupon that ends first', { coupons: [coupon(3, 9), coupon(4, 2)] }, { toPay: 16, reduced: 4 }],
  ['too large, and no other is tried', { coupons: [coupon(3, 9), coupon(21, 2)] }, { toPay: 20, coupon: undefined }],
  ['used and expired ones count for nothing', { coupons: [coupon(4, 2, 1), coupon(4, -1)] }, { toPay: 20 }],
])('%s', (_, reductions, told) => {
  expect(countBill({ totalMoney: 20, totalSeviceMoney: 10 }, reductions)).toMatchObject(told)
})

test('cents come out whole', () => {
  // 8.5 tenths of 0.3 are 0.255, so 0.045 comes off and is rounded to 0.05. That leaves 0.25, and
  // 0.15 after the credit.
  const bill = countBill({ totalMoney: 0.3, totalSeviceMoney: 0.1 + 0.2 }, { serviceTenths: '8.5', credit: 0.1 })
  expect(bill).toMatchObject({ toPay: 0.15, serviceReduced: '0.05', service: '0.25', credit: 0.1 })
})
