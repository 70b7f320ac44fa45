import { decimal, sum } from '@/utils/money'
import { moneyDirections, type FinanceItem } from '../../../api/settlements'

/** Which way money goes: back to the customer, or collected from them. */
export const [REFUND, COLLECT] = [1, 2]
export const directions = Object.entries(moneyDirections).map(([value, text]) => ({ value: Number(value), text }))

export interface Bill {
  direction: number
  /** never negative */
  amount: number
}

/** An empty amount is 0; what is no amount doesn't count. */
const counts = ({ amount }: Pick<FinanceItem, 'amount'>) => /^(\d+(\.\d{1,3})?)?$/.test(String(amount))

/**
 * What a deposit and the items of a bill come to: what is left of the deposit goes back, what goes beyond it is collected.
 */
export function getAmountCount(
  deposit: number | null | undefined,
  items: readonly Pick<FinanceItem, 'incomeType' | 'amount'>[],
): Bill {
  const balance = sum([
    deposit,
    ...items.filter(counts).map(({ incomeType, amount }) => decimal(amount).times(incomeType === REFUND ? 1 : -1)),
  ])
  return { direction: balance.greaterThan(0) ? REFUND : COLLECT, amount: balance.abs().toNumber() }
}
