import type { Reception } from '../../../src/maintenance/api/reception.ts'
import { taken } from '../../keeper.ts'
import { must } from '../../replies.ts'
import { isDay } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { moment } from '../asked.ts'
import { cars } from '../cars/cars.ts'
import { numbered } from '../numbers.ts'
import { CANCELLED, orders, type Order } from '../orders/orders.ts'
import { colleague } from '../people/staff.ts'
import { bookings, type BookingKept } from './bookings.ts'

const blank = {
  ...{ customCarId: 0, sendRepairName: '', sendRepairTel: '', hostUserId: 0, inMileage: 0, oilAmount: 0 },
  ...{ meetcarTime: '', completeTime: '', errorDescription: '', img: '', customSign: '' },
  ...{ inExamine: '', outExamine: '', batteryCheck: '', motorCheck: '', eCUCheck: '' },
}
export interface ReceptionKept extends Omit<typeof blank, never> {
  id: number
  companyId: number
  meetCarNo: string
  prebookId: number
}
export const receptions = collection<ReceptionKept>('id')

/** A cancelled order leaves what it was made from free for another. */
const holds = ({ workStatus }: Order) => workStatus !== CANCELLED
export const orderFrom = ({ rows }: World, reception: Pick<Reception, 'id'> | undefined): Order | undefined =>
  reception && rows(orders).find(order => order.meetcarId === reception.id && holds(order))

/** What a booking has led to: a reception, an order, or one after the other. */
export function openedFrom(world: World, { id }: BookingKept): { reception?: ReceptionKept; order?: Order } {
  const reception = world.rows(receptions).find(({ prebookId }) => prebookId === id)
  const order = world.rows(orders).find(each => each.prebookId === id && holds(each)) ?? orderFrom(world, reception)
  return { reception, order }
}

/** Each booking and each reception leads to one thing only. */
export function mustBeFree(
  world: World,
  companyId: number,
  { prebookId, meetcarId }: { prebookId?: unknown; meetcarId?: unknown },
): void {
  if (Number(prebookId)) {
    const booking = world.find(bookings, prebookId)
    must(booking?.companyId === companyId, '预约不存在')
    const { reception, order } = openedFrom(world, booking)
    must(!reception && !order, '该预约已开单，不能重复开单')
  }
  if (Number(meetcarId)) {
    const reception = world.find(receptions, meetcarId)
    must(reception?.companyId === companyId, '接车单不存在')
    must(!orderFrom(world, reception), '该接车单已开单，不能重复开单')
  }
}

type Sent = Record<string, unknown>
/** Takes a car in, or changes what was written down then, until there is an order. */
export function receive(world: World, companyId: number, sent: Sent, before?: ReceptionKept): ReceptionKept {
  must(!orderFrom(world, before), '该接车单已开单，不能修改')
  const form = { ...blank, ...before, ...taken(blank, sent) }
  const car = world.find(cars, form.customCarId)
  must(car?.companyId === companyId, '请选择车辆')
  colleague(world, companyId, form.hostUserId, '接待人员不能为空')
  must(form.inMileage > 0, '进厂里程不能为空')
  must(form.oilAmount >= 0, '进厂油量不能小于0')
  must(isDay(form.meetcarTime), '接车时间不能为空')
  form.meetcarTime = moment(form.meetcarTime)
  const prebookId = Number(sent.prebookId) || 0
  if (!before) mustBeFree(world, companyId, { prebookId })
  // Whoever stands before the car reads its number better than the books.
  if (sent.vin) car.vin = String(sent.vin)
  if (before) return Object.assign(before, form)
  return world.add(receptions, next => {
    const id = Math.max(next, 3001)
    return { ...form, id, companyId, meetCarNo: numbered('JC', id, form.meetcarTime), prebookId }
  })
}
