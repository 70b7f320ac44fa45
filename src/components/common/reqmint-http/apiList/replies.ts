import { Refused } from '@/runtime'

/** The forms in which the content backend answers. */
export interface ContentReply<T = unknown> {
  res: boolean | 1
  msg?: string
  message?: string
  data: T
}
export interface ContentCodeReply<T = unknown> {
  code: number | string
  msg?: string
  data: T
}
export interface ContentStatusReply<T = unknown> {
  statuscode: number
  message?: string
  data: T
}
export interface ContentStateReply<T = unknown> {
  state: string | number
  message?: string
  data: T
}

/** Some rows are right whatever `res` says. */
export const withData = { accept: ({ data }: { data: unknown }, usual: boolean): boolean => usual || !!data }
/** A 0 in place of what was written: nothing was. */
export const written = { accept: ({ data }: { data: unknown }, usual: boolean): boolean => usual && data !== 0 }
/** What to tell of a refusal that gives no reason. */
export const orElse = (text: string) => ({
  says: ({ msg, message }: { msg?: string; message?: string }): string => msg || message || text,
})

/** The backend has looked at it and said no: no fault of the network, and no session that has ended. */
export const isTurnedDown = (error: unknown): error is Refused =>
  error instanceof Refused && (error.reply as { res?: unknown } | null)?.res !== undefined
