import { reactive, ref, watch } from 'vue'
import type { DealerInquiry } from '$ajax/dealer'
import type { DealerQuote } from '$ajax/vehicle'
import { usePaging, type Paging } from '@/components/list/usePaging'

export interface Quotes {
  /** the dealers that quote the vehicle in the area */
  dealers: Paging<DealerQuote>
  /** ids of those that will get the lead, in the order in which they were chosen */
  chosen: number[]
  toggle(dealerId: number): void
  /** Looks for the dealers again. `changed`: the user has turned to another vehicle or area. */
  ask(changed: boolean): Promise<void>
  /** Whom the lead goes to; without a dealer our staff find one. */
  addresses(): Pick<DealerInquiry, 'DealerId' | 'DealTel'>[]
}

/**
 * Certified dealers are chosen from the start, or else the first of the list. `wanted` was chosen before the form
 * opened, and stays until the user asks about another vehicle or area.
 */
export function useQuotes(load: () => Promise<{ data: DealerQuote[] | null }>, wanted?: number): Quotes {
  const dealers = usePaging(load, 0)
  const chosen = ref<number[]>([])

  // At once: between a new question and its answer nobody of the old one may be addressed.
  watch(
    () => dealers.rows,
    rows => {
      const certified = rows.filter(each => Number(each.isCertified) === 1).map(each => each.dealerId)
      const ids = new Set(wanted ? [wanted, ...certified] : certified)
      chosen.value = ids.size ? [...ids] : rows.slice(0, 1).map(each => each.dealerId)
    },
    { flush: 'sync' },
  )

  const quotes = reactive({
    dealers,
    chosen,
    toggle(dealerId: number) {
      const others = chosen.value.filter(id => id !== dealerId)
      chosen.value = others.length < chosen.value.length ? others : [...chosen.value, dealerId]
    },
    ask(changed: boolean) {
      if (changed) wanted = undefined
      return dealers.reload()
    },
    addresses() {
      const telOf = (id: number) => dealers.rows.find(each => each.dealerId === id)?.dealerTel ?? ''
      return (chosen.value.length ? chosen.value : [0]).map(id => ({ DealerId: id, DealTel: id ? telOf(id) : '' }))
    },
  })
  return quotes
}
