import { lookFirst } from '@/components/form/lostReply'
import { useAsked } from '@/components/list/useAsked'
import { toast, usePage, useTitleBar } from '@/runtime'
import type { Rows } from '../api/paging'
import { goneFrom } from './stepOn'

const ALL = { status: '', useCarTimeStart: '', useCarTimeEnd: '', pageIndex: 1, pageSize: 100 }

/** The title bar's button that deletes the record on the page. */
export function useDeleteButton<T extends { id: number; sourceNo: string }>(options: {
  /** nothing until it is there */
  record: () => T | null | undefined
  right: boolean
  question: string
  /** what goes with it */
  note?: string
  /** what must be done first; an empty text when it may go */
  hindrance?: (record: T) => string
  send: (record: T) => Promise<{ message?: string }>
  /** the list in which it stands, asked for its cargo */
  list: (asked: typeof ALL & { keywords: string }) => Promise<Rows<{ id: number }, unknown>>
  gone?: () => unknown
}): void {
  const { record, right, question, note = '', hindrance, send, list, gone } = options
  const { leave } = usePage()
  const remove = useAsked<T, { message?: string } | undefined>({
    right,
    title: question,
    text: note,
    danger: true,
    send: lookFirst(
      send,
      goneFrom(({ sourceNo }) => list({ ...ALL, keywords: sourceNo })),
    ),
    async done(_, reply) {
      gone?.()
      await leave(reply?.message || '删除成功')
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
