import { QUICK, SALE, STATUS, WASH, WHOLESALE } from '../../api/codes'
import { orders } from '../../api/orders'

interface Order {
  id?: number
  workStatus: number
  workType?: number
}

/** What can be done next with a stored order, and how it stands then. A wash is paid, and that is all. */
export function nextSteps({ id, workStatus, workType }: Order) {
  if (!id || workType === WASH) return []
  const { opened, quoted, building, completed } = STATUS
  return [
    {
      text: '报价确认',
      becomes: quoted,
      fits: workStatus === opened,
      send: orders.apiWorkOrderConfirmOrderquoteByPost,
    },
    { text: '施工', becomes: building, fits: workStatus <= quoted, send: orders.apiWorkOrderBuildOrderByPost },
    {
      text: '完工',
      becomes: completed,
      fits: workStatus <= building,
      send: orders.apiWorkOrderCompleteWorkOrderByPost,
    },
    { text: '返工', becomes: building, fits: workStatus === completed, send: orders.apiWorkOrderReWorkOrderByPost },
  ].filter(({ fits }) => fits)
}

/** Until it is completed an order may be changed and cancelled, */
export const isOpen = ({ workStatus }: Pick<Order, 'workStatus'>): boolean => workStatus < STATUS.completed

/** and where nothing is repaired, cancelled even then by those who may. They alone cancel a wash. */
export function canCancel(order: Order, hasRight: boolean): boolean {
  if (!order.id) return false
  if (isOpen(order)) return order.workType !== WASH || hasRight
  return order.workStatus === STATUS.completed && [QUICK, SALE, WHOLESALE].includes(order.workType as never) && hasRight
}

/** The way to an order's bill: its text, or nothing where there is none yet. Who has the car washed may pay before. */
export function billText({ id, workStatus, workType }: Order): '去收款' | '收款详情' | undefined {
  if (workStatus === STATUS.paid) return '收款详情'
  const isDue = workStatus === STATUS.settled || workStatus === STATUS.completed
  return isDue || (id && workType === WASH && isOpen({ workStatus })) ? '去收款' : undefined
}
