import { reactive } from 'vue'
import { usePage } from '@/runtime'

export interface Refresh {
  /** seconds until the next load */
  left: number
  /** The first answer is in, and it counts down. */
  runs: boolean
  /** Loads at once and begins to count anew. */
  reload(): Promise<void>
}

/**
 * Loads again every so many seconds, also while another page covers this one, and after a load that failed. `load` learns
 * whether the page is in front: behind another one it must show neither indicator nor error.
 */
export function useRefresh(seconds: number, load: (isInFront: boolean) => Promise<unknown>): Refresh {
  const { every, isCurrent } = usePage()
  let stop = () => {}
  const count = () => {
    stop()
    refresh.left = seconds
    stop = every(1000, () => void (--refresh.left > 0 || refresh.reload()))
  }
  const refresh = reactive({
    left: seconds,
    runs: false,
    async reload() {
      if (refresh.runs) count()
      await load(isCurrent())
      if (refresh.runs) return
      refresh.runs = true
      count()
    },
  })
  return refresh
}
