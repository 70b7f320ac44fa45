/** The form in which the fleet, workshop and lease-store backends answer. */
export interface StatusReply<T = unknown> {
  status: number
  message?: string
  data: T
}
