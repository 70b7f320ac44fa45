import { STATUS } from '../../../src/freight/api/codes.ts'
import type { World } from '../../world.ts'
import { must } from '../../replies.ts'
import { now } from '../../time.ts'
import { companyOfCustomer, customers, type CustomerRow } from '../contracts/customers.ts'
import { groupOf } from '../vehicles/cars.ts'
import { numberOf } from './issuing.ts'
import { driverWithCar } from './partners.ts'
import { keep, orders, type Cargo, type Order } from './rows.ts'
import { orderOf, statusOf } from './standing.ts'

/** Which cargo a driver may take: their group's, and of that what is open to all or reserved for them. */
export function isFor(world: World, { companyId, ascription, ascriptionId }: Cargo, driver: CustomerRow): boolean {
  const company = companyOfCustomer(world, driver)
  const theirs = { 2: company, 3: driver.companyId, 4: driver.id }[ascription]
  return (
    groupOf(world, companyId) === groupOf(world, company) &&
    (theirs === undefined || ascriptionId.split(',').map(Number).includes(theirs))
  )
}

/** Sends a driver out with a cargo: one who has taken it, or whom staff have named. */
export function send(world: World, cargo: Cargo, driverId: number, at = now()): Order {
  const order = keep(world, orders, {
    ...{ cargoId: cargo.id, orderNo: '', ...driverWithCar(world, driverId) },
    ...{ createTime: at, entruckingTime: '', arriveEndTime: '' },
    ...{ cancelReason: '', arriveImg: '', signName: '', signTime: '' },
  })
  order.orderNo = numberOf('DD', order.id, at)
  cargo.stage = STATUS.taken
  return order
}

/** The first driver gets it. Whoever has it and asks again, since the answer was lost, is told so. */
export function take(world: World, cargo: Cargo, driverId: number, at = now()): Order {
  const order = orderOf(world, cargo)
  if (order?.driverId === driverId && cargo.stage === STATUS.taken) return order
  must(cargo.stage >= STATUS.published, '该货源已下架')
  must(cargo.stage === STATUS.published, '该货源已被其他司机接单')
  must(world.find(customers, driverId), '司机不存在')
  return send(world, cargo, driverId, at)
}

export interface Step {
  orderStatus: number
  cancelReason?: string
  arriveImg?: string
}
/** What a driver reports on the way: loaded, delivered, or that they can't. */
export function proceed(world: World, cargo: Cargo, order: Order, step: Step, at = now()): void {
  const [cancelReason, arriveImg] = [String(step.cancelReason ?? ''), String(step.arriveImg ?? '')]
  const next = Number(step.orderStatus)
  const before = {
    [STATUS.cancelled]: STATUS.taken,
    [STATUS.loaded]: STATUS.taken,
    [STATUS.delivered]: STATUS.loaded,
  }[next]
  must(statusOf(world, cargo) === before, '订单状态已变化，请刷新后再试')
  must(next !== STATUS.cancelled || cancelReason.trim(), '请输入取消原因')
  cargo.stage = next
  if (next === STATUS.loaded) order.entruckingTime = at
  else Object.assign(order, { cancelReason, ...(next === STATUS.delivered && { arriveImg, arriveEndTime: at }) })
}
