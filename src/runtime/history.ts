/** The browser's history as the page stack sees it: one entry a page. Tests put a list in its place. */
export interface Entry {
  key: string
  /** pages below it since the last relaunch */
  depth: number
  /** the record handed to the page, so that a reload still has it */
  record?: unknown
}

export interface Trail {
  entry(): Entry | undefined
  address(): string
  push(entry: Entry, address: string): void
  replace(entry: Entry, address: string): void
  go(steps: number): void
  listen(arrived: () => void): void
}

interface Navigation {
  currentEntry: { index: number }
  entries(): { key: string }[]
  traverseTo(key: string): void
}

export const browserTrail: Trail = {
  entry: () => (history.state as { page?: Entry } | null)?.page,
  address: () => location.hash,
  push: (entry, address) => history.pushState({ page: entry }, '', `#/${address}`),
  replace: (entry, address) => history.replaceState({ page: entry }, '', `#/${address}`),
  go(steps) {
    // What is opened inside a frame adds steps to the history; where it can, the browser counts our own pages alone.
    const { navigation } = window as { navigation?: Navigation }
    const page = navigation?.entries()[navigation.currentEntry.index + steps]
    if (navigation && page) navigation.traverseTo(page.key)
    else history.go(steps)
  },
  listen: arrived => window.addEventListener('popstate', arrived),
}

export class MemoryTrail implements Trail {
  private entries: { entry: Entry | undefined; address: string }[]
  private at = 0
  private arrived = () => {}
  constructor(address: string) {
    this.entries = [{ entry: undefined, address: `#/${address}` }]
  }
  entry = () => this.entries[this.at]?.entry
  address = () => this.entries[this.at]?.address ?? ''
  push(entry: Entry, address: string) {
    this.entries.splice(++this.at, Infinity, { entry, address: `#/${address}` })
  }
  replace(entry: Entry, address: string) {
    this.entries[this.at] = { entry, address: `#/${address}` }
  }
  go(steps: number) {
    const next = this.at + steps
    if (next < 0 || next >= this.entries.length) return
    this.at = next
    queueMicrotask(() => this.arrived())
  }
  listen(arrived: () => void) {
    this.arrived = arrived
  }
}
