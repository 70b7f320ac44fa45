/*
 * Prepares what the ledger page asks for and shows: a chosen month becomes the start and end of a
 * query, and amounts become text with separators. The two kinds of query differ in their length
 * and in the time of their last day.
 */
import { format, parseDate } from '@/utils/dates'
import { decimal } from '@/utils/money'
import type { LedgerQuery } from '../../api/reports'

export const DAYS = 1
export const MONTHS = 2

/** The days of a month ("2024-03"), or twelve months that begin with it. */
export function ledgerQuery(dayType: number, month: string): LedgerQuery {
  const first = parseDate(month)!
  const months = dayType === DAYS ? 1 : 12
  // Day 0 is the last day of the month before, and months past December roll into the next year.
  // For 2024-03 and twelve months this is day 0 of March 2025, so 2025-02-28.
  const last = new Date(first.getFullYear(), first.getMonth() + months, 0)
  return {
    dayType,
    startTime: format(first, 'yyyy-MM-dd 00:00:00'),
    endTime: format(last, `yyyy-MM-dd ${dayType === DAYS ? '00:00:00' : '23:59:59'}`),
  }
}

/** 1234567.25 → "1,234,567.3", 1500 → "1,500" */
export function ledgerAmount(amount: number | null | undefined): string {
  const value = decimal(amount)
  // Whether a decimal is shown depends on the amount before rounding: 100.04 is written 100.0, and
  // 100 stays 100.
  const [whole = '', tenths] = value.toFixed(value.isInteger() ? 0 : 1).split('.')
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), tenths].filter(Boolean).join('.')
}
