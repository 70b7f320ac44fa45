import { ref } from 'vue'

export interface Submit<A extends unknown[]> {
  (...args: A): Promise<void>
  /** from the accepted tap until the action has settled */
  readonly busy: boolean
}

/** An action that sends something: a second tap does nothing until the first has been through, its leaving included. */
export function useSubmit<A extends unknown[]>(action: (...args: A) => unknown): Submit<A> {
  const busy = ref(false)
  async function submit(...args: A) {
    if (busy.value) return
    busy.value = true
    try {
      await action(...args)
    } finally {
      busy.value = false
    }
  }
  return Object.defineProperty(submit, 'busy', { get: () => busy.value }) as Submit<A>
}
