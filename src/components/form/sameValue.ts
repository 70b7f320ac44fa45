import { format } from '@/utils/dates'

/** Is this what was sent? Backends write numbers and days in their own way, and what is empty as nothing, 0 or an empty text. */
export const isSameValue = (sent: unknown, stored: unknown): boolean =>
  String(sent ?? '') === String(stored ?? '') ||
  Number(sent ?? 0) === Number(stored ?? 0) ||
  (!!format(sent as string, 'yyyy') && format(sent as string, 'yyMMddhhmm') === format(stored as string, 'yyMMddhhmm'))
