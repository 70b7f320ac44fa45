import type { Rule } from '@/components/form/check'
import { holds } from '@/components/form/listed'
import { useLook } from '@/components/form/lostReply'
import { useForm, type Form } from '@/components/form/useForm'
import { isRefusal, redirectTo, toast, usePageQuery, useTitleBar } from '@/runtime'
import { useStore } from '@/store'
import { can } from '@/store/rights'
import { format } from '@/utils/dates'
import { settlements, stepsDone, type StepKey } from '../../../api/settlements'
import { steps } from './steps'

/** The fields of a step, of which numbers are empty until they are typed. */
export type Entry<Step, Typed extends keyof Step = never> = Omit<Step, Typed> & { [K in Typed]: number | null }

type Rows = Partial<Record<'item' | 'items', unknown>>

export interface StepOptions<F extends StepKey, Sent> {
  /** a step that was never filled in: by whom and when it is done, to begin with */
  blank: (me: string, time: string) => Omit<F, keyof StepKey | 'add' | 'contractNo'>
  /** what was saved the last time; nothing is an answer too */
  read: (key: StepKey) => Promise<object | null | undefined>
  rules: Rule<F>[]
  /** the form as the backend takes it */
  write: (form: F) => Sent
  send: (sent: Sent) => Promise<unknown>
}

/**
 * One of a settlement's five steps: filled in when the address says `add`, else only read. Draw it with `FormPage`, which
 * keeps it closed until everything that it needs is in.
 */
export function useStep<F extends StepKey, Sent extends object>(
  index: number,
  { blank, read, rules, write, send }: StepOptions<F, Sent>,
): Form<F> & { key: StepKey } {
  const { label, page, fill, view } = steps[index]!
  const { add, accountsId, contractId, contractNo, fleetId } = usePageQuery()
  const key: StepKey = { accountsId: Number(accountsId) || 0, contractId: Number(contractId) || 0 }
  const fills = add !== undefined
  if (!fills) useTitleBar(() => ({ title: `${label}详情` }))

  const inTime = useLook()
  const isDone = async () => stepsDone((await settlements.APPContractAccountsGetById(key)).data) > index

  const form = useForm<F, unknown>({
    async load() {
      const saved = (await read(key)) as { items?: unknown[] | null } | null | undefined
      return {
        ...blank(useStore().qm_user_info.fullName ?? '', format(new Date(), 'yyyy-MM-dd hh:mm')),
        ...(saved && { ...saved, items: saved.items ?? [] }),
        // Last: what was saved may belong to the contract alone, and to no settlement.
        ...key,
        ...(index ? { contractNo } : fleetId !== undefined && { fleetId: Number(fleetId) }),
        add: true,
      } as unknown as F
    },
    rules,
    async send(record) {
      try {
        return await send(write(record))
      } catch (error) {
        if (isRefusal(error) && (await inTime(isDone))) showTheirs()
        throw error
      }
    },
    async arrived(record) {
      if (!(await isDone())) return false
      const [stored, sent] = [await read(key), write(record) as Rows]
      // The bill and the tail money go out with other steps' rows, too; an inspection's rows come back under both names.
      const rows = [sent.item ?? sent.items, (record as Rows).items]
      if (rows.some(items => holds(stored, { ...sent, items }))) return true
      toast('该步骤已完成')
      showTheirs()
      return false
    },
  })
  /** A colleague was faster, with other figures: there is nothing left to send. */
  function showTheirs() {
    form.forget()
    if (can('APPContractAccounts', view))
      void redirectTo(`qm/pages/contractAccounts/${page}`, { accountsId, contractId, contractNo, fleetId })
  }
  const button = fills && can('APPContractAccounts', fill) ? '提交' : ''
  return Object.assign(form, { key, button, readonly: !fills })
}
