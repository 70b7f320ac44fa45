import { decimal, sum } from '@/utils/money'
import type { ReceiptLine } from '../../api/money'

/** So much, in this way; while it is typed there may be neither. */
export interface PaymentLine {
  payAcount: string
  skPrice: number | null
  /** a code of `PaymentMethod` */
  sktype: string
}
export const paymentLine = (skPrice: number | null = null): PaymentLine => ({ payAcount: '', skPrice, sktype: '' })

export const paidSum = (lines: readonly PaymentLine[]): number => sum(lines.map(({ skPrice }) => skPrice)).toNumber()

/** What is sent: lines without an amount are none. */
export const paidLines = (lines: readonly PaymentLine[]): ReceiptLine[] =>
  lines.flatMap(line => (Number(line.skPrice) ? { ...line, skPrice: Number(line.skPrice) } : []))

/**
 * What is left of a bill for somebody to pay later. A line that holds all of it and has no method yet is no more than what
 * the page has proposed.
 */
export function stillOpen(due: number, lines: readonly PaymentLine[]): number {
  const [first] = lines
  const isProposed = lines.length === 1 && first!.skPrice === due && !first!.sktype
  return isProposed ? due : Math.max(0, decimal(due).minus(paidSum(lines)).toNumber())
}

/** The text of the button once the money comes to the bill, */
export const READY = '确认收款'
/** and until then what is missing. */
export function paymentText(due: number, lines: readonly PaymentLine[], credit: number | string | null = 0): string {
  const open = decimal(due).minus(paidSum(lines)).minus(decimal(credit))
  if (open.gt(0)) return `剩余待收${open.toNumber()}元`
  if (open.lt(0)) return `超出待收${open.abs().toNumber()}元`
  return lines.every(({ sktype }) => sktype) ? READY : '请选择收款方式'
}
