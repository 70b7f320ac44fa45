import { navigateTo, redirectTo } from '@/runtime'

/** What stands on somebody's desk: a picture or a figure over its name, and the page behind it. */
export interface Door {
  text: string
  /** where it leads, or what it does; without either it only tells */
  url?: string
  tap?: () => unknown
  query?: Record<string, string | number>
  /** its page takes this one's place, as from the tab bar */
  replaces?: boolean
  /** may this user open it? Otherwise it isn't there. */
  right?: boolean
  /** path of a picture on the content host, or one of Vant's icons in a `colour` */
  picture?: string
  colour?: string
  value?: string | number
  unit?: string
  /** somebody should look after these soon */
  urgent?: boolean
}

export const isOpen = ({ right }: Door): boolean => right !== false

export const leads = ({ url, tap }: Door): boolean => !!(url || tap)

export const enter = ({ url, tap, query, replaces }: Door) =>
  url ? (replaces ? redirectTo : navigateTo)(url, query) : tap?.()
