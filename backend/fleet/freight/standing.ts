import { LOST, SETTLED, STATUS } from '../../../src/freight/api/codes.ts'
import { stillDue } from '../../../src/freight/api/sums.ts'
import { sum } from '../../../src/utils/money.ts'
import type { World } from '../../world.ts'
import {
  orders,
  payables,
  payments,
  receipts,
  receivables,
  type Cargo,
  type Order,
  type Payable,
  type Receivable,
} from './rows.ts'

/* How far things are. Nothing of this is kept: it follows from the rows, so no two of them can contradict each other. */

export const orderOf = ({ rows }: World, { id }: Pick<Cargo, 'id'>): Order | undefined =>
  rows(orders).find(({ cargoId }) => cargoId === id)
export const payableOf = ({ rows }: World, order: Order | undefined): Payable | undefined =>
  order && rows(payables).find(({ orderId }) => orderId === order.id)
export const receivableOf = ({ rows }: World, { id }: Pick<Cargo, 'id'>): Receivable | undefined =>
  rows(receivables).find(({ cargoId }) => cargoId === id)

export const paid = ({ rows }: World, { id }: Payable): number =>
  sum(rows(payments).flatMap(row => (row.payableId === id ? [row.amount] : []))).toNumber()
export const received = ({ rows }: World, { id }: Receivable): number =>
  sum(rows(receipts).flatMap(row => (row.receivableId === id ? [row.amount] : []))).toNumber()

/** 0 nothing, 1 a part, 2 all of it is settled; 3 lost */
export function stateOf({ amount, isLost }: { amount: number; isLost: boolean }, settled: number): number {
  if (stillDue(amount, settled) <= 0) return SETTLED
  return isLost ? LOST : Number(settled > 0)
}

/** `EnumCargoStatus`, of a cargo and its order alike: once it is delivered, the driver's money tells. */
export function statusOf(world: World, cargo: Cargo): number {
  const payable = cargo.stage === STATUS.delivered && payableOf(world, orderOf(world, cargo))
  if (!payable) return cargo.stage
  return stateOf(payable, paid(world, payable)) === SETTLED ? STATUS.settled : STATUS.settling
}
