import { navigateTo, redirectTo } from '@/runtime'

/** What stands on somebody's desk: a picture or a figure over its name, and the page behind it. */
export interface Door {
  text: string
  /** without one it only tells */
  url?: string
  query?: Record<string, string | number>
  /** its page takes this one's place, as from the tab bar */
  replaces?: boolean
  /** may this user open it? Otherwise it isn't there. */
  right?: boolean
  /** path of a picture on the content host */
  picture?: string
  value?: string | number
  unit?: string
  /** somebody should look after these soon */
  urgent?: boolean
}

export const isOpen = ({ right }: Door): boolean => right !== false

export const enter = ({ url, query, replaces }: Door) => url && (replaces ? redirectTo : navigateTo)(url, query)
