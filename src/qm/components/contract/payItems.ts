import { countMonths, intervalDay2, intervalMonth, intervalWeek } from '@/utils/periods'
import { isMoney, sum } from '@/utils/money'
import { FULL_PRICE, MONTHLY, PURCHASE, RENT, type PayItem, type PlanRow, type SplitRow } from '../../api/contracts'

/** What the page of one item must know of its contract. */
export interface PayItemNeeds {
  startTime: string
  endTime: string
  /** 0: anything may be paid for */
  contractType: number
  /** the types that the contract has already */
  taken: number[]
}

type Text = string | number | null | undefined

/** By the code of the pay method; the dictionary only names it. */
const counts: Record<string, (start: string, end: string) => number> = {
  1: () => 1,
  2: countMonths,
  3: intervalMonth,
  4: (start, end) => Math.ceil(countMonths(start, end) / 3),
  5: (start, end) => Math.ceil(countMonths(start, end) / 12),
  6: intervalWeek,
  7: countMonths,
  8: intervalMonth,
  9: intervalWeek,
  10: (start, end) => intervalDay2(start, end),
}

/** How many instalments a pay method makes of a term; an empty text while that can't be said, or the term ends before it begins. */
export function computeStage(
  payMethod: Text,
  start: string | null | undefined,
  end: string | null | undefined,
): string {
  const isTerm = !!start && !!end && intervalDay2(start, end) > 0
  return isTerm ? String(counts[String(payMethod)]?.(start, end) ?? '') : ''
}

/** The pay items after the contract's dates have changed; splits stay as they are. */
export const recounted = (terms: { startTime: string; endTime: string; payItem: PayItem[] }): PayItem[] =>
  terms.payItem.map(item => ({
    ...item,
    stage: Number(computeStage(item.payMethod, terms.startTime, terms.endTime)),
  }))

/** a day of the month, as people write it */
export const isDueDay = (typed: string): boolean => /^([1-9]|[12]\d|3[01])$/.test(typed)
export const WRONG_DUE_DAY = '缴款日只能为1~31的数字'

/** Only rent that is paid by the month can be split into instalments of different amounts. */
export const canSplit = (type: Text, payMethod: Text): boolean => Number(type) === RENT && Number(payMethod) === MONTHLY
export const splitOf = (item: { type: Text; payMethod: Text; splitList?: SplitRow[] | null }): SplitRow[] =>
  (canSplit(item.type, item.payMethod) && item.splitList) || []

/** "1期：3000元/期", "2~12期：2500元/期" */
export function formatSplitListText(rows: SplitRow[], ending = ''): string[] {
  let before = 0
  return rows.map(({ amount, stage }) => {
    const first = before + 1
    before += stage
    return `${first === before ? first : `${first}~${before}`}期：${amount}元/期${ending}`
  })
}

export const NOT_IN_SUM = '分期数之和必须等于总分期数'
export const ONLY_FULL_PRICE = '合同类型为一次性购车时，收款项只能添加全款'

/** What is wrong with split rows, typed or kept; an empty text when nothing is. */
export function splitProblem(rows: readonly { amount: Text; stage: Text }[], stage: Text): string {
  if (!rows.every(({ amount }) => isMoney(amount))) return '请输入正确的金额'
  const isWhole = rows.every(row => /^[1-9]\d*$/.test(String(row.stage)))
  return isWhole && sum(rows.map(row => row.stage)).equals(Number(stage)) ? '' : NOT_IN_SUM
}

/** The dates, the contract's type and the method may have changed since an item was made. */
export function itemsProblem(items: readonly PayItem[], contractType?: Text): string {
  if (!items.length) return '最少添加一条收款项'
  if (Number(contractType) === PURCHASE && items.some(({ type }) => type !== FULL_PRICE)) return ONLY_FULL_PRICE
  const problems = items.map(item => splitOf(item).length && splitProblem(splitOf(item), item.stage))
  return problems.find(Boolean) || ''
}

/** A contract's pay items as they are sent, and the split of the one that has one. */
export function payItemsToSend(items: readonly PayItem[]): { payItem: PayItem[]; stages: SplitRow[] } {
  const payItem = items.map(item => ({
    ...item,
    firstPayTime: (item.firstPayTime ?? '').slice(0, 10),
    stage: Number(item.stage),
    amount: Number(item.amount),
    type: Number(item.type),
    payMethod: Number(item.payMethod),
    splitList: splitOf(item),
  }))
  return { payItem, stages: payItem.find(({ splitList }) => splitList.length)?.splitList ?? [] }
}

/** What tells a contract's items from those of another, however the backend has written them down. */
export const amountsOf = (items: readonly PayItem[]): Pick<PayItem, 'type' | 'payMethod' | 'amount'>[] =>
  items.map(({ type, payMethod, amount }) => ({ type, payMethod, amount }))

/** "3000/12期" */
export const amountText = ({ amount, stage }: Pick<PlanRow, 'amount' | 'stage'>): string =>
  `${amount || 0}${stage ? `/${stage}期` : ''}`

/** "租金共30000元;押金共2000元", in the order in which the plan begins with them */
export function planSums(rows: readonly PlanRow[], names: Record<string, string>): string {
  const types = [...new Set(rows.map(({ type }) => type))]
  const total = (type: number) => sum(rows.filter(row => row.type === type).map(({ amount }) => amount))
  return types.map(type => `${names[type] ?? ''}共${total(type)}元`).join(';')
}
