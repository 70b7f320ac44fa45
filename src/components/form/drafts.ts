import { reactive, ref, watch, type Ref } from 'vue'
import { employerOf, employers } from '@/employers'
import { formatAddress, getStorage, removeStorage, setStorage, useLivePage } from '@/runtime'
import { useStore } from '@/store'
import type { Answers } from './lostReply'

type Fields = Record<string, unknown>
/** What a user has typed into a form and not sent yet, or sent without an answer: only the fields that tell it. */
export interface Draft {
  /** as the fields show it */
  mine: Fields
  /** as the backend told it then */
  base?: Fields
  /** as it went out without an answer */
  sent?: Fields
  went?: Went
  /** the other version of what colleagues have changed, too */
  aside?: { fields: Fields; isMine: boolean }
  /** so many picked files had not been uploaded; they are gone with their page */
  files?: number
}

/** What there is to know of something that went out, to find out whether it arrived. */
export interface Went {
  at: number
  /** how things stood before, as far as that tells */
  before?: unknown
  /** That was seen only after an earlier try, which may be in it: whoever finds nothing new can't tell. */
  isLate?: boolean
  /** The user has changed the fields since. */
  isEdited?: boolean
  /** The app can find out by itself. */
  isSought: boolean
}

/** so many forms are kept, the latest first */
const ROOM = 30

/** What forms have still to write down. Whoever reads comes after it. */
export const unwritten = new Set<() => void>()
export function writeDown(): void {
  for (const write of unwritten) write()
}

/** All of a person's drafts lie under one key, so that signing out can clear them. */
const keyOf = (user: number | undefined) => `form_drafts_${user ?? 0}`

function write(key: string, name: string, draft?: Draft) {
  const others = (getStorage<[string, Draft][]>(key) ?? []).filter(([one]) => one !== name)
  if (draft) setStorage(key, [[name, draft], ...others].slice(0, ROOM))
  else if (others.length) setStorage(key, others)
  else removeStorage(key)
}

function digest(record: unknown): string {
  if (record === undefined) return ''
  let sum = 0
  for (const letter of JSON.stringify(record) ?? '') sum = (Math.imul(sum, 31) + letter.charCodeAt(0)) | 0
  return String(sum)
}

export interface DraftPlace {
  /** tells it from others at the same address: a second form on the page, another row */
  about?: unknown
  /**
   * The id of what it is for, where the page is opened with more than that: with an amount that is due, or what is left of a
   * gift. Sending changes them, and nobody would find what was sent.
   */
  subject?: string | number
}

/** The drafts that are on their way, of each app: another page of the same form waits for the answer, too. */
const underWay = new WeakMap<object, Set<string>>()

/**
 * The place of this page's draft: by who acts (the member, and at work their account there) and by its address, or its
 * `subject`. Without an id in the address the record that the page was opened with counts, too. A form's next page names
 * the first one's draft.
 */
export function useDraft({ about, subject }: DraftPlace = {}, first?: string) {
  const store = useStore()
  const page = useLivePage()
  const { route, query, record } = page
  const place = [
    subject === undefined ? formatAddress(route, query) : `${route} ${subject}`,
    digest(about ?? (query.id || subject !== undefined ? undefined : record)),
  ]
  /** Whoever hasn't been to their workshop yet finds what they began for themselves once they have. */
  function nameNow() {
    const employer = employerOf(page, store)
    return first ?? [employer && employers[employer].session(store).id, ...place].map(part => part ?? '').join(' ')
  }

  let user: number | undefined
  let name = nameNow()
  const find = () => getStorage<[string, Draft][]>(keyOf(user))?.find(([one, kept]) => one === name && kept.mine)?.[1]
  /** as this page has read or written it last: what differs is another page's */
  let known: string | undefined
  const isOlder = () => known !== JSON.stringify(find())
  function put(draft?: Draft) {
    write(keyOf(user), name, draft)
    known = JSON.stringify(find())
  }
  function read() {
    writeDown()
    const kept = find()
    known = JSON.stringify(kept)
    return kept
  }
  /**
   * What was begun before signing in is then that user's, though the phone may have ended the app meanwhile. Whoever signs
   * out leaves their own where it is.
   */
  function goOnAs(id: number | undefined) {
    if (user || !id) return
    const begun = read()
    if (begun) put()
    ;[user, name] = [id, nameNow()]
    if (begun) put(begun)
  }
  goOnAs(store.user_info.id)
  watch(() => store.user_info.id, goOnAs)

  const going = underWay.get(store) ?? reactive(new Set<string>())
  underWay.set(store, going)
  return {
    name: () => name,
    read,
    /** Another page of the same form has gone on with it. */
    isOlder,
    /** What another page has made of it stays. */
    write: (draft?: Draft) => isOlder() || put(draft),
    /** What went out has got its answer, whichever page has touched it since. */
    close: ({ at }: Went) => find()?.went?.at === at && put(),
    isUnderWay: (part = '') => going.has(name + part),
    /** Until the answered function is called it is on its way. */
    goesOut(part = '') {
      const its = name + part
      going.add(its)
      return () => void going.delete(its)
    },
  }
}

/**
 * A comment or a letter: what is typed stays on the phone until the text is emptied, and with it what went out without an
 * answer: whoever sends the same again is asked (hand `answers` to `useSubmit`). `about` tells several on one page apart.
 */
export function useKeptText(about: number | string = 'text'): { text: Ref<string>; answers: Answers } {
  const draft = useDraft({ about })
  const kept = draft.read()
  const text = ref(String(kept?.mine.text ?? ''))
  const sent = ref(kept?.sent?.text)
  watch([text, sent], ([now, then]) =>
    draft.write(now.trim() ? { mine: { text: now }, ...(then !== undefined && { sent: { text: then } }) } : undefined),
  )
  const answers: Answers = {
    get lost() {
      return sent.value === text.value
    },
    set lost(isLost) {
      sent.value = isLost ? text.value : undefined
    },
  }
  return { text, answers }
}
