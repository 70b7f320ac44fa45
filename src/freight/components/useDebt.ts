import { shallowRef, type ShallowRef } from 'vue'
import type { Rule } from '@/components/form/check'
import { lookFirst, useLook } from '@/components/form/lostReply'
import { useForm, type Form } from '@/components/form/useForm'
import { allRows } from '@/components/list/allRows'
import { useAsked } from '@/components/list/useAsked'
import { Failure, usePage } from '@/runtime'
import { format } from '@/utils/dates'
import { isMoney } from '@/utils/money'
import { LOST } from '../api/codes'
import type { Paged, Rows } from '../api/paging'
import type { MoneySearch } from '../api/payables'
import { stillDue } from '../api/sums'

export interface Owed {
  id: number
  /** of its cargo, which has no second debt of the kind */
  sourceNo: string
  status: number
  amount: number
}
type Reply = { message?: string }

/** Money that is booked for a debt: all that is due, or a part of it. */
export interface Part {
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
  /** the debt that the page was opened with. It may be old by now. */
  given: Partial<Row> | undefined
  /** The list in which it stands as it is: whoever may settle debts may not always read a single one. */
  list: (asked: MoneySearch) => Promise<Rows<Row, unknown>>
  settled: (row: Row) => number
  /** can money be booked for it? */
  isOpen: (row: Row) => boolean
  /** what the remark begins with */
  remark?: (row: Row) => string
  rules?: Rule<Part>[]
  book: (part: Part, row: Row) => Promise<Reply>
  /** the list of what was booked, and what it tells of this part */
  booked: (asked: Required<Paged> & { keywords: string; status: '' }) => Promise<Rows<{ id: number }, unknown>>
  told: (part: Part) => object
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
  const { verb, given, settled, rights } = debt
  const row = shallowRef<Row>()
  const books = (now: Row) => rights.book && debt.isOpen(now)

  const { id, sourceNo = '' } = { ...given, id: Number(given?.id) || 0 }
  const asked = { keywords: sourceNo, status: '' } as const
  async function read(): Promise<Row> {
    if (!id || !sourceNo) throw new Failure('信息错误')
    const { data } = await debt.list({ ...asked, useCarTimeStart: '', useCarTimeEnd: '', pageIndex: 1, pageSize: 10 })
    const found = data.data.find(one => Number(one.id) === id)
    if (!found) throw new Failure(`该应${verb}单不存在或已被删除`)
    return (row.value = found)
  }

  const inTime = useLook()
  const time = format(new Date(), 'yyyy-MM-dd hh:mm:ss')
  const part: Form<Part> = useForm<Part, Reply>({
    subject: id,
    async load() {
      const now = await read()
      const remark = debt.remark?.(now) ?? ''
      return { amount: null, time, payType: null, remark, payImg: '' }
    },
    editable: () => books(row.value!),
    rules: [
      ['amount', `${verb}款金额不能为空`],
      [({ amount }) => isMoney(amount), `请输入正确的${verb}款金额`],
      ['time', `${verb}款日期不能为空`],
      ...(debt.rules ?? []),
      [
        ({ amount }) => amount! <= stillDue(row.value!.amount, settled(row.value!)),
        `${verb}款金额不能大于待${verb}金额`,
      ],
    ],
    shared: true,
    async send(typed) {
      try {
        return await debt.book(typed, row.value!)
      } catch (error) {
        void inTime(read) // less may be due by now
        throw error
      }
    },
    async listed() {
      // Whatever comes of it, it is told over what is settled by now.
      const all = allRows(async page => (await debt.booked({ ...asked, ...page })).data)
      const [rows] = await Promise.all([all, inTime(read)])
      return rows
    },
    listedAs: sent => ({ sourceNo, ...debt.told(sent) }),
  })

  const { leave } = usePage()
  const turn = useAsked<Row, Reply | undefined>({
    right: rights.expect,
    title: now => `您确定要${turned(now)}吗?`,
    text: '',
    send: lookFirst(
      now => debt.expect(now, isLost(now) ? 0 : LOST),
      async now => isLost(await read()) !== isLost(now),
    ),
    done: (_, reply) => leave(reply?.message || '操作成功'),
  })
  return { verb, settled, row, part, books, turn }
}
