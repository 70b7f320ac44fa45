import type { Paging } from '@/components/list/usePaging'
import { useAsked } from '@/components/list/useAsked'
import { toast } from '@/runtime'
import type { StatusReply } from '@/store/backends'
import type { LeaseOrder } from '../api/orders'

interface Step {
  title: string
  /** what may be said with it */
  words: string
  send: (id: number, words: string) => Promise<StatusReply>
}

/** Something done to an order from its list, after a question. */
export const useOrderStep = (list: Pick<Paging<LeaseOrder>, 'update'>, { title, words, send }: Step) =>
  useAsked<LeaseOrder, StatusReply>({
    title,
    reason: words,
    answers: { confirmText: '是', cancelText: '否' },
    // Whatever came of it, the list shows: the other side may have been faster.
    send: ({ id }, said) => send(Number(id), said).finally(() => void list.update()),
    done: (_, { message }) => toast(message),
  })
export const cancelling = { title: '确定取消订单吗？', words: '输入取消原因' }
