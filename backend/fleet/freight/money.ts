/*
 * Writes the money side of a delivered cargo: a payable for the driver with its payments, and a
 * receivable for the customer with its receipts. Each payment or receipt is checked against what
 * is still due at that moment, worked out from what was settled before, so a debt can be settled
 * in parts but not exceeded. expect switches a debt between lost and expected, and mustBeUnsettled
 * stops changes to a cargo once either paper exists. Whether the caller may touch the row is not
 * asked here.
 */
import { LOST, SETTLED, STATUS } from '../../../src/freight/api/codes.ts'
import type { NewPayment } from '../../../src/freight/api/payables.ts'
import type { NewReceipt } from '../../../src/freight/api/receivables.ts'
import { driverIncome, stillDue } from '../../../src/freight/api/sums.ts'
import { isMoney } from '../../../src/utils/money.ts'
import { must } from '../../replies.ts'
import { isDay, now } from '../../time.ts'
import type { World } from '../../world.ts'
import { timeOf } from './issuing.ts'
import {
  cargos,
  keep,
  payables,
  payments,
  receipts,
  receivables,
  type Cargo,
  type Order,
  type Payable,
  type Payment,
  type Receipt,
  type Receivable,
} from './rows.ts'
import { paid, payableOf, receivableOf, received, stateOf, statusOf } from './standing.ts'

/* ── what drivers get ── */

export function owe(world: World, order: Order, remark = '', at = now()): Payable {
  const cargo = world.find(cargos, order.cargoId)!
  // One order has at most one payable; a second try ends here.
  must(!payableOf(world, order), '该订单已生成应付')
  must(cargo.stage === STATUS.delivered, '该订单还未送达')
  return keep(world, payables, {
    ...{ orderId: order.id, amount: driverIncome(cargo), remark, isLost: false, createTime: at },
  })
}
export function pay(world: World, payable: Payable, sent: Omit<NewPayment, 'id' | 'drivername'>): Payment {
  const amount = Number(sent.amount)
  const paytime = timeOf(sent.paytime)
  // The value is tested as it was sent, not after Number, which would turn an empty string into 0.
  must(isMoney(sent.amount), '请输入正确的付款金额')
  must(isDay(paytime), '付款日期不能为空')
  // With 200 still due, 200 passes and settles the payable, while 250 is refused.
  must(amount <= stillDue(payable.amount, paid(world, payable)), '付款金额不能大于待付金额')
  const [remark, payImg] = [String(sent.remark ?? ''), String(sent.payImg ?? '')]
  return keep(world, payments, { payableId: payable.id, amount, paytime, remark, payImg })
}

/* ── what customers pay ── */

/** Delivered, for a customer, and not billed yet. */
export const isBillable = (world: World, cargo: Cargo): boolean =>
  cargo.stage === STATUS.delivered && cargo.cooperationId > 0 && !receivableOf(world, cargo)

/**
 * Doesn't check isBillable itself, so callers must do that first. The amount and the customer's
 * name are copied from the cargo as they stand now.
 */
export function bill(world: World, cargo: Cargo, at = now()): Receivable {
  return keep(world, receivables, {
    ...{ cargoId: cargo.id, cooperatName: cargo.cooperationName, type: 1 },
    ...{ amount: cargo.allPrice, isLost: false, createTime: at },
  })
}
export function collect(world: World, receivable: Receivable, sent: Omit<NewReceipt, 'id'>): Receipt {
  const amount = Number(sent.amount)
  const payType = Number(sent.payType)
  const collectionTime = timeOf(sent.collectionTime)
  // Money can't come in on a lost receivable; it has to be set back to expected first.
  must(!receivable.isLost, '坏账不能收款，请先设为正常')
  must(isMoney(sent.amount), '请输入正确的收款金额')
  must(isDay(collectionTime), '收款日期不能为空')
  must(payType > 0, '支付类型不能为空')
  must(amount <= stillDue(receivable.amount, received(world, receivable)), '收款金额不能大于待收金额')
  const [remark, payImg] = [String(sent.remark ?? ''), String(sent.payImg ?? '')]
  return keep(world, receipts, { receivableId: receivable.id, amount, payType, collectionTime, remark, payImg })
}

/* ── either ── */

/** 3: nobody expects the rest any more; 0: somebody does again. */
export function expect(row: Payable | Receivable, settled: number, status: unknown): void {
  must([0, LOST].includes(Number(status)), '状态不正确')
  // The state is asked as if the row weren't lost, so that the money alone decides: a debt paid in
  // full can't be switched either way.
  must(stateOf({ ...row, isLost: false }, settled) !== SETTLED, '该单据已结清')
  const isLost = Number(status) === LOST
  // Asking for the state that the row already has means that the client's view is out of date.
  must(isLost !== row.isLost, '单据状态已变化，请刷新后再试')
  row.isLost = isLost
}

/** What has been billed or is owed to a driver stands on paper: nobody changes it, or takes it away, behind their backs. */
export function mustBeUnsettled(world: World, cargo: Cargo, what: string): void {
  // A status beyond delivered is taken to mean that a payable has been written.
  must(statusOf(world, cargo) <= STATUS.delivered, `该货源已生成应付单，不能${what}`)
  must(!receivableOf(world, cargo), `该货源已生成应收单，不能${what}`)
}
