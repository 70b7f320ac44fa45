import { daysBetween, parseDate } from '@/utils/dates'

/** How long something still holds, a day counting as a whole. */
export interface Expiry {
  days: number
  state: 'expired' | 'soon' | 'fine'
  /** "已到期3天", "还剩12天", "-" without a date */
  text: string
}

const SOON = 30

export function expiryOf(end: string | null | undefined): Expiry {
  const date = parseDate(end || undefined)
  if (!date) return { days: 0, state: 'fine', text: '-' }
  const left = daysBetween(new Date(), date)
  if (left < 0) return { days: -left, state: 'expired', text: `已到期${-left}天` }
  return { days: left, state: left < SOON ? 'soon' : 'fine', text: `还剩${left}天` }
}
