import { openedPages, reopen, type PageSketch } from '../stack'
import { getStorage, removeStorage, setStorage } from '../storage'

const LEFT = 'leftOpen'
interface Left {
  since: number
  pages: PageSketch[]
}
/** Whoever comes back later wants something else. */
const MOMENT = 30 * 60_000

/** While the user is in another app (a camera, WeChat) the phone may end this one. */
export async function whileAway<T>(work: Promise<T>): Promise<T> {
  setStorage(LEFT, { since: Date.now(), pages: openedPages() } satisfies Left)
  return work.finally(() => removeStorage(LEFT))
}

/** After such an end the app goes on where it was. Pages that were only loaded anew are there already. */
export async function comeBack(): Promise<void> {
  const left = getStorage<Left>(LEFT)
  removeStorage(LEFT)
  if (left && Date.now() - left.since < MOMENT && !openedPages().length) await reopen(left.pages)
}
