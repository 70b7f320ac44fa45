import { decimal, multiply, sum } from '../../../utils/money.ts'
import type { PurchaseLine } from '../../api/buying'

type Priced = Pick<PurchaseLine, 'number' | 'entryprice'>
export const amountOf = ({ number, entryprice }: Priced): number => multiply(number, entryprice).toNumber()
export const sumOf = (lines: readonly Priced[]): number => sum(lines.map(amountOf)).toNumber()

/** The tax that the price of one contains, however many are bought. */
export function taxIn({ entryprice, taxRate }: Pick<PurchaseLine, 'entryprice' | 'taxRate'>) {
  const price = decimal(entryprice)
  // To the cent; a screw for 0.125 would have a tax below nothing.
  const noTaxAmount = price.div(decimal(taxRate).div(100).plus(1)).toDecimalPlaces(Math.max(2, price.decimalPlaces()))
  return { noTaxAmount: noTaxAmount.toNumber(), taxAmount: price.minus(noTaxAmount).toNumber() }
}
