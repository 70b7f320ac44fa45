type Rows<Row> = readonly Row[] | null | undefined
/** The workshop calls it `totalcount`, the others `count`, if they count at all. */
type Reply<Row> = Rows<Row> | { data?: Rows<Row>; totalcount?: number; count?: number }

const AT_ONCE = 1000
/** However few a backend sends at once, it sends as many as these. */
const AT_LEAST = 100

/**
 * All rows of a call that answers them by pages. A backend may send fewer at once than it is asked for: it is asked again
 * until all that it counts are there, or nothing new comes.
 */
export async function allRows<Row extends { id: unknown }>(
  load: (asked: { pageIndex: number; pageSize: number }) => Promise<Reply<Row>>,
): Promise<Row[]> {
  const rows = new Map<unknown, Row>()
  for (let pageIndex = 1; ; pageIndex++) {
    const reply = await load({ pageIndex, pageSize: AT_ONCE })
    const { data, totalcount, count } = Array.isArray(reply)
      ? { data: reply }
      : ((reply ?? {}) as Exclude<typeof reply, Rows<Row>>)
    const before = rows.size
    for (const row of data ?? []) rows.set(row.id, row)
    const all = totalcount ?? count
    const isAll = all === undefined ? (data?.length ?? 0) < AT_LEAST : rows.size >= all
    if (isAll || rows.size === before) return [...rows.values()]
  }
}
