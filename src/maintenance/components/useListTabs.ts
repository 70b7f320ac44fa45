import { ref, watch, type Ref } from 'vue'
import { usePage, usePageQuery } from '@/runtime'

interface List {
  filter: object
  state: string
  search(): Promise<void>
}

/**
 * Lists behind the tabs of a page, searched with the same word: what is typed above one counts in all. With null each has its
 * own. Whoever comes to a tab finds it fresh. Answers the current one, which the address names as `tabs`.
 */
export function useListTabs(word: string | null, lists: readonly List[]): Ref<number> {
  const wordOf = ({ filter }: List) => (filter as Record<string, unknown>)[word!]
  for (const list of word === null ? [] : lists) {
    watch(
      () => wordOf(list),
      text => {
        for (const other of lists) Object.assign(other.filter, { [word!]: text })
      },
    )
  }

  // The address names the tab: no list is asked for it.
  for (const { filter } of lists) delete (filter as { tabs?: string }).tabs
  const wanted = Number(usePageQuery().tabs)
  const current = ref(wanted in lists ? wanted : 0)
  const { keepQuery } = usePage()
  watch(current, at => {
    keepQuery({ tabs: String(at) })
    // One that nobody has seen yet loads by itself.
    if (lists[at]!.state !== 'waiting') return lists[at]!.search()
  })
  return current
}
