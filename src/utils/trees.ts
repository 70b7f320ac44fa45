type Row = Record<string, unknown>
const same = (a: unknown, b: unknown) => String(a) === String(b)

/** The nodes from the top down to the one whose `key` is this value; its text will do. */
export function getNodeRoute<T extends object>(
  tree: readonly T[],
  value: unknown,
  key = 'id',
  children = 'children',
): T[] {
  for (const node of tree) {
    const below = getNodeRoute(((node as Row)[children] as T[] | undefined) ?? [], value, key, children)
    if (below.length) return [node, ...below]
    if (same((node as Row)[key], value)) return [node]
  }
  return []
}

/** Gives rows their children, and returns the top ones, whose parent is 0, or with `keepAll` every row. */
export function treeData<T extends object>(
  list: readonly T[],
  id: keyof T & string,
  parent: keyof T & string,
  children: string,
  keepAll = false,
): T[] {
  const rows = list.map(row => ({ ...row }))
  if (rows.length === 1) return rows
  const under = new Map<string, T[]>()
  for (const row of rows) {
    const above = same(row[parent], row[id]) ? 'nobody' : String(row[parent]) // or it would be its own child
    under.set(above, [...(under.get(above) ?? []), row])
  }
  for (const row of rows) {
    const own = under.get(String(row[id]))
    if (own) Object.assign(row, { [children]: own })
  }
  return keepAll ? rows : [...(under.get('0') ?? []), ...(under.get('nobody') ?? [])]
}

/** The row with this id and all above it, top first. */
export function BreadthFirstList<T extends { parentID?: unknown }>(list: readonly T[], id: unknown, key = 'id'): T[] {
  const found: T[] = []
  for (let next = id; ;) {
    const row = list.find(each => (each as Row)[key] === next)
    if (!row || found.includes(row)) return found.map(each => ({ ...each }))
    found.unshift(row)
    next = row.parentID
  }
}

/** An object's keys and values as choices; `swap` shows the values. */
export const objectToArray = <T>(object: Record<string, T>, swap = false): { label: string | T; value: string | T }[] =>
  Object.entries(object).map(([key, value]) => (swap ? { label: value, value: key } : { label: key, value }))
