import type { Cargo as ToldCargo } from '../../../src/freight/api/cargo.ts'
import type { NewPayment } from '../../../src/freight/api/payables.ts'
import type { NewReceipt } from '../../../src/freight/api/receivables.ts'
import { collection, type Collection, type World } from '../../world.ts'

/** Who carries it, how far its money is and what it is called follow from the other rows. */
export interface Cargo extends Omit<
  ToldCargo,
  'status' | 'cargoOrder' | 'driverId' | 'fullName' | 'carId' | 'carNumber'
> {
  companyId: number
  createTime: string
  /** its `STATUS`, until it is delivered */
  stage: number
}
export const cargos = collection<Cargo>('id')

/** A driver's trip with a cargo. Names are those of the day. */
export interface Order {
  id: number
  cargoId: number
  orderNo: string
  driverId: number
  fullName: string
  phone: string
  carId: number
  carNumber: string
  createTime: string
  entruckingTime: string
  arriveEndTime: string
  cancelReason: string
  arriveImg: string
  signName: string
  signTime: string
}
export const orders = collection<Order>('id')

/** Money that somebody owes: what was settled of it follows from the payments. */
interface Debt {
  id: number
  amount: number
  /** nobody expects it any more */
  isLost: boolean
  createTime: string
}
/** to a driver */
export interface Payable extends Debt {
  orderId: number
  remark: string
}
export const payables = collection<Payable>('id')
export interface Payment extends Omit<NewPayment, 'id' | 'drivername'> {
  id: number
  payableId: number
}
export const payments = collection<Payment>('id')

/** to the company */
export interface Receivable extends Debt {
  cargoId: number
  cooperatName: string
  /** dictionary ReceiptType */
  type: number
}
export const receivables = collection<Receivable>('id')
export interface Receipt extends NewReceipt {
  receivableId: number
}
export const receipts = collection<Receipt>('id')

/** Which car a driver takes for freight. */
export const driverCars = collection<{ id: number; driverId: number; carId: number }>('id', () =>
  [1, 2, 3, 20, 5, 8, 9, 13, 16, 25].map((driverId, index) => ({ id: 71 + index, driverId, carId: driverId })),
)
/** Ids of different things begin apart: one that is taken for another finds nothing. */
const FIRST = new Map<unknown, number>([
  [orders, 501],
  [payables, 801],
  [payments, 901],
  [receivables, 1101],
  [receipts, 1201],
])
export const keep = <Row extends { id: number }>(world: World, of: Collection<Row>, row: Omit<Row, 'id'>): Row =>
  world.add(of, id => ({ ...row, id: Math.max(id, FIRST.get(of) ?? 1) }) as Row)
