import { onBeforeUnmount, reactive, watch } from 'vue'
import {
  Failure,
  hush,
  isOnline,
  onShow,
  reading,
  report,
  textOf,
  usePageQuery,
  usePageRecord,
  useTitleBar,
} from '@/runtime'
import { fromJson } from '@/utils/json'

export interface Stored<T> {
  /** there once `state` is `ready`; forms edit it in place */
  value: T
  state: 'loading' | 'ready' | 'failed'
  problem: string
  /** Loads it anew; the old one stays until the new one is there. */
  reload(): Promise<void>
}

/**
 * A record that a page shows or edits. Until it is in, `RecordGate` keeps the page's content (a form with its save
 * button) closed, so that a failed load is never saved over good data.
 */
export function useRecord<T>(load: () => T | Promise<T>): Stored<T> {
  let current: AbortController | undefined
  /** A fresh look at it has failed: what is on the screen may be old. */
  let isOld = false
  const stored = reactive({
    value: undefined as T,
    state: 'loading',
    problem: '',
    async reload() {
      current?.abort()
      const mine = (current = new AbortController())
      if (stored.state === 'failed') stored.state = 'loading'
      try {
        const loaded = reading(mine.signal, load)
        // What needs no waiting is there with the page's first frame.
        const value = loaded instanceof Promise ? await loaded : loaded
        if (current !== mine) return
        ;(stored as Stored<T>).value = value
        stored.state = 'ready'
        isOld = false
      } catch (error) {
        if (current !== mine) return
        // What is on the screen stays there when a fresh look at it fails.
        isOld = true
        if (stored.state === 'ready') return report(error)
        if (error instanceof Error) hush(error)
        stored.problem = textOf(error)
        stored.state = 'failed'
      }
    },
  }) as Stored<T>
  onBeforeUnmount(() => {
    const last = current
    current = undefined
    last?.abort()
  })
  void stored.reload()
  watch(isOnline, online => online && isOld && stored.reload())
  return stored
}

/** A record that a page only shows: fresh each time the page does, as it may have been changed on another. */
export function useShownRecord<T>(
  load: () => Promise<T | null | undefined>,
  /** the title bar's button that leads to the record's form; nobody sees it without the right */
  edit?: { right: boolean; tap: (record: T) => unknown },
): Stored<T> {
  const stored = useRecord(async () => {
    const record = await load()
    if (!record) throw new Failure('这条记录不在了')
    return record
  })
  onShow(() => stored.state !== 'loading' && stored.reload())
  if (edit?.right) {
    const buttons = [{ icon: 'edit', label: '修改', tap: () => edit.tap(stored.value) }]
    useTitleBar(() => (stored.state === 'ready' ? { buttons } : {}))
  }
  return stored
}

/** The record that the page below has handed over: with `navigateTo`, or as JSON under this name in the address. */
export function handedOver<T extends object>(inAddress?: string): T | undefined {
  const given: unknown = inAddress ? fromJson(usePageQuery()[inAddress]) : usePageRecord()
  if (typeof given !== 'object' || !given) return
  // An address comes from anywhere: no more than texts and numbers is taken from there.
  const told = Object.entries(given).filter(([, value]) => !inAddress || ['string', 'number'].includes(typeof value))
  return told.length ? ((inAddress ? Object.fromEntries(told) : given) as T) : undefined
}

/** Shows what was handed over. Whoever comes by a link brings nothing: it is loaded then, or the gate says it is missing. */
export function useHandedOver<T extends object>(
  options: { load?: () => Promise<T | null | undefined> } = {},
): Stored<T | null | undefined> {
  const given = handedOver<T>()
  return useRecord(() => given ?? options.load?.())
}
