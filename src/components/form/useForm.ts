import { reactive, shallowRef, toRefs, watch } from 'vue'
import { hush, isOnline, onShow, toast, usePage, withLoading } from '@/runtime'
import { askBeforeLeaving } from './askBeforeLeaving'
import { broken, type Rule } from './check'
import type { Complaint } from './complaint'
import { soughtIn, type ListReply, type Rows, type Sought } from './listed'
import { answered, askAgain, isLost, LOST, UNSURE, useLook } from './lostReply'
import { useAction, type Submit } from './useSubmit'
import { CLOSED, useTyped, type Begun, type Sent, type Typed, type TypedOptions } from './useTyped'

export interface SendOptions<F extends object, R> extends Pick<TypedOptions<F>, 'repeatable'> {
  /** the first one broken is told, and nothing is sent */
  rules?: Rule<F>[] | ((form: F) => Rule<F>[])
  /** the last word before it is sent: the sign-in gate, or a question whose `false` stops */
  before?: (form: F) => Promise<unknown> | void
  /** the calls; the page is masked meanwhile */
  send?: (form: F) => Promise<R>
  /** In place of that, once the rules agree: the form goes on on its next page, `navigateTo(page, query, begun)`. */
  next?: (form: F, begun: Begun<F>) => unknown
  /** what stands on the mask: "提交中" */
  sending?: string
  /**
   * The text to show before going back, by default the reply's own. A function may do something else instead: the page
   * goes back only when it answers a text.
   */
  done?: string | ((reply: R, form: F) => unknown)
  /**
   * Colleagues edit it too: before it goes out it is loaded anew, and what the user hasn't touched is sent as it is there by
   * then.
   */
  shared?: boolean
  /** A list in which a new record stands: looked into when the answer got lost. */
  listed?: (sent: F) => Promise<ListReply | Rows>
  /** what its row tells of it, where that isn't in the form's own words */
  listedAs?: (sent: F) => object
  /** The same, where another look tells. What it finds may have an id: the reply's `data`, then. */
  arrived?: Sought<F>['arrived']
  standing?: Sought<F>['standing']
}
export interface FormOptions<F extends object, R> extends TypedOptions<F>, SendOptions<F, R> {}

export interface Form<F extends object> extends Omit<Typed<F>, 'begun'> {
  submit: Submit<[]>
  /** why it wasn't sent: the page points at the field that it is about */
  complaint?: Complaint
  /** the text of its button; empty: there is none */
  button?: string
  /** its fields only show the record */
  readonly?: boolean
  /** Unlocks one that only shows its record at first. */
  edit?: Submit<[]>
  /** What its next page needs to go on with it: `navigateTo(page, query, form.begun())`, and there `useFormPart`. */
  begun(): Begun<F>
}

/**
 * A form from its record to the way back. What is typed stays on the phone until it is sent or given up, and is there when
 * the page opens again. Draw it with `FormPage`.
 */
export function useForm<F extends object, R>(options: FormOptions<F, R>): Form<F> {
  const typed = useTyped(options)
  const form = useSending(typed, options)

  // What is on its way is no loss, nor is what the app finds out about the next time.
  askBeforeLeaving(() => !form.submit.busy && !typed.unsure && typed.isChanged(), {
    known: () => (typed.unanswered() ? UNSURE : ''),
    givenUp: typed.forget,
  })
  return form
}

/** in ms: some backends take so long to store what nobody waits for any more, and until then a "no" says nothing */
const SLOW = 8000
/** Nobody has tapped: the page looks by itself, and asks nothing that it can't tell more about. */
const BY_ITSELF = Symbol('by itself')

/**
 * Checks what was typed and sends it, once. When no answer comes, the form is `unsure`: locked until the app has found out
 * whether it arrived. If so, all goes on as if the answer had come. What can't be looked for stays open, and the user is asked
 * before it goes out again.
 */
export function useSending<F extends object, R>(typed: Typed<F>, options: SendOptions<F, R>): Form<F> {
  const { rules = [], before, send, next, repeatable, shared, listed, listedAs, arrived, standing, done } = options
  const { leave, isCurrent, after } = usePage()
  const complaint = shallowRef<Complaint>()
  const masked = <T>(work: Promise<T>) => withLoading(work, { mask: true, text: options.sending })
  const inTime = useLook()
  const pause = (ms: number) => new Promise<void>(resolve => after(ms, resolve))

  const sought: Sought<F> | undefined = listed ? soughtIn(listed, listedAs) : arrived && { arrived, standing }
  /** An edit shows in the record itself. */
  async function isStored() {
    await typed.catchUp()
    return !typed.changed().length
  }
  const isSought = !!sought || !!(repeatable && shared)

  /** Tells the user what keeps it from being sent. */
  function isBroken(record: F): boolean {
    const problem = typed.tidy(() => broken(record, typeof rules === 'function' ? rules(record) : rules))
    complaint.value = problem?.about
    toast(problem?.text)
    return !!problem
  }
  /** Takes in what others have stored since. False: it can't go out as it is. */
  async function renew(record: F): Promise<boolean> {
    const { aside } = typed
    // An edit would undo what it hasn't seen.
    await masked(repeatable ? typed.catchUp() : inTime(typed.catchUp))
    return !typed.closed && typed.aside === aside && !isBroken(record)
  }

  async function submit() {
    if (typed.state !== 'ready') return
    const record = typed.value
    if (typed.unsure && isSought) return findOut(true)
    if (isBroken(record)) return
    const agreed = before?.(record)
    if (agreed && (await agreed) === false) return
    if (!send) return next?.(record, form.begun())
    if (shared && !(await renew(record))) return
    // What is asked stands over the figures as they are by now.
    if (typed.unanswered() && !repeatable && !(await askAgain())) return
    await exchange(record)
  }

  async function exchange(record: F): Promise<unknown> {
    const wasOnline = isOnline.value
    const ends = typed.goesOut()
    let undo = () => {}
    async function call() {
      const stood = sought?.standing && (await inTime(() => sought.standing!(record)))
      const going = send!(record) // writes its last touches, such as the time, before it waits
      undo = typed.sending({ before: stood, isSought })
      return going
    }
    try {
      return finish(await masked(call()))
    } catch (error) {
      if (!isLost(error, wasOnline)) {
        undo()
        throw error
      }
      if (!isSought) toast(LOST, 3000)
      if (!isSought) throw hush(error as Error)
    } finally {
      ends()
      answered.value++
    }
    await findOut()
    if (typed.unsure) toast(LOST, 3000)
    return undefined
  }
  async function finish(reply: R): Promise<void> {
    typed.forget()
    const text = typeof done === 'function' ? await done(reply, typed.value) : (done ?? messageOf(reply))
    if (typeof text === 'string') await leave(text)
  }

  /** What was sent without an answer is there, as a reply; false when it isn't, nothing when nobody can tell. */
  async function look({ record, before: stood }: Sent<F>): Promise<R | false | undefined> {
    if (sought?.standing && stood === undefined) return undefined
    const seen = await inTime(async () => ({
      there: await (sought ? sought.arrived(record, stood as never) : isStored()),
    }))
    if (!seen?.there) return seen && false
    const message = typed.restored ? '上次提交已经成功' : '提交成功'
    return { message, data: Number((seen.there as { id?: unknown }).id) || undefined } as R
  }
  /** Until it is known what became of what was sent. Whoever has tapped for it is asked where nobody can tell. */
  async function findOut(isAsked = false): Promise<unknown> {
    for (let sent = typed.unanswered(); sent && isCurrent() && !typed.isUnderWay(); sent = typed.unanswered()) {
      const { aside } = typed
      const reply = await look(sent)
      if (typed.unanswered()?.at !== sent.at) return undefined // it is known meanwhile
      if (reply) return finish(reply)
      if (reply === undefined && !(isAsked && sought)) return isAsked && toast(LOST)
      if (reply === false && typed.closed) return close()
      if (reply === false && !sought) {
        typed.notSent()
        return typed.aside === aside && toast('网络中断，内容还没有存上，请再提交一次', 3000)
      }
      if (reply === undefined || Date.now() >= sent.at + SLOW) return isCurrent() && askWhether(reply === false)
      await pause(2000)
    }
    return undefined
  }
  function close() {
    typed.forget()
    toast(CLOSED)
  }
  async function askWhether(isGone: boolean): Promise<unknown> {
    // What is asked stands over the figures as they are by now.
    if (shared) await typed.catchUp().catch(() => {})
    if (typed.closed) return close()
    const isWanted = await askAgain(isGone)
    if (isWanted || isGone) typed.notSent()
    return isWanted && submit()
  }

  const act = useAction((who?: unknown) => (who === BY_ITSELF ? findOut() : submit()))
  const lookByItself = () =>
    isSought && typed.state === 'ready' && typed.unsure && !act.busy && isOnline.value && isCurrent()
      ? act(BY_ITSELF)
      : undefined
  watch([() => typed.state, () => typed.unsure, isOnline, answered], lookByItself)
  onShow(lookByItself)

  // Each page of a form has the same record, and its own way on.
  const form = reactive({
    ...toRefs(typed),
    complaint,
    submit: act as Submit<[]>,
    begun: () => ({ ...typed.begun(), readonly: !!form.readonly }),
  }) as unknown as Form<F>
  return form
}

export function messageOf(reply: unknown): string {
  const { message, msg } = (reply ?? {}) as { message?: string; msg?: string }
  return message || msg || '提交成功'
}
