import { today } from './time.ts'

/** A kind of record that the backends keep. Each world fills its own rows when somebody first asks for them. */
export interface Collection<Row> {
  /** the field that holds a row's id */
  readonly id: keyof Row & string
  seed: (world: World) => Row[]
}

export const collection = <Row extends object>(
  id: keyof Row & string,
  seed: (world: World) => Row[] = () => [],
): Collection<Row> => ({ id, seed })

/** Says from above what a collection begins with, where its own file can't: the rows know nothing of what led to them. */
export const fill = <Row>(of: Collection<Row>, seed: Collection<Row>['seed']): void => void (of.seed = seed)

/**
 * Fills several collections with what a story leads to. It is played through the very operations that staff use, on a
 * stage of its own, once a day; what then stands there is what each world of that day begins with. So the rows agree.
 */
export function fillByStory(books: readonly Collection<never>[], play: (world: World) => void): void {
  let story: { day: string; stage: World } | undefined
  function told(): World {
    const day = today()
    if (story?.day !== day) {
      story = { day, stage: createWorld() }
      play(story.stage)
    }
    return story.stage
  }
  for (const book of books) fill(book, world => (world === story?.stage ? [] : structuredClone(told().rows(book))))
}

export interface World {
  /** The rows themselves: change, sort or empty them as you like. */
  rows<Row>(of: Collection<Row>): Row[]
  /** The row with this id; texts from a query and numbers are the same. */
  find<Row>(of: Collection<Row>, id: unknown): Row | undefined
  /** Puts a new row first. `make` gets the next free id. */
  add<Row>(of: Collection<Row>, make: (id: number) => Row): Row
  /** Removes the rows that match and says how many. */
  remove<Row>(of: Collection<Row>, match: (row: Row) => boolean): number
  /** What staff would have to approve first: done at once, or with `holdBack` when `approve()` is called. */
  whenApproved(grant: () => void): void
  approve(): void
  /** Says something to the developer, such as an SMS code. */
  print(line: string): void
  /** Says, once, what is wrong with the backend itself: a call that it doesn't know or fails at. Tests fail by it. */
  trouble(line: string): void
}

export interface WorldOptions {
  holdBack?: boolean
  print?: (line: string) => void
  /** printed when left out */
  trouble?: (line: string) => void
}

export function createWorld({ holdBack = false, print = console.log, trouble = print }: WorldOptions = {}): World {
  const kept = new Map<unknown, unknown[]>()
  const told = new Set<string>()
  let waiting: (() => void)[] = []

  const world: World = {
    rows<Row>(of: Collection<Row>) {
      let rows = kept.get(of) as Row[] | undefined
      if (!rows) kept.set(of, (rows = of.seed(world)))
      return rows
    },
    find: (of, id) => world.rows(of).find(row => String(row[of.id]) === String(id)),
    add(of, make) {
      const rows = world.rows(of)
      const row = make(Math.max(0, ...rows.map(each => Number(each[of.id]))) + 1)
      rows.unshift(row)
      return row
    },
    remove(of, match) {
      const rows = world.rows(of)
      const before = rows.length
      rows.splice(0, before, ...rows.filter(row => !match(row)))
      return before - rows.length
    },
    whenApproved: grant => (holdBack ? void waiting.push(grant) : grant()),
    approve() {
      const grants = waiting
      waiting = []
      for (const grant of grants) grant()
    },
    print,
    trouble(line) {
      if (!told.has(line)) trouble(line)
      told.add(line)
    },
  }
  return world
}
