import { inject, onBeforeUnmount, provide, reactive, watch, type InjectionKey } from 'vue'

type Count = () => number
export interface WaitingFiles extends Count {
  /** Counts those of a field, or of the form's next page, too. */
  include(count: Count): void
}
const key: InjectionKey<WaitingFiles> = Symbol('waiting files')

/** How many files of this page's fields lie on the phone alone: no kept form brings them back. */
export function countWaitingFiles(): WaitingFiles {
  const counts = reactive(new Map<symbol, number>())
  const all = Object.assign(() => [...counts.values()].reduce((sum, count) => sum + count, 0), {
    include(count: Count) {
      const part = Symbol('part')
      watch(count, now => counts.set(part, now), { immediate: true })
      onBeforeUnmount(() => counts.delete(part))
    },
  })
  provide(key, all)
  return all
}

/** For a field that uploads. */
export const reportWaitingFiles = (count: Count): void => inject(key, undefined)?.include(count)
