import { onBackPress, useLivePage } from '@/runtime'
import { browserTrail } from '@/runtime/history'

/** The browser's list of our own pages; older ones don't have it. */
interface Navigation {
  currentEntry: { index: number }
  entries(): { key: string }[]
  traverseTo(key: string): void
}

/**
 * What the user opens inside a frame adds steps to the browser's history, so one step back may stay on this page. This
 * goes past them; an older browser takes them one by one.
 */
export function useLeaveFrame(): void {
  const { key, depth } = useLivePage()
  onBackPress(() => {
    if (depth === 0 || browserTrail.entry()?.key !== key) return false // nothing below, or on its way already
    const { navigation } = window as { navigation?: Navigation }
    const below = navigation?.entries()[navigation.currentEntry.index - 1]
    if (navigation && below) navigation.traverseTo(below.key)
    else history.back()
    return true
  })
}
