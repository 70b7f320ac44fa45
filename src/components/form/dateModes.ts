/** How a date is shown and stored in each kind of field. */
export const datePatterns = {
  date: 'yyyy-MM-dd',
  month: 'yyyy-MM',
  datetime: 'yyyy-MM-dd hh:mm',
  time: 'hh:mm',
} as const
export type DateMode = keyof typeof datePatterns
