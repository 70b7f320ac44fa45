import type { Component } from 'vue'
import { formatAddress, parseAddress, type Query, type QueryValues } from './address'
import { hush, isLostPart, report } from './errors'
import { closeOverlay, withLoading } from './feedback'
import type { Entry, Trail } from './history'
import { createPage, forgetPages, handDown, keptTabs, pageStack, settle, topPage } from './livePages'
import type { LivePage } from './page'
import {
  isLost,
  isRoute,
  knowPages,
  loadComponent,
  loadedComponent,
  NavigationError,
  noSuchPage,
} from './pageComponents'
import { isOnline } from './network'
import LostPage from './parts/LostPage.vue'
import { currentTabs, isTab, knowTabs, tabOf, type Tab } from './tabs'
import { followTrail, isOutside, keep, newEntry, OUTSIDE, trail, travel, travelled, travelToRoot } from './trail'

/** what stands in a page's place until its visitor may see it */
export let doorOf = (_page: LivePage): Component | undefined => undefined
/** the half of the app whose colours a page wears: the package that it lies in, as a rule */
const ownPackage = ({ route }: LivePage): string => route.split('/')[0]!
export let coloursOf = ownPackage

/** Fetches what the first taps will need, the tabs' pages above all, once the first screen is idle. */
export const warmUp = () =>
  Promise.all([...currentTabs.value.map(tab => loadComponent(tab.route)), import('./parts/Dialogs.vue')])

/** Nothing may lie below the app: then the user still looks at the page, and may go on from it. */
function comeBackIn() {
  const page = topPage.value
  if (page && isOutside()) keep('push', page, formatAddress(page.route, page.query))
}

/* ── moving ──────────────────────────────────────────────────────────────── */

let moves: Promise<unknown> = Promise.resolve()
/** One move at a time, each starting from where the last one has ended. */
function queue<T>(move: () => Promise<T>): Promise<T> {
  const begin = async () => {
    // A step back that has closed a question is being taken back.
    await travelled
    comeBackIn()
    return move()
  }
  const next = moves.then(begin, begin)
  moves = next.catch(() => {})
  return next
}

/** the user's own steps: back, forward, or to a typed address */
let steps = 0
let giveUp = () => {}
const goneElsewhere = (route: string) => hush(new NavigationError('the user has gone elsewhere', route))

/** Asks for everything again, at the page's own address, once the browser stands there. */
const StartAnew: Component = { mounted: () => void setTimeout(() => location.reload()), render: () => null }

/** Fetches a page for a move. What the user only wanted to look at (not `firm`) is given up by their next own step. */
async function bring(route: string, firm = false): Promise<Component> {
  const loaded = loadedComponent(route)
  if (loaded) return loaded
  if (isLost(route) && isOnline.value) return StartAnew
  const arrival = new Promise<Component>((resolve, reject) => {
    if (!firm) giveUp = () => reject(goneElsewhere(route))
    loadComponent(route).then(resolve, reject)
  })
  return withLoading(arrival)
}

let pending: { address: string; done: Promise<void> } | undefined
/** A second tap on the same link while the page is on its way opens nothing more. */
function once(address: string, open: () => Promise<void>): Promise<void> {
  if (pending?.address === address) return pending.done
  const mine = { address, done: queue(open) }
  pending = mine
  const forget = () => {
    if (pending === mine) pending = undefined
  }
  mine.done.then(forget, forget)
  return mine.done
}

interface Target {
  route: string
  query: Query
  address: string
}

/** `route` may be relative and may carry a query of its own. */
function target(route: string, query: QueryValues = {}): Target {
  const parsed = parseAddress(route, topPage.value?.route)
  const all = parseAddress(formatAddress(parsed.route, { ...parsed.query, ...query })).query
  return { route: parsed.route, query: all, address: formatAddress(parsed.route, all) }
}

function open(how: 'push' | 'replace', { route, query, address }: Target, record: unknown): Promise<void> {
  const [before, from] = [steps, topPage.value]
  return once(`${how} ${address}`, async () => {
    if (isTab(route)) throw new NavigationError('这个页面要从底部导航打开', route)
    // A quicker tap has covered the page with another one.
    const isCovered = !!from && from !== topPage.value && pageStack.value.includes(from)
    if (steps !== before || isCovered) throw goneElsewhere(route)
    const component = await bring(route)
    const below = how === 'push' ? pageStack.value : pageStack.value.slice(0, -1)
    const entry = newEntry((topPage.value?.depth ?? -1) + (how === 'push' ? 1 : 0), record)
    keep(how, entry, address)
    await settle([...below, createPage(route, query, component, entry)])
  })
}

/** Opens a page on top. `record` reaches it as the same object (`usePageRecord`). */
export const navigateTo = (route: string, query?: QueryValues, record?: unknown): Promise<void> =>
  open('push', target(route, query), record)

/** Opens a page in place of the current one. */
export const redirectTo = (route: string, query?: QueryValues, record?: unknown): Promise<void> =>
  open('replace', target(route, query), record)

/** Ends all live pages, the tabs included, and starts again with this one. */
export function reLaunch(route: string, query?: QueryValues): Promise<void> {
  const to = target(tabOf(parseAddress(route).route)?.route ?? route, query)
  return once(`anew ${to.address}`, async () => {
    const component = await bring(to.route, true)
    await travelToRoot()
    const entry = newEntry(0)
    keep('replace', entry, to.address)
    await settle([createPage(to.route, to.query, component, entry)], [])
  })
}

/** Closes the pages above the tabs and shows the tab. */
export function switchTab(route: string): Promise<void> {
  const wanted = parseAddress(route).route
  return once(`tab ${wanted}`, async () => {
    const tab = tabOf(wanted)
    if (!tab) throw noSuchPage(wanted)
    const component = await bring(tab.route, true)
    await travelToRoot()
    const shown = pageStack.value[0]
    if (shown?.route === tab.route && shown.depth === 0) return settle([shown])
    const live = new Set(currentTabs.value.map(one => one.route))
    const kept = [...keptTabs.value, ...(shown && shown.depth === 0 ? [shown] : [])].filter(one => live.has(one.route))
    const before = kept.find(one => one.route === tab.route)
    const page = before ?? createPage(tab.route, {}, component, newEntry(0))
    keep('replace', page, tab.route)
    await settle(
      [page],
      kept.filter(one => one !== before),
    )
  })
}

/**
 * Goes back from the page in front by `count` pages, unless the user has left it by then; what is handed over waits there
 * under its names. Nothing below: the home tab opens.
 */
export function navigateBack(count = 1, handed: Record<string, unknown> = {}): Promise<void> {
  const page = topPage.value
  if (page) Object.assign(page.handed, handed)
  return queue(async () => {
    if (!page || page.key !== trail.entry()?.key) return
    if (page.depth > 0) {
      await travel(-Math.min(count, page.depth))
      return follow()
    }
    const home = currentTabs.value[0]?.route
    if (!home || page.route === home) return
    const component = await bring(home)
    const entry = newEntry(0)
    keep('replace', entry, home)
    await settle([createPage(home, {}, component, entry)], [])
  })
}

export function keepQuery(page: LivePage, query: Query): Promise<void> {
  Object.assign(page.query, query)
  return queue(async () => {
    if (page.key === trail.entry()?.key) keep('replace', page, formatAddress(page.route, page.query))
  })
}

/** Hands a result, or several named ones, to the page below and goes back. */
export function setPrePage(value: unknown, name: string): Promise<void>
export function setPrePage(values: Record<string, unknown>): Promise<void>
export function setPrePage(value: unknown, name?: string): Promise<void> {
  return navigateBack(1, name === undefined ? (value as Record<string, unknown>) : { [name]: value })
}

/** A page as it can be opened again. */
export type PageSketch = Pick<LivePage, 'route' | 'query' | 'record'>

/** What is open above the tabs, the page in front last. */
export const openedPages = (): PageSketch[] =>
  pageStack.value.filter(({ route }) => !isTab(route)).map(({ route, query, record }) => ({ route, query, record }))

/** Opens pages again that a relaunch has closed: the last one shows, the others as the user steps back to them. */
export const reopen = (pages: PageSketch[]): Promise<void> =>
  queue(async () => {
    const last = pages.at(-1)
    if (!last) return
    const component = await bring(last.route)
    const below = pageStack.value
    const depth = (topPage.value?.depth ?? -1) + 1
    const entries = pages.map(({ record }, index) => newEntry(depth + index, record))
    pages.forEach(({ route, query }, index) => keep('push', entries[index]!, formatAddress(route, query)))
    await settle([...below, createPage(last.route, last.query, component, entries.at(-1)!)])
  })

/** The address of the page in front, as others can open it. */
export function currentAddress(): string {
  const page = topPage.value
  return page ? formatAddress(page.route, page.query) : ''
}

/* ── arriving by the browser's history ───────────────────────────────────── */

/** The user stepped back or forward, or typed an address. */
function arrive() {
  const [entry, top] = [trail.entry(), topPage.value]
  let ready = Promise.resolve()
  if (entry && top && entry.depth < top.depth && holdsBack(top)) ready = travel(top.depth - entry.depth)
  else if (isOutside()) return trail.go(-1)
  else {
    steps++
    giveUp()
  }
  ready.then(() => queue(follow)).catch(report)
}

/** Brings the screen to where the browser stands. */
async function follow(): Promise<void> {
  const [entry, top] = [trail.entry(), topPage.value]
  if (!entry) return adopt()
  if (entry.key === top?.key) return
  const page = pageStack.value.find(one => one.key === entry.key) ?? (await fromAddress(trail.address(), entry))
  if (top && page.depth < top.depth) {
    top.below = page
    handDown(top)
  }
  await settle([...pageStack.value.filter(one => one.depth < page.depth), page])
}

/** Somebody typed another address: it opens like a link, on top. */
async function adopt() {
  const { route } = parseAddress(trail.address())
  if (!(await isRoute(route))) {
    trail.go(-1)
    throw noSuchPage(route)
  }
  if (isTab(route)) return settle([await fromAddress(trail.address(), newEntry(0))], [])
  const depth = (topPage.value?.depth ?? -1) + 1
  await settle([...pageStack.value, await fromAddress(trail.address(), newEntry(depth))])
}

/** A step back closes an open question first; a page (a pop-up, an unsaved form) may keep it for itself too. */
function holdsBack(page: LivePage): boolean {
  if (closeOverlay()) return true
  return [...page.hooks.back].reverse().some(hook => hook() === true)
}

/** The page of a history entry. One that can't be fetched says so in its place and offers another try. */
async function fromAddress(text: string, entry: Entry): Promise<LivePage> {
  const { route, query } = parseAddress(text)
  const home = currentTabs.value[0]?.route ?? ''
  let page
  try {
    const wanted = route && (await isRoute(route)) ? (tabOf(route)?.route ?? route) : home
    page = createPage(wanted, wanted === route ? query : {}, await bring(wanted), entry)
  } catch (error) {
    if (!isLostPart(error)) throw error
    page = createPage(route, query, LostPage, entry)
  }
  keep('replace', entry, formatAddress(page.route, page.query))
  return page
}

/** Closes what lies over the page in front, if anything does. */
export const closeFront = (): boolean => !!topPage.value && holdsBack(topPage.value)

/** The phone's back button: a step back, or out of the app from its first tab. */
export async function pressBack(quit: () => void): Promise<void> {
  const page = topPage.value
  if (!page || holdsBack(page)) return
  if (page.depth === 0 && page.route === currentTabs.value[0]?.route) return quit()
  await navigateBack()
}

/** The back control of a title bar. */
export const stepBack = (): Promise<void> => pressBack(() => {})

/* ── start ───────────────────────────────────────────────────────────────── */

export interface StartOptions {
  tabs: () => Tab[]
  /** pages that are in the first chunk */
  pages?: Record<string, Component>
  /** what stands in a page's place until it emits `open`; nothing for whoever may see the page at once */
  door?: (page: LivePage) => Component | undefined
  /** the package whose colours a page wears, where that isn't its own */
  colours?: (page: LivePage) => string | undefined
  trail?: Trail
}

export async function startPages(options: StartOptions): Promise<void> {
  knowTabs(options.tabs)
  doorOf = options.door ?? (() => undefined)
  coloursOf = page => options.colours?.(page) ?? ownPackage(page)
  knowPages(options.pages)
  forgetPages()
  pending = undefined
  moves = Promise.resolve()
  followTrail(options.trail, arrive)
  let entry = trail.entry()
  if (!entry || isOutside()) {
    const address = trail.address().replace(/^#\/?/, '')
    keep('replace', newEntry(OUTSIDE), address)
    keep('push', (entry = newEntry(0)), address)
  }
  try {
    await settle([await fromAddress(trail.address(), entry)], [])
  } catch (error) {
    // Whoever went on while the first page was on its way begins where they went.
    await moves
    if (!topPage.value) throw error
  }
}
