import type { Component, InjectionKey, ShallowRef } from 'vue'
import type { Query } from './address'

/** An icon alone needs a label, for those who can't see it. */
export type BarButton = ({ text: string; label?: string } | { text?: undefined; icon: string; label: string }) & {
  /** name of a Vant icon */
  icon?: string
  color?: string
  /** the event is for `showMenu` */
  tap: (event: MouseEvent) => unknown
}

export interface TitleBar {
  title?: string
  /** `none`: the page draws its own; `clear`: over the content, opaque once it has scrolled */
  bar?: 'plain' | 'none' | 'clear'
  /** colour of the bar */
  background?: string
  /** colour of its texts and icons; also decides how the phone draws the status bar */
  color?: string
  /** on the right */
  buttons?: BarButton[]
  /** on the left, after the way back */
  left?: BarButton[]
  /** false: no way back in the bar, as on a page that is one of several tabs */
  back?: boolean
  /** texts of the phone's status bar; follows `color` when left out */
  statusBar?: 'light' | 'dark'
}

/** What a page says of itself: `defineOptions({ page: { title: '所有品牌' } })`. */
export interface PageOptions extends TitleBar {
  /** colour behind the content */
  pageColor?: string
  /** the page refreshes by pulling it down (`onPullDownRefresh`) */
  pullDown?: boolean
}

declare module 'vue' {
  interface ComponentCustomOptions {
    page?: PageOptions
  }
}

type Hook<A extends unknown[] = []> = Set<(...args: A) => unknown>

/** One page on the stack, alive until it is closed. */
export interface LivePage {
  key: string
  depth: number
  route: string
  query: Query
  component: Component
  options: PageOptions
  /** what the page sets while it runs, over its options */
  bar: ShallowRef<(() => TitleBar) | undefined>
  record?: unknown
  /** what pages above handed down, by name, until this page takes it */
  waiting: Map<string, unknown>
  /** what this page hands down when the user goes back from it, whoever leads them */
  handed: Record<string, unknown>
  visible: boolean
  closed: boolean
  root: ShallowRef<HTMLElement | null>
  scroller: ShallowRef<HTMLElement | null>
  /** the page that the user went back to from this one */
  below?: LivePage
  hooks: {
    show: Hook
    /** something was handed down while the page was in front */
    handed: Hook
    hide: Hook
    reachBottom: Hook
    pullDown: Hook
    scroll: Hook<[number]>
    back: Hook
  }
}

export const given = (bar: TitleBar): TitleBar =>
  Object.fromEntries(Object.entries(bar).filter(([, value]) => value !== undefined))

/** A page's title bar as it is now: its options, and over them what it has set since. */
export function barOf({ options, bar }: LivePage): PageOptions {
  let set: TitleBar = {}
  try {
    set = bar.value?.() ?? {}
  } catch (error) {
    // A bar without its title must not take the whole page with it.
    // oxlint-disable-next-line no-console
    console.error(error)
  }
  return { ...options, ...set }
}

export const livePage: InjectionKey<LivePage> = Symbol('page')
/** The element that scrolls the component: the page's own area, or a tab's inside it. */
export const scrollArea: InjectionKey<Readonly<ShallowRef<HTMLElement | null>>> = Symbol('scroll area')
