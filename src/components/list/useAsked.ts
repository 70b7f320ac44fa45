import { isOnline, report, showModal, textOf, toast } from '@/runtime'
import { isLost, LOST } from '../form/lostReply'
import { NO_RIGHT } from './useRecords'

interface Question<Row, Reply> {
  right?: boolean
  title: string | ((row: Row) => string)
  text?: string | ((row: Row) => string)
  /** Asks for a few words, too, under this placeholder: why, or what there is to note. They may be none. */
  reason?: string
  /** the two answers, where they aren't 确定 and 取消 */
  answers?: { confirmText: string; cancelText: string }
  /** it deletes, cuts off or unbinds */
  danger?: boolean
  send: (row: Row, reason: string) => Promise<Reply>
  /** after it has worked */
  done?: (row: Row, reply: Reply) => unknown
}

const textFor = <Row>(text: string | ((row: Row) => string), row: Row) => (typeof text === 'string' ? text : text(row))

/**
 * Something done to a record from its list, after a question. What was refused can be tried again or given up. Answers
 * false to those who may not, so that their tap goes on to the record.
 */
export function useAsked<Row, Reply = unknown>({
  right = true,
  title,
  text = '',
  reason,
  answers,
  danger,
  send,
  done,
}: Question<Row, Reply>) {
  let busy = false
  async function run(row: Row) {
    if (busy) return
    busy = true
    let [refusal, said] = ['', '']
    const question = { title: textFor(title, row), danger, ...answers }
    const ask = () =>
      showModal({
        ...question,
        refusal,
        content: textFor(text, row),
        ...(reason === undefined ? {} : { placeholder: reason, value: said, lines: true }),
      })
    try {
      for (let answer = await ask(); answer.confirm; answer = await ask()) {
        said = answer.value.trim()
        const wasOnline = isOnline.value
        let reply
        try {
          reply = await send(row, said)
        } catch (error) {
          report(error)
          // The next question takes the place of what was reported.
          refusal = isLost(error, wasOnline) ? LOST : textOf(error)
          continue
        }
        return await done?.(row, reply)
      }
    } finally {
      busy = false
    }
  }
  return (row: Row): false | Promise<void> => {
    if (right) return run(row) as Promise<void>
    toast(NO_RIGHT)
    return false
  }
}
