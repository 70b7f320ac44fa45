import { markRaw, shallowRef, type ShallowRef } from 'vue'
import { usePaging, type Paging } from '@/components/list/usePaging'

/**
 * A list that comes whole for what is chosen above it. Its rows stay until others are there. If those don't come, the choice
 * goes back to what the rows were found by.
 */
export function useChoices<Choice extends object, Row extends object>(
  first: Choice,
  load: (choice: Choice) => Promise<Row[] | null | undefined>,
): { choice: Readonly<ShallowRef<Choice>>; list: Paging<Row>; choose: (change: Partial<Choice>) => Promise<void> } {
  const choice = shallowRef(first) as ShallowRef<Choice>
  let shown: Choice | undefined
  const list = usePaging<Row>(async () => {
    const asked = choice.value
    const rows = (await load(asked)) ?? []
    shown = asked
    return rows.map(row => markRaw(row))
  }, 0)

  async function choose(change: Partial<Choice>) {
    const mine = (choice.value = { ...choice.value, ...change })
    await list.refresh()
    if (shown && choice.value === mine) choice.value = shown
  }
  return { choice, list, choose }
}
