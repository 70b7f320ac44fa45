import { openedPages, reopen, type PageSketch } from '../stack'
import { getStorage, removeStorage, setStorage } from '../storage'

const LEFT = 'leftOpen'

/** While the user is in another app (a camera, WeChat) the phone may end this one. */
export async function whileAway<T>(work: Promise<T>): Promise<T> {
  setStorage(LEFT, openedPages())
  return work.finally(() => removeStorage(LEFT))
}

/** After such an end the app goes on where it was. Pages that were only loaded anew are there already. */
export async function comeBack(): Promise<void> {
  const pages = getStorage<PageSketch[]>(LEFT) ?? []
  removeStorage(LEFT)
  if (!openedPages().length) await reopen(pages)
}
