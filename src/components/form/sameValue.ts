import { format } from '@/utils/dates'

/**
 * Is this what was sent? Backends write numbers and days in their own way, what is empty as nothing, 0 or an empty text, and
 * texts without the blank that keyboards put behind a word.
 */
export const isSameValue = (sent: unknown, stored: unknown): boolean =>
  String(sent ?? '').trim() === String(stored ?? '').trim() ||
  Number(sent ?? 0) === Number(stored ?? 0) ||
  // Days are sent as texts. A number is none: as moments, all small ones lie in the same minute.
  (typeof sent === 'string' &&
    !!format(sent, 'yyyy') &&
    format(sent, 'yyMMddhhmm') === format(stored as string, 'yyMMddhhmm'))
