import { collection, type World } from '../world.ts'

/** "GD202503010012": what it is, its day, and its id */
export const numbered = (letters: string, id: number, time: string): string =>
  `${letters}${time.slice(0, 10).replaceAll('-', '')}${String(id).padStart(4, '0')}`

const BEFORE_FIRST = { line: 2000, batch: 4000, bought: 5000, task: 7000 }
/** The last ids of what stands inside other records: they are unique over all of these. */
export const lastIds = collection<{ kind: string; id: number }>('kind')
export function nextId({ rows, find }: World, kind: keyof typeof BEFORE_FIRST): number {
  if (!find(lastIds, kind)) rows(lastIds).push({ kind, id: BEFORE_FIRST[kind] })
  return ++find(lastIds, kind)!.id
}
