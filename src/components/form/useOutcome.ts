import { watch } from 'vue'
import { isOnline, onShow, toast, useLivePage, usePage } from '@/runtime'
import { soughtIn, type Sought } from './listed'
import { answered, askAgain, LOST, PATIENT, useLook } from './lostReply'
import type { SendOptions } from './useForm'
import { CLOSED, type Sent, type Typed } from './useTyped'

/** in ms: some backends take so long to store what nobody waits for any more, and until then a "no" says nothing */
const SLOW = 8000
const PAUSE = 2000

export interface Outcome<F> {
  /** The app can find out by itself; else the user is asked before it goes out again. */
  canTell: boolean
  /** How things stand before it goes out. */
  standing(record: F): Promise<unknown>
  /**
   * Looks until it is known what became of it. Whoever has tapped for it is asked where nobody can tell. `lostAt`: the answer
   * got lost just now.
   */
  find(hasTapped?: boolean, lostAt?: number): Promise<unknown>
}

/**
 * Finds out what became of a form that went out without an answer: at once, when the network is back, and when its page
 * shows. Meanwhile the form is locked, so that nothing is typed over what may be stored already. Is it there, all goes on as
 * if the answer had come (`finish`).
 */
export function useOutcome<F extends object, R>(
  typed: Typed<F>,
  { listed, listedAs, arrived, standing, repeatable, shared, doubt }: SendOptions<F, R>,
  form: {
    finish: (reply: R) => unknown
    submit: () => unknown
    /** `find`, unless the form is busy */
    look: () => unknown
  },
): Outcome<F> {
  const page = useLivePage()
  const { isCurrent, after } = usePage()
  const inTime = useLook()
  const patiently = useLook(PATIENT)
  const sought: Sought<F> | undefined = listed ? soughtIn(listed, listedAs) : arrived && { arrived, standing }
  const openedAt = Date.now()
  const canTell = !!sought || !!(repeatable && shared)

  /** An edit shows in the record itself. */
  async function isStored() {
    await typed.catchUp()
    return !typed.changed().length
  }
  /** The reply that didn't come; false when it isn't there, nothing when nobody can tell. */
  async function look({ record, before, at }: Sent<F>, hasTapped = false): Promise<R | false | undefined> {
    // Without a network pages see what they have seen before.
    if (!isOnline.value || (sought?.standing && before === undefined)) return undefined
    const looking = async () => ({ it: await (sought ? sought.arrived(record, before as never) : isStored()) })
    // Nobody can send an edit whose record can't be read: who taps waits as long as it takes, or hears why it can't.
    const seen = await (hasTapped && !sought ? looking() : patiently(looking))
    if (!seen?.it) return seen && false
    const message = at < openedAt ? '上次提交已经成功' : '提交成功'
    return { message, data: Number((seen.it as { id?: unknown }).id) || undefined } as R
  }

  /** The network has come back while the app was looking without one. */
  let isBack = false
  watch(isOnline, online => (isBack ||= online))

  async function find(hasTapped = false, lostAt = 0): Promise<unknown> {
    for (let sent = typed.unanswered(); sent && isCurrent() && !typed.isUnderWay(); sent = typed.unanswered()) {
      const { aside } = typed
      isBack = false
      const reply = await look(sent, hasTapped)
      if (typed.unanswered()?.at !== sent.at) return undefined // it is known meanwhile
      if (!isCurrent() && !page.closed) return undefined // it lies below a further page, and looks again when it shows
      if (reply) return form.finish(reply)
      if (reply === undefined && isBack) continue
      if (reply === undefined) return hasTapped && (sought ? askWhether(sent, false) : toast(LOST))
      if (typed.closed) return close()
      if (!sought) {
        typed.notSent()
        return typed.aside === aside && toast('网络中断，内容还没有存上，请再提交一次', 3000)
      }
      // The phone's clock may have been set since.
      if (Math.abs(Date.now() - Math.max(sent.at, lostAt)) >= SLOW) return askWhether(sent, true)
      await new Promise<void>(resolve => after(PAUSE, resolve))
    }
    return undefined
  }
  async function askWhether(sent: Sent<F>, isGone: boolean): Promise<unknown> {
    if (!isCurrent()) return undefined
    // What is asked stands over the figures as they are by now.
    if (shared) await typed.catchUp().catch(() => {})
    if (typed.closed) return close()
    const isWanted = await askAgain(isGone, doubt?.(typed.value))
    if (!isWanted && !isGone) return undefined
    // It may have come while the question stood there.
    const reply = await look(sent)
    if (reply) return form.finish(reply)
    typed.notSent()
    return isWanted && form.submit()
  }
  function close() {
    typed.forget()
    toast(CLOSED)
  }

  const lookByItself = () =>
    canTell && typed.state === 'ready' && typed.unsure && isOnline.value && isCurrent() ? form.look() : undefined
  watch([() => typed.state, () => typed.unsure, isOnline, answered], lookByItself)
  onShow(lookByItself)

  return { canTell, standing: async record => sought?.standing && inTime(() => sought.standing!(record)), find }
}
