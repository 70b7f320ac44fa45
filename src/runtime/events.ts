import { onBeforeUnmount } from 'vue'

const listeners = new Map<string, Set<(payload: never) => unknown>>()

/** Listens to a named event of the whole app while the component lives. */
export function onGlobal<T = void>(name: string, listener: (payload: T) => unknown): void {
  const set = listeners.get(name) ?? new Set()
  listeners.set(name, set.add(listener as (payload: never) => unknown))
  onBeforeUnmount(() => set.delete(listener as (payload: never) => unknown))
}

export function emitGlobal(name: string, payload?: unknown): void {
  // a copy: a listener may take itself out
  for (const listener of Array.from(listeners.get(name) ?? [])) listener(payload as never)
}
