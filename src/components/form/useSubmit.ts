import { ref } from 'vue'
import { askAgain, awaitAnswer, type Answers } from './lostReply'

export interface Submit<A extends unknown[]> {
  (...args: A): Promise<void>
  /** from the accepted tap until the action has settled */
  readonly busy: boolean
}

/** An action that may run any number of times (a like, a sign-in, a search), but not twice at once. */
export function useAction<A extends unknown[]>(action: (...args: A) => unknown): Submit<A> {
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

/**
 * An action that sends something new: a second tap does nothing until the first has been through, its leaving included.
 * When no answer came, the user hears that it may have arrived, and is asked before it goes out again.
 */
export function useSubmit<A extends unknown[]>(
  action: (...args: A) => unknown,
  answers: Answers = { lost: false },
): Submit<A> {
  return useAction(async (...args: A) => {
    if (!answers.lost || (await askAgain())) await awaitAnswer(answers, () => action(...args))
  })
}
