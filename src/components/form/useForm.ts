import { reactive, shallowRef, toRefs } from 'vue'
import { toast, useLivePage, usePage, withLoading } from '@/runtime'
import { askBeforeLeaving } from './askBeforeLeaving'
import { broken, type Rule } from './check'
import type { Complaint } from './complaint'
import { askAgain, awaitAnswer, isThere, UNSURE } from './lostReply'
import { tellUnsent } from './unsent'
import { useAction, type Submit } from './useSubmit'
import { useTyped, type Begun, type Typed, type TypedOptions } from './useTyped'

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
  /**
   * Looks whether it is there, though the answer got lost: then nobody is asked, and it isn't sent a second time.
   * It gets what was sent, whatever was typed since; `findListed` looks for that in a list.
   */
  arrived?: (sent: F) => Promise<unknown>
  /**
   * What was found can still be changed: loads it as the form holds it. What was typed since is laid over it, and `send`
   * stores an edit from now on. Else the user hears what isn't in it.
   */
  amend?: (stored: unknown) => Promise<F | undefined>
  /** What to do with what was found then, in place of going back. */
  found?: (stored: unknown) => unknown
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

  // What is on its way is no loss.
  askBeforeLeaving(() => !form.submit.busy && typed.isChanged(), {
    known: () => (typed.unanswered() ? UNSURE : ''),
    givenUp: typed.forget,
  })
  return form
}

/** Checks what was typed and sends it, once. */
export function useSending<F extends object, R>(typed: Typed<F>, options: SendOptions<F, R>): Form<F> {
  const { rules = [], before, send, next, repeatable, shared, arrived, amend, found, done } = options
  const { leave } = usePage()
  const page = useLivePage()
  const complaint = shallowRef<Complaint>()
  const masked = <T>(work: Promise<T>) => withLoading(work, { mask: true, text: options.sending })

  /** Tells the user what keeps it from being sent. */
  function isBroken(record: F): boolean {
    const problem = typed.tidy(() => broken(record, typeof rules === 'function' ? rules(record) : rules))
    complaint.value = problem?.about
    toast(problem?.text)
    return !!problem
  }

  async function exchange(call: () => Promise<R>): Promise<void> {
    const answers = { lost: false }
    let undo = () => {}
    let reply: R
    try {
      reply = await awaitAnswer(answers, () => {
        const going = call() // writes its last touches, such as the time, before it waits
        undo = typed.sending()
        return masked(going)
      })
    } catch (error) {
      if (!answers.lost) undo()
      throw error
    }
    typed.forget()
    const text = typeof done === 'function' ? await done(reply, typed.value) : (done ?? messageOf(reply))
    if (typeof text === 'string') await leave(text)
  }

  /** It is stored, though nobody said so. */
  async function goOn(stored: unknown, record: F): Promise<unknown> {
    if (typed.changed().length) {
      const now = await masked(Promise.resolve(amend?.(stored)))
      if (now) {
        typed.goOnWith(now)
        return exchange(() => send!(record))
      }
      await tellUnsent(page.root.value, () => Object.assign(record, typed.unanswered()))
    }
    typed.forget()
    return found ? found(stored) : leave(typeof done === 'string' ? done : '提交成功')
  }

  async function submit() {
    if (typed.state !== 'ready') return
    const record = typed.value
    if (isBroken(record)) return
    const agreed = before?.(record)
    if (agreed && (await agreed) === false) return
    if (!send) return next?.(record, form.begun())

    const sent = typed.unanswered()
    const again = typeof repeatable === 'function' ? repeatable(record) : repeatable
    if (sent && !again) {
      const there = arrived && (await masked(isThere(() => arrived(sent))))
      if (there) return goOn(there, record)
    }
    if (shared) {
      if (!(await masked(typed.catchUp()))) return
      if (sent && again && !typed.changed().length) return goOn(record, record)
      if (isBroken(record)) return
    }
    // What is asked stands over the figures as they are by now.
    if (sent && !again && !(await askAgain())) return
    await exchange(() => send(record))
  }

  // Each page of a form has the same record, and its own way on.
  const form = reactive({
    ...toRefs(typed),
    complaint,
    submit: useAction(submit),
    begun: () => ({ ...typed.begun(), readonly: !!form.readonly }),
  }) as unknown as Form<F>
  return form
}

export function messageOf(reply: unknown): string {
  const { message, msg } = (reply ?? {}) as { message?: string; msg?: string }
  return message || msg || '提交成功'
}
