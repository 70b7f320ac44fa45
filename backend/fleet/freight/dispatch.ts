/*
 * Runs the staff's side of freight: issuing cargo of three kinds, editing, publishing and deleting
 * it, and listing and signing the orders on it. Staff reach cargo through seenCargo, and an order
 * only by way of its cargo, so one rule of sight covers both. Changes pass their checks first and
 * are then written into the stored rows in place. The helpers for trips take the trips as an
 * argument, which lets the drivers' calls use them with a scope of their own.
 */
import type { CargoInfo, CargoSearch } from '../../../src/freight/api/cargo.ts'
import { RECORDED, STATUS } from '../../../src/freight/api/codes.ts'
import type { OrderSearch } from '../../../src/freight/api/orders.ts'
import { cargoPrice, driverIncome, wholeFreight } from '../../../src/freight/api/sums.ts'
import { sum } from '../../../src/utils/money.ts'
import { holding } from '../../../src/utils/text.ts'
import { must, paged, status } from '../../replies.ts'
import type { Call } from '../../routes.ts'
import { now } from '../../time.ts'
import type { World } from '../../world.ts'
import { customers, seesCustomer } from '../contracts/customers.ts'
import { desk, type Eye, type StaffCall } from '../organisation/desk.ts'
import { issue, kindOf, written, type Kind } from './issuing.ts'
import { mustBeUnsettled } from './money.ts'
import { cargos, orders, type Cargo, type Order } from './rows.ts'
import { orderOf, statusOf } from './standing.ts'
import { oneOf, tellCargo, tellCargoRow, tellOrderDetail, tellOrderRow, within } from './telling.ts'
import { driverWithCar } from './partners.ts'
import { send } from './trips.ts'

export const seenCargos = (call: Eye): Cargo[] => call.rows(cargos).filter(call.sees)
/**
 * Cargo out of the caller's sight gets the same refusal as cargo that doesn't exist.
 */
export function seenCargo(call: Eye, id: unknown): Cargo {
  const cargo = call.find(cargos, id)
  must(cargo && call.sees(cargo), '该货源不存在或已被删除')
  return cargo
}

/**
 * An order with the cargo it carries. Stage and prices stand on the cargo; driver, car, delivery
 * and signature on the order.
 */
export interface Trip {
  cargo: Cargo
  order: Order
}
/** Orders that a list is asked for: the latest first. */
export function foundOrders(world: World, trips: Trip[], asked: Partial<OrderSearch>): Trip[] {
  // The conditions are built once and then tried on each trip. A name or plate left empty lets
  // everything through. Keywords need to fit just one of four texts: cargo number, driver, plate
  // or partner. Orders created at the same time go by id, the highest first, which keeps their
  // order the same from page to page.
  const isSought = holding(asked.keywords ?? '')
  const isAsked = oneOf(asked.orderStatus)
  const isThen = within(asked.startUseCarTime, asked.endUseCarTime)
  const is = (wanted: string | undefined, value: string) => !wanted || wanted === value
  return trips
    .filter(
      ({ cargo, order }) =>
        isAsked(statusOf(world, cargo)) &&
        isThen(cargo.useCarTime) &&
        is(asked.fullName, order.fullName) &&
        is(asked.carNumber, order.carNumber) &&
        [cargo.sourceNo, order.fullName, order.carNumber, cargo.cooperationName].some(isSought),
    )
    .sort((a, b) => b.order.createTime.localeCompare(a.order.createTime) || b.order.id - a.order.id)
}
/**
 * An order whose cargo is missing or out of sight yields an empty list, which flatMap drops.
 */
export const seenTrips = (call: Eye): Trip[] =>
  call.rows(orders).flatMap(order => {
    const cargo = call.find(cargos, order.cargoId)
    return cargo && call.sees(cargo) ? [{ cargo, order }] : []
  })

/** Whoever has cancelled gets nothing. */
export const incomeOf = (trips: Trip[]): number =>
  sum(trips.map(({ cargo }) => (cargo.stage === STATUS.cancelled ? 0 : driverIncome(cargo)))).toNumber()
/**
 * Rows are told for one page, but both totals run over all trips found. Cancelled cargo still
 * counts in allPrice and not in tAmount: with whole freights of 1000 and, cancelled, 500, allPrice
 * is 1500 while the driver's income comes from the first alone.
 */
export const listOrders = (call: Call, trips: Trip[]) => {
  const reply = paged(call, trips, ({ cargo, order }) => tellOrderRow(call, cargo, order))
  const allPrice = sum(trips.map(({ cargo }) => wholeFreight(cargo))).toNumber()
  return status.ok({ ...reply.data, data2: { allPrice, tAmount: incomeOf(trips) } })
}

/** Open cargo until somebody has taken it; a dispatch until it is delivered; what staff have recorded themselves always. */
function mayChange(world: World, cargo: Cargo): boolean {
  // The cancelled stage is settled first, since only a dispatch may change after it. The
  // comparison below needs the numbers in STATUS to rise with progress. Recorded orders never
  // reach the little table of limits, which is why it has two entries.
  const kind = kindOf(cargo)
  if (cargo.stage === STATUS.cancelled) return kind === 'dispatch'
  return kind === 'recorded' || statusOf(world, cargo) <= { open: STATUS.published, dispatch: STATUS.loaded }[kind]
}

type Body = Partial<CargoInfo>
/** They drive what they drive now, unless they have the order already. */
function driverNamed(call: StaffCall<Body>, order?: Order): number {
  // A missing id becomes NaN, which fails the check just as 0 does.
  const driverId = Number(call.body.driverId)
  must(driverId && seesCustomer(call, call.find(customers, driverId)), '请选择接单司机')
  // An order that already has this driver keeps the name and car written in it, even if the driver
  // has changed cars since. Anybody else is looked up with the present car.
  const { fullName, carId } = driverId === order?.driverId ? order : driverWithCar(call, driverId)
  const isTold = call.body.fullName === fullName && Number(call.body.carId) === carId
  must(isTold, '司机或车辆已变更，请重新选择接单司机')
  return driverId
}

export default desk(({ get, post }) => {
  post<CargoSearch>('/api/AppCargo/QueryPageList', call => {
    const { companyId, status: states, isSetOrder, startUseCarTime, endUseCarTime, sourceNo, keywords } = call.body
    const isAsked = oneOf(states)
    const isThen = within(startUseCarTime, endUseCarTime)
    const isSought = holding(keywords ?? '')
    // isSetOrder is compared with undefined because 0 is a value to filter by; companyId and
    // sourceNo don't filter when empty. The filtered list stays whole until the end, as the price
    // total below covers every hit and not just the page.
    const found = seenCargos(call)
      .filter(
        cargo =>
          isAsked(statusOf(call, cargo)) &&
          isThen(cargo.useCarTime) &&
          (isSetOrder === undefined || cargo.isSetOrder === Number(isSetOrder)) &&
          (!companyId || cargo.companyId === Number(companyId)) &&
          (!sourceNo || cargo.sourceNo === sourceNo) &&
          [cargo.sourceNo, cargo.cooperationName, orderOf(call, cargo)?.fullName].some(isSought),
      )
      .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
    const { data } = paged(call, found, cargo => tellCargoRow(call, cargo))
    return status.ok({ ...data, data2: { price: sum(found.map(cargoPrice)).toNumber() } })
  })
  get('/api/AppCargo/GetDetail', call => status.ok(tellCargo(call, seenCargo(call, call.query.id))))

  // Makes the handler for one kind. The route fixes the kind, and the body's isSetOrder has to
  // agree with it: 0 for open cargo, 2 for a dispatch.
  const add = (kind: Kind) => (call: StaffCall<Body>) => {
    must(Number(call.body.isSetOrder) === { open: 0, recorded: RECORDED, dispatch: 2 }[kind], '货源类型有误')
    must(
      [STATUS.kept, STATUS.published].some(state => state === Number(call.body.status)),
      '货源状态有误',
    )
    // Named before anything is issued, so that a refused driver leaves no cargo behind. Only
    // recorded cargo goes to its driver at once; for the other kinds the id is 0 and nothing is
    // sent.
    const driverId = kind === 'recorded' ? driverNamed(call) : 0
    const cargo = issue(call, call.me.companyId, kind, call.body)
    if (driverId) send(call, cargo, driverId)
    return status.ok(cargo.id, cargo.stage ? '发布成功' : '保存成功')
  }
  post('/api/AppCargo/AddAppCargo', add('open'))
  post('/api/AppCargo/AddCargoOrder', add('recorded'))
  post('/api/AppCargo/AddCargoCollect', add('dispatch'))

  const edit = (call: StaffCall<Body>) => {
    const cargo = seenCargo(call, call.body.id)
    const kind = kindOf(cargo)
    // Who may change cargo may change orders that the company has recorded, too.
    const rights = {
      open: ['UpdateAppCargoInfo'],
      dispatch: ['updateCargoOrder'],
      recorded: ['updateCargoOrder', 'UpdateAppCargoInfo'],
    }
    // Which right is needed depends on the stored cargo's kind, not on the route called. So both
    // routes are registered as open and the check is made here, once the cargo is known.
    if (!rights[kind].some(right => call.may('AppCargo', right))) return status.refuse('无权限访问', 403)
    // The form sends back the status it was opened with. If the cargo has moved on since, the edit
    // is refused and doesn't overwrite the newer state.
    must(Number(call.body.status) === statusOf(call, cargo), '货源状态已变化，请刷新后再修改')
    must(mayChange(call, cargo), '该货源已被接单，不能修改')
    const terms = written(call, cargo.companyId, kind, call.body)
    const order = orderOf(call, cargo)
    // Only a recorded order can change hands here. Other kinds keep the driver they have, or
    // undefined without an order, which then compares as equal below.
    const driverId = kind === 'recorded' ? driverNamed(call, order) : order?.driverId
    const { price, allPrice, servicePrice, cooperationId } = cargo
    const before = { price, allPrice, servicePrice, cooperationId, driverId: order?.driverId }
    const after = { ...terms, driverId }
    // Settlement matters only if a sum, the partner or the driver differs, so other details can
    // still be edited afterwards. This has to run before the assignment, which overwrites the old
    // values.
    if (Object.entries(before).some(([name, value]) => value !== after[name as keyof typeof before]))
      mustBeUnsettled(call, cargo, '修改金额、合作单位和司机')
    Object.assign(cargo, terms)
    // The order takes over name and car only when the driver is a new one; otherwise it keeps what
    // it was recorded with.
    if (order && driverId && driverId !== order.driverId) Object.assign(order, driverWithCar(call, driverId))
    return status.ok(cargo.id, '修改成功')
  }
  post('/api/AppCargo/UpdateCargoInfo', edit, 'open')
  post('/api/AppCargo/updateCargoOrder', edit, 'open')

  post<{ id: number[]; status: number }>('/api/AppCargo/UpdateAppCargoStatus', call => {
    // Only the first id of the list is used.
    const cargo = seenCargo(call, call.body.id?.[0])
    must(Number(call.body.status) === STATUS.published && cargo.stage === STATUS.kept, '只有待发布的货源才可发布')
    Object.assign(cargo, { stage: STATUS.published, publishTime: now() })
    return status.ok(cargo.id, '发布成功')
  })
  post<{ id: number }>('/api/AppCargo/Del', call => {
    const cargo = seenCargo(call, call.body.id)
    mustBeUnsettled(call, cargo, '删除')
    must(cargo.stage <= STATUS.kept || mayChange(call, cargo), '该货源已被接单，不能删除')
    // Orders go along with their cargo: the drivers' trips take it for granted that each order's
    // cargo can be found.
    call.remove(orders, ({ cargoId }) => cargoId === cargo.id)
    call.remove(cargos, each => each === cargo)
    return status.ok(1, '删除成功')
  })
  post<{ id: number }>('/api/AppCargo/SetIsHot', call => status.ok(seenCargo(call, call.body.id).id, '设置成功'))

  post<OrderSearch>('/api/AppDriverOrder/QueryPageList', call =>
    listOrders(call, foundOrders(call, seenTrips(call), call.body)),
  )
  // The order is found by its id, but whether the caller may see it is decided by its cargo.
  const seenTrip = (call: StaffCall<{ id: number }>): Trip => {
    const order = call.find(orders, call.body.id)
    must(order, '该订单不存在或已被删除')
    return { order, cargo: seenCargo(call, order.cargoId) }
  }
  post<{ id: number }>('/api/AppDriverOrder/GetDriverOrderDetail', call => {
    const { cargo, order } = seenTrip(call)
    return status.ok(tellOrderDetail(call, cargo, order))
  })
  post<{ id: number; updateId: number }>('/api/AppDriverOrder/Sign', call => {
    const { cargo, order } = seenTrip(call)
    must(Number(call.body.updateId) === call.me.id, '登录信息已变化，请重新登录')
    must(cargo.stage === STATUS.delivered, '该订单还未送达')
    // A signature is given once; a second call would replace the name and time of the first.
    must(!order.signTime, '该订单已签收')
    Object.assign(order, { signName: call.me.fullName, signTime: now() })
    return status.ok(order.id, '操作成功')
  })
})
