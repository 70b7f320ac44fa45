import { onBackPress, useLivePage } from '@/runtime'
import { browserTrail } from '@/runtime/history'

/**
 * What the user opens inside a frame adds steps to the browser's history, so one step back may stay on this page. The
 * runtime goes past them where the browser tells our own pages apart; elsewhere they are taken one by one.
 */
export function useLeaveFrame(): void {
  const { key, depth } = useLivePage()
  onBackPress(() => {
    if ('navigation' in window || depth === 0) return false
    if (browserTrail.entry()?.key !== key) return false // on its way already
    history.back()
    return true
  })
}
