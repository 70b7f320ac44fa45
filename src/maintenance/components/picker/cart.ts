import { onBeforeUnmount, reactive, shallowRef, watch } from 'vue'
import { useDraft } from '@/components/form/drafts'
import { onHide, useLivePage } from '@/runtime'
import { sum } from '@/utils/money'
import { debounce } from '@/utils/timing'

interface Picked {
  id: number
  number: number
}

/**
 * What is picked on a page, in its order, whatever the list shows by then. It lasts until the page closes; a phone that
 * ends the app meanwhile finds it again.
 */
export function useCart<Line extends Picked>() {
  const draft = useDraft({ about: `cart ${useLivePage().key}` })
  const lines = shallowRef((draft.read()?.mine.lines ?? []) as Line[])
  const keep = () => draft.write(lines.value.length ? { mine: { lines: lines.value } } : undefined)
  watch(lines, debounce(keep, 200))
  onHide(keep)
  onBeforeUnmount(() => draft.write())

  const of = (id: number) => lines.value.find(line => line.id === id)
  return reactive({
    lines,
    of,
    /** Takes the place of what was picked of it before; with a `number` of 0 it is out. */
    put(line: Line) {
      const next = of(line.id) ? lines.value.map(one => (one.id === line.id ? line : one)) : [...lines.value, line]
      lines.value = next.filter(({ number }) => number > 0)
    },
    /** how many in all, or how many of those that fit */
    count: (fits: (line: Line) => boolean = () => true) =>
      sum(lines.value.filter(fits).map(({ number }) => number)).toNumber(),
  })
}
