/*
 * Answers the shop's calls about building work: labour lines are sent to builders, their tasks are
 * started, interrupted or finished, and the result is inspected. Lists come from one search over
 * the orders the caller sees, each with its own condition. Batch calls turn task ids into orders
 * with their lines and hand these to the functions of tasks.ts, which check everything before they
 * change anything. The state lives in the tasks on the order lines, so lists and sheets are worked
 * out anew for each call.
 */
import type {
  BuildLine,
  BuildSheet,
  BuildTask,
  Dispatch,
  DispatchOrder,
  QualityLine,
  QualityTask,
  Redispatch,
} from '../../../src/maintenance/api/building.ts'
import { EnumWorkOrderItemStatus } from '../../../src/maintenance/api/codes.ts'
import { must, paged, status } from '../../replies.ts'
import { isOneOf, latest, speaksOf } from '../asked.ts'
import { desk, type Shop, type ShopCall } from '../desk.ts'
import { COMPLETED, foundOrder, LABOUR, orders, PAID, PART, SETTLED, workedOn, type Order } from '../orders/orders.ts'
import { carOf, stateOf } from '../orders/telling.ts'
import { namesOf } from '../people/staff.ts'
import { mustTell } from '../told.ts'
import { assigned, dispatch, finishWork, interrupt, pass, reject, start, type Assigned, type Work } from './tasks.ts'

interface Searched {
  keyword?: string
}

/** The shop's orders that are worked on, or are in one of these states, the latest first, by plate, number or builder. */
function listed(call: ShopCall<Searched>, more: readonly number[], fits: (order: Order) => boolean) {
  // States and the caller's condition are tested first, so names are looked up only for the orders
  // that remain. Sorting works on the filtered array and leaves the stored order of rows alone.
  return call
    .rows(orders)
    .filter(order => call.sees(order) && [...workedOn(order), ...more].includes(order.workStatus) && fits(order))
    .filter(order =>
      speaksOf(
        call.body.keyword,
        carOf(call, order).carNumber,
        order.workOrderNo,
        ...assigned(order).map(({ task }) => namesOf(call, task.builderUser)),
      ),
    )
    .sort(latest('billingdate'))
}
/**
 * Parts are left out because only labour gets a builder; dispatch refuses a line of another type.
 */
const labourOf = ({ lines }: Order) => lines.filter(({ type }) => type === LABOUR)

function tellDispatch(call: ShopCall<Searched>, order: Order): DispatchOrder {
  const { id, workOrderNo, billingdate } = order
  const { carNumber, modeName } = carOf(call, order)
  // The id in here is the line's and hides the order's. The line's own builderUser is told beside
  // the task's, which is empty until the line has been dispatched.
  const project = labourOf(order).map(({ id, projectName, builderUser, task }) => ({
    ...{ id, projectName, builderUser, buildUserId: task?.builderUser ?? '' },
    builderUserName: namesOf(call, task?.builderUser),
  }))
  return { id, workOrderNo, carNumber, billingdate, modeName, project }
}

/** The labour lines among these, with the parts below them; all ids are those of lines. */
function sheet(call: Shop, { lines }: Order, shown: Assigned[]): BuildLine[] {
  // Parts have no task of their own, so they are told with these blanks to have the same shape as
  // labour.
  const none = { buildId: 0, buildStatus: 0, qualityStatus: 0, returnReason: '', builderUserName: '', buildUserId: '' }
  return shown.flatMap((labour, index) => {
    const { id, projectId, projectName, task } = labour
    const isFirst = shown.findIndex(each => each.projectId === projectId) === index
    // In the stored line belongManHourId is a project's id, while in the answer it is the id of
    // the labour line.
    const parts = lines.filter(line => isFirst && line.type === PART && line.belongManHourId === projectId)
    const { buildId, buildStatus, qualityStatus, returnReason, builderUser } = task
    return [
      {
        ...{ projectId: id, belongManHourId: 0, projectName, buildId, buildStatus, qualityStatus, returnReason },
        ...{ buildUserId: builderUser, builderUserName: namesOf(call, builderUser) },
      },
      ...parts.map(part => ({ ...none, projectId: part.id, belongManHourId: id, projectName: part.projectName })),
    ]
  })
}

/** The orders whose tasks these are. */
function tasksOf(call: Shop, ids: unknown): Work {
  // Anything but an array counts as no ids and is refused below. Ids may arrive as texts, and are
  // compared as numbers.
  const asked = (Array.isArray(ids) ? ids : []).map(Number)
  const found = call.rows(orders).flatMap((order): Work => {
    // An order the caller doesn't see yields no lines, so its tasks count as not found.
    const lines = call.sees(order) ? assigned(order).filter(({ task }) => asked.includes(task.buildId)) : []
    return lines.length ? [[order, lines]] : []
  })
  // All or nothing: one unknown or foreign id refuses the whole batch. Repeats are harmless, as
  // [7001, 7001] is one distinct id and finds one line.
  must(asked.length && found.flatMap(([, lines]) => lines).length === new Set(asked).size, '该施工任务不存在')
  return found
}

/** how far an order is: its most urgent task decides */
const URGENT = [2, 3, 1, 0, 4]
/**
 * Goes through URGENT rather than through the tasks: with states 4 and 1 it passes 2 and 3 and
 * stops at 1, so one finished task doesn't hide the other. Without tasks the answer is 0.
 */
const stateOfAll = (order: Order) => {
  const states = assigned(order).map(({ task }) => stateOf(task))
  return URGENT.find(state => states.includes(state)) ?? 0
}
/**
 * Finished, but neither passed (1) nor turned down (2).
 */
const waiting = (order: Order) => assigned(order).filter(({ task }) => task.buildStatus === 4 && !task.qualityStatus)

export default desk(({ get, post }) => {
  // One labour line without a task is enough to be listed; the answer then shows all labour lines
  // of the order, those already sent out too.
  post<Searched>('/api/WorkorderBuild/SendWorkorderList', call =>
    paged(
      call,
      listed(call, [], order => labourOf(order).some(({ task }) => !task)),
      order => tellDispatch(call, order),
    ),
  )
  post<Partial<Dispatch>>('/api/WorkorderBuild/SendWorkOrder', call => {
    const order = foundOrder(call, call.body.workOrderId)
    // Runs before dispatch, so if it throws, no line has been given a builder yet.
    mustTell(call.body, { carNumber: carOf(call, order).carNumber, workOrderNo: order.workOrderNo })
    // Ids become numbers because the lines are searched with ===. An id that isn't in the order
    // gives no line, which dispatch refuses.
    const wanted = (call.body.items ?? []).map(({ id, builderUser }) => ({ id: Number(id), builderUser }))
    dispatch(
      call,
      wanted.map(({ id, builderUser }) => [order, order.lines.find(line => line.id === id), builderUser]),
    )
    return status.ok(1, '派工成功')
  })
  post<Redispatch[]>('/api/WorkorderBuild/AgainBuildBatch', call => {
    must(Array.isArray(call.body), '请选择施工任务')
    // When an id is sent twice, the last builder wins, and the task is looked up once.
    const builders = new Map(call.body.map(({ id, builderUser }) => [Number(id), builderUser]))
    const work = tasksOf(call, [...builders.keys()])
    for (const sent of call.body) {
      // Certain to be found, because tasksOf has already refused any id without a line.
      const [order] = work.find(([, lines]) => lines.some(({ task }) => task.buildId === Number(sent.id)))!
      mustTell(sent, { carNumber: carOf(call, order).carNumber, workOrderNo: order.workOrderNo })
    }
    // Lines of all orders go into a single dispatch, so that one order that can't take builders
    // stops the others too.
    dispatch(
      call,
      work.flatMap(([order, lines]) => lines.map(line => [order, line, builders.get(line.task.buildId)] as const)),
    )
    return status.ok(1, '派工成功')
  })

  // Billed orders stay in this list. Orders without tasks must be kept out explicitly: their state
  // would be 0, which can match the filter, and telling the first task's sending time would fail.
  post<Searched & { buildStatus?: string }>('/api/WorkorderBuild/QueryWorkorderBuildList', call =>
    paged(
      call,
      listed(
        call,
        [COMPLETED, SETTLED, PAID],
        order => assigned(order).length > 0 && isOneOf(call.body.buildStatus, stateOfAll(order)),
      ),
      (order): BuildTask => {
        const { carNumber, modeName } = carOf(call, order)
        return {
          ...{ workId: order.id, workOrderNo: order.workOrderNo, carNumber, modeName },
          buildStatusText: EnumWorkOrderItemStatus[stateOfAll(order)]!,
          receiveUserName: namesOf(call, order.receiveUser),
          sendWorkTime: assigned(order)[0]!.task.sendWorkTime,
        }
      },
    ),
  )
  get('/api/WorkorderBuild/WorkorderBuildDetail', call => {
    const order = call.find(orders, call.query.id)
    // An unknown order and one of another shop get the same empty answer. The code below relies on
    // this check for the order to exist.
    if (!call.sees(order)) return status.ok(null)
    const { id, workType, workOrderNo, receiveUser, errorDescribe } = order!
    const { carNumber, customName } = carOf(call, order!)
    const told: BuildSheet = {
      ...{ id, workType, workOrderNo, carNumber, customName, errorDescribe },
      ...{ receiveUserName: namesOf(call, receiveUser), project: sheet(call, order!, assigned(order!)) },
    }
    return status.ok(told)
  })

  post<{ id?: number[] }>('/api/WorkorderBuild/StartBuildBatch', call => {
    start(tasksOf(call, call.body.id))
    return status.ok(1, '开工成功')
  })
  post<{ workId?: number; buildIds?: number[]; remark?: string }>('/api/WorkorderBuild/BreakBuild', call => {
    const work = tasksOf(call, call.body.buildIds)
    // One workId is sent for all the tasks, so it is held against each order they belong to,
    // before any task is interrupted.
    for (const [order] of work) mustTell(call.body, { workId: order.id })
    interrupt(work, String(call.body.remark ?? ''))
    return status.ok(1, '已中断')
  })
  post<{ id?: number[] }>('/api/WorkorderBuild/CompleteOrderBatch', call => {
    finishWork(tasksOf(call, call.body.id))
    return status.ok(1, '完工成功')
  })

  post<Searched>('/api/WorkorderBuild/QualityTaskList', call =>
    paged(
      call,
      listed(call, [COMPLETED], order => waiting(order).length > 0),
      (order): QualityTask => {
        const { carNumber, modeName } = carOf(call, order)
        // The first waiting task exists because the list admits only orders that have one; its
        // inspector stands for the whole order.
        return {
          ...{ workId: order.id, workOrderNo: order.workOrderNo, carNumber, modeName },
          unQualityCount: waiting(order).length,
          qualityUserName: namesOf(call, waiting(order)[0]!.task.qualityUserId),
        }
      },
    ),
  )
  /** Finished work that no inspector was named for. */
  post<Searched>('/api/WorkorderBuild/SendQualityWorkorderList', call =>
    paged(
      call,
      listed(call, [COMPLETED], order => waiting(order).some(({ task }) => !task.qualityUserId)),
      order => tellDispatch(call, order),
    ),
  )
  get('/api/WorkorderBuild/WorkorderQualityDetail', call => {
    const order = call.find(orders, call.query.id)
    // Includes tasks that were inspected already, unlike the two lists above.
    const done = call.sees(order) ? assigned(order!).filter(({ task }) => task.buildStatus === 4) : []
    return status.ok(
      done.length ? sheet(call, order!, done).map(({ projectId: id, ...line }): QualityLine => ({ id, ...line })) : [],
    )
  })
  post<{ id?: number[]; qualityStatus?: number; returnReason?: string }>('/api/WorkorderBuild/QualityBatch', call => {
    const { id, qualityStatus, returnReason = '' } = call.body
    // Must come first, since the branch below takes everything but 1 as a rejection.
    must(qualityStatus === 1 || qualityStatus === 2, '请选择质检结果')
    // The inspector is the account that calls, not somebody named in the body. A reason sent with
    // a pass is dropped.
    if (qualityStatus === 1) pass(tasksOf(call, id), call.me.id)
    else reject(tasksOf(call, id), call.me.id, String(returnReason))
    return status.ok(1, qualityStatus === 1 ? '质检通过' : '质检驳回')
  })
})
