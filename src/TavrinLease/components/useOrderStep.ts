import { lookFirst } from '@/components/form/lostReply'
import type { Paging } from '@/components/list/usePaging'
import { useAsked } from '@/components/list/useAsked'
import { toast } from '@/runtime'
import type { StatusReply } from '@/store/backends'
import { CANCELLED, order, type LeaseOrder } from '../api/orders'

interface Step {
  title: string
  /** what may be said with it */
  words: string
  /** how the order may stand once it has worked */
  after: readonly number[]
  /** its customer does it */
  isUser?: boolean
  send: (id: number, words: string) => Promise<StatusReply>
}

/** Something done to an order from its list, after a question. */
export function useOrderStep(list: Pick<Paging<LeaseOrder>, 'update'>, step: Step) {
  const { title, words, after, isUser } = step
  const send = lookFirst(step.send, async id =>
    after.includes((await order(isUser).AppOrderGetDetail({ id })).data.orderStatus),
  )
  return useAsked<LeaseOrder, StatusReply | undefined>({
    title,
    reason: words,
    answers: { confirmText: '是', cancelText: '否' },
    // Whatever came of it, the list shows: the other side may have been faster.
    send: ({ id }, said) => send(Number(id), said).finally(() => void list.update()),
    done: (_, reply) => toast(reply?.message || '操作成功'),
  })
}
export const cancelling = { title: '确定取消订单吗？', words: '输入取消原因', after: [CANCELLED] }
