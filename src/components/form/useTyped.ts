import { nextTick, onBeforeUnmount, ref, toRaw, watch } from 'vue'
import { ask, onHide, usePage } from '@/runtime'
import { useRecord, type Stored } from '../record/useRecord'
import { digest, unwritten, useDraft, type Draft } from './drafts'
import type { Answers } from './lostReply'
import { mergeRows, type Row } from './mergeRows'
import { isSameValue } from './sameValue'
import { countWaitingFiles } from './waitingFiles'

export interface TypedOptions<F extends object> {
  /** The record to edit, or an empty one. The form gets a copy; it holds plain data only. */
  load: () => F | Promise<F>
  /** What the backend held when it was loaded. What was typed over an older version of it is only offered. */
  saved?: () => object | null | undefined
  /** lists of which others change rows meanwhile; both sides' changes are kept, row by row */
  rows?: (keyof F & string)[]
  /** fields that must never be kept on the phone, besides passwords and SMS codes, which are known by their names */
  secret?: (keyof F & string)[]
  /** tells what is typed here from other forms at the same address: a second one on the page, another row */
  about?: unknown
}

/** Each field of a record as JSON. Read past Vue's proxies, which make a long one ten times slower. */
export type Texts = Record<string, string | undefined>
const textsOf = (record: object): Texts =>
  Object.fromEntries(Object.entries(toRaw(record)).map(([key, value]) => [key, JSON.stringify(value)]))
export const recordOf = <F extends object>(texts: Texts): F =>
  Object.fromEntries(Object.entries(texts).flatMap(([key, text]) => (text ? [[key, JSON.parse(text)]] : []))) as F

/** What a form's first page hands to its next one. After a reload that page is gone, and the draft holds what was typed. */
export interface Begun<F extends object> {
  draft: string
  /** the record as it was loaded, and of what the backend held then */
  stored: Texts
  held: Record<string, string>
  readonly: boolean
  typed?: () => Typed<F>
}

/** A record that the user edits: what is theirs in it is told from what is stored, and kept on the phone. */
export interface Typed<F extends object> extends Stored<F> {
  /** it holds what was typed the last time and never sent */
  restored: boolean
  /** so many files that were picked then never reached the backend */
  lostFiles: number
  /** what was typed the last time isn't in it: somebody has changed the same fields since */
  overtaken: boolean
  /** Puts that in all the same. */
  takeTyped(): void
  /** Gives all that up. */
  startAnew(): Promise<void>
  /** Nothing here is to be kept: the record is gone, or was given up. */
  forget(): void
  /** Fills in what the user hasn't typed: no edit of theirs, so nobody is asked about it. */
  prefill(values: Partial<F>): void
  /** What this writes into fields that the user hasn't changed is no edit of theirs either. */
  tidy<T>(write: () => T): T

  /* for whoever sends it */
  answers: Answers
  /** something would be lost */
  isChanged(): boolean
  /** Writes it to the phone now; it may end the app at any time. */
  keep(): void
  /** It is stored: nothing here is left to be sent. */
  settle(): void
  /** Takes over what others have stored since, but for what the user has changed. */
  catchUp(): Promise<void>
  begun(): Omit<Begun<F>, 'readonly'>
}

const SOON = 200
const SECRET = /password|passwd|pwd|(sms|auth|verify|verification|check)_?code|yzm|captcha/i

export function useTyped<F extends object>(options: TypedOptions<F>, from?: Begun<F>): Typed<F> {
  const draft = useDraft(options.about, from?.draft)
  const waitingFiles = countWaitingFiles()
  const answers: Answers = { lost: false }
  const restored = ref(false)
  const lostFiles = ref(0)
  const overtaken = ref(false)

  /** the fields as they were loaded or last sent */
  let stored: Texts = {}
  /** as they came the last time, whatever was filled in since */
  let known: Texts = {}
  /** of each field as the backend held it */
  let held: Record<string, string> = {}
  /** what was typed over fields that others have changed since */
  let aside: Required<Pick<Draft, 'changes' | 'over'>> = { changes: {}, over: {} }

  const isHidden = (key: string) => SECRET.test(key) || !!options.secret?.includes(key as keyof F & string)
  // What came by SMS is a field of the form itself; further down a code names a thing.
  const isSecret = (key: string) => key === 'code' || isHidden(key)
  const withoutSecrets = (key: string, value: unknown) => (isHidden(key) ? undefined : value)
  const copy = (value: unknown) => JSON.parse(JSON.stringify(toRaw(value) ?? null, withoutSecrets)) as unknown

  function know(loaded: F) {
    known = textsOf(loaded)
    const saved = Object.entries(options.saved?.() ?? {})
    held = from?.held ?? Object.fromEntries(saved.map(([name, value]) => [name, digest(value)]))
  }
  function changedIn(record: F): string[] {
    const now = textsOf(record)
    return Object.keys({ ...stored, ...now }).filter(key => now[key] !== stored[key])
  }

  function open(loaded: F): F {
    // Writes down what is still typed in the record before: measured by the new one, all that differs would be the user's.
    const kept = draft.read()
    const record = JSON.parse(JSON.stringify(loaded)) as F
    know(record)
    stored = { ...known }
    dropAside()
    restored.value = answers.lost = !!kept?.lost
    lostFiles.value = kept?.files ?? 0
    if (!kept) return record
    for (const [name, typed] of Object.entries(kept.changes)) {
      const over = kept.over?.[name] ?? held[name] ?? ''
      if (over === (held[name] ?? '')) (record as Record<string, unknown>)[name] = typed
      // What went out without an answer is most likely what has changed it.
      else if (!kept.lost && !isSame(typed, record[name as keyof F])) {
        aside.changes[name] = typed
        aside.over[name] = over
        overtaken.value = true
      }
    }
    restored.value ||= lostFiles.value > 0 || changedIn(record).length > 0
    return record
  }
  const typed = useRecord(() => {
    const loaded = options.load()
    return loaded instanceof Promise ? loaded.then(open) : open(loaded)
  }) as Typed<F>

  function dropAside() {
    aside = { changes: {}, over: {} }
    overtaken.value = false
  }
  function keep() {
    unwritten.delete(keep)
    if (typed.state !== 'ready') return
    const record = typed.value
    // What may have arrived is kept whole: defaults such as the time would be others later, and nothing would be found.
    const changes = (answers.lost ? Object.keys(record) : changedIn(record)).filter(key => !isSecret(key))
    const files = waitingFiles() || lostFiles.value
    if (!changes.length && !answers.lost && !files && !overtaken.value) return draft.write()
    const entries = changes.map(key => [key, copy(record[key as keyof F])])
    draft.write({
      changes: { ...aside.changes, ...Object.fromEntries(entries) },
      over: { ...aside.over, ...Object.fromEntries(changes.map(key => [key, held[key] ?? ''])) },
      lost: answers.lost,
      files,
    })
  }
  /** A long record takes a while to be written: the screen follows first. */
  const { after } = usePage()
  let cancel = () => {}
  function keepSoon() {
    cancel()
    cancel = after(SOON, keepNow)
    unwritten.add(keep)
  }
  const keepNow = () => void (unwritten.has(keep) && keep())
  onHide(keepNow)
  onBeforeUnmount(keepNow)

  function settle() {
    dropAside()
    stored = textsOf(typed.value)
    restored.value = answers.lost = false
    lostFiles.value = 0
    draft.write()
  }
  function tidy<T>(write: () => T): T {
    const edited = new Set(changedIn(typed.value))
    const answer = write()
    for (const [key, text] of Object.entries(textsOf(typed.value))) if (!edited.has(key)) stored[key] = text
    return answer
  }
  watch(() => typed.value, keepSoon, { deep: true })
  watch(waitingFiles, count => {
    if (count) lostFiles.value = 0 // the user has seen to them
    keep()
  })

  return Object.assign(typed, {
    // these are unwrapped by the reactive record
    restored: restored as unknown as boolean,
    lostFiles: lostFiles as unknown as number,
    overtaken: overtaken as unknown as boolean,
    answers,
    isChanged: () => typed.state === 'ready' && (changedIn(typed.value).length > 0 || waitingFiles() > 0),
    keep,
    settle,
    takeTyped() {
      const { changes } = aside
      dropAside()
      Object.assign(typed.value, changes)
      restored.value = true
    },
    async startAnew() {
      const texts = { title: '重新填写？', confirmText: '清空', danger: true }
      if (!(await ask('清空后，上次填写的内容就找不回来了。', texts))) return
      typed.value = recordOf(stored)
      settle()
    },
    forget() {
      stored = textsOf(typed.value ?? {})
      draft.write()
    },
    tidy,
    prefill(values: Partial<F>) {
      const edited = new Set(changedIn(typed.value))
      tidy(() =>
        Object.assign(typed.value, Object.fromEntries(Object.entries(values).filter(([key]) => !edited.has(key)))),
      )
    },
    async catchUp() {
      const before = known
      const now = JSON.parse(JSON.stringify(await options.load())) as F
      know(now)
      const mine = new Set(changedIn(typed.value))
      const theirs = Object.keys({ ...before, ...known }).filter(key => known[key] !== before[key])
      for (const key of theirs as (keyof F & string)[]) {
        if (!mine.has(key)) typed.value[key] = now[key]
        else if (options.rows?.includes(key))
          typed.value[key] = mergeRows(
            rowsOf(before[key]),
            typed.value[key] as Row[],
            rowsOf(known[key]),
          ) as F[typeof key]
        stored[key] = known[key]
      }
      await nextTick() // the fields have it too
    },
    begun: () => ({ draft: draft.name(), stored, held, typed: () => typed }),
  })
}

const rowsOf = (text: string | undefined) => (text ? ((JSON.parse(text) ?? []) as Row[]) : [])

const isSame = (typed: unknown, now: unknown) =>
  Object(typed) === typed ? JSON.stringify(typed) === JSON.stringify(now) : isSameValue(typed, now)
