import { watch } from 'vue'
import { isOnline, onShow, toast, useLivePage, usePage } from '@/runtime'
import { CantTell, soughtIn, type Sought } from './listed'
import { answered, askAgain, LOST, PATIENT, useLook } from './lostReply'
import type { SendOptions } from './useForm'
import { CLOSED, type Sent, type Typed } from './useTyped'

/** in ms: some backends take so long to store what nobody waits for any more, and until then a "no" says nothing */
const SLOW = 8000
const PAUSE = 2000

/** What a look has found. Is it there, that makes the reply that didn't come. "Yet": a slow backend may still store it. */
type Finding<R> = { reply: R } | 'not there' | 'cannot tell' | 'cannot tell yet'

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
    /** The user has been asked, and wants it to go out again. */
    sendAgain: () => unknown
    /** `find`, unless the form is busy */
    look: () => unknown
  },
): Outcome<F> {
  const page = useLivePage()
  const { isCurrent, after } = usePage()
  const patiently = useLook(PATIENT)
  const sought: Sought<F> | undefined = listed ? soughtIn(listed, listedAs) : arrived && { arrived, standing }
  const openedAt = Date.now()
  const canTell = !!sought || !!(repeatable && shared)

  /** An edit shows in the record itself. */
  async function isStored() {
    await typed.catchUp()
    return !typed.changed().length
  }
  /** Whoever starts anew doesn't wait for a look that hangs. */
  let giveUp = () => {}
  watch(
    () => typed.unsure,
    () => typed.unanswered() || giveUp(),
  )
  const untilGivenUp = (work: Promise<unknown>) => Promise.race([work, new Promise<void>(end => (giveUp = end))])
  const isPast = ({ at }: Sent<F>) => typed.unanswered()?.at !== at

  async function look({ record, before, at, isLate }: Sent<F>, hasTapped = false): Promise<Finding<R>> {
    // Without a network pages see what they have seen before.
    if (!isOnline.value || (sought?.standing && before === undefined)) return 'cannot tell'
    try {
      const it = await untilGivenUp(sought ? sought.arrived(record, before as never) : isStored())
      if (!it) return isLate ? 'cannot tell yet' : 'not there'
      const message = at < openedAt ? '上次提交已经成功' : '提交成功'
      return { reply: { message, data: Number((it as { id?: unknown }).id) || undefined } as R }
    } catch (error) {
      // Nobody can send an edit whose record can't be read: who taps hears why.
      if (hasTapped && !sought) throw error
      return error instanceof CantTell && error.isForNow ? 'cannot tell yet' : 'cannot tell'
    }
  }

  /** The network has come back while the app was looking without one. */
  let isBack = false
  watch(isOnline, online => (isBack ||= online))

  async function find(hasTapped = false, lostAt = 0): Promise<unknown> {
    for (let sent = typed.unanswered(); sent && isCurrent() && !typed.isUnderWay(); sent = typed.unanswered()) {
      const { aside } = typed
      isBack = false
      const found = await look(sent, hasTapped)
      if (isPast(sent)) return undefined // it is known meanwhile, or given up
      if (!isCurrent() && !page.closed) return undefined // it lies below a further page, and looks again when it shows
      if (typeof found === 'object') return form.finish(found.reply)
      // The phone's clock may have been set since.
      const isSoon = Math.abs(Date.now() - Math.max(sent.at, lostAt)) < SLOW
      const isUntold = found === 'cannot tell' || (found === 'cannot tell yet' && !isSoon)
      if (isUntold && isBack) continue
      if (isUntold) return hasTapped && (sought ? askWhether(sent, false) : toast(LOST))
      if (typed.closed) return close()
      if (!sought) {
        typed.notSent()
        return typed.aside === aside && toast('网络中断，内容还没有存上，请再提交一次', 3000)
      }
      if (!isSoon) return askWhether(sent, true)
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
    if (isPast(sent)) return undefined
    if (!isWanted && !isGone) return isBack && find()
    // It may have come while the question stood there.
    const found = await look(sent)
    if (isPast(sent)) return undefined
    if (typeof found === 'object') return form.finish(found.reply)
    // Where nobody can tell it stays unanswered, until a later look can, or a further try has gone through.
    if (isGone || found === 'not there') typed.notSent()
    else typed.unlock()
    return isWanted && form.sendAgain()
  }
  function close() {
    typed.forget()
    toast(CLOSED)
  }

  const lookByItself = () =>
    canTell && typed.state === 'ready' && typed.unsure && isOnline.value && isCurrent() ? form.look() : undefined
  watch([() => typed.state, () => typed.unsure, isOnline, answered], lookByItself)
  onShow(lookByItself)

  return { canTell, standing: async record => sought?.standing && patiently(() => sought.standing!(record)), find }
}
