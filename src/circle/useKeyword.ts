import { ref, watch } from 'vue'
import { debounce } from '@/utils/timing'

/**
 * The word in a search box. It is searched for half a second after the last letter, or at once with the keyboard's search
 * key (`search`). Emptying the box by its icon (`clear`) searches for nothing yet: the user is about to write another word.
 */
export function useKeyword(find: (keyword: string) => unknown) {
  const typed = ref('')
  let cleared = false
  let last = ''

  function search() {
    last = typed.value
    return find(typed.value.trim())
  }
  const soon = debounce(() => typed.value !== last && search())
  watch(typed, () => {
    if (!cleared) soon()
    cleared = false
  })
  function clear() {
    cleared = true
    last = ''
  }
  return { typed, search, clear }
}
