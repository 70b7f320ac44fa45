import { lookFirst } from '@/components/form/lostReply'
import type { Stored } from '@/components/record/useRecord'
import { Refused } from '@/runtime'
import type { Rows } from '../api/paging'

/**
 * Something done to a record that others work on, too. When the last answer got lost it looks first whether that was enough;
 * after a refusal the page shows how things stand by now.
 */
export function stepOn<A extends unknown[], Reply>(
  record: Stored<unknown>,
  send: (...args: A) => Promise<Reply>,
  arrived: (...args: A) => Promise<boolean>,
): (...args: A) => Promise<Reply | undefined> {
  const step = lookFirst(send, arrived)
  return async (...args) => {
    try {
      return await step(...args)
    } catch (error) {
      if (error instanceof Refused) void record.reload()
      throw error
    }
  }
}

/** A record is deleted when its list is there without it. */
export const goneFrom =
  <Row extends { id: number }>(list: (row: Row) => Promise<Rows<{ id: number }, unknown>>) =>
  async (row: Row): Promise<boolean> =>
    !(await list(row)).data.data.some(({ id }) => Number(id) === Number(row.id))
