import { calls } from '@/runtime'
import { lease, leaseForCustomers, type StatusReply } from '@/store/backends'

export interface Paging {
  pageIndex: number
  pageSize: number
}
export type Page<Row> = StatusReply<{ data: Row[]; count: number }>

/**
 * Calls that serve customers and merchants: each side asks with its own token. Pages tell one another by `isUser` in the
 * address that a customer is looking.
 */
export function forBothSides<const Table extends Parameters<typeof calls>[1]>(table: Table) {
  const [customers, merchants] = [calls(leaseForCustomers, table), calls(lease, table)]
  return (isUser?: unknown) => (isUser ? customers : merchants)
}
