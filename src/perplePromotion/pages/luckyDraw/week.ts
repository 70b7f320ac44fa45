import { format, getTowCatTime2 } from '@/utils/dates'

/** A member's running week of check-ins. */
export interface Week {
  /** days on which they have come */
  count: number
  hasToday: boolean
}

/** Where a week begins is the backend's word. Days count once, and only as many back as have been told. */
export function weekOf(records: readonly { createTime: string }[], now = new Date()): Week {
  const days = [...new Set(records.map(({ createTime }) => getTowCatTime2(createTime)))].slice(-7)
  const dayBefore = (ago: number) =>
    format(new Date(now.getFullYear(), now.getMonth(), now.getDate() - ago), 'yyyy-MM-dd')
  const [today, first] = [dayBefore(0), dayBefore(days.length)]
  return { count: days.filter(day => day >= first).length, hasToday: days.includes(today) }
}
