import { ref, watch } from 'vue'
import { ask, hush, isOnline, isRefusal, Refused, toast, TransportError, usePage } from '@/runtime'

/** Says whether the last thing sent may have arrived without an answer. */
export interface Answers {
  lost: boolean
}

/** so many things that the user has sent have come to an end: figures on the screen may be old since */
export const answered = ref(0)

/**
 * An answer may come only when the user has stepped back from the form, or never: what they look at by now is older, also
 * once the network is back.
 */
export function onLateAnswer(renew: () => unknown): void {
  const { isCurrent } = usePage()
  watch([answered, isOnline], () => (isCurrent() && isOnline.value ? renew() : undefined))
}

/** It may have arrived all the same. What a gateway says is no answer either; without a network nothing goes out. */
export const isLost = (error: unknown, wasOnline: boolean) =>
  wasOnline &&
  (error instanceof TransportError ? error.kind !== 'aborted' : error instanceof Refused && !isRefusal(error))

/**
 * Sends. When no answer comes, `look` finds out what became of it: what it answers is the reply then. Else the user hears that
 * it may have arrived.
 */
export async function awaitAnswer<T, Found = never>(
  answers: Answers,
  send: () => T | Promise<T>,
  look: () => Promise<{ reply: Found } | undefined> = async () => undefined,
): Promise<T | Found> {
  const [wasOnline, wasLost] = [isOnline.value, answers.lost]
  answers.lost = true // the phone may end the app before the answer is there
  try {
    const reply = await send()
    answers.lost = false
    return reply
  } catch (error) {
    if (!isLost(error, wasOnline)) {
      answers.lost = wasLost && !isRefusal(error) // what never went out says nothing of an earlier try
      throw error
    }
    const found = await look()
    answers.lost = !found
    if (found) return found.reply
    toast(LOST, 3000)
    throw hush(error as Error)
  } finally {
    answered.value++
  }
}

/** What a look answers, however long its calls take; nothing when it fails. */
export const tryLook = <T>(look: () => T | Promise<T>): Promise<T | undefined> =>
  (async () => look())().catch(() => undefined)

/** in ms: so long something that is to go out waits for a look */
const PATIENCE = 3000
/** Answers get lost on bad networks, and without the look at how things stood before nobody can tell what became of it. */
export const PATIENT = 10_000
/**
 * For a look at how things stand before something goes out: what it answers, or nothing when it fails, takes too long, or
 * isn't the user's to take. It is a courtesy, and stops nobody.
 */
export function useLook(patience = PATIENCE): <T>(look: () => T | Promise<T>) => Promise<T | undefined> {
  const { after } = usePage()
  return look =>
    new Promise(resolve => {
      const stop = after(patience, () => resolve(undefined))
      void tryLook(look).then(resolve).then(stop)
    })
}

/** said when no answer comes */
export const LOST = '网络中断，可能已经成功'
/** said while another page still waits for the answer */
export const UNDER_WAY = '上次提交还在处理，请稍候'
/** said where what was sent would be given up */
export const UNSURE = '上次提交没有收到答复，可能已经成功。'

/**
 * Before the same goes out again: it may be there, or `isGone` for all that the app can tell. Without a network nobody is
 * asked: nothing could go out, and once it is back the app may know.
 */
export async function askAgain(isGone = false, doubt = '上次提交时网络中断，可能已经成功。'): Promise<boolean> {
  if (!isOnline.value) {
    toast(LOST)
    return false
  }
  return isGone
    ? ask('上次提交没有收到答复，也没有查到记录。要再提交一次吗？', { confirmText: '再次提交', cancelText: '继续填写' })
    : ask(`${doubt}要再提交一次吗？`, { confirmText: '再次提交', cancelText: '先不提交', danger: true })
}

/**
 * Sends what the backend would turn down the second time. When no answer came it is looked for, at once and before the next
 * try: what has `arrived` needs none.
 */
export function lookFirst<A extends unknown[], Reply>(
  send: (...args: A) => Promise<Reply>,
  arrived: (...args: A) => Promise<boolean>,
): (...args: A) => Promise<Reply | undefined> {
  const answers = { lost: false }
  return async (...args) => {
    const look = async () => ((await tryLook(() => arrived(...args))) ? { reply: undefined } : undefined)
    if (answers.lost && (await look())) return void (answers.lost = false)
    return awaitAnswer(answers, () => send(...args), look)
  }
}

const GONE = /不存在|已被?删除|不在了|找不到|(没有|未)找到|暂无(?!.*权限).*(信息|记录|数据)|数据为空/
/** The look after a deletion. Gone is only what the backend says is gone: one that is busy refuses to `read` it, too. */
export async function isDeleted(read: () => Promise<unknown>): Promise<boolean> {
  try {
    return !(await read())
  } catch (error) {
    if (isRefusal(error) && GONE.test(error.message)) return true
    throw error
  }
}
