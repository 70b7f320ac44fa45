import { reactive, ref, watch, type Ref } from 'vue'
import { formatAddress, getStorage, removeStorage, setStorage, useLivePage } from '@/runtime'
import { useStore } from '@/store'
import type { Answers } from './lostReply'

/** What a user has typed into a form and not sent yet. */
export interface Draft {
  /** the fields that differ from the record as it was loaded; a colleague's changes to the others stay */
  changes: Record<string, unknown>
  /** what the backend held of these fields then, as a digest: a newer record isn't written over unasked */
  over?: Record<string, string>
  /** it went out, and no answer came */
  lost?: boolean
  /** so many picked files had not been uploaded; they are gone with their page */
  files?: number
}

/** so many forms are kept, the latest first */
const ROOM = 30

/** What forms have still to write down. Whoever reads comes after it. */
export const unwritten = new Set<() => void>()

/** All of a person's drafts lie under one key, so that signing out can clear them. */
const keyOf = (user: number | undefined) => `form_drafts_${user ?? 0}`

function write(key: string, name: string, draft?: Draft) {
  const others = (getStorage<[string, Draft][]>(key) ?? []).filter(([one]) => one !== name)
  if (draft) setStorage(key, [[name, draft], ...others].slice(0, ROOM))
  else if (others.length) setStorage(key, others)
  else removeStorage(key)
}

export function digest(record: unknown): string {
  if (record === undefined) return ''
  let sum = 0
  for (const letter of JSON.stringify(record) ?? '') sum = (Math.imul(sum, 31) + letter.charCodeAt(0)) | 0
  return String(sum)
}

/**
 * The place of this page's draft, by its address and by who acts: the member, and the company or workshop they act for.
 * `about` tells it from others at the same address; without an id that is the record that the page was opened with. A
 * form's next page names the first one's draft.
 */
export function useDraft(about?: unknown, first?: string) {
  const store = useStore()
  const { route, query, record } = useLivePage()
  const nameFor = () =>
    first ??
    [
      store.user_info.bindQmId,
      store.wx_user_info.id,
      store.zl_user_info.id,
      formatAddress(route, query),
      digest(about ?? (query.id ? undefined : record)),
    ]
      .map(part => part ?? '')
      .join(' ')

  let [user, name] = [store.user_info.id, nameFor()]
  function read() {
    for (const write of unwritten) write()
    return getStorage<[string, Draft][]>(keyOf(user))?.find(([one]) => one === name)?.[1]
  }
  // What was begun before signing in is now that user's. Whoever signs out leaves their own where it is.
  watch(
    () => store.user_info.id,
    id => {
      if (user || !id) return
      const draft = read()
      write(keyOf(user), name)
      ;[user, name] = [id, nameFor()]
      if (draft) write(keyOf(user), name, draft)
    },
  )
  return { name: () => name, read, write: (draft?: Draft) => write(keyOf(user), name, draft) }
}

/**
 * A comment or a letter: what is typed stays on the phone until the text is emptied, and with it whether it may have
 * arrived (hand `answers` to `useSubmit`). `about` tells several on one page apart.
 */
export function useKeptText(about: number | string = 'text'): { text: Ref<string>; answers: Answers } {
  const draft = useDraft(about)
  const kept = draft.read()
  const text = ref(String(kept?.changes.text ?? ''))
  const answers = reactive({ lost: !!kept?.lost })
  watch([text, () => answers.lost], ([now, lost]) =>
    draft.write(now.trim() ? { changes: { text: now }, lost } : undefined),
  )
  return { text, answers }
}
