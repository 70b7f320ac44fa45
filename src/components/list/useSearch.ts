import { debounce } from '@/utils/timing'

/** Searching while the user types: after a pause, or at once. What was just searched isn't searched again. */
export function useSearch(word: () => string, find: () => unknown) {
  let searched = word()
  let isCleared = false
  function now() {
    isCleared = false
    searched = word()
    return find()
  }
  const later = debounce(() => !isCleared && word() !== searched && now())
  return {
    now,
    soon() {
      isCleared &&= !word()
      later()
    },
    /** The user has emptied the box. They want to type something else: what was found stays meanwhile. */
    cleared: () => void (isCleared = true),
  }
}
