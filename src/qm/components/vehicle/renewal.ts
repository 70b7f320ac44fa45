import { watch } from 'vue'
import { messageOf } from '@/components/form/useForm'
import type { RecordForm } from '@/components/form/useRecordForm'
import { showModal, usePage, usePageQuery } from '@/runtime'
import { formatDate } from '@/utils/dates'
import { computeExpireDay } from '@/utils/periods'

interface Renewal<F> {
  /** what it is called: "年检" */
  name: string
  /** its first and its last day */
  days: [begins: keyof F & string, ends: keyof F & string]
  /** as it is stored */
  stored: () => F | null | undefined
  mayAdd: boolean
  /** Opens the form for a new one in place of this page, with what the user has typed here; `query` goes along. */
  begin: (typed: Partial<F>, query: { renews: number }) => unknown
}

/**
 * What runs out is renewed by a record of its own: typed over the old one, nobody would know any more when that was and what
 * it cost. Whoever changes the days of one that has run out, or will within a month, is asked which of the two they mean.
 */
export function useRenewal<F extends object>(form: RecordForm<F>, renewal: Renewal<F>): void {
  const { name, days, stored, mayAdd, begin } = renewal
  let isDecided = !form.id || !mayAdd

  async function ask() {
    const old = stored()
    const changed = form.changed() as (keyof F & string)[]
    if (isDecided || form.readonly || form.unsure || !old || !changed.some(field => days.includes(field))) return
    const end = formatDate(old[days[1]] as string)
    if (computeExpireDay(end).daysToExpireType === 3) return
    isDecided = true
    const { confirm, isClosed } = await showModal({
      title: `这是一条新的${name}吗？`,
      content: `原记录${end}到期。修改后，原来的日期和费用就查不到了。`,
      confirmText: `新增一条${name}`,
      cancelText: '修改原记录',
    })
    if (isClosed) {
      for (const day of days) form.value[day] = old[day]
      isDecided = false
    }
    if (!confirm) return
    const typed = Object.fromEntries(changed.map(field => [field, form.value[field]])) as Partial<F>
    form.forget()
    await begin(typed, { renews: form.id! })
  }
  watch(() => form.state === 'ready' && days.map(day => form.value[day]).join(), ask)
}

/** What makes a form that of the new one: its way back, on which the list of what runs out loses the old one's row. */
export function useRenewed() {
  const { leave } = usePage()
  const { renews } = usePageQuery()
  return {
    /** However it is begun again, what went out without an answer is found. */
    subject: renews,
    async done(reply: unknown): Promise<string | undefined> {
      if (!renews) return messageOf(reply)
      await leave(messageOf(reply), { renewed: Number(renews) })
      return undefined
    },
  }
}
