import { inject, onBeforeUnmount, provide, reactive, watch, type InjectionKey } from 'vue'

const key: InjectionKey<Map<symbol, number>> = Symbol('waiting files')

/** How many files of this page's fields lie on the phone alone: no kept form brings them back. */
export function countWaitingFiles(): () => number {
  const fields = reactive(new Map<symbol, number>())
  provide(key, fields)
  return () => [...fields.values()].reduce((sum, count) => sum + count, 0)
}

/** For a field that uploads. */
export function reportWaitingFiles(count: () => number): void {
  const fields = inject(key, undefined)
  if (!fields) return
  const field = Symbol('field')
  watch(count, now => fields.set(field, now), { immediate: true })
  onBeforeUnmount(() => fields.delete(field))
}
