export type DateLike = Date | number | string | null | undefined
type Text = string | null | undefined

const minute = 60_000
const hour = 60 * minute
export const day = 24 * hour

/**
 * Backend dates are local-time texts ("2024-05-07T08:09:10.123", "2024/5/7", "2024-05"): whatever follows the seconds is
 * ignored, a zone too. Undefined for anything that is no date; "0001-01-01" is their word for none.
 */
export function parseDate(value: DateLike): Date | undefined {
  if (typeof value !== 'string') {
    const date = new Date(value ?? NaN)
    return isNaN(date.getTime()) ? undefined : date
  }
  const found = /^\s*(\d{4})[-/.](\d{1,2})(?:[-/.](\d{1,2})(?:[T ]+(\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)?)?/.exec(value)
  if (!found || found[1] === '0001') return undefined
  const [year = 0, month = 0, dayOfMonth = 1, hours = 0, minutes = 0, seconds = 0] = found
    .slice(1)
    .map((part?: string) => (part ? Number(part) : undefined))
  const date = new Date(2000, 0, 1, hours, minutes, seconds)
  date.setFullYear(year, month - 1, dayOfMonth)
  return date.getMonth() + 1 === month ? date : undefined
}

export const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate())
/** calendar days; negative when `to` is the earlier */
export const daysBetween = (from: Date, to: Date) =>
  Math.round((startOfDay(to).getTime() - startOfDay(from).getTime()) / day)

/** Letters: y year, M month, d day, h hour (0 to 23), m minute, s second, S milliseconds, q quarter. */
export function format(value: DateLike, pattern: string): string {
  const date = parseDate(value)
  if (!date) return ''
  const parts: Record<string, number> = {
    M: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    m: date.getMinutes(),
    s: date.getSeconds(),
    S: date.getMilliseconds(),
    q: Math.floor(date.getMonth() / 3) + 1,
  }
  return pattern.replace(/([yMdhmsSq])\1*/g, (run, letter: string) =>
    letter === 'y'
      ? String(date.getFullYear()).padStart(4, '0').slice(-run.length)
      : String(parts[letter]).padStart(run.length, '0'),
  )
}

/** "2024-05-07 08:09:10": what forms begin with */
export const timeNow = (): string => format(new Date(), 'yyyy-MM-dd hh:mm:ss')

/**
 * "2024-05-07", or another pattern. Its letters differ from those of `format`: Y year, m month, d day, H hour, M minute,
 * S second, q quarter; and in words W (一, 周一, 星期一), Q (一, QQQQ 第一季度), Z (week of the year, ZZZ 第19周).
 */
export function formatDate(value: DateLike, pattern = 'YYYY-mm-dd'): string {
  const date = parseDate(value)
  if (!date) return ''
  return pattern.replace(/([YmdHMSqWQZ])\1*/g, (run, letter: string) => {
    if (letter === 'W') return (['', '周', '星期'][run.length - 1] ?? '') + '日一二三四五六'[date.getDay()]
    if (letter === 'Q') {
      const quarter = '一二三四'[Math.floor(date.getMonth() / 3)]!
      return run.length === 4 ? `第${quarter}季度` : quarter
    }
    if (letter === 'Z') {
      const newYear = new Date(date.getFullYear(), 0, 1)
      const week = Math.floor((daysBetween(newYear, date) + ((newYear.getDay() + 6) % 7)) / 7) + 1
      return run.length === 3 ? `第${week}周` : String(week).padStart(run.length, '0')
    }
    const number = format(date, { Y: 'yyyy', m: 'M', d: 'd', H: 'h', M: 'm', S: 's', q: 'q' }[letter]!)
    return number.padStart(run.length, '0')
  })
}

/** News: "刚刚", then seconds, minutes, hours and days ago, from the third day on the date. */
export function formatPast(time: DateLike): string {
  const date = parseDate(time)
  if (!date) return ''
  const past = Date.now() - date.getTime()
  if (past < 10_000) return '刚刚'
  if (past < minute) return `${Math.floor(past / 1000)}秒前`
  if (past < hour) return `${Math.floor(past / minute)}分钟前`
  if (past < day) return `${Math.floor(past / hour)}小时前`
  if (past < 3 * day) return `${Math.floor(past / day)}天前`
  return formatDate(date)
}

/** Posts, comments and letters. Mode 2 leaves the time of day out once a week has passed. */
export function getDiffTime(time: DateLike, withYear = false, mode?: 2): string {
  const date = parseDate(time)
  if (!date) return ''
  const past = Date.now() - date.getTime()
  if (past < 0) return ''
  if (past >= 7 * day) return format(date, mode === 2 ? 'yyyy-MM-dd' : 'yyyy-MM-dd hh:mm')
  if (past > day) return format(date, withYear ? 'yyyy-MM-dd hh:mm' : 'MM-dd hh:mm')
  if (date.getDate() !== new Date().getDate()) return format(date, '昨天hh:mm')
  if (past >= hour) return `${Math.floor(past / hour)}小时前`
  if (past >= minute) return `${Math.floor(past / minute)}分钟前`
  return '刚刚'
}

// The cutters below keep a text that is no date ("长期") as it is.
const known = (text: Text) => (text?.startsWith('0001-') ? '' : (text ?? ''))

/** "2024年05月" */
export function getTowCatTime(text: Text): string {
  const [year = '', month] = known(text).split('-')
  return month ? `${year}年${month}月` : year
}

/** "2024-05-07" */
export const getTowCatTime2 = (text: Text): string => known(text).split('T')[0]!

/** "2024-05" */
export const getTowCatTime3 = (text: Text): string => getTowCatTime2(text).split('-').slice(0, 2).join('-')

/** Is the date today or later? */
export function getTowCatTime4(text: Text): boolean {
  const date = parseDate(text)
  return !!date && daysBetween(new Date(), date) >= 0
}

/** Days since the date, which counts itself: 1 for today. */
export function getTowCatTime5(text: Text): number {
  const date = parseDate(text)
  return date ? daysBetween(date, new Date()) + 1 : 0
}

/** "2024.05.07" */
export const getTowCatTime6 = (text: Text): string => getTowCatTime2(text).replaceAll('-', '.')

/** "2024-05-07 08:09:10" */
export const timewhole = (text: Text): string => known(text).replace('T', ' ').slice(0, 19)

/** "2024-05-07 08:09" */
export const timeall = (text: Text): string => timewhole(text).slice(0, 16)
