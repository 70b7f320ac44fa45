/*
 * Turns stored orders into the shapes that replies carry: the full detail, a row of a list, or a
 * bill. An order keeps mostly ids, so the functions here look up the car, its customer and the
 * staff in the world at the moment of telling and put their names beside the order's own fields.
 * The detail also needs to know how many parts each line has been given, which comes from the
 * stock. Nothing here changes the world.
 */
import type { OrderBill, OrderRow, TotalOrderDetail, WorkOrderItem } from '../../../src/maintenance/api/orders.ts'
import { multiply } from '../../../src/utils/money.ts'
import type { World } from '../../world.ts'
import { carById, cars, customers, modelNames, type Car } from '../cars/cars.ts'
import { namesOf } from '../people/staff.ts'
import { received } from '../stock/stock.ts'
import { labourCategories } from './catalogue.ts'
import { billOf, PAID, PART, totals, type Order, type OrderLine, type Task } from './orders.ts'

export const carOf = (world: World, { customerCarId }: Pick<Order, 'customerCarId'>) => carById(world, customerCarId)

/** `EnumWorkOrderItemStatus` as lists show it: what the check has turned down isn't done */
export const stateOf = (task: Task | undefined): number => (task?.qualityStatus === 2 ? 2 : (task?.buildStatus ?? 0))
/** the same as `EnumWorkBuildStatus` */
const progress = (task: Task | undefined) => (task ? ([1, 2, 5, 2, 3][stateOf(task)] ?? 0) : 0)
/** `EnumWorkOrderPartsStatus` */
export const partsStatus = (given: number, number: number): number => (given >= number ? 1 : given ? 2 : 0)

/**
 * `task` is split off so that the nested record stays out of the reply. A part tells how much was
 * handed out: of 4 wanted, 0 given is status 0, 2 given is 2, and 4 given is 1. Other lines tell
 * the progress of their task, where a build state of 1 becomes 2 and a check turned down becomes
 * 5.
 */
const tellLine = (world: World, { task, ...line }: OrderLine, given: number): WorkOrderItem => ({
  ...line,
  ySprice: multiply(line.number, line.unitPrice).toNumber(),
  salseUserName: namesOf(world, line.salseUser),
  builderUserName: namesOf(world, line.builderUser),
  ...(line.type === PART
    ? { partsStatus: partsStatus(given, line.number) }
    : {
        manHourName: world.find(labourCategories, line.projectType)!.manHourName,
        status: progress(task),
        ...(task && { buildId: task.buildId }),
      }),
})

/** A car as orders and receptions bring it along. */
export function carInfo(world: World, car: Car): NonNullable<TotalOrderDetail['carInfo']> {
  // The car's customer must exist, or this throws.
  const { vipType, customerSource } = world.find(customers, car.customersId)!
  return { ...car, ...modelNames(world, car), vipType, customerSource }
}

export function tellOrder(world: World, order: Order): TotalOrderDetail {
  // `lines` and `items` leave under other names, with prices and names added, so they are kept out
  // of what is spread below.
  const { lines, items, ...kept } = order
  // Read once for all lines; a line without an entry has been given 0.
  const given = received(world)
  const car = world.find(cars, order.customerCarId)!
  const customer = world.find(customers, car.customersId)!
  const { customName, phone } = customer
  return {
    ...kept,
    ...totals(order),
    customId: customer.id,
    ...{ carNumber: car.carNumber, customName, phone, modeName: modelNames(world, car).modeName },
    receiveUserName: namesOf(world, order.receiveUser),
    porject: lines.map(line => tellLine(world, line, given.get(line.id) ?? 0)),
    addporject: items.map(item => ({ ...item, ySprice: multiply(item.number, item.unitPrice).toNumber() })),
    carInfo: carInfo(world, car),
  }
}

/** `EnumPayStatus`: all at once, later, or later and by now in full; `open` is what is still owed */
export const payStatus = ({ workStatus, payInfo }: Order, open: number): number =>
  workStatus !== PAID ? 0 : !payInfo?.gzPrice ? 1 : open ? 3 : 2

/**
 * `open` comes from the caller and matters only for a paid order with a `gzPrice`: 200 still owed
 * gives pay status 3, and 0 gives 2.
 */
export function tellRow(world: World, order: Order, open: number): OrderRow {
  const { carNumber, customName, modeName } = carOf(world, order)
  const { id, workOrderNo, workType, workStatus, billingdate, receiveUser, lines } = order
  return {
    ...{ id, workOrderNo, workType, workStatus, payStatus: payStatus(order, open) },
    ...{ carNumber, customName, modeName, totalPrices: billOf(order), billingdate },
    receiveUserName: namesOf(world, receiveUser),
    project: lines.map(({ type, projectName, task }) => ({
      ...{ type, projectName, buildUserId: task?.builderUser ?? '' },
      ...{ builderUserName: namesOf(world, task?.builderUser), buildStatus: stateOf(task) },
    })),
  }
}

/**
 * `ySprice` is the bill of the whole order here, not number times unit price as on a line.
 */
export function tellBill(world: World, order: Order): OrderBill {
  const { carNumber, customName } = carOf(world, order)
  const { id, billingdate, workType, workStatus } = order
  return { id, carNumber, customName, ySprice: billOf(order), billingdate, workType, workStatus }
}
