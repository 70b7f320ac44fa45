import { computed, nextTick, shallowRef, type Component } from 'vue'
import type { Query } from './address'
import { report } from './errors'
import { showsNow } from './feedback'
import type { Entry } from './history'
import type { LivePage, PageOptions } from './page'

/** The pages that live, the one in front last. */
const stack = shallowRef<LivePage[]>([])
/** Tab pages that were loaded and are covered by another tab. */
export const keptTabs = shallowRef<LivePage[]>([])

export const pageStack = stack as Readonly<typeof stack>
export const allPages = computed(() => [...keptTabs.value, ...stack.value])
export const topPage = computed<LivePage | undefined>(() => stack.value.at(-1))
/** The route below the current page, if that page is alive. */
export const routeBelow = (): string | undefined => stack.value.at(-2)?.route

export function createPage(route: string, query: Query, component: Component, entry: Entry): LivePage {
  return {
    ...entry,
    route,
    query,
    component,
    options: (component as { page?: PageOptions }).page ?? {},
    bar: shallowRef(),
    waiting: new Map(),
    handed: {},
    visible: false,
    closed: false,
    root: shallowRef(null),
    scroller: shallowRef(null),
    hooks: {
      show: new Set(),
      handed: new Set(),
      hide: new Set(),
      reachBottom: new Set(),
      pullDown: new Set(),
      scroll: new Set(),
      back: new Set(),
    },
  }
}

/** From now on these pages live, the last one in front; all others are closed. */
export async function settle(next: LivePage[], kept = keptTabs.value) {
  const staying = new Set([...next, ...kept])
  for (const page of allPages.value) if (!staying.has(page)) page.closed = true
  stack.value = next
  keptTabs.value = kept
  showsNow(next.at(-1))
  await nextTick()
  updateVisibility()
}

let inForeground = true

function updateVisibility() {
  const front = inForeground ? topPage.value : undefined
  for (const page of allPages.value) {
    if (!page.visible || page === front) continue
    page.visible = false
    for (const hook of page.hooks.hide) run(hook)
  }
  if (!front || front.visible) return
  front.visible = true
  for (const hook of front.hooks.show) run(hook)
}

/** A hook that fails must not keep the others from running; the user is told like of all that nobody caught. */
function run(hook: () => unknown) {
  ;(async () => hook())().catch(report)
}

export function setForeground(front: boolean) {
  inForeground = front
  updateVisibility()
}

/** What a page hands down reaches the page that the user went back to, also when it comes after them. */
export function handDown({ below, handed }: LivePage): void {
  if (!below) return
  for (const [name, value] of Object.entries(handed)) below.waiting.set(name, value)
  if (below.visible) for (const hook of below.hooks.handed) run(hook)
}

/** Begins anew: the next app on this page (the next test) has pages of its own. */
export function forgetPages(): void {
  stack.value = []
  keptTabs.value = []
  inForeground = true
}
