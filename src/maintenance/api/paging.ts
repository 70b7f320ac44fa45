import type { StatusReply } from '@/store/backends'

/** What lists are asked for besides their own words, */
export interface Paged {
  pageIndex: number
  pageSize?: number
}
/** and how they answer: a page of rows, and how many there are in all. */
export type PageReply<Row, More = unknown> = StatusReply<{ data: Row[]; totalcount: number } & More>
