import { computed, nextTick, onBeforeUnmount, reactive, shallowRef, toRefs, watch } from 'vue'
import { ask, onHide, toast, usePage } from '@/runtime'
import { useRecord, type Stored } from '../record/useRecord'
import { unwritten, useDraft, writeDown, type Draft, type DraftPlace } from './drafts'
import { UNSURE } from './lostReply'
import {
  areMerged,
  changedIn,
  keepRows,
  laidOver,
  recordOf,
  textsOf,
  valueOf,
  type Known,
  type Texts,
} from './versions'
import { countWaitingFiles } from './waitingFiles'

export interface TypedOptions<F extends object> extends DraftPlace {
  /** The record to edit, or an empty one. The form gets a copy; it holds plain data only. */
  load: () => F | Promise<F>
  /** What the backend held when it was loaded. What was typed over an older version of it is only offered. */
  saved?: () => object | null | undefined
  /** May it still be changed? What was typed into one that may not is given up. */
  editable?: (record: F) => boolean
  /**
   * `load` tells how it stands after all that was sent, as with an edit of a record that is there: sending it twice does no
   * harm, and nobody is asked.
   */
  repeatable?: boolean | ((form: F) => boolean)
  /** fields that must never be kept on the phone, besides passwords and SMS codes, which are known by their names */
  secret?: (keyof F & string)[]
}

/** What a form's first page hands to its next one. After a reload that page is gone, and the draft holds what was typed. */
export interface Begun<F extends object> {
  draft: string
  /** the record as it was loaded */
  base: Texts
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
  /** the stored one may no longer be changed */
  closed: boolean
  /** Puts that in all the same. */
  takeTyped(): void
  /** Gives all that up. */
  startAnew(): Promise<void>
  /** Nothing here is left to be sent or kept: it is stored, gone, or was given up. */
  forget(): void
  /** Fills in what the user hasn't typed: no edit of theirs, so nobody is asked about it. */
  prefill(values: Partial<F>): void
  /** What this writes into fields that the user hasn't changed is no edit of theirs either. */
  tidy<T>(write: () => T): T

  /* for whoever sends it */
  /** It went out and no answer came: this is what was sent. */
  unanswered(): F | undefined
  /** The fields that differ from what the backend has, or has been sent. */
  changed(): string[]
  /** something would be lost */
  isChanged(): boolean
  /** It goes out now. With the function that it answers it is as if it hadn't. */
  sending(): () => void
  /**
   * Takes over what others have stored since, but for what the user has changed. False: it may no longer be changed, or what
   * they had sent isn't in it, and they have heard so.
   */
  catchUp(): Promise<boolean>
  /** What was sent as a new record is this stored one: what was typed since is an edit of it. */
  goOnWith(stored: F): void
  begun(): Omit<Begun<F>, 'readonly'>
}

const SOON = 200
const SECRET = /password|passwd|pwd|(sms|auth|verify|verification|check)_?code|yzm|captcha/i

export function useTyped<F extends object>(options: TypedOptions<F>, from?: Begun<F>): Typed<F> {
  const draft = useDraft(options, from?.draft)
  const waitingFiles = countWaitingFiles()
  const last = reactive({ restored: false, lostFiles: 0, closed: false })
  /** what was typed over fields that others have changed since */
  const aside = shallowRef<Record<string, unknown>>({})
  const overtaken = computed(() => Object.keys(aside.value).length > 0)

  const knownAs = (now: Texts): Known => ({ base: now, found: { ...now } })
  let known = knownAs({})

  const isHidden = (key: string) => SECRET.test(key) || !!options.secret?.includes(key as keyof F & string)
  /** What came by SMS is a field of the form itself; further down a code names a thing. The backend alone gives an id. */
  const isKept = (key: string) => key !== 'code' && key !== 'id' && !isHidden(key)
  const withoutSecrets = (key: string, value: unknown) => (isHidden(key) ? undefined : value)
  const copy = (texts: Texts, keys: string[]) =>
    Object.fromEntries(
      keys.map(key => [key, JSON.parse(texts[key] ?? 'null', (name, value: unknown) => withoutSecrets(name, value))]),
    ) as Record<string, unknown>

  const mine = () => textsOf(typed.value ?? {})
  /** all that the user has changed, sent or not */
  const theirs = () => [...(known.theirs ?? []), ...changedIn(mine(), known)]
  const isRepeatable = (record: F) =>
    typeof options.repeatable === 'function' ? options.repeatable(record) : !!options.repeatable

  /** Lays what the user has typed over the record as it is by now. */
  function layOver(fields: Texts, now: Texts) {
    const { mine: laid, found, gaveWay } = laidOver(fields, known, now)
    const { base, sent } = known
    // What a record tells after it was sent needs no answer any more.
    const isTold = !!sent && isRepeatable(recordOf<F>(now))
    known = isTold ? knownAs(now) : { ...known, base: now, found }
    // Did it never arrive, or has a colleague changed it since? The user says which one counts.
    const isLost = isTold && gaveWay.length > 0
    if (isLost) {
      const lost = gaveWay.filter(key => !areMerged(valueOf(base[key]), valueOf(now[key])))
      aside.value = { ...aside.value, ...Object.fromEntries(lost.map(key => [key, valueOf(sent[key])])) }
      toast('这条记录已被更新，请核对后再提交')
    }
    return { fields: laid, isLost }
  }

  function open(loaded: F): F {
    // Writes down what is still typed in the record before: measured by the new one, all that differs would be the user's.
    const kept = draft.read()
    const record = JSON.parse(JSON.stringify(loaded)) as F
    const now = textsOf(record)
    known = knownAs(now)
    aside.value = {}
    const isClosed = options.editable?.(record) === false
    Object.assign(last, { restored: false, lostFiles: kept?.files ?? 0, closed: isClosed })
    if (isClosed) draft.write()
    if (!kept || isClosed) return record

    const { base = {}, found = base, sent } = kept
    known = {
      base: { ...now, ...textsOf(base) },
      found: { ...now, ...textsOf(found) },
      sent: sent && { ...now, ...textsOf(sent) },
      theirs: kept.theirs,
    }
    const typed = { ...now, ...textsOf(kept.mine) }
    const held = options.saved?.() ?? {}
    const isOvertaken = (key: string) =>
      key in held && now[key] !== known.base[key] && !areMerged(base[key], record[key as keyof F])
    const old = sent ? [] : changedIn(typed, known).filter(isOvertaken)
    aside.value = Object.fromEntries([
      ...Object.entries(kept.aside ?? {}).filter(([key]) => !(key in kept.mine)),
      ...old.filter(key => typed[key] !== now[key]).map(key => [key, kept.mine[key]]),
    ])
    for (const key of old) typed[key] = known.found[key]
    const { fields } = layOver(typed, now)
    last.restored = !!known.sent || last.lostFiles > 0 || changedIn(fields, known).length > 0
    return recordOf<F>(fields)
  }
  /** A reply from before the record was asked for again, or sent, tells of what is past. */
  let turn = 0
  const typed = useRecord(() => {
    turn++
    const loaded = options.load()
    return loaded instanceof Promise ? loaded.then(open) : open(loaded)
  }) as Typed<F>

  /** Writes what differs into the fields, so that all else on the screen stays as it is. */
  function show(fields: Texts) {
    const before = mine()
    const record = typed.value as Record<string, unknown>
    for (const key of Object.keys({ ...before, ...fields }))
      if (before[key] !== fields[key]) record[key] = fields[key] && keepRows(record[key], JSON.parse(fields[key]))
  }
  function keep() {
    unwritten.delete(keep)
    if (typed.state !== 'ready') return
    const now = mine()
    const { base, found, sent } = known
    // What may have arrived is kept whole: defaults such as the time would be others later, and nothing would be found.
    const keys = (sent ? Object.keys({ ...sent, ...now }) : changedIn(now, known)).filter(isKept)
    const files = waitingFiles() || last.lostFiles
    if (!keys.length && !sent && !files && !overtaken.value) return draft.write()
    draft.write({
      mine: copy(now, keys),
      base: copy(base, keys),
      ...(sent && { found: copy(found, keys), sent: copy(sent, keys), theirs: known.theirs }),
      ...(overtaken.value && { aside: copy(textsOf(aside.value), Object.keys(aside.value).filter(isKept)) }),
      ...(files && { files }),
    } as Draft)
  }
  /** A long record takes a while to be written: the screen follows first. */
  const { after } = usePage()
  let cancel = () => {}
  function keepSoon() {
    cancel()
    cancel = after(SOON, writeDown)
    unwritten.add(keep)
  }
  onHide(writeDown)
  onBeforeUnmount(writeDown)

  function forget() {
    known = knownAs(mine())
    aside.value = {}
    Object.assign(last, { restored: false, lostFiles: 0 })
    draft.write()
  }
  function tidy<T>(write: () => T): T {
    const edited = new Set(changedIn(mine(), known))
    const answer = write()
    for (const [key, text] of Object.entries(mine())) if (!edited.has(key)) known.found[key] = text
    return answer
  }
  watch(() => typed.value, keepSoon, { deep: true })
  watch(waitingFiles, count => {
    if (count) last.lostFiles = 0 // the user has seen to them
    keep()
  })

  // The reactive record unwraps what is a ref.
  return Object.assign(typed, toRefs(last) as unknown as typeof last, {
    overtaken: overtaken as unknown as boolean,
    unanswered: () => known.sent && recordOf<F>(known.sent),
    changed: () => changedIn(mine(), known),
    isChanged: () =>
      typed.state === 'ready' && (!!known.sent || changedIn(mine(), known).length > 0 || waitingFiles() > 0),
    sending() {
      const before = known
      const now = mine()
      turn++
      known = { base: known.base, found: { ...now }, sent: now, theirs: theirs() }
      keep() // the phone may end the app before the answer is there
      return () => {
        known = before
        keep()
      }
    },
    forget,
    takeTyped() {
      Object.assign(typed.value, aside.value)
      aside.value = {}
      last.restored = true
    },
    async startAnew() {
      const texts = { title: '重新填写？', confirmText: '清空', danger: true }
      if (!(await ask(`${known.sent ? UNSURE : ''}清空后，上次填写的内容就找不回来了。`, texts))) return
      typed.value = recordOf(known.sent ? known.base : known.found)
      forget()
    },
    tidy,
    prefill(values: Partial<F>) {
      const edited = new Set(theirs())
      tidy(() =>
        Object.assign(typed.value, Object.fromEntries(Object.entries(values).filter(([key]) => !edited.has(key)))),
      )
    },
    async catchUp() {
      const asked = ++turn
      const record = JSON.parse(JSON.stringify(await options.load())) as F
      if (asked !== turn) return true
      const now = textsOf(record)
      last.closed = options.editable?.(record) === false
      const { fields, isLost } = last.closed ? { fields: now, isLost: true } : layOver(mine(), now)
      show(fields)
      if (last.closed) {
        forget()
        toast('这条记录已不能修改')
      }
      await nextTick() // the fields have it too
      return !isLost
    },
    goOnWith(stored: F) {
      const now = textsOf(stored)
      const { mine: fields } = laidOver(mine(), known, now)
      known = knownAs(now)
      show(fields)
    },
    begun: () => ({ draft: draft.name(), base: known.found, typed: () => typed }),
  })
}
