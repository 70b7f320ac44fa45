/** in ms */
export const DAY = 86_400_000

const two = (value: number) => String(value).padStart(2, '0')

/** The backends' time text, in local time: "2025-03-01T08:30:00". */
export const timeText = (time: Date): string =>
  `${time.getFullYear()}-${two(time.getMonth() + 1)}-${two(time.getDate())}T` +
  `${two(time.getHours())}:${two(time.getMinutes())}:${two(time.getSeconds())}`

export const now = (): string => timeText(new Date())

/** Rows are dated from now, so that the world is always fresh. */
export const minutesAgo = (minutes: number): string => timeText(new Date(Date.now() - minutes * 60_000))
export const daysAgo = (days: number): string => minutesAgo(days * 24 * 60)

/** "2025-03-01" */
export const dayFromNow = (days: number): string => daysAgo(-days).slice(0, 10)
export const today = (): string => dayFromNow(0)
/** "2025-03-01", or such a day with a time */
export const isDay = (text: string): boolean =>
  /^\d{4}-\d\d-\d\d([ T]\d\d:\d\d(:\d\d)?)?$/.test(text) && !Number.isNaN(Date.parse(text))
