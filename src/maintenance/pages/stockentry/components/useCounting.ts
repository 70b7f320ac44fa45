import { computed, reactive, toRaw, watch } from 'vue'
import type { Records } from '@/components/list/useRecords'
import type { PendingEntry } from '../../../api/stock'
import type { StockInRow } from '../../../components/goods/lines'
import { useCart } from '../../../components/picker/cart'

interface Counted {
  id: number
  /** so many are here */
  number: number
  /** as it was then */
  row: PendingEntry
}

const counted = (row: PendingEntry, number: number): Counted => ({ id: row.id, number, row })

export const toCome = ({ drnumber }: PendingEntry): number => Number(drnumber) || 0

/**
 * How much is here of what was still to come. What was counted stays through searches, and until it is taken in. The list
 * tells beside its rows by which `keyword` they were found.
 */
export function useCounting(pending: Records<PendingEntry, object>) {
  const cart = useCart<Counted>()
  /** Read past Vue's proxies: there may be a thousand. */
  const shown = () => toRaw(pending.rows)
  const numbers = computed(() => new Map(cart.lines.map(({ id, number }) => [id, number])))
  const of = ({ id }: PendingEntry) => numbers.value.get(id) ?? 0

  /** Once a colleague has taken some of it in, it must be counted anew. */
  watch(shown, rows => {
    const now = new Map(rows.map(row => [row.id, row]))
    const isWhole = pending.ended && !pending.beside.keyword
    const isAsBefore = ({ id, row }: Counted) => {
      const found = now.get(id)
      return found ? toCome(found) === toCome(row) : !isWhole
    }
    if (!cart.lines.every(isAsBefore)) cart.lines = cart.lines.filter(isAsBefore)
  })

  /** those that the list doesn't show now */
  function elsewhere() {
    const ids = new Set(shown().map(({ id }) => id))
    return cart.lines.filter(({ id }) => !ids.has(id))
  }
  return reactive({
    of,
    size: computed(() => cart.lines.length),
    /** all that the list shows is here */
    isAll: computed(() => shown().every(row => of(row) === toCome(row))),
    set: (row: PendingEntry, number: number) => cart.put(counted(toRaw(row), number)),
    setAll(all: boolean) {
      const rows = all ? shown().filter(toCome) : []
      cart.lines = [...elsewhere(), ...rows.map(row => counted(row, toCome(row)))]
    },
    clear: () => (cart.lines = []),
    arrived: (): StockInRow[] =>
      [...shown().filter(of), ...elsewhere().map(({ row }) => row)].map(row => ({ ...row, entryNumber: of(row) })),
  })
}
