import type { StatusReply } from '@/store/backends'

/** What lists are asked for besides their own words, */
export interface Paged {
  pageIndex: number
  pageSize?: number
}
/** and how they answer: a page of rows, how many there are in all, and what they come to. */
export type Rows<Row, Sums = undefined> = StatusReply<{ data: Row[]; count: number; data2: Sums }>
