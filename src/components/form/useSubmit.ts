import { ref } from 'vue'
import { toast, withLoading } from '@/runtime'
import { useDraft } from './drafts'
import { askAgain, awaitAnswer, PATIENT, tryLook, UNDER_WAY, useLook, type Answers } from './lostReply'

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
 * When no answer came, the user hears that it may have arrived, and is asked before the same goes out again.
 */
export function useSubmit<A extends unknown[]>(
  action: (...args: A) => unknown,
  answers: Answers = { lost: false },
): Submit<A> {
  let sent: string | undefined
  return useAction(async (...args: A) => {
    const now = JSON.stringify(args.filter(arg => !(arg instanceof Event)))
    if ((sent ?? now) !== now) answers.lost = false // that was something else
    if (answers.lost && !(await askAgain())) return
    sent = now
    await awaitAnswer(answers, () => action(...args))
  })
}

export interface OnceOptions<A extends unknown[], Before, Found> {
  /** What it is for, by its id: "gift 17". Whoever means something else isn't asked. */
  of: (...args: A) => string
  /** How things stand before it goes out, as far as that tells later whether it arrived: a balance, what is due. */
  before?: (...args: A) => Before | Promise<Before>
  /** Reads anew what has changed with it, so that the user is asked over what is true by now. */
  renew?: (...args: A) => unknown
  /** Looks for it when the answer got lost: what is there doesn't go out again. */
  arrived?: (before: Before, ...args: A) => Found | Promise<Found>
  /** What to do with what that has found; the user hears that it worked. */
  found?: (what: NonNullable<Found>, ...args: A) => unknown
}

/**
 * Sends something without a form that costs money or points, or that there must be one of: a payment, an exchange, a claim.
 * What went out without an answer is kept on the phone until it is known what became of it.
 */
export function useOnce<A extends unknown[], Before = unknown, Found = unknown>(
  action: (...args: A) => unknown,
  { of, before, renew, arrived, found }: OnceOptions<A, Before, Found>,
): Submit<A> {
  const draft = useDraft({ subject: 'sent' })
  const inTime = useLook()
  const patiently = useLook(PATIENT)
  type Sent = { before?: Before }
  const read = () => (draft.read()?.mine ?? {}) as Record<string, Sent>
  function keep(id: string, sent?: Sent) {
    const { [id]: _, ...others } = read()
    const all = { ...others, ...(sent && { [id]: sent }) }
    draft.write(Object.keys(all).length ? { mine: all } : undefined)
  }
  async function seek(sent: Sent, args: A): Promise<Found | undefined> {
    await inTime(() => renew?.(...args))
    // Without knowing how things stood nobody can tell.
    return arrived && (!before || 'before' in sent) ? tryLook(() => arrived(sent.before as Before, ...args)) : undefined
  }
  const look = (sent: Sent, args: A) => withLoading(seek(sent, args), { mask: true })

  return useAction(async (...args: A) => {
    const id = of(...args)
    async function goOn(what: NonNullable<Found>, text: string) {
      keep(id)
      toast(text)
      await found?.(what, ...args)
    }
    if (draft.isUnderWay(id)) return toast(UNDER_WAY)
    const last = read()[id]
    const known = last && (await look(last, args))
    if (known) return goOn(known, '上次提交已经成功')
    if (last && !(await askAgain())) return undefined

    // Whoever steps back while it looks how things stand, and taps again, must not pay twice.
    const arrives = draft.goesOut(id)
    const stood = before && (await patiently(async () => ({ before: await before(...args) })))
    // Where nobody could look, the earlier try is still to be found by how things stood before it.
    const sent: Sent = { ...last, ...stood }
    keep(id, sent) // the phone may end the app before the answer is there
    const answers = { lost: false }
    let there: Found | undefined
    async function seekIt() {
      there = await look(sent, args)
      return there ? { reply: undefined } : undefined
    }
    try {
      await awaitAnswer(answers, () => action(...args), seekIt)
    } catch (error) {
      if (!answers.lost) keep(id, last)
      throw error
    } finally {
      arrives()
    }
    return there ? goOn(there, '提交成功') : keep(id)
  })
}
