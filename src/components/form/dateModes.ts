/** How each kind of date field shows it. */
export const datePatterns = {
  date: 'yyyy-MM-dd',
  month: 'yyyy-MM',
  datetime: 'yyyy-MM-dd hh:mm',
  time: 'hh:mm',
} as const
/** What it gives to the form, which sends it as it is. */
export const sentPatterns = { ...datePatterns, datetime: 'yyyy-MM-dd hh:mm:ss' } as const
export type DateMode = keyof typeof datePatterns
