import { orders } from '../../api/orders'

/** How far an order is: `EnumWorkStatus`. A paid one comes after a settled one, and 6 is a cancelled one. */
export const STATUS = { opened: 1, quoted: 2, building: 3, completed: 4, settled: 5, cancelled: 6, paid: 7 } as const

interface Order {
  id?: number
  workStatus: number
  workType: number
}

/** What can be done next with a stored order, and the call that does it. */
export function nextSteps({ id, workStatus }: Order) {
  if (!id) return []
  const { opened, quoted, building, completed } = STATUS
  return [
    { text: '报价确认', fits: workStatus === opened, send: orders.apiWorkOrderConfirmOrderquoteByPost },
    { text: '施工', fits: workStatus <= quoted, send: orders.apiWorkOrderBuildOrderByPost },
    { text: '完工', fits: workStatus <= building, send: orders.apiWorkOrderCompleteWorkOrderByPost },
    { text: '返工', fits: workStatus === completed, send: orders.apiWorkOrderReWorkOrderByPost },
  ].filter(({ fits }) => fits)
}

/** Until it is completed an order may be changed and cancelled, */
export const isOpen = ({ workStatus }: Pick<Order, 'workStatus'>): boolean => workStatus < STATUS.completed

const QUICK_OR_SALE = [2, 3, 4]
/** and where nothing is repaired, cancelled even then by those who may. */
export const canCancel = (order: Order, hasRight: boolean): boolean =>
  !!order.id &&
  (isOpen(order) || (order.workStatus === STATUS.completed && QUICK_OR_SALE.includes(order.workType) && hasRight))
