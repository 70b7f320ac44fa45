/*
 * Takes payment for settled orders, undoes it, and books what customers pay later on their credit.
 * `pay` writes `payInfo` into the order, where `gzPrice` is the part left on credit; `repay` adds
 * a repayment and leaves the order alone. What is still open is therefore always worked out, by
 * `repaid` over all repayments and `openCredit` per order. The functions that write make all their
 * checks first, so a refused call changes nothing.
 */
import type { NewRepayment, Receipt, ReceiptLine } from '../../../src/maintenance/api/money.ts'
import { isMoney, sum } from '../../../src/utils/money.ts'
import { must } from '../../replies.ts'
import { isDay } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { moment } from '../asked.ts'
import { cars, customers } from '../cars/cars.ts'
import { mustBe, orders, PAID, SETTLED, totals, type Order } from '../orders/orders.ts'
import { colleague } from '../people/staff.ts'
import { workshopWords } from '../people/words.ts'
import { mustTell } from '../told.ts'

/** What came in later, and which credits it paid. A credit has the id of its order. */
export interface Repayment extends Pick<NewRepayment, 'oweList' | 'itemlist' | 'skTime' | 'remarks'> {
  id: number
  companyId: number
  skUserId: number
}
export const repayments = collection<Repayment>('id')

/** What has been paid of each credit. */
export function repaid({ rows }: World): Map<number, number> {
  // Keyed by order id. An order without repayments has no entry, which is why readers fall back to
  // 0.
  const paid = new Map<number, number>()
  for (const { oweId, ssPrice } of rows(repayments).flatMap(({ oweList }) => oweList))
    paid.set(oweId, sum([paid.get(oweId), ssPrice]).toNumber())
  return paid
}
/**
 * A credit of 500 with 200 repaid leaves 300. Callers pass the map in, so that `repaid` runs once
 * for a whole list.
 */
export const openCredit = ({ id, payInfo }: Order, paid: Map<number, number>): number =>
  sum([payInfo?.gzPrice, -(paid.get(id) ?? 0)]).toNumber()

/** What a customer owes, over all orders, and what they may still owe. */
export function creditOf(world: World, customersId: number): { qT_gzuse: number; qT_gzedsy: number } {
  const paid = repaid(world)
  // Chosen by who took the credit, not by who owns the car. `unpay` clears `payInfo`, which takes
  // an order out of this sum.
  const theirs = world.rows(orders).filter(({ payInfo }) => payInfo?.gzUserId === customersId)
  const used = sum(theirs.map(order => openCredit(order, paid)))
  const { qT_Isgz, qT_Gzed } = world.find(customers, customersId)!
  // With a limit of 1000 and 700 used, 300 is left; with 1200 used it is 0, not -200. A customer
  // without `qT_Isgz` has nothing left, whatever the limit says.
  return { qT_gzuse: used.toNumber(), qT_gzedsy: qT_Isgz ? Math.max(0, sum([qT_Gzed, -used]).toNumber()) : 0 }
}

/** What was handed over, each amount with its method. */
function paidWith({ rows }: World, lines: ReceiptLine[] | undefined): ReceiptLine[] {
  const methods = rows(workshopWords).filter(({ categoryCode }) => categoryCode === 'PaymentMethod')
  return (lines ?? []).map(({ payAcount, skPrice, sktype }) => {
    must(isMoney(skPrice), '请输入正确的收款金额')
    // `dicValue` is compared as text, so `sktype` may arrive as a number or a string.
    must(
      methods.some(({ dicValue }) => dicValue === String(sktype)),
      '请选择收款方式',
    )
    // A new object with three converted fields, so nothing else that was sent gets stored.
    return { payAcount: String(payAcount ?? ''), skPrice: Number(skPrice), sktype: Number(sktype) }
  })
}

/** A receipt brings along what its bill was made of. */
function mustTellBill({ find }: World, order: Order, sent: Partial<Receipt>) {
  // Needs a settled order: `settle` is what fills `jdinfo`.
  const { ssPrice, gSprice, pJprice, managePrice, allDiscounts, invoice } = order.jdinfo!
  mustTell(sent, {
    ...{ ssPrice, gSprice, pJprice, managePrice, taxPrice: managePrice, allDiscounts, zdyh: allDiscounts },
    ...{ addPrice: totals(order).addPrice, isfp: !!invoice, orderNo: order.workOrderNo },
    customersUserId: find(cars, order.customerCarId)!.customersId,
  })
}

/** Pays a settled order, all of its bill and once. */
export function pay(world: World, order: Order, sent: Partial<Receipt>): void {
  // Asked before `mustBe`, so that a second payment gets its own message.
  must(order.workStatus !== PAID, '工单已收款，不能重复收款')
  mustBe(order, [SETTLED], '收款')
  const info = paidWith(world, sent.itemlist)
  const gzPrice = Number(sent.gzPrice) || 0
  // Without credit the customer is 0 and the due day empty, so the order counts for nobody in
  // `creditOf`.
  const gzUserId = gzPrice ? Number(sent.gzUserId) : 0
  const hkTime = gzPrice ? moment(sent.hkTime) : ''
  if (gzPrice) {
    must(isMoney(sent.gzPrice), '请输入正确的挂账金额')
    must(world.find(customers, gzUserId)?.companyId === order.companyId, '请选择挂账客户')
    // This order has no `payInfo` yet, so its own credit isn't counted twice: with 300 left, 300
    // passes and 301 is refused.
    must(gzPrice <= creditOf(world, gzUserId).qT_gzedsy, '挂账金额超出挂账额度')
    must(isDay(hkTime), '请选择还款期限')
  }
  const bill = order.jdinfo!.ssPrice
  // Must match exactly, neither more nor less. A bill of 500 can be 300 in hand and 200 on credit.
  must(sum([...info.map(({ skPrice }) => skPrice), gzPrice]).equals(bill), `收款与挂账合计必须等于应收金额${bill}元`)
  const skTime = moment(sent.skTime)
  must(isDay(skTime), '收款时间不能为空')
  const skUserId = colleague(world, order.companyId, sent.skUserId, '收款人不能为空')
  mustTellBill(world, order, sent)
  order.payInfo = {
    info: info.map(({ skPrice, sktype }) => ({ skPrice, sktype: Number(sktype) })),
    ...{ skTime, skUserId, skRemark: String(sent.skRemark ?? '') },
    ...{ gzPrice, gzUserId, hkTime, gzRemark: String(sent.gzRemark ?? '') },
  }
  order.workStatus = PAID
}

export function unpay(world: World, order: Order): void {
  mustBe(order, [PAID], '撤销收款')
  // Repayments point at the order by its id; clearing `payInfo` under them would leave them paying
  // a credit that is gone.
  must(!repaid(world).get(order.id), '挂账已有还款，不能撤销收款')
  Object.assign(order, { payInfo: null, workStatus: SETTLED })
}

/** A customer pays what was left open, or a part of it. */
export function repay(world: World, companyId: number, sent: Partial<NewRepayment>): Repayment {
  const itemlist = paidWith(world, sent.itemlist)
  const paid = repaid(world)
  const oweList = (sent.oweList ?? []).map(({ oweId, ssPrice }) => {
    const order = world.find(orders, oweId)
    must(order?.companyId === companyId && order.payInfo?.gzPrice, '该挂账记录不存在')
    must(isMoney(ssPrice), '请输入正确的核销金额')
    // `paid` was read once before the loop, so each entry is held against what was open before
    // this call.
    const open = openCredit(order, paid)
    must(Number(ssPrice) <= open, `核销金额不能大于待核销金额${open}元`)
    return { oweId: order.id, ssPrice: Number(ssPrice) }
  })
  must(oweList.length, '核销金额不能为0')
  // Two entries of 200 for one credit of 300 would each pass the check above, yet together pay
  // 400.
  must(new Set(oweList.map(({ oweId }) => oweId)).size === oweList.length, '同一挂账记录不能重复核销')
  const total = sum(oweList.map(({ ssPrice }) => ssPrice))
  // What was handed over has to cover the chosen credits exactly; nothing is kept as a balance.
  must(sum(itemlist.map(({ skPrice }) => skPrice)).equals(total), '收款金额必须等于核销金额')
  const skUserId = colleague(world, companyId, sent.skUserId, '经手人不能为空')
  const skTime = moment(sent.skTime)
  must(isDay(skTime), '收款时间不能为空')
  const remarks = String(sent.remarks ?? '')
  const customersUserId = world.find(orders, oweList[0]!.oweId)!.payInfo!.gzUserId
  const all = total.toNumber()
  mustTell(sent, { dsPrice: all, ssPrice: all, yHprice: 0, receiveUser: skUserId, jdUserId: skUserId, customersUserId })
  return world.add(repayments, id => ({ id, companyId, skUserId, skTime, remarks, oweList, itemlist }))
}
