export type Row = Readonly<Record<string, unknown>>

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
const sameRow = (rows: readonly Row[], { id }: Row) =>
  id == null ? undefined : rows.find(row => String(row.id) === String(id))
const isRows = (value: unknown): value is Row[] => Array.isArray(value) && value.every(row => Object(row) === row)

/**
 * A list that the user has changed while it changed in the backend. What they did to a row (by its `id`) counts, all else is
 * as it is there by now, and nobody's new rows are lost.
 */
export function mergeRows(before: readonly Row[], mine: readonly Row[], now: readonly Row[]): Row[] {
  const rows = mine.flatMap(row => {
    const [was, is] = [sameRow(before, row), sameRow(now, row)]
    if (was && !is) return isSame(was, row) ? [] : [row]
    return [was && is ? mergeRow(was, row, is) : row]
  })
  return [...rows, ...now.filter(row => !sameRow(before, row) && !sameRow(mine, row))]
}

function mergeRow(was: Row, mine: Row, is: Row): Row {
  const merged = Object.keys({ ...is, ...mine }).map(key => {
    const [before, typed, now] = [was[key], mine[key], is[key]]
    if (isSame(before, typed)) return [key, now]
    return [key, isRows(before) && isRows(typed) && isRows(now) ? mergeRows(before, typed, now) : typed]
  })
  return Object.fromEntries(merged) as Row
}
