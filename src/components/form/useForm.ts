import { reactive, shallowRef, toRefs } from 'vue'
import { ask, isOnline, toast, usePage, withLoading } from '@/runtime'
import { askBeforeLeaving } from './askBeforeLeaving'
import { broken, type Rule } from './check'
import type { Complaint } from './complaint'
import type { Went } from './drafts'
import type { ListReply, Rows, Sought } from './listed'
import { answered, askAgain, isLost, LOST, PATIENT, UNDER_WAY, UNSURE, useLook } from './lostReply'
import { useOutcome, type Outcome } from './useOutcome'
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
  /** A list in which a new record stands: looked into when the answer got lost. */
  listed?: (sent: F) => Promise<ListReply | Rows>
  /** what its row tells of it, where that isn't in the form's own words */
  listedAs?: (sent: F) => object
  /** The same, where another look tells. What it finds may have an id: the reply's `data`, then. */
  arrived?: Sought<F>['arrived']
  standing?: Sought<F>['standing']
  /** Where nobody can tell whether it arrived: what it means to send it again, for who must decide that. */
  doubt?: (sent: F) => string | undefined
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

  // What is on its way is no loss, also from the form's next page, nor is what the app finds out about the next time.
  askBeforeLeaving(() => !form.submit.busy && !typed.isUnderWay() && !typed.unsure && typed.isChanged(), {
    known: () => (typed.unanswered() ? UNSURE : ''),
    givenUp: typed.forget,
  })
  return form
}

/** in ms: so long it takes until news above the form have been seen */
const SEEN = 1000

/** Checks what was typed and sends it, once. After a lost answer `useOutcome` finds out what became of it. */
export function useSending<F extends object, R>(typed: Typed<F>, options: SendOptions<F, R>): Form<F> {
  const { rules = [], before, send, next, repeatable, shared, done } = options
  const { leave, isCurrent, after } = usePage()
  const complaint = shallowRef<Complaint>()
  const patiently = useLook(PATIENT)
  const masked = <T>(work: Promise<T>) => withLoading(work, { mask: true, text: options.sending })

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
    await masked(repeatable ? typed.catchUp() : patiently(typed.catchUp))
    isNews = typed.aside !== aside
    after(SEEN, () => (isNews = false))
    return !typed.closed && !isNews && !isBroken(record)
  }

  /** Whoever has overlooked above the form that files of theirs never went up hears so again, once. */
  async function goesWithoutFiles(): Promise<boolean> {
    const texts = { confirmText: '仍要提交', cancelText: '去添加' }
    const agreed = !typed.lostFiles || (await ask(`有${typed.lostFiles}个文件没来得及上传，不会一起提交。`, texts))
    if (agreed) typed.lostFiles = 0
    return agreed
  }

  /** The next tap of whoever was tired of waiting doesn't mean what has just been told above the form. */
  let isNews = false
  /** `isAgain`: the user has just been asked, and wants it to go out a further time. */
  async function submit(isAgain = false): Promise<unknown> {
    if (typed.state !== 'ready' || isNews) return undefined
    if (send && typed.isUnderWay()) return toast(UNDER_WAY) // from another page
    const isTheirs = typed.isOlder()
    if (isTheirs) await masked(typed.reload())
    if (typed.unanswered() && outcome.canTell && !isAgain) {
      typed.noAnswer() // one that was open is locked again while the app looks
      return outcome.find(true)
    }
    if (isTheirs) return typed.isOlder() ? undefined : toast('内容已更新，请核对后再提交')
    const record = typed.value
    if (isBroken(record) || (send && !(await goesWithoutFiles()))) return undefined
    const agreed = before?.(record)
    if (agreed && (await agreed) === false) return undefined
    return send ? exchange(record, isAgain) : next?.(record, form.begun())
  }

  async function exchange(record: F, isAgain: boolean): Promise<unknown> {
    // From here on: whoever steps back and opens the form again must not send it, too, while this page still looks.
    const arrives = typed.goesOut()
    let wasOnline = false
    let undo = () => {}
    try {
      if (shared && !(await renew(record))) return undefined
      // What is asked stands over the figures as they are by now.
      const earlier = repeatable ? undefined : typed.unanswered()
      if (earlier && !isAgain && !(await askAgain())) return undefined
      const stood = await standing(record, earlier)
      wasOnline = isOnline.value
      const reply = send!(record) // writes its last touches, such as the time, before it waits
      undo = typed.sending({ ...stood, isSought: outcome.canTell })
      return finish(await masked(reply)) // not awaited: what fails after the answer is no lost answer
    } catch (error) {
      if (!isLost(error, wasOnline)) {
        undo()
        throw error
      }
      typed.noAnswer()
    } finally {
      arrives()
      answered.value++
    }
    if (outcome.canTell) await outcome.find(false, Date.now())
    if (typed.unanswered()) toast(LOST, 3000)
    return undefined
  }
  /** By now an `earlier` try may stand there: what counts is how things stood before that one, where that is known. */
  async function standing(record: F, earlier?: Went): Promise<Pick<Went, 'before' | 'isLate'>> {
    if (earlier?.before !== undefined && !typed.isEdited()) return { before: earlier.before, isLate: earlier.isLate }
    const before = await masked(outcome.standing(record))
    return { before, isLate: !!earlier && before !== undefined }
  }
  async function finish(reply: R): Promise<void> {
    const sent = typed.unanswered()
    typed.forget()
    try {
      const text = typeof done === 'function' ? await done(reply, typed.value) : (done ?? messageOf(reply))
      if (typeof text === 'string') await leave(text)
    } catch (error) {
      // The next page didn't come, say. It is stored, and a second tap must find that out instead of sending it again.
      if (sent && isCurrent()) {
        typed.sending({ before: sent.before, isLate: sent.isLate, isSought: sent.isSought })
        typed.noAnswer()
      }
      throw error
    }
  }

  /** A tap sends, or asks what became of it; the page also looks by itself (`true`). Never both at once. */
  const act = useAction((byItself?: unknown) => (byItself === true ? outcome.find() : submit()))
  const outcome: Outcome<F> = useOutcome(typed, options, {
    finish(reply) {
      if (!typed.isEdited()) return finish(reply)
      typed.notSent()
      return toast('上次提交已经成功，之后的修改还没有提交', 3000)
    },
    sendAgain: () => submit(true),
    look: () => act(true),
  })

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
