/*
 * Shortens large numbers with a Chinese or English unit, either as one text or as value and unit
 * apart. Numeric strings are read as numbers first, and anything else passes through unchanged.
 */
import { decimal } from '@/utils/money'

/**
 * Must run from the largest to the smallest, since the first step exceeded is taken; the other way
 * round, 123456 would be counted in thousands.
 */
const steps = [
  { above: 10_000_000, zh: '千万', en: 'kw' },
  { above: 10_000, zh: '万', en: 'w' },
  { above: 1_000, zh: '千', en: 'k' },
] as const

interface Options {
  format?: 'zh' | 'en'
  /** decimals at most */
  fixedNum?: number
}
export interface Shortened<Value> {
  value: Value | number
  unit: string
}

/** 123456 → "12.35万", or with `join: false` { value: 12.35, unit: '万' }. What is no number stays as it is. */
export function shortenNumber<Value>(value: Value, options: Options & { join: false }): Shortened<Value>
export function shortenNumber<Value>(value: Value, options?: Options & { join?: true }): Value | string
export function shortenNumber<Value>(
  value: Value,
  { format = 'zh', fixedNum = 2, join = true }: Options & { join?: boolean } = {},
): Shortened<Value> | Value | string {
  // A blank string is left alone, because Number('') is 0 and an empty field would show as a zero.
  const read = typeof value === 'string' && value.trim() ? Number(value) : value
  if (typeof read !== 'number' || Number.isNaN(read)) return join ? value : { value, unit: '' }
  const step = steps.find(({ above }) => read > above)
  const number =
    step && Number.isFinite(read) ? decimal(read).div(step.above).toDecimalPlaces(fixedNum).toNumber() : read
  const unit = step?.[format] ?? ''
  return join ? `${number}${unit}` : { value: number, unit }
}
