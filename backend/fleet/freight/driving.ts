/*
 * Lets a driver search the hall for cargo, take it, report its progress and see what it has earned
 * them. `take` turns cargo into an order, `proceed` moves that on, and the other calls read the
 * driver's trips, each an order of theirs with its cargo. Finding and listing orders is shared
 * with the staff's side; here the scope is the driver's own orders. Income counts from the
 * delivery and goes by its date.
 */
import type { HallEnds, HallRow, HallSearch } from '../../../src/freight/api/cargo.ts'
import { RECORDED, STATUS } from '../../../src/freight/api/codes.ts'
import type { OrderSearch, OrderStep } from '../../../src/freight/api/orders.ts'
import { driverIncome } from '../../../src/freight/api/sums.ts'
import { sum } from '../../../src/utils/money.ts'
import { must, paged, status } from '../../replies.ts'
import { today } from '../../time.ts'
import type { World } from '../../world.ts'
import { wheel } from '../drivers/wheel.ts'
import { foundOrders, listOrders, type Trip } from './dispatch.ts'
import { cargos, orders, type Cargo } from './rows.ts'
import { orderOf } from './standing.ts'
import { tellCargo, tellCargoRow, tellOrderDetail, within } from './telling.ts'
import { isFor, proceed, take } from './trips.ts'

/**
 * The `!` holds only as long as no order outlives its cargo, so whatever removes cargo must remove
 * its orders too.
 */
const tripsOf = (world: World, driverId: number): Trip[] =>
  world
    .rows(orders)
    .flatMap(order => (order.driverId === driverId ? [{ order, cargo: world.find(cargos, order.cargoId)! }] : []))

/** "深圳市,宝安区", or a city alone */
const liesIn = (asked: unknown, city: string, district: string) =>
  String(asked ?? '')
    .split(',')
    .every((name, index) => !name || name === [city, district][index])

/** What is only for the driver's branch stands with what is for all: no tab asks for it. */
const isListedAs = ({ ascription }: Cargo, asked: number) => (ascription === 2 ? 1 : ascription) === asked

/**
 * The hall calls the cities startCity and endCity; all else passes through unchanged.
 */
function tellHallRow(world: World, cargo: Cargo): HallRow {
  const { cityStart: startCity, cityEnd: endCity, ...row } = tellCargoRow(world, cargo)
  return { ...row, startCity, endCity }
}

export default wheel(({ get, post }) => {
  post<HallSearch>('/api/DriverCargo/IndexQueryPageList', call => {
    const { ascription, startPoint, endPoint, useCarTime: day, startUseCarTime, endUseCarTime } = call.body
    // A range and a single day, which is a range with the same day at both ends. Cargo has to fit
    // both.
    const [isThen, isThatDay] = [within(startUseCarTime, endUseCarTime), within(day, day)]
    // Both ends must fit. "深圳市," asks for the city alone, as an empty part fits anything, while a
    // third part fits nothing, there being only city and district to compare.
    const lies = ({ startCity, districtStart, endCity, districtEnd }: HallEnds) =>
      liesIn(startPoint, startCity, districtStart) && liesIn(endPoint, endCity, districtEnd)
    // Places are filtered after the mapping, because `lies` reads the names that tellHallRow
    // gives. Paging comes last and so sees only what fits.
    const found = call
      .rows(cargos)
      .filter(
        cargo =>
          cargo.stage === STATUS.published &&
          isListedAs(cargo, Number(ascription)) &&
          isThen(cargo.useCarTime) &&
          isThatDay(cargo.useCarTime) &&
          isFor(call, cargo, call.me),
      )
      .sort((a, b) => b.publishTime.localeCompare(a.publishTime) || b.id - a.id)
      .map(cargo => tellHallRow(call, cargo))
      .filter(lies)
    return paged(call, found)
  })

  for (const action of ['GetDetail', 'GetPubDetail'])
    get(`/api/DriverCargo/${action}`, call => {
      const cargo = call.find(cargos, call.query.id)
      // Cargo that nobody has taken has no driver to compare, so this is false for it.
      const isOwn = cargo && orderOf(call, cargo)?.driverId === call.me.id
      // What the office has given to a driver by itself was never in the hall.
      const wasInHall =
        cargo && cargo.stage !== STATUS.kept && cargo.isSetOrder !== RECORDED && isFor(call, cargo, call.me)
      // Their own order opens the detail whatever its stage or kind; anything else must have been
      // in the hall and be meant for them. Either way the cargo exists, which the `!` below relies
      // on.
      must(isOwn || wasInHall, '该货源不存在或已被删除')
      const told = tellCargo(call, cargo!)
      // Who was faster is none of their business.
      const another = !isOwn && told.cargoOrder && { cargoOrder: { orderStatus: told.cargoOrder.orderStatus } }
      // Spreading false or undefined adds nothing, so own or untaken cargo goes out as told.
      // Otherwise the order is replaced by its status alone.
      return status.ok({ ...told, ...another })
    })
  post<{ cargoId: number }>('/api/DriverCargo/AddDriverOrderInfo', call => {
    const cargo = call.find(cargos, call.body.cargoId)
    // The id needn't come from the hall's list, so whether the cargo is for this driver is asked
    // again.
    must(cargo && isFor(call, cargo, call.me), '该货源不存在或已被删除')
    return status.ok(take(call, cargo, call.me.id).id, '接单成功')
  })

  post<OrderSearch>('/api/DriverCargo/DriverOrderList', call =>
    listOrders(call, foundOrders(call, tripsOf(call, call.me.id), call.body)),
  )
  // Looks only among the driver's own trips, so another driver's order is refused like an unknown
  // one. The type names just what is read, which lets calls with different bodies pass.
  const ownTrip = (call: World & { body: { id: number }; me: { id: number } }): Trip => {
    const trip = tripsOf(call, call.me.id).find(({ order }) => order.id === Number(call.body.id))
    must(trip, '该订单不存在或已被删除')
    return trip
  }
  post<{ id: number }>('/api/DriverCargo/GetDriverOrderDetail', call => {
    const { cargo, order } = ownTrip(call)
    return status.ok(tellOrderDetail(call, cargo, order))
  })
  post<OrderStep>('/api/DriverCargo/UpdateddriverInfo', call => {
    const { cargo, order } = ownTrip(call)
    must(Number(call.body.createId) === call.me.id, '登录信息已变化，请重新登录')
    proceed(call, cargo, order, call.body)
    // Must come after `proceed`: the words depend on the stage the cargo has by then. Any stage
    // but loaded and delivered is answered as a cancellation.
    return status.ok(
      order.id,
      { [STATUS.loaded]: '装车成功', [STATUS.delivered]: '送达成功' }[cargo.stage] ?? '取消成功',
    )
  })

  /* ── what they have earned: delivered orders, by the day of the delivery ── */

  const earned = (world: World, driverId: number) =>
    tripsOf(world, driverId).filter(({ cargo }) => cargo.stage === STATUS.delivered)
  // Cancelled trips need no exception here, since `earned` lets only delivered ones through.
  const income = (trips: Trip[]) => sum(trips.map(({ cargo }) => driverIncome(cargo))).toNumber()

  post<{ startTime: string; endTime: string }>('/api/DriverCargo/GetDriverMeetSummaryReport', call => {
    const isThen = within(call.body.startTime, call.body.endTime)
    const trips = earned(call, call.me.id).filter(({ order }) => isThen(order.arriveEndTime))
    // Deliveries on 2024-04-30 and 2024-05-02 give 2024-05, then 2024-04. Year and month sort
    // correctly as text, and a month without deliveries doesn't appear.
    const months = [...new Set(trips.map(({ order }) => order.arriveEndTime.slice(0, 7)))].sort().reverse()
    return status.ok(
      months.map((orderMonth, index) => {
        const own = trips.filter(({ order }) => order.arriveEndTime.startsWith(orderMonth))
        // The id is only the place in this reply, so a month can get another one when the range
        // changes.
        return { id: index + 1, orderMonth, amount: income(own), orderSize: own.length }
      }),
    )
  })
  // Today's figures are a part of the totals, picked by the date with which the delivery time
  // begins.
  const statistics = (world: World, driverId: number) => {
    const all = earned(world, driverId)
    const todays = all.filter(({ order }) => order.arriveEndTime.startsWith(today()))
    return {
      ...{ totalAmount: income(all), totalNumber: all.length },
      ...{ todayAmount: income(todays), todayNumber: todays.length, wx_points: 0 },
    }
  }
  post('/api/DriverCenter/GetOrderStatistics', call => status.ok(statistics(call, call.me.id)))
  post('/api/DriverCargo/GetDriverReport', call => status.ok(statistics(call, call.me.id)))
})
