import { ref, watch } from 'vue'
import { ask, isOnline, navigateBack, onBackPress, Refused, toast, usePage, withLoading } from '@/runtime'
import { useRecord, type Stored } from '../record/useRecord'
import { fieldProblem } from './problems'
import { isSameValue } from './sameValue'
import { firstBroken, type Rule } from './check'
import { digest, useDraft, type Draft } from './drafts'
import { askAgain, awaitAnswer } from './lostReply'
import { useAction, type Submit } from './useSubmit'
import { countWaitingFiles } from './waitingFiles'

export interface FormOptions<F extends object, R> {
  /** The record to edit, or an empty one. The form gets a copy; it holds plain data only. */
  load: () => F | Promise<F>
  /** What the backend held when it was loaded. What was typed over an older version of it is only offered. */
  saved?: () => object | null | undefined
  /**
   * Colleagues edit it too: before it goes out it is loaded anew, and what the user hasn't touched is sent as it is there by
   * then.
   */
  shared?: boolean
  /** the first one broken is told, and nothing is sent */
  rules?: Rule<F>[] | ((form: F) => Rule<F>[])
  /** the last word before it is sent: the sign-in gate, or a question whose `false` stops */
  before?: (form: F) => Promise<unknown> | void
  /** the calls; the page is masked meanwhile */
  send: (form: F) => Promise<R>
  /**
   * The text to show before going back, by default the reply's own. A function may do something else instead: the page
   * goes back only when it answers a text.
   */
  done?: string | ((reply: R, form: F) => unknown)
  /** sending it twice does no harm, as with an edit of a record that is there */
  repeatable?: boolean | ((form: F) => boolean)
  /** looks whether it is there, though the answer got lost: then nobody is asked, and it isn't sent a second time */
  arrived?: (form: F) => Promise<boolean>
  /** fields that must never be kept on the phone, besides passwords and SMS codes, which are known by their names */
  secret?: (keyof F & string)[]
  /** tells what is typed here from other forms at the same address: a second one on the page, another row */
  about?: unknown
}

export interface Form<F> extends Stored<F> {
  submit: Submit<[]>
  /** it holds what was typed the last time and never sent */
  restored: boolean
  /** so many files that were picked then never reached the backend */
  lostFiles: number
  /** what was typed the last time isn't in it: somebody has changed the same fields since */
  overtaken: boolean
  /** Puts that in all the same. */
  takeTyped(): void
  /** how often it wasn't sent because a field was empty */
  missing: number
  /** Gives that up. */
  startAnew(): Promise<void>
  /** Nothing here is to be kept: the record is gone. */
  forget(): void
  /** the text of its button; empty: there is none */
  button?: string
  /** its fields only show the record */
  readonly?: boolean
  /** Fills in what the user hasn't typed: no edit of theirs, so nobody is asked about it. */
  prefill(values: Partial<F>): void
}

const SECRET = /password|passwd|pwd|^code$|(sms|auth|verify|verification|check)_?code|yzm|captcha/i

/**
 * A form from its record to the way back. What is typed stays on the phone until it is sent or given up, and is there when
 * the page opens again. Draw it with `FormPage`.
 */
export function useForm<F extends object, R>(options: FormOptions<F, R>): Form<F> {
  const { leave } = usePage()
  const draft = useDraft(options.about)
  const answers = { lost: false }
  const restored = ref(false)
  const waitingFiles = countWaitingFiles()
  const lostFiles = ref(0)
  const missing = ref(0)
  const overtaken = ref(false)
  let aside: Required<Pick<Draft, 'changes' | 'over'>> = { changes: {}, over: {} }

  /** the fields as they were loaded or last sent, each as JSON */
  let stored: Record<string, string | undefined> = {}
  /** as the backend held them then */
  let known: typeof stored = {}
  const textsOf = (form: object) =>
    Object.fromEntries(Object.entries(form).map(([key, value]) => [key, JSON.stringify(value)]))
  const isSecret = (key: string) => SECRET.test(key) || !!options.secret?.includes(key as keyof F & string)
  const withoutSecrets = (key: string, value: unknown) => (isSecret(key) ? undefined : value)
  const copy = (value: unknown) => JSON.parse(JSON.stringify(value ?? null, withoutSecrets)) as unknown
  function changedIn(record: F): string[] {
    const now = textsOf(record)
    return Object.keys({ ...stored, ...now }).filter(key => now[key] !== stored[key])
  }
  const changed = () => changedIn(form.value)
  let saved: Record<string, unknown> | null | undefined
  const held = (name: string) => digest(saved?.[name])

  function open(loaded: F): F {
    const record = JSON.parse(JSON.stringify(loaded)) as F
    stored = textsOf(record)
    known = { ...stored }
    saved = options.saved?.() as typeof saved
    const kept = draft.read()
    aside = { changes: {}, over: {} }
    overtaken.value = false
    if (!kept) return record
    answers.lost = !!kept.lost
    for (const [name, typed] of Object.entries(kept.changes)) {
      const over = kept.over?.[name] ?? held(name)
      if (over === held(name)) (record as Record<string, unknown>)[name] = typed
      // What went out without an answer is most likely what has changed it.
      else if (!kept.lost && !isSame(typed, record[name as keyof F])) {
        aside.changes[name] = typed
        aside.over[name] = over
        overtaken.value = true
      }
    }
    lostFiles.value = kept.files ?? 0
    restored.value = answers.lost || lostFiles.value > 0 || changedIn(record).length > 0
    return record
  }
  const form = useRecord(() => {
    const loaded = options.load()
    return loaded instanceof Promise ? loaded.then(open) : open(loaded)
  }) as Form<F>

  function keep() {
    if (form.state !== 'ready') return
    // What may have arrived is kept whole: defaults such as the time would be others later, and nothing would be found.
    const changes = (answers.lost ? Object.keys(form.value) : changed()).filter(key => !isSecret(key))
    const files = waitingFiles() || lostFiles.value
    if (!changes.length && !answers.lost && !files && !overtaken.value) return draft.write()
    const entries = changes.map(key => [key, copy(form.value[key as keyof F])])
    draft.write({
      changes: { ...aside.changes, ...Object.fromEntries(entries) },
      over: { ...aside.over, ...Object.fromEntries(changes.map(key => [key, held(key)])) },
      lost: answers.lost,
      files,
    })
  }
  watch(() => form.value, keep, { deep: true })
  watch(waitingFiles, count => {
    if (count) lostFiles.value = 0 // the user has seen to them
    keep()
  })

  async function giveUp() {
    const known = answers.lost ? '上次提交没有收到答复，可能已经成功。' : ''
    const texts = { title: '还没有保存', confirmText: '返回', cancelText: '继续编辑' }
    if (!(await ask(`${known}现在返回，刚才的修改不会保留`, texts))) return
    draft.write()
    await navigateBack()
  }
  onBackPress(() => {
    // What is on its way is no loss.
    if (form.state !== 'ready' || form.submit.busy || !(changed().length || waitingFiles())) return false
    void giveUp()
    return true
  })

  async function exchange(record: F, once: boolean): Promise<R> {
    answers.lost = once && isOnline.value
    keep() // the phone may end the app before the answer is there
    try {
      return await awaitAnswer(answers, () => withLoading(options.send(record), { mask: true }))
    } catch (error) {
      answers.lost &&= once
      keep()
      throw error
    }
  }

  /** Takes over what others have changed since, but for what the user has. */
  async function catchUp(record: F) {
    const now = JSON.parse(JSON.stringify(await options.load())) as F
    const texts = textsOf(now)
    const mine = new Set(changed())
    const theirs = Object.keys({ ...known, ...texts }).filter(key => texts[key] !== known[key] && !mine.has(key))
    for (const key of theirs as (keyof F & string)[]) {
      stored[key] = texts[key]
      record[key] = now[key]
    }
    known = texts
    saved = options.saved?.() as typeof saved
  }

  function dropAside() {
    aside = { changes: {}, over: {} }
    overtaken.value = false
  }

  /** It is stored: nothing here is left to be sent. */
  function settle(record: F) {
    dropAside()
    stored = textsOf(record)
    restored.value = answers.lost = false
    lostFiles.value = 0
    draft.write()
  }

  /** Tells the user what keeps it from being sent. */
  function isBroken(record: F): boolean {
    const { rules = [] } = options
    const typing = fieldProblem()
    const [field, text] = typing
      ? [undefined, typing]
      : (firstBroken(record, typeof rules === 'function' ? rules(record) : rules) ?? [])
    if (field && typeof field !== 'function') missing.value++
    toast(text)
    return !!text
  }

  async function submit() {
    if (form.state !== 'ready') return
    const record = form.value
    const { repeatable, arrived, done } = options
    if (isBroken(record)) return
    const agreed = options.before?.(record)
    if (agreed && (await agreed) === false) return
    const again = typeof repeatable === 'function' ? repeatable(record) : repeatable
    if (answers.lost && !again) {
      if (arrived && (await withLoading(arrived(record).catch(mayNotLook), { mask: true }))) {
        settle(record)
        return leave(typeof done === 'string' ? done : '提交成功')
      }
      if (!(await askAgain())) return
    }

    if (options.shared) {
      await withLoading(catchUp(record), { mask: true })
      if (isBroken(record)) return
    }
    const reply = await exchange(record, !again)
    settle(record)
    const text = typeof done === 'function' ? await done(reply, record) : (done ?? messageOf(reply))
    if (typeof text === 'string') await leave(text)
  }

  return Object.assign(form, {
    // these are unwrapped by the reactive record
    restored: restored as unknown as boolean,
    lostFiles: lostFiles as unknown as number,
    missing: missing as unknown as number,
    overtaken: overtaken as unknown as boolean,
    takeTyped() {
      const { changes } = aside
      dropAside()
      Object.assign(form.value, changes)
      restored.value = true
    },
    submit: useAction(submit),
    async startAnew() {
      const texts = { title: '重新填写？', confirmText: '清空' }
      if (!(await ask('清空后，上次填写的内容就找不回来了。', texts))) return
      dropAside()
      const fields = Object.entries(stored).filter(([, text]) => text !== undefined)
      form.value = Object.fromEntries(fields.map(([key, text]) => [key, JSON.parse(text!)])) as F
      restored.value = answers.lost = false
      lostFiles.value = 0
      draft.write()
    },
    forget() {
      stored = textsOf(form.value)
      draft.write()
    },
    prefill(values: Partial<F>) {
      const edited = new Set(changed())
      const mine = Object.entries(values).filter(([key]) => !edited.has(key))
      Object.assign(stored, textsOf(Object.fromEntries(mine)))
      Object.assign(form.value, Object.fromEntries(mine))
    },
  })
}

const isSame = (typed: unknown, now: unknown) =>
  Object(typed) === typed ? JSON.stringify(typed) === JSON.stringify(now) : isSameValue(typed, now)

/** Whoever may add a record may be kept from reading it. Then the user is asked. */
function mayNotLook(error: unknown): false {
  if (error instanceof Refused) return false
  throw error
}

function messageOf(reply: unknown): string {
  const { message, msg } = (reply ?? {}) as { message?: string; msg?: string }
  return message || msg || '提交成功'
}
