/*
 * Serves the calls on orders: lists, detail, saving, the steps of the work, settling, undoing, and
 * the daily figures. Handlers find the order within the caller's shop, leave the rules about its
 * state to the functions in `orders.ts` and `paying.ts`, and shape answers with the `tell`
 * functions. `list`, `open` and `step` each register several paths that differ in a fixed type or
 * action. Open credit is worked out from the repayments on each request.
 */
import type { DailyFigures } from '../../../src/maintenance/api/money.ts'
import type { ChangedOrder, NewOrder, NewSettlement } from '../../../src/maintenance/api/orders.ts'
import { sum } from '../../../src/utils/money.ts'
import { must, paged, status } from '../../replies.ts'
import { isBetween, isOneOf, latest, speaksOf } from '../asked.ts'
import { isAbout } from '../cars/cars.ts'
import { desk, type Shop } from '../desk.ts'
import { openCredit, repaid, unpay } from '../money/paying.ts'
import { mustBeFree } from '../reception/receptions.ts'
import * as steps from './orders.ts'
import { CANCELLED, COMPLETED, foundOrder, FULL, isBilled, orders, save, settle, unsettle, WASH } from './orders.ts'
import { carOf, payStatus, tellBill, tellOrder, tellRow } from './telling.ts'

interface ById {
  id?: number
}
interface AskedOrders {
  keyword?: string
  carNumber?: string
  workType?: string | number | null
  workStatus?: string | null
  payStatus?: string
  receiveUser?: number
  /**
   * This range is compared with `billingdate`, the time the car was received.
   */
  strCreateTime?: string
  endCreateTime?: string
}
/** What a list asks for, the latest first. */
function asked(call: Shop, { strCreateTime, endCreateTime, ...body }: AskedOrders) {
  // Built once per request, because the filter needs the open credit of each order for its pay
  // status.
  const paid = repaid(call)
  return call
    .rows(orders)
    .filter(
      order =>
        call.sees(order) &&
        isOneOf(body.workType, order.workType) &&
        isOneOf(body.workStatus, order.workStatus) &&
        isOneOf(body.payStatus, payStatus(order, openCredit(order, paid))) &&
        (!body.receiveUser || order.receiveUser === body.receiveUser) &&
        isBetween(order.billingdate, strCreateTime, endCreateTime),
    )
    .sort(latest('billingdate'))
}

export default desk(({ post }) => {
  const list = (path: string, only: Partial<AskedOrders> = {}) =>
    post<AskedOrders>(path, call => {
      const paid = repaid(call)
      // `only` is spread last, so the wash list stays with washes even if the caller sends another
      // `workType`.
      const found = asked(call, { ...call.body, ...only })
      return paged(
        call,
        found.filter(order => isAbout(call.body.keyword, carOf(call, order))),
        order => tellRow(call, order, openCredit(order, paid)),
      )
    })
  list('/api/WorkOrder/WorkOrderList')
  list('/api/WashCarOrder/QueryWashCarOrderList', { workType: WASH })

  post<AskedOrders>('/api/WorkOrder/WorkOrderPayPageList', call => {
    // Told before the search, which looks at car number and customer name as the bill shows them.
    const found = asked(call, call.body).map(order => tellBill(call, order))
    return paged(
      call,
      found.filter(({ carNumber, customName }) => speaksOf(call.body.carNumber, carNumber, customName)),
    )
  })

  post<ById>('/api/WorkOrder/GetTotalOrderDetail', call => {
    const order = call.find(orders, call.body.id)
    // `sees` is asked before the order is used, so an unknown id gives null just like another
    // shop's order.
    return status.ok(call.sees(order) ? tellOrder(call, order!) : null)
  })

  // The path fixes the work type and the caller's account the company; neither is read from the
  // body. `mustBeFree` comes first, so that nothing is saved when it refuses.
  const open = (path: string, workType: number) =>
    post<NewOrder>(path, call => {
      const { companyId } = call.me
      mustBeFree(call, companyId, call.body)
      return status.ok(save(call, { companyId, workType }, call.body).id, '保存成功')
    })
  open('/api/WorkOrder/SaveTotalOrderInfo', FULL)
  open('/api/WashCarOrder/Add', WASH)
  post<ChangedOrder>('/api/WorkOrder/UpdateTotalOrderInfo', call => {
    const order = foundOrder(call, call.body.id)
    // The order is passed twice: for its company and type, which a change can't alter, and as
    // `before`, which makes `save` change it instead of adding one.
    return status.ok(save(call, order, call.body, order).id, '保存成功')
  })

  // `go` refuses a wrong state itself, so the success message is reached only after the change.
  const step = (action: string, go: (order: steps.Order) => void, message: string) =>
    post<ById>(`/api/WorkOrder/${action}`, call => {
      go(foundOrder(call, call.body.id))
      return status.ok(1, message)
    })
  step('ConfirmOrderquote', steps.quote, '报价已确认')
  step('BuildOrder', steps.build, '已开始施工')
  step('CompleteWorkOrder', steps.complete, '工单已完工')
  step('ReWorkOrder', steps.rework, '工单已返工')

  post<ById & { cancelReason?: string }>(
    '/api/WorkOrder/CancelOrderInfo',
    call => {
      const order = foundOrder(call, call.body.id)
      // A repair that isn't done yet can be cancelled by everybody.
      const isOpenRepair = order.workType === FULL && order.workStatus < COMPLETED
      // The comparison relies on the codes of the open states being lower than `COMPLETED`.
      // Passing here isn't enough: `steps.cancel` still checks the state and the parts handed out.
      if (!isOpenRepair && !call.may('WorkOrder', 'CancelOrderInfo')) return status.refuse('无权限访问', 403)
      steps.cancel(call, order, String(call.body.cancelReason ?? ''))
      return status.ok(1, '工单已取消')
    },
    'open',
  )

  post<NewSettlement>('/api/WorkOrder/StatementWorkOrder', call => {
    settle(foundOrder(call, call.body.workOrderId), call.body)
    return status.ok(1, '结单成功')
  })
  post<{ workOrderId?: number }>('/api/WorkorderSettle/CancelWorkOrderSettle', call => {
    unsettle(foundOrder(call, call.body.workOrderId))
    return status.ok(1, '已撤销结单')
  })
  post<{ workOrderId?: number }>('/api/WorkorderSettle/CancleWorkOrder', call => {
    unpay(call, foundOrder(call, call.body.workOrderId))
    return status.ok(1, '已撤销收款')
  })

  post<{ strCreateTime?: string; endCreateTime?: string }>('/api/ReportStatistics/GetWorkOrderDaily', call => {
    const { strCreateTime, endCreateTime } = call.body
    must(strCreateTime && endCreateTime, '请选择统计时间')
    const isThen = (time = '') => isBetween(time, strCreateTime, endCreateTime)
    // Not limited to the period yet, since the first visit of a car has to be sought among all its
    // orders.
    const all = call.rows(orders).filter(order => call.sees(order) && order.workStatus !== CANCELLED)
    const came = all.filter(({ billingdate }) => isThen(billingdate))
    const first = new Map<number, string>()
    // "9" sorts after any time that starts with a year like 2025, so the first order seen is
    // always taken. A car that came in January and again in March counts as new in January only.
    for (const { customerCarId, billingdate } of all)
      if (billingdate < (first.get(customerCarId) ?? '9')) first.set(customerCarId, billingdate)
    // Money goes by the time of settling, paid or not; the counts go by the time of arrival. An
    // order received on Monday and settled on Tuesday shows up in both days' figures.
    const figures: DailyFigures = {
      ssPrice: sum(
        all.map(order => (isBilled(order) && isThen(order.jdinfo!.jDtime) ? order.jdinfo!.ssPrice : 0)),
      ).toNumber(),
      ycCount: came.filter(({ workType }) => workType === WASH).length,
      jcCount: came.filter(({ workType }) => workType !== WASH).length,
      pCuCount: [...first.values()].filter(isThen).length,
    }
    return status.ok(figures)
  })
})
