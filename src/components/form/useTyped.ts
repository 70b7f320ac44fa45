import { computed, nextTick, onBeforeUnmount, ref, shallowReactive, toRefs, watch } from 'vue'
import { ask, onHide, onShow, toast, usePage } from '@/runtime'
import { useRecord, type Stored } from '../record/useRecord'
import { unwritten, useDraft, writeDown, type Draft, type DraftPlace, type Went } from './drafts'
import { onLateAnswer, UNSURE } from './lostReply'
import { changedIn, keepRows, laidOver, recordOf, textsOf, type Known, type Texts } from './versions'
import { countWaitingFiles, type WaitingFiles } from './waitingFiles'

export interface TypedOptions<F extends object> extends DraftPlace {
  /** The record to edit, or an empty one. The form gets a copy; it holds plain data only. */
  load: () => F | Promise<F>
  /** May it still be changed? What was typed into one that may not is given up. */
  editable?: (record: F) => boolean
  /**
   * It is an edit of what `load` tells, so sending it twice does no harm. Where a colleague has changed the same as the user,
   * they hear so.
   */
  repeatable?: boolean
  /** fields with room for one photo: of two people's, one counts */
  single?: (keyof F & string)[]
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

/** What went out, and nobody knows yet whether it arrived. */
export interface Sent<F> extends Went {
  record: F
}

/** A record that the user edits: what is theirs in it is told from what is stored, and kept on the phone. */
export interface Typed<F extends object> extends Stored<F> {
  /** it holds what was typed the last time and never sent */
  restored: boolean
  /** so many files that were picked then never reached the backend */
  lostFiles: number
  /** those that haven't reached it by now */
  waitingFiles: WaitingFiles
  /** It went out, no answer came, and the app is finding out whether it arrived: nothing in it may change meanwhile. */
  unsure: boolean
  /** the stored one may no longer be changed */
  closed: boolean
  /** colleagues have changed the same as the user: the version of these fields that isn't in the form */
  aside?: { fields: Partial<F>; isMine: boolean }
  /** Puts that in, and the other one aside. */
  swap(): void
  /** Gives up what was typed; false when the user would rather not. */
  startAnew(): Promise<boolean>
  /** Nothing here is left to be sent or kept: it is stored, gone, or was given up. */
  forget(): void
  /** Fills in what the user hasn't typed: no edit of theirs, so nobody is asked about it. */
  prefill(values: Partial<F>): void
  /** What this writes into fields that the user hasn't changed is no edit of theirs either. */
  tidy<T>(write: () => T): T

  /* for whoever sends it */
  /** The fields that the user has changed. */
  changed(): string[]
  /** something would be lost */
  isChanged(): boolean
  /** Takes over what others have stored since, but for what the user has changed. */
  catchUp(): Promise<void>
  /** It goes out now; until `forget` it is `unanswered`. With the function that it answers it is as if it hadn't. */
  sending(how: Omit<Went, 'at'>): () => void
  /** None came: where the app can look for it, it is locked. */
  noAnswer(): void
  unanswered(): Sent<F> | undefined
  /** It may be changed and go out again, though it is still `unanswered`. */
  unlock(): void
  /** Since then the user has changed more than an SMS code: it is no longer what went out. */
  isEdited(): boolean
  /** What the fields show has not been sent: it never arrived, or was edited since. */
  notSent(): void
  /** Another page of the same form has gone on with it, and this one couldn't follow yet. */
  isOlder(): boolean
  /** It is on its way, maybe from a page that the user has left. */
  isUnderWay(): boolean
  /** Until the answered function is called it is. */
  goesOut(): () => void
  begun(): Omit<Begun<F>, 'readonly'>
}

const SOON = 200
export const CLOSED = '这条记录已不能修改'
const SECRET = /password|passwd|pwd|(sms|auth|verify|verification|check)_?code|yzm|captcha/i

export function useTyped<F extends object>(options: TypedOptions<F>, from?: Begun<F>): Typed<F> {
  const draft = useDraft(options, from?.draft)
  const waitingFiles = countWaitingFiles()
  const last = shallowReactive({
    restored: false,
    lostFiles: 0,
    closed: false,
    unsure: false,
    aside: undefined as Typed<F>['aside'],
  })
  const knownAs = (now: Texts): Known => ({ base: now, found: { ...now } })
  let known = knownAs({})
  let sent: { texts: Texts; went: Went; unlocked?: { as: Texts; changed: string[] } } | undefined
  function setSent(now: typeof sent, isLost = true) {
    sent = now
    last.unsure = isLost && !!now?.went.isSought
  }
  /** Another page of the same form is sending it. */
  const waits = ref(false)

  const isHidden = (key: string) => SECRET.test(key) || !!options.secret?.includes(key as keyof F & string)
  /** What came by SMS is a field of the form itself; further down a code names a thing. The backend alone gives an id. */
  const isKept = (key: string) => key !== 'code' && key !== 'id' && !isHidden(key)
  const withoutSecrets = (key: string, value: unknown) => (isHidden(key) ? undefined : value)
  const copy = (texts: Texts, keys = Object.keys(texts)) =>
    Object.fromEntries(
      keys
        .filter(isKept)
        .map(key => [key, JSON.parse(texts[key] ?? 'null', (name, value: unknown) => withoutSecrets(name, value))]),
    ) as Record<string, unknown>

  const mine = () => textsOf(typed.value ?? {})
  function unlock() {
    const now = mine()
    setSent(sent && { ...sent, unlocked: { as: now, changed: changedIn(now, known) } }, false)
  }
  function isEdited() {
    if (!sent || !changedIn(mine(), { found: sent.texts }).some(isKept)) return false
    if (!sent.unlocked || sent.went.isEdited) return !!sent.went.isEdited
    const [now, { as, changed }] = [mine(), sent.unlocked]
    // Only the user's fields count, those that they have set back, too.
    return [...changed, ...changedIn(now, known)].some(key => isKept(key) && now[key] !== as[key])
  }
  /** Lays what the user has typed over the record as it is by now. */
  function layOver(fields: Texts, now: Texts) {
    const laid = laidOver(fields, known, now, { wasSent: !!sent, single: options.single })
    known = { base: now, found: laid.found }
    if (options.repeatable && Object.keys(laid.theirs).length) {
      last.aside = { fields: recordOf<Partial<F>>(laid.theirs), isMine: false }
      toast('这条记录已被更新，请核对后再提交', 3000)
    }
    return laid.mine
  }

  function open(loaded: F): F {
    // Writes down what is still typed in the record before: measured by the new one, all that differs would be the user's.
    const kept = draft.read()
    const record = JSON.parse(JSON.stringify(loaded)) as F
    const now = textsOf(record)
    known = knownAs(now)
    setSent(undefined)
    waits.value = draft.isUnderWay()
    const isClosed = options.editable?.(record) === false
    Object.assign(last, { restored: false, lostFiles: kept?.files ?? 0, closed: isClosed, aside: undefined })
    const isSought = !!kept?.went?.isSought && !options.repeatable
    if (isClosed && !isSought) draft.write()
    if (isClosed && isSought) setSent({ texts: { ...now, ...textsOf(kept.sent!) }, went: kept.went! })
    if (!kept || isClosed) return record

    const base = { ...now, ...textsOf(kept.base ?? {}) }
    known = { base, found: { ...base } }
    if (kept.sent && kept.went) setSent({ texts: { ...now, ...textsOf(kept.sent) }, went: kept.went })
    last.aside = kept.aside as Typed<F>['aside']
    const fields = layOver({ ...now, ...textsOf(kept.mine) }, now)
    // What is stored tells by itself what has arrived.
    if (options.repeatable && !draft.isUnderWay()) setSent(undefined)
    last.restored = !!sent || last.lostFiles > 0 || changedIn(fields, known).length > 0
    return recordOf<F>(fields)
  }
  /**
   * A reply from before the record was asked for again, or sent, tells of what is past. Only what another page has made of the
   * draft is still to be taken over.
   */
  let turn = 0
  const typed = useRecord(() => {
    const asked = ++turn
    const isPast = () => asked !== turn && typed.state === 'ready' && !draft.isOlder()
    const loaded = options.load()
    return loaded instanceof Promise ? loaded.then(record => (isPast() ? typed.value : open(record))) : open(loaded)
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
    // What may have arrived is kept whole: defaults such as the time would be others later, and nothing would be found.
    const keys = sent ? Object.keys(now) : changedIn(now, known)
    const files = waitingFiles() || last.lostFiles
    if (!keys.some(isKept) && !sent && !files) return draft.write()
    draft.write({
      mine: copy(now, keys),
      base: copy(known.base, keys),
      ...(sent && { sent: copy(sent.texts), went: { ...sent.went, isEdited: isEdited() } }),
      ...(last.aside && { aside: { ...last.aside, fields: copy(textsOf(last.aside.fields)) } }),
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
    Object.assign(last, { restored: false, lostFiles: 0, aside: undefined })
    if (sent) draft.close(sent.went)
    setSent(undefined)
    waits.value = false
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

  /** Another page has gone on with what was typed, or an answer to it came late. */
  const renew = () => (typed.state === 'ready' && draft.isOlder() ? typed.reload() : undefined)
  onShow(renew)
  onLateAnswer(renew)

  // The reactive record unwraps what is a ref.
  return Object.assign(typed, toRefs(last) as unknown as typeof last, {
    unsure: computed(() => last.unsure || (waits.value && draft.isUnderWay())) as unknown as boolean,
    waitingFiles,
    changed: () => changedIn(mine(), known),
    isChanged: () => typed.state === 'ready' && (!!sent || changedIn(mine(), known).length > 0 || waitingFiles() > 0),
    swap() {
      const { fields, isMine } = last.aside!
      const now = recordOf<F>(mine())
      const others = Object.fromEntries(Object.keys(fields).map(key => [key, now[key as keyof F]])) as Partial<F>
      last.aside = { fields: others, isMine: !isMine }
      show({ ...mine(), ...textsOf(fields) })
    },
    forget,
    async startAnew() {
      const texts = { title: '重新填写？', confirmText: '清空', danger: true }
      if (!(await ask(`${sent ? UNSURE : ''}清空后，上次填写的内容就找不回来了。`, texts))) return false
      typed.value = recordOf(known.found)
      forget()
      return true
    },
    tidy,
    prefill(values: Partial<F>) {
      const edited = new Set(changedIn(mine(), known))
      tidy(() =>
        Object.assign(typed.value, Object.fromEntries(Object.entries(values).filter(([key]) => !edited.has(key)))),
      )
    },
    async catchUp() {
      const asked = ++turn
      const record = JSON.parse(JSON.stringify(await options.load())) as F
      if (asked !== turn) return
      const now = textsOf(record)
      last.closed = options.editable?.(record) === false
      if (!last.closed) show(layOver(mine(), now))
      else {
        // What was sent may have closed it.
        const { mine: left, found } = laidOver(mine(), known, now, { wasSent: !!sent })
        const isStored = !!sent && !changedIn(left, { found }).length
        show(now)
        if (isStored) known = knownAs(now)
        else if (options.repeatable || !sent) {
          forget()
          toast(CLOSED)
        }
      }
      await nextTick() // the fields have it too
    },
    sending(how: Omit<Went, 'at'>) {
      const before = sent
      turn++
      setSent({ texts: mine(), went: { ...how, at: Date.now() } }, false)
      const now = sent
      keep() // the phone may end the app before the answer is there
      return () => {
        if (sent?.went.at !== now?.went.at) return // given up since
        setSent(before)
        unlock()
        keep()
      }
    },
    noAnswer: () => setSent(sent && { texts: sent.texts, went: { ...sent.went, isEdited: isEdited() } }),
    unanswered: () => sent && { record: recordOf<F>(sent.texts), ...sent.went },
    unlock,
    isEdited,
    notSent() {
      setSent(undefined)
      keep()
    },
    isOlder: draft.isOlder,
    isUnderWay: draft.isUnderWay,
    goesOut: draft.goesOut,
    begun: () => ({ draft: draft.name(), base: known.found, typed: () => typed }),
  })
}
