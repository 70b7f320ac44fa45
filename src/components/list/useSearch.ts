import { debounce } from '@/utils/timing'

/** Searching while the user types: after a pause, or at once. What was just searched isn't searched again. */
export function useSearch(word: () => string, find: () => unknown) {
  let searched = word()
  function now() {
    searched = word()
    return find()
  }
  return { now, soon: debounce(() => word() !== searched && now()) }
}
