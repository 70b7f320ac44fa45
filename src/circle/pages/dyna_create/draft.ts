import { effectScope, onBeforeUnmount, reactive, watch } from 'vue'
import { getStorage, loadFiles, removeStorage, saveFiles, setStorage, type KeptFile } from '@/runtime'
import { useStore } from '@/store'
import type { Member } from '$ajax/topics'
import type { StoreFile } from '$ajax/upload'
import type { ChosenTopic } from '../../writing'

interface Words {
  /** the page that it was last written on */
  page?: string
  content: string
  topic?: ChosenTopic
  /** whom the post mentions */
  mentions: Member[]
  /** province and city, once chosen by hand */
  region?: string[]
  /** length of the video */
  seconds?: number
  /** it was sent, and the answer never came */
  unsure: boolean
}

/** A post that is being written. It is on the phone with every letter, so that no crash and no step back loses it. */
export interface Draft {
  words: Words
  /** addresses that stand for files on this phone */
  pictures: string[]
  video: string
  /** it was begun earlier */
  restored: boolean
}

const noWords = (): Words => ({ content: '', mentions: [], unsure: false })

export const isWritten = ({ words, pictures, video }: Draft): boolean =>
  !!words.content.trim() || pictures.length > 0 || !!video

export function clearDraft(draft: Draft): void {
  Object.assign(draft, { words: noWords(), pictures: [], video: '', restored: false })
}

const files = new Map<string, KeptFile>()
export const fileBehind = (address: string): KeptFile => files.get(address)!

function addressOf(kept: KeptFile): string {
  const address = URL.createObjectURL(kept.file)
  files.set(address, kept)
  return address
}
/** The fields hand picked files to the draft; the backend gets them with the post. */
export const keepPicture: StoreFile = async file => ({ path: addressOf({ file, video: false }) })
export const keepVideo: StoreFile = async file => ({ path: addressOf({ file, video: true }) })

/** Everybody has drafts of their own on this phone. The second waits while there is another. */
const namesFor = (user: number) => [`dyna_create_draft_${user}`, `dyna_create_draft_${user}_2`]
const VISITOR = namesFor(0)[0]!

function openDraft(): Draft {
  const store = useStore()
  const mine = namesFor(store.user_info.id ?? 0)
  let name = [...mine, VISITOR].find(one => getStorage(one)) ?? mine[0]!
  const draft = reactive<Draft>({
    words: { ...noWords(), ...getStorage<Words>(name) },
    pictures: [],
    video: '',
    restored: false,
  })
  draft.restored = isWritten(draft)
  const media = () => [...draft.pictures, draft.video].filter(Boolean)

  const keepWords = () => (isWritten(draft) ? setStorage(name, draft.words) : removeStorage(name))
  watch(() => isWritten(draft) && { ...draft.words }, keepWords)
  let saved = ''
  watch(media, (addresses, before) => {
    for (const address of before) {
      if (addresses.includes(address)) continue
      files.delete(address)
      URL.revokeObjectURL(address)
    }
    if (saved === addresses.join()) return
    saved = addresses.join()
    void saveFiles(name, addresses.map(fileBehind))
  })
  const loaded = loadFiles(name).then(kept => {
    const pictures = kept.filter(one => !one.video).map(addressOf)
    const video = kept.filter(one => one.video).map(addressOf)[0] ?? ''
    saved = [...pictures, video].filter(Boolean).join()
    draft.pictures.unshift(...pictures)
    draft.video ||= video
    draft.restored ||= kept.length > 0
  })

  /** What was begun before signing in is now that user's: the next one on this phone must not find it. */
  async function adopt(user?: number) {
    await loaded
    if (!user || name !== VISITOR) return
    const names = namesFor(user)
    name = names.find(one => !getStorage(one)) ?? names[1]!
    keepWords()
    removeStorage(VISITOR)
    void saveFiles(name, media().map(fileBehind))
    void saveFiles(VISITOR, [])
  }
  watch(() => store.user_info.id, adopt, { immediate: true })
  return draft
}

let current: { draft: Draft; pages: number; stop: () => void } | undefined

/** Two open editors write the same draft: what one has sent isn't left in the other. */
export function useDraft(): Draft {
  if (!current) {
    const scope = effectScope(true)
    current = { draft: scope.run(openDraft)!, pages: 0, stop: () => scope.stop() }
  }
  const mine = current
  if (mine.pages++) mine.draft.restored = isWritten(mine.draft)
  onBeforeUnmount(() => {
    if (--mine.pages) return
    mine.stop()
    for (const address of files.keys()) URL.revokeObjectURL(address)
    files.clear()
    current = undefined
  })
  return mine.draft
}
