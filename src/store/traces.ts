import { forgetFiles, getStorage, removeStorage, storedKeys } from '@/runtime'
import { LAST_USER } from '.'

/** What belongs to the phone, whoever holds it. All else that is kept is somebody's: searches, comparisons, their truck. */
const PHONE = ['pushStatus', 'getLocationRefuse', 'updateLater', 'vaultOpened', 'pushClientId']

/** What somebody has begun to write bears their id: `form_drafts_1001`, `dyna_create_draft_1001_2`; a visitor's is 0. */
const writerOf = (key: string): number | undefined => {
  const id = key.match(/_drafts?_(\d+)/)?.[1]
  return id === undefined ? undefined : Number(id)
}

/** Clears what people leave on this phone. Of what they were writing only what `writer` wrote: others come back for theirs. */
export async function clearTraces(writer?: number): Promise<void> {
  const goes = (key: string) => {
    const by = writerOf(key)
    return by === undefined ? !PHONE.includes(key) : !!writer && (by === writer || by === 0)
  }
  removeStorage(...storedKeys().filter(goes))
  if (writer) await forgetFiles(goes)
}

/** A session that has ended by itself leaves everything for its user; nobody else gets to see it. */
export function makeRoomFor(id: number | undefined): void {
  const last = getStorage<number>(LAST_USER)
  if (last && last !== id) void clearTraces()
}
