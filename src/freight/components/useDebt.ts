import { shallowRef, type ShallowRef } from 'vue'
import type { Rule } from '@/components/form/check'
import { useForm, type Form } from '@/components/form/useForm'
import { useAsked } from '@/components/list/useAsked'
import { usePage } from '@/runtime'
import { format } from '@/utils/dates'
import { isMoney } from '@/utils/money'
import { LOST } from '../api/codes'
import { stillDue } from '../api/sums'

interface Owed {
  id: number
  status: number
  amount: number
}
type Reply = { message?: string }

/** Money that is booked for a debt: all that is due, or a part of it. */
export interface Part {
  /** what was due before: it tells whether a part has arrived whose answer got lost */
  due: number
  amount: number | null
  time: string
  payType: number | null
  remark: string
  /** stored vouchers, joined with "," */
  payImg: string
}

export interface Debt<Row extends Owed> {
  /** 付: the company pays a driver. 收: a customer pays the company. */
  verb: '付' | '收'
  /** as it stands now: only the backend knows what is due */
  read: () => Promise<Row>
  settled: (row: Row) => number
  /** can money be booked for it? */
  isOpen: (row: Row) => boolean
  /** what the remark begins with */
  remark?: (row: Row) => string
  rules?: Rule<Part>[]
  book: (part: Part, row: Row) => Promise<Reply>
  /** `LOST`: nobody expects the rest any more; 0: somebody does again */
  expect: (row: Row, status: 0 | typeof LOST) => Promise<Reply>
  rights: { book: boolean; expect: boolean }
}
export interface OpenDebt<Row extends Owed> extends Pick<Debt<Row>, 'verb' | 'settled'> {
  row: Readonly<ShallowRef<Row | undefined>>
  part: Form<Part>
  /** it is open, and this user may book money for it */
  books: (row: Row) => boolean
  /** The other one of lost and expected. */
  turn: (row: Row) => unknown
}

const isLost = ({ status }: Owed): boolean => status === LOST
export const turned = (row: Owed): string => (isLost(row) ? '设为正常' : '设为坏账')

/** A debt that is settled in parts. Draw it with `DebtForm`. */
export function useDebt<Row extends Owed>(debt: Debt<Row>): OpenDebt<Row> {
  const { verb, read, settled, rights } = debt
  const row = shallowRef<Row>()
  const books = (now: Row) => rights.book && debt.isOpen(now)
  const dueOf = (now: Row) => stillDue(now.amount, settled(now))

  const time = format(new Date(), 'yyyy-MM-dd hh:mm:ss')
  const part: Form<Part> = useForm<Part, Reply>({
    async load() {
      const now = (row.value = await read())
      if (!books(now)) part.forget() // what was typed can't be sent any more
      const remark = debt.remark?.(now) ?? ''
      return { due: dueOf(now), amount: null, time, payType: null, remark, payImg: '' }
    },
    rules: [
      ['amount', `${verb}款金额不能为空`],
      [({ amount }) => isMoney(amount), `请输入正确的${verb}款金额`],
      ['time', `${verb}款日期不能为空`],
      ...(debt.rules ?? []),
      [({ amount, due }) => amount! <= due, `${verb}款金额不能大于待${verb}金额`],
    ],
    shared: true,
    send: typed => debt.book(typed, row.value!),
    arrived: async ({ amount, due }) => dueOf(await read()) === stillDue(due, amount),
  })

  const { leave } = usePage()
  const turn = useAsked<Row, Reply>({
    right: rights.expect,
    title: now => `您确定要${turned(now)}吗?`,
    text: '',
    send: now => debt.expect(now, isLost(now) ? 0 : LOST),
    done: (_, { message }) => leave(message || '操作成功'),
  })
  return { verb, settled, row, part, books, turn }
}
