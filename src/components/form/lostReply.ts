import { ref, watch } from 'vue'
import { ask, hush, isOnline, Refused, toast, TransportError, usePage } from '@/runtime'

/** Says whether the last thing sent may have arrived without an answer. */
export interface Answers {
  lost: boolean
}

/** so many things that the user has sent have got their answer: figures on the screen may be old since */
export const answered = ref(0)

/** An answer may come only when the user has stepped back from the form: what they look at by now is older. */
export function onLateAnswer(renew: () => unknown): void {
  const { isCurrent } = usePage()
  watch(answered, () => (isCurrent() ? renew() : undefined))
}

/** A gateway's own page is no answer either. */
const isLost = (error: unknown) =>
  error instanceof TransportError
    ? error.kind !== 'aborted'
    : error instanceof Refused && typeof error.reply === 'string'

/** Sends, and tells the user when no answer came: it may be there all the same. */
export async function awaitAnswer<T>(answers: Answers, send: () => T | Promise<T>): Promise<T> {
  const online = isOnline.value
  try {
    const reply = await send()
    answers.lost = false
    answered.value++
    return reply
  } catch (error) {
    answers.lost = online && isLost(error)
    if (!answers.lost) throw error
    toast('网络中断，没有收到答复，可能已经成功', 3000)
    throw hush(error as Error)
  }
}

/** Looks whether it is there. Whoever may send something may be kept from reading it: then the user is asked. */
export async function isThere<T>(look: () => T | Promise<T>): Promise<T | false> {
  try {
    return await look()
  } catch (error) {
    if (error instanceof Refused) return false
    throw error
  }
}

/** said where what was sent would be given up */
export const UNSURE = '上次提交没有收到答复，可能已经成功。'

/** Before the same goes out again. */
export const askAgain = (): Promise<boolean> =>
  ask('上次提交时网络中断，可能已经成功。要再提交一次吗？', { confirmText: '再次提交', cancelText: '先不提交' })

/**
 * Sends what can be looked for. When no answer came, the next try first asks whether it has `arrived`, and is through if so:
 * the backend would turn it down the second time.
 */
export function lookFirst<A extends unknown[], Reply>(
  send: (...args: A) => Promise<Reply>,
  arrived: (...args: A) => Promise<boolean>,
): (...args: A) => Promise<Reply | undefined> {
  const answers = { lost: false }
  return async (...args) => {
    if (answers.lost && (await arrived(...args))) return undefined
    return awaitAnswer(answers, () => send(...args))
  }
}
