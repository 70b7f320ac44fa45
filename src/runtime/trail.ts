import { browserTrail, type Entry, type Trail } from './history'

/* Where the browser's history stands, and how the app moves it. */

export let trail: Trail = browserTrail
let keys = 0

/** `arrive` hears of each step that the app itself hasn't taken. */
export function followTrail(next: Trail = browserTrail, arrive: () => void): void {
  trail = next
  arrived = undefined
  travelled = Promise.resolve()
  trail.listen(() => (arrived ?? arrive)())
}

export const newEntry = (depth: number, record?: unknown): Entry => ({ key: `${Date.now()}-${++keys}`, depth, record })

/** History holds copies only: what can't be copied (functions, reactive records) is stored as its JSON. */
export function keep(how: 'push' | 'replace', { key, depth, record }: Entry, address: string): void {
  try {
    trail[how]({ key, depth, record: record && JSON.parse(JSON.stringify(record)) }, address)
  } catch {
    trail[how]({ key, depth }, address)
  }
}

/**
 * One more entry lies below the first page. A step back from that page arrives there, so that it can close an open sheet
 * or picture first, as on every other page; otherwise it goes on out of the app.
 */
export const OUTSIDE = -1
export const isOutside = (): boolean => trail.entry()?.depth === OUTSIDE

/** How long the browser may take to go a step, in ms; then the page that it stands on counts. */
const PATIENCE = 1500
let arrived: (() => void) | undefined
/** until the browser stands where it was last sent to */
export let travelled: Promise<void> = Promise.resolve()

/** Moves the browser's history, and leaves the screen as it is. */
export function travel(steps: number): Promise<void> {
  const go = (resolve: () => void) => {
    const done = () => {
      clearTimeout(late)
      if (arrived === done) arrived = undefined
      resolve()
    }
    const late = setTimeout(done, PATIENCE)
    arrived = done
    trail.go(steps)
  }
  return (travelled = travelled.then(() => new Promise(go)))
}

/** Back to the entry of the first page. */
export async function travelToRoot(): Promise<void> {
  const depth = trail.entry()?.depth ?? 0
  if (depth > 0) await travel(-depth)
}
