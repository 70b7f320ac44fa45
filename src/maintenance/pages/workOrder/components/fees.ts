import { decimal, multiply } from '@/utils/money'

/** A management fee as it is worked out at the counter. */
export interface Fee {
  /** so many per cent of what labour or parts come to, */
  manageRatio: number | null
  /** and so many per cent of that are charged */
  manageZk: number | null
  managePrice: number | null
}
export const noFee: Fee = { manageRatio: null, manageZk: 100, managePrice: null }

/** What follows from the field that was typed in. `base` is what labour or parts come to. */
export function feeAfter(typed: keyof Fee, { manageRatio, manageZk, managePrice }: Fee, base: number): Partial<Fee> {
  const full = multiply(base, manageRatio).div(100).toDecimalPlaces(2)
  if (typed !== 'managePrice') {
    const charged = typed === 'manageRatio' && !manageRatio ? 100 : manageZk
    return { manageZk: charged, managePrice: multiply(full, charged).div(100).toDecimalPlaces(2).toNumber() }
  }
  const price = decimal(managePrice)
  const charged = full.isZero() || price.isZero() ? decimal(100) : price.div(full).toDecimalPlaces(2).times(100)
  if (charged.lt(100)) return { manageZk: charged.toNumber() }
  return { manageRatio: base ? price.div(base).times(100).toDecimalPlaces(2).toNumber() : 0 }
}
