import { useAsked } from '@/components/list/useAsked'
import { toast, usePage, useTitleBar } from '@/runtime'

/** The title bar's button that deletes the record on the page. */
export function useDeleteButton<T>(options: {
  /** nothing until it is there */
  record: () => T | null | undefined
  right: boolean
  question: string
  /** what goes with it */
  note?: string
  /** what must be done first; an empty text when it may go */
  hindrance?: (record: T) => string
  send: (record: T) => Promise<{ message?: string }>
  gone?: () => unknown
}): void {
  const { record, right, question, note = '', hindrance, send, gone } = options
  const { leave } = usePage()
  const remove = useAsked({
    right,
    title: question,
    text: note,
    danger: true,
    send,
    async done(_, { message }) {
      gone?.()
      await leave(message || '删除成功')
    },
  })
  useTitleBar(() => {
    const shown = record()
    if (!shown) return {}
    const tap = () => {
      const first = right && hindrance?.(shown)
      return first ? toast(first) : remove(shown)
    }
    return { buttons: [{ text: '删除', tap }] }
  })
}
