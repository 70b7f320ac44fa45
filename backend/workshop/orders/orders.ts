/*
 * Keeps the orders and the rules for changing them. `save` opens or changes an order, then
 * `quote`, `build`, `complete` and `settle` move it on, while `rework`, `unsettle` and `cancel`
 * take it back or end it. Each step first asks `mustBe` whether the present state allows it.
 * Totals come from `totals` until an order is settled; from then on the stored bill in `jdinfo`
 * counts.
 */
import type {
  ChangedOrder,
  NewOrder,
  NewSettlement,
  Payment,
  Settlement,
  TotalOrderDetail,
  WorkOrderAddItem,
  WorkOrderItem,
} from '../../../src/maintenance/api/orders.ts'
import {
  EnumWorkStatus,
  FULL,
  LABOUR,
  PART,
  QUICK,
  SALE,
  STATUS,
  WASH,
  WHOLESALE,
} from '../../../src/maintenance/api/codes.ts'
import { totalsOf } from '../../../src/maintenance/components/order/prices.ts'
import { decimal } from '../../../src/utils/money.ts'
import { taken } from '../../keeper.ts'
import { must } from '../../replies.ts'
import { isDay, now } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { moment } from '../asked.ts'
import { cars } from '../cars/cars.ts'
import type { Shop } from '../desk.ts'
import { nextId, numbered } from '../numbers.ts'
import { colleague, colleagues, namesOf } from '../people/staff.ts'
import { partOf } from '../stock/parts.ts'
import { received } from '../stock/stock.ts'
import { mustTell } from '../told.ts'
import { addProjects, labour } from './catalogue.ts'

const { opened: OPENED, quoted: QUOTED } = STATUS
export const { building: BUILDING, completed: COMPLETED, settled: SETTLED, cancelled: CANCELLED, paid: PAID } = STATUS
export { FULL, LABOUR, PART, QUICK, WASH }

/** What a builder does for a labour line, once it was dispatched. */
export interface Task {
  /** its own number */
  buildId: number
  /** who was sent; the order's editor may have others in mind by now */
  builderUser: string
  /** `EnumWorkOrderItemStatus` */
  buildStatus: number
  /** `EnumWorkOrderQualityStatus` */
  qualityStatus: number
  returnReason: string
  sendWorkTime: string
  qualityUserId: string
}

/**
 * Left out of stored lines: amounts, names and states that can be told from the rest or from
 * `task`.
 */
type Told = 'ySprice' | 'jmPrice' | 'salseUserName' | 'builderUserName' | 'buildId' | 'status' | 'partsStatus'
export interface OrderLine extends Omit<WorkOrderItem, Told> {
  id: number
  task?: Task
}
type AddLine = Omit<WorkOrderAddItem, 'ySprice' | 'jmPrice' | 'type'> & { id: number }

/**
 * Serves three ends: defaults for a new order, the list of fields that `save` takes from a form,
 * and the keys of the `Order` type. A new form field has to be added here.
 */
const blank = {
  ...{ customerCarId: 0, repairerUser: '', repairerTel: '', receiveUser: 0, billingdate: '' },
  ...{ visitType: 0, vistExplain: '', businessSource: 0, serviceType: 0, insuranceId: null, loseAmount: null },
  ...{ loseName: '', inPlantMileage: null, inPlantOil: null, errorDescribe: '', repairSuggestions: '' },
  ...{ carReport: '', remarks: '', pickImg: '', sceneImg: '' },
}
/** An order is the truth about its work and its bill. Names and totals are told from it, never kept. */
export interface Order extends Pick<TotalOrderDetail, keyof typeof blank | 'workOrderNo' | 'workType' | 'workStatus'> {
  id: number
  companyId: number
  /**
   * 0 if the order didn't come from a booking; `meetcarId` likewise.
   */
  prebookId: number
  meetcarId: number
  cancelReason: string
  /**
   * Labour and parts in one list, told apart by `type`.
   */
  lines: OrderLine[]
  items: AddLine[]
  /** what was agreed; it stays when a settlement is undone */
  jdinfo: Settlement | null
  /** only a paid order has one */
  payInfo: Payment | null
}
export const orders = collection<Order>('id')

/** An order of the caller's shop. */
export function foundOrder({ find, sees }: Shop, id: unknown): Order {
  const order = find(orders, id)
  // `sees` covers the missing order too, so both cases give the same message.
  must(sees(order), '工单不存在')
  return order!
}

export const totals = ({ lines, items, jdinfo }: Pick<Order, 'lines' | 'items' | 'jdinfo'>) =>
  totalsOf({ itemlist: lines as never, additemlist: items as never, jdinfo })
/**
 * Goes by the state, not by `jdinfo`, because that is still there after `unsettle`.
 */
export const isBilled = ({ workStatus }: Order): boolean => workStatus === SETTLED || workStatus === PAID
/** What the customer has to pay, to the cent. */
export const billOf = (order: Order): number =>
  isBilled(order) ? order.jdinfo!.ssPrice : decimal(totals(order).ySprice).toDecimalPlaces(2).toNumber()

/** An order that is in one of these states may be … */
export function mustBe(order: Order, states: readonly number[], what: string): void {
  must(states.includes(order.workStatus), `工单${EnumWorkStatus[order.workStatus]}，不能${what}`)
}
/**
 * The states in which an order can be changed or completed.
 */
export const OPEN = [OPENED, QUOTED, BUILDING]
/** In which states builders work on it. Who has the car washed mostly pays first. */
export const workedOn = ({ workType }: Order): readonly number[] =>
  workType === WASH ? [...OPEN, COMPLETED, SETTLED, PAID] : OPEN

function priced(name: string, line: { number: unknown; unitPrice: unknown; discount: unknown }) {
  // A missing discount means 100, the full price. A missing number becomes NaN, which fails the
  // comparison below and is refused.
  const [number, unitPrice, discount] = [line.number, line.unitPrice, line.discount ?? 100].map(Number) as [
    number,
    number,
    number,
  ]
  must(number > 0 && number <= 99_999, `【${name}】数量必须大于0`)
  must(unitPrice >= 0 && Number.isFinite(unitPrice), `【${name}】单价不能小于0`)
  must(discount >= 0 && discount <= 100, `【${name}】折扣应在0到100之间`)
  return { number, unitPrice, discount }
}

type Sent = Partial<NewOrder & ChangedOrder>

/** Opens an order, or changes one that isn't completed yet. What was dispatched or handed out stays as it is. */
export function save(
  world: World,
  { companyId, workType }: Pick<Order, 'companyId' | 'workType'>,
  sent: Sent,
  before?: Order,
): Order {
  if (before) mustBe(before, OPEN, '修改')
  // Later spreads win: what was sent, then what the order had, then the blanks. A field that isn't
  // sent thus keeps its value.
  const form = { ...blank, ...before, ...taken(blank, sent as Record<string, unknown>) } as Order
  const car = world.find(cars, form.customerCarId)
  must(car?.companyId === companyId, '请选择车辆')
  // A car that just gets washed needs neither a person who brought it nor a service type.
  if (workType === FULL) {
    must(form.repairerUser.trim(), '送修人不能为空')
    must(form.serviceType, '服务类型不能为空')
  }
  colleague(world, companyId, form.receiveUser, '接待人员不能为空')
  must(isDay(form.billingdate), '接车时间不能为空')
  form.billingdate = moment(form.billingdate)

  // A change sends its lines as `porject` and `addporject`, a new order as `itemlist` and
  // `additemlist`.
  const sentLines = (before ? sent.porject : sent.itemlist) ?? []
  must(sentLines.length, '请选择工时项目')
  // Parts already handed out, by line id. A new order can't have any.
  const given = before ? received(world) : new Map<number, number>()
  const lines = sentLines.map((line): OrderLine => {
    // Matched by id, so a line that stays keeps its number, its task and its parts. An id this
    // order doesn't have is ignored and a new one given, from 2001 on.
    const old = before?.lines.find(each => each.id === Number(line.id))
    const isLabour = Number(line.type) === LABOUR
    const item = world.find(labour, line.projectId)
    const part = partOf(world, companyId, line.projectId)
    must(isLabour ? item : part, '该项目不存在或已被删除')
    const projectName = isLabour ? item!.name : part!.partName
    const { number, unitPrice, discount } = priced(projectName, line)
    const has = (old && given.get(old.id)) || 0
    // With 3 handed out, 2 is refused while 3 or more passes.
    must(number >= has, `【${projectName}】已领料${has}，数量不能更少`)
    // Built from the catalogue and converted values, so name and category can't be set by the
    // sender. Only labour has builders, only a part belongs to labour.
    const kept: OrderLine = {
      id: old?.id ?? nextId(world, 'line'),
      type: isLabour ? LABOUR : PART,
      projectId: Number(line.projectId),
      projectName,
      projectType: isLabour ? item!.categoryId : part!.partCategoryId,
      ...{ number, unitPrice, discount, jMprice: Number(line.jMprice) || 0, feeType: Number(line.feeType) || 0 },
      salseUser: colleagues(world, companyId, line.salseUser),
      builderUser: isLabour ? colleagues(world, companyId, line.builderUser) : '',
      remarks: String(line.remarks ?? ''),
      belongManHourId: isLabour ? 0 : Number(line.belongManHourId) || 0,
      ...{ stockId: Number(line.stockId) || 0, belongDep: Number(line.belongDep) || 0 },
    }
    // `kept` starts without a task; one that was dispatched has to be carried over here or it
    // would be lost.
    if (old?.task) withdraw(kept, old.task)
    return kept
  })
  // Looks for lines that had parts handed out and are missing from the new list.
  const gone = before?.lines.find(line => given.get(line.id) && !lines.some(each => each.id === line.id))
  must(!gone, `【${gone?.projectName}】已领料，不能删除`)

  const items = ((before ? sent.addporject : sent.additemlist) ?? []).map((line): AddLine => {
    const item = world.find(addProjects, line.addProjectId)
    must(item, '该附加项目不存在或已被删除')
    const { addProjectName, addProjectNo } = item
    const old = before?.items.find(each => each.id === Number(line.id))
    return {
      id: old?.id ?? nextId(world, 'line'),
      ...{ addProjectId: item.id, addProjectName, addProjectNo, ...priced(addProjectName, line) },
      ...{ remarks: String(line.remarks ?? ''), belongDep: Number(line.belongDep) || 0 },
    }
  })

  // Comes after all lines are priced and before anything is stored. The figures are those the
  // order will have.
  mustTell(sent, {
    ...totals({ lines, items, jdinfo: before?.jdinfo ?? null }),
    ...{ customId: car.customersId, carNumber: car.carNumber, receiveUserName: namesOf(world, form.receiveUser) },
  })
  // Changes the order in place, so it stays the same record. `form` still holds the old lines,
  // which is why the new ones come last.
  if (before) return Object.assign(before, form, { lines, items })
  return world.add(orders, newId => ({
    ...form,
    ...{ id: newId, companyId, workOrderNo: numbered(workType === WASH ? 'XC' : 'GD', newId, form.billingdate) },
    ...{ workType, workStatus: OPENED, cancelReason: '', jdinfo: null, payInfo: null },
    ...{ prebookId: Number(sent.prebookId) || 0, meetcarId: Number(sent.meetcarId) || 0, lines, items },
  }))
}

/** Without builders a line goes back to the dispatcher, unless somebody has begun. */
function withdraw(line: OrderLine, task: Task) {
  // Returning early leaves the line without a task, ready to be dispatched again.
  if (!line.builderUser && task.buildStatus === 0) return
  // Once work has begun, emptied builders are filled in again from the task; newly chosen ones
  // stay.
  line.builderUser ||= task.builderUser
  line.task = task
}

/** Nobody works on it any more. */
export function finish({ lines }: Order): void {
  // Lines that were never dispatched have no task and are skipped. Of the quality states only 1 is
  // kept, any other goes back to 0.
  for (const { task } of lines)
    if (task) Object.assign(task, { buildStatus: 4, qualityStatus: task.qualityStatus === 1 ? 1 : 0, returnReason: '' })
}

export function quote(order: Order): void {
  mustBe(order, [OPENED], '确认报价')
  order.workStatus = QUOTED
}
export function build(order: Order): void {
  // Confirming the quote can be skipped.
  mustBe(order, [OPENED, QUOTED], '施工')
  order.workStatus = BUILDING
}
export function complete(order: Order): void {
  mustBe(order, OPEN, '完工')
  finish(order)
  order.workStatus = COMPLETED
}
/** What was done must be done again. */
export function rework(order: Order): void {
  mustBe(order, [COMPLETED], '返工')
  // Unlike in `finish`, a quality status of 1 is dropped too, since the work starts over. The
  // builders stay with their tasks.
  for (const { task } of order.lines)
    if (task) Object.assign(task, { buildStatus: 0, qualityStatus: 0, returnReason: '' })
  order.workStatus = BUILDING
}
/** Where nothing is repaired, a completed order can still be cancelled. */
const canBeCancelled = ({ workType }: Order) =>
  [QUICK, SALE, WHOLESALE].includes(workType as never) ? [...OPEN, COMPLETED] : OPEN
export function cancel(world: World, order: Order, reason: string): void {
  mustBe(order, canBeCancelled(order), '取消')
  const given = received(world)
  // One line with parts handed out is enough to stop it, since they would otherwise stay out for
  // an order that is over.
  must(!order.lines.some(({ id }) => given.get(id)), '工单的配件已领料，不能取消')
  Object.assign(order, { workStatus: CANCELLED, cancelReason: reason })
}

/**
 * Empty or missing counts as 0. "12.5" and "12.50" pass, "12.345" and "-5" don't.
 */
const isFee = (amount: unknown): boolean => /^\d+(\.\d{1,2})?$/.test(String(amount || 0))

/** Agrees on the bill. It is rounded to the cent: nobody can pay less than that. */
export function settle(order: Order, agreed: Partial<NewSettlement>, at = now()): void {
  mustBe(order, [...OPEN, COMPLETED], '结单')
  const { gSprice = 0, pJprice = 0, taxation = 0, allDiscounts = 0, invoice = 0, jDtime } = agreed
  must([gSprice, pJprice, taxation, allDiscounts].every(isFee), '请输入正确的金额')
  // A draft: `totals` needs the fees and the discount to work out the amount, so `ssPrice` is 0
  // until that is known.
  const jdinfo: Settlement = {
    id: order.id,
    ...{ gSprice: Number(gSprice), pJprice: Number(pJprice), taxation: Number(taxation) },
    managePrice: decimal(gSprice).plus(decimal(pJprice)).toNumber(),
    allDiscounts: Number(allDiscounts),
    invoice: Number(invoice) ? 1 : 0,
    jDtime: isDay(moment(jDtime)) ? moment(jDtime) : at,
    ssPrice: 0,
  }
  // Works on a copy, so the order is untouched if a check below refuses.
  const { dSprice, ySprice, addPrice } = totals({ ...order, jdinfo })
  // A discount of 350 on a bill of 300 would give -50 and is refused.
  must(ySprice >= 0, `本单最多优惠${dSprice}元`)
  mustTell(agreed, { managePrice: jdinfo.managePrice, addPrice })
  // The tasks of a wash stay open, because builders may still work on it after it is settled, as
  // `workedOn` has it.
  if (order.workType !== WASH) finish(order)
  // 88.336 becomes 88.34. `pay` compares with this stored amount, which later reads through
  // `billOf` also use.
  jdinfo.ssPrice = decimal(ySprice).toDecimalPlaces(2).toNumber()
  Object.assign(order, { jdinfo, workStatus: SETTLED })
}
export function unsettle(order: Order): void {
  must(order.workStatus !== PAID, '工单已收款，请先撤销收款')
  mustBe(order, [SETTLED], '撤销结单')
  // Ends up completed even if it was settled straight from an open state. `jdinfo` stays, so its
  // fees and discount still count in `totals`.
  order.workStatus = COMPLETED
}
