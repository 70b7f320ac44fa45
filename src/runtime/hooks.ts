import { inject, onBeforeUnmount, onMounted, type Ref, type ShallowRef } from 'vue'
import type { Query } from './address'
import { toast } from './feedback'
import { given, livePage, scrollArea, type LivePage, type TitleBar } from './page'
import { handDown, topPage } from './livePages'
import { keepQuery, navigateBack } from './stack'

/** The page that a component lives on. Call it, like everything here, while the component sets itself up. */
export function useLivePage(): LivePage {
  const page = inject(livePage)
  if (!page) throw new Error('only components of a page can ask for their page')
  return page
}

/** The texts that came with the route. */
export const usePageQuery = (): Query => useLivePage().query

/** The record that the opener handed over, the same object; after a reload its copy. */
export const usePageRecord = <T>(): T | undefined => useLivePage().record as T | undefined

function attach<K extends keyof LivePage['hooks']>(
  name: K,
  hook: Parameters<LivePage['hooks'][K]['add']>[0],
): LivePage {
  const page = useLivePage()
  const hooks = page.hooks[name] as Set<unknown>
  hooks.add(hook)
  onBeforeUnmount(() => hooks.delete(hook))
  return page
}

/** Runs each time the page comes to the front: opened, returned to, or back from the background. */
export function onShow(hook: () => unknown): void {
  const page = attach('show', hook)
  onMounted(() => page.visible && hook()) // a part of the page that was added later
}
export const onHide = (hook: () => unknown): void => void attach('hide', hook)
export const onReachBottom = (hook: () => unknown): void => void attach('reachBottom', hook)
/** The page needs `pullDown: true` in its options; the indicator stays until the hook's promise settles. */
export const onPullDownRefresh = (hook: () => unknown): void => void attach('pullDown', hook)
export const onPageScroll = (hook: (top: number) => unknown): void => void attach('scroll', hook)
/** Return true to keep the user's step back for yourself, as an open pop-up does. */
export const onBackPress = (hook: () => boolean | void): void => void attach('back', hook)
/** A step back closes what lies over the page before it leads anywhere. */
export const closeOnBack = (open: Ref<boolean>): void =>
  onBackPress(() => {
    const was = open.value
    open.value = false
    return was
  })

/**
 * Takes what a page above handed down under this name, once, when this page shows again. `isMine` says whether it is for this
 * one of several that wait for the same name.
 */
export function onPicked<T>(name: string, take: (value: T) => unknown, isMine = (_value: T) => true): void {
  const page = useLivePage()
  const look = () => {
    const value = page.waiting.get(name) as T
    if (!page.waiting.has(name) || !isMine(value)) return
    page.waiting.delete(name)
    return take(value)
  }
  onShow(look)
  attach('handed', look)
}

/** Title, colours and buttons that change while the page runs. What it leaves out stays as others set it, or the page's options. */
export function useTitleBar(bar: () => TitleBar): void {
  const page = useLivePage()
  const others = page.bar.value
  page.bar.value = () => ({ ...others?.(), ...given(bar()) })
}

export const useScrollArea = (): Readonly<ShallowRef<HTMLElement | null>> => {
  const area = inject(scrollArea)
  if (!area) throw new Error('only components of a page scroll')
  return area
}

export interface PageTools {
  /** Runs later, unless the component has gone by then. */
  after(ms: number, run: () => unknown): () => void
  /** Runs again and again while the component lives. */
  every(ms: number, run: () => unknown): () => void
  /**
   * Goes back; the text stands over the page below for a while, so that nobody waits for it. Whoever has left meanwhile
   * reads it too and stays where they are, and what is handed down still arrives. `pages` leads further back: past the page
   * of a record that is gone now.
   */
  leave(text?: string, handed?: Record<string, unknown>, pages?: number): Promise<void>
  scrollTo(top: number): void
  /** Writes into the page's address what the user has chosen there, so that a reload finds it. */
  keepQuery(query: Query): void
  /** pop-ups inside moving parts (swipers, tabs) teleport here */
  root: Readonly<ShallowRef<HTMLElement | null>>
  isCurrent(): boolean
}

export function usePage(): PageTools {
  const page = useLivePage()
  const stops = new Set<() => void>()
  let gone = false
  onBeforeUnmount(() => {
    gone = true
    for (const stop of stops) stop()
  })
  const timed = (start: () => ReturnType<typeof setTimeout>) => {
    if (gone) return () => {}
    const timer = start()
    const stop = () => {
      clearTimeout(timer) // serves intervals too
      stops.delete(stop)
    }
    stops.add(stop)
    return stop
  }
  return {
    after: (ms, run) => timed(() => setTimeout(run, ms)),
    every: (ms, run) => timed(() => setInterval(run, ms)),
    async leave(text, handed = {}, pages = 1) {
      toast(text)
      Object.assign(page.handed, handed)
      if (page.closed) handDown(page)
      if (topPage.value === page) return navigateBack(pages)
      // They went back by themselves, to a page that is to be left as well.
      const further = pages - (page.below ? page.depth - page.below.depth : pages)
      if (further > 0 && topPage.value === page.below) await navigateBack(further, handed)
    },
    scrollTo: top => page.scroller.value?.scrollTo({ top }),
    keepQuery: query => void keepQuery(page, query),
    root: page.root,
    isCurrent: () => topPage.value === page,
  }
}
