/*
 * Keeps lease orders with their instalments and payments, and holds the rules by which an order
 * moves on. It goes from pending to arrived, signed and finished, and each step checks the current
 * state before it changes anything. Signing creates the instalments; payments are added against
 * those. How much of an instalment is paid is never stored but counted from its payments when it
 * is told.
 */
import type { LeaseInstalment, LeaseOrder, LeasePayment } from '../../src/TavrinLease/api/orders.ts'
import { encryptDES } from '../../src/utils/cipher.ts'
import { decimal, sum } from '../../src/utils/money.ts'
import { monthsAfter } from '../../src/utils/periods.ts'
import { must } from '../replies.ts'
import { now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { stores } from './stores.ts'
import { modelName, type Plan, type Vehicle } from './vehicles.ts'

/** An order as it is kept: the store is told afresh, the plan is the order's own copy. */
export interface Order extends Omit<LeaseOrder, 'name' | 'storeName' | 'tel'> {
  /**
   * The merchant, taken from the vehicle; merchants' access to an order is decided by it.
   */
  companyId: number
  /** the customer */
  userId: number
}
export const leaseOrders = collection<Order>('id')

export interface Instalment extends Pick<LeaseInstalment, 'id' | 'stage' | 'type' | 'ysPayTime' | 'amount'> {
  orderId: number
}
export const instalments = collection<Instalment>('id')

export interface Payment extends LeasePayment {
  ysId: number
}
export const leasePayments = collection<Payment>('id')

/**
 * The numbers are also places in `names`, so both must keep the same order. They don't follow an
 * order's course: SIGNED is 4 but comes before FINISHED, which is 2, so states can't be compared
 * by size.
 */
export const [PENDING, ARRIVED, FINISHED, CANCELLED, SIGNED] = [0, 1, 2, 3, 4] as const
const names = ['待处理', '已到店', '已完结', '已取消', '已签约']

/** Both sides may act at once: who comes second hears how the order stands now. */
const mustBe = ({ orderStatus }: Order, ...states: number[]) =>
  must(states.includes(orderStatus), `订单${names[orderStatus]}，不能再操作`)

/* ── what happens to an order, and when ── */

type Customer = Pick<Order, 'userId' | 'malName' | 'malMobile'>

export function place(
  world: World,
  { companyId, storeId, vehicleId }: Vehicle,
  { periods, monthly, deposit }: Plan,
  customer: Customer,
  start: string,
  at = now(),
): Order {
  // The order number joins the day and the id: id 7 on 2030-01-05 gives ZL203001050007. Four
  // digits are the least, so longer ids aren't cut.
  return world.add(leaseOrders, id => ({
    ...{ id, companyId, storId: storeId, ...customer, periods, monthly, deposit },
    orderNo: `ZL${at.slice(0, 10).replaceAll('-', '')}${String(id).padStart(4, '0')}`,
    orderStatus: PENDING,
    createTime: at,
    strTime: `${start}T00:00:00`,
    endTime: `${monthsAfter(start, periods)}T00:00:00`,
    vehicleName: modelName(world, vehicleId),
    ...{ signType: 0, isSign: 0, remarks1: '', remarks3: '', imagesItem: '', itemlist: [] },
    ...{ oneData: null, fourData: null, treeData: null, towData: null, fiveData: null },
  }))
}

export function arrive(order: Order, remark: string, at = now()): void {
  mustBe(order, PENDING)
  Object.assign(order, { orderStatus: ARRIVED, remarks1: remark, oneData: at })
}

const [RENT, DEPOSIT] = [1, 2]
/** The back office signs with the customer. From then on there is a plan of what they owe. */
export function sign(world: World, order: Order, photos: string[], at = now()): void {
  // This also keeps the instalments from being made twice, as a signed order no longer counts as
  // arrived.
  mustBe(order, ARRIVED)
  Object.assign(order, { orderStatus: SIGNED, fourData: at, signType: 2, imagesItem: photos.join(',') })
  const owe = (type: number, stage: number, ysPayTime: string, amount: number) =>
    world.add(instalments, id => ({ id, orderId: order.id, type, stage, ysPayTime, amount }))
  // A deposit of 0 makes no instalment. Twelve periods with a deposit make thirteen: the deposit
  // due on the day of signing, the first rent at the start of the lease and the last eleven months
  // later.
  if (order.deposit) owe(DEPOSIT, 1, at.slice(0, 10), order.deposit)
  for (let month = 0; month < order.periods; month++)
    owe(RENT, month + 1, monthsAfter(order.strTime, month), order.monthly)
}

const [AGREED, ENDED] = [2, 4]
/** Alipay pays the rent from now on. */
export function withhold(order: Order, at = now()): void {
  mustBe(order, SIGNED)
  // `isSign` and an agreed entry in `itemlist` go together, so a second agreement can't start
  // while one is running.
  must(!order.isSign, '该订单已签约代扣')
  order.isSign = 1
  order.itemlist.push({ status: AGREED, createTime: at, updateTime: null })
}
/**
 * Agreements stay in the list as history and are only marked as ended. Without a running one just
 * the flag is set, so it can be called for any order.
 */
function endWithholding(order: Order, at: string) {
  order.isSign = 0
  for (const agreement of order.itemlist)
    if (agreement.status === AGREED) Object.assign(agreement, { status: ENDED, updateTime: at })
}

/**
 * The caller says from which states cancelling is allowed. Instalments already made stay, and with
 * them the record of what was paid.
 */
export function cancel(order: Order, reason: string, from: number[], at = now()): void {
  mustBe(order, ...from)
  Object.assign(order, { orderStatus: CANCELLED, remarks3: reason, treeData: at })
  endWithholding(order, at)
}

export function finish(order: Order, at = now()): void {
  mustBe(order, SIGNED)
  Object.assign(order, { orderStatus: FINISHED, towData: at })
  endWithholding(order, at)
}

/**
 * Without `part` the whole amount is paid. The remark looks at this payment alone: two payments of
 * 1500 on 3000 are both marked as partial.
 */
export function pay(world: World, { id, amount }: Instalment, payType: number, sjPayTime: string, part = amount): void {
  world.add(leasePayments, paymentId => ({
    ...{ id: paymentId, ysId: id, sjPayTime, payType, amount: part },
    remark: part < amount ? '部分付款' : '',
  }))
}

/* ── how it is told ── */

export function tellOrder({ find }: World, row: Order): LeaseOrder {
  // Whose the order is stays inside; the rest goes out with the store's present name and its
  // encrypted phone.
  const { companyId: _, userId: __, ...order } = row
  const { name, tel } = find(stores, order.storId)!
  return { ...order, name, storeName: name, tel: encryptDES(tel, 'tv') }
}

const typeNames: Record<number, string> = { [RENT]: '租金', [DEPOSIT]: '押金' }
export const paymentsFor = ({ rows }: World, ysId: number): Payment[] =>
  rows(leasePayments).filter(payment => payment.ysId === ysId)

export function tellPayment(kept: Payment): LeasePayment {
  const { ysId: _, ...payment } = kept
  return payment
}

/** due, and received so far: counted from what was paid */
export function tellInstalment(world: World, kept: Instalment): LeaseInstalment {
  const { orderId: _, ...row } = kept
  const paid = sum(paymentsFor(world, row.id).map(({ amount }) => amount))
  // With 3000 due, nothing paid gives status 0, 1000 paid leaves 2000 and gives 1, and 3000 paid
  // leaves 0 and gives 2. Overpaying counts as 2 as well.
  const left = decimal(row.amount).minus(paid)
  return {
    ...row,
    typeName: typeNames[row.type]!,
    dsAmount: row.amount,
    ysAmount: paid.toNumber(),
    status: left.lte(0) ? 2 : paid.gt(0) ? 1 : 0,
  }
}
