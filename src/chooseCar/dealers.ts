import { computed, watch } from 'vue'
import type { DealerCard } from '@/components/dealers/dealer'
import { operatorType } from '@/components/car/series'
import { usePaging } from '@/components/list/usePaging'
import { useStore } from '@/store'
import { bMapTransQQMap, getDistance } from '@/utils/geo'
import type { DealerQuote } from '$ajax/vehicle'

/** The dealers that quote a vehicle, asked anew for each city. `city` may be empty: the whole country. */
export function useDealers(
  city: () => string,
  load: (areaName: string) => Promise<readonly DealerQuote[] | null | undefined>,
) {
  const store = useStore()
  const list = usePaging(async () => [...((await load(city().split('市')[0]!)) ?? [])], 0)
  void list.start() // with the vehicle, not after it
  watch(city, list.reload)
  /** how far each is, as far as that is known */
  const dealers = computed(() =>
    list.rows.map((quote): DealerCard => {
      const { lng, lat } = bMapTransQQMap(quote.longitude, quote.latitude)
      const distance = getDistance(store.location.latitude, store.location.longitude, lat, lng)
      return { ...quote, kind: operatorType[quote.operatorType ?? ''], distance }
    }),
  )
  return { list, dealers }
}

const kilometres = ({ distance }: DealerCard) => Number(distance) || Infinity

/** Certified ones first, else as they came. */
export const certifiedFirst = (dealers: readonly DealerCard[]): DealerCard[] =>
  [...dealers].sort((one, other) => Number(!!other.isCertified) - Number(!!one.isCertified))

/** Those whose distance nobody knows stand last. */
export const nearestFirst = (dealers: readonly DealerCard[]): DealerCard[] =>
  certifiedFirst(dealers).sort((one, other) => {
    const [near, far] = [kilometres(one), kilometres(other)]
    return near === far ? 0 : near - far
  })
