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
