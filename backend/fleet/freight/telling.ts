/*
 * Puts stored cargo and order rows into the shapes that lists and details answer with. The status
 * is worked out by statusOf at each telling, and the fuller order shapes are built on the smaller
 * one, so a field added to tellOrder reaches them all. The last two functions turn request values
 * into filters for a list.
 */
import type { Cargo as CargoRecord, CargoRow, Ends } from '../../../src/freight/api/cargo.ts'
import type { CargoOrder, OrderDetail, OrderRow } from '../../../src/freight/api/orders.ts'
import type { World } from '../../world.ts'
import type { Cargo, Order } from './rows.ts'
import { orderOf, statusOf } from './standing.ts'

/* What staff and drivers read of a cargo and of its order. */

export function endsOf({ cargoRoute }: Cargo): Ends {
  // Needs a route that isn't empty; stops in between are not told.
  const from = cargoRoute[0]!
  const to = cargoRoute[cargoRoute.length - 1]!
  return {
    ...{ shortAddrStart: from.addrName, cityStart: from.city, districtStart: from.district },
    ...{ shortAddrEnd: to.addrName, cityEnd: to.city, districtEnd: to.district },
  }
}

const moneyOf = ({ price, allPrice, messageMoney, depositMoney, servicePrice, cargoMode }: Cargo) => ({
  ...{ price, allPrice, messageMoney, depositMoney, servicePrice, cargoMode },
})
const tripOf = ({ sourceNo, isSetOrder, distance, useCarTime, useCarType, carType }: Cargo) => ({
  ...{ sourceNo, isSetOrder, distance, useCarTime, useCarType, carType },
})

export function tellOrder(world: World, cargo: Cargo, order: Order): CargoOrder {
  // Takes the two ids out of what is told; the names and the car number stay.
  const { driverId: _, carId: __, ...told } = order
  const { volume, remark, cconsigneeTel, cooperationName } = cargo
  // The id remains the order's, since the cargo helpers pick named fields only.
  return {
    ...{ ...told, ...tripOf(cargo), ...moneyOf(cargo), ...endsOf(cargo) },
    ...{ volume, remark, cconsigneeTel, cooperationName, orderStatus: statusOf(world, cargo) },
  }
}
export const tellOrderRow = (world: World, cargo: Cargo, order: Order): OrderRow => ({
  ...tellOrder(world, cargo, order),
  ...{ driverName: order.fullName, driverTel: order.phone, sjCarNumber: order.carNumber },
})
export const tellOrderDetail = (world: World, cargo: Cargo, order: Order): OrderDetail => ({
  ...tellOrderRow(world, cargo, order),
  cargoRoute: cargo.cargoRoute,
})

export const tellCargoRow = (world: World, cargo: Cargo): CargoRow => ({
  ...{ id: cargo.id, status: statusOf(world, cargo), ...tripOf(cargo), ...moneyOf(cargo), ...endsOf(cargo) },
})

/** With its order, whichever driver has it. */
export function tellCargo(world: World, cargo: Cargo): CargoRecord {
  const { stage: _, companyId: __, createTime: ___, ...told } = cargo
  const order = orderOf(world, cargo)
  // The driver is filled in only for a cargo with isSetOrder 1 that has an order; otherwise the
  // defaults stand, though cargoOrder below is told either way.
  const { driverId = 0, fullName = '', carId = 0, carNumber = '' } = (cargo.isSetOrder === 1 && order) || {}
  return {
    ...{ ...told, status: statusOf(world, cargo), driverId, fullName, carId, carNumber },
    cargoOrder: order ? tellOrder(world, cargo, order) : null,
  }
}

/** "0,1": the codes that a list is asked for; none for all. */
export function oneOf(codes: unknown): (code: number) => boolean {
  // Empty parts go before the conversion: the text "0" passes the filter, while the number 0 would
  // be dropped.
  const asked = String(codes ?? '')
    .split(',')
    .filter(Boolean)
    .map(Number)
  return code => !asked.length || asked.includes(code)
}
/** From one time to another, both counted; either may be missing. */
export function within(start: unknown, end: unknown): (time: string) => boolean {
  const [from, to] = [start, end].map(time => String(time ?? '').replace(' ', 'T'))
  // Compares text, so both sides need the T form. An end of ten characters is a bare date and is
  // stretched to its last second: 2027-01-05 still includes 09:00 that day.
  return time => (!from || time >= from) && (!to || time <= (to.length === 10 ? `${to}T23:59:59` : to))
}
