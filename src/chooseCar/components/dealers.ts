import { computed, ref, watch, type ComputedRef, type Ref } from 'vue'
import type { DealerCard } from '@/components/dealers/dealer'
import { operatorType } from '@/components/car/series'
import { usePaging, type Paging } from '@/components/list/usePaging'
import { toast } from '@/runtime'
import { useStore } from '@/store'
import { getLocation } from '@/store/location'
import { bMapTransQQMap, getDistance } from '@/utils/geo'
import type { DealerQuote } from '$ajax/vehicle'

/** The dealers that quote a vehicle, asked anew for each city. `city` may be empty: the whole country. */
export function useDealers<Quote extends DealerQuote>(
  city: () => string,
  load: (areaName: string) => Promise<readonly Quote[] | null | undefined>,
  /** what their positions are told in */
  datum: 'BD-09' | 'GCJ-02' = 'BD-09',
): { list: Paging<Quote>; dealers: ComputedRef<(Quote & DealerCard)[]> } {
  const store = useStore()
  const list = usePaging(async () => [...((await load(city().split('市')[0]!)) ?? [])], 0)
  void list.start() // with the vehicle, not after it
  watch(city, list.reload)
  /** how far each is, as far as that is known */
  const dealers = computed(() =>
    (list.rows as Quote[]).map(quote => {
      const { longitude, latitude } = quote
      const { lng, lat } = datum === 'BD-09' ? bMapTransQQMap(longitude, latitude) : { lng: longitude, lat: latitude }
      const distance = getDistance(store.location.latitude, store.location.longitude, lat, lng)
      return { ...quote, kind: operatorType[quote.operatorType ?? ''], distance }
    }),
  )
  return { list: list as Paging<Quote>, dealers }
}

/**
 * The city that the whole app goes by; who picks another one here picks it everywhere. Finding the user for their distances
 * changes nothing about it.
 */
export function useAppCity(): { city: Ref<string>; choose: (chosen: { cityName: string }) => void } {
  const store = useStore()
  const city = ref(store.location.city)
  function choose({ cityName }: { cityName: string }) {
    city.value = cityName
    store.setLocation({ ...store.location, city: cityName })
  }
  return { city, choose }
}

export const ORDERS = ['智能排序', '距离最近']

/** The dealers in one of the `ORDERS`. Who wants the nearest first tells where they are. */
export function useOrder<Dealer extends DealerCard>(
  dealers: () => readonly Dealer[],
): { order: Ref<number>; sorted: ComputedRef<Dealer[]> } {
  const store = useStore()
  const order = ref(0)
  watch(order, async nearest => {
    if (!nearest || store.location.latitude) return
    if (!(await getLocation('用于查找离您最近的经销商'))) toast('没有您的位置，无法按距离排列')
  })
  return { order, sorted: computed(() => (order.value ? nearestFirst : certifiedFirst)(dealers())) }
}

const kilometres = ({ distance }: DealerCard) => Number(distance) || Infinity

/** Certified ones first, else as they came. */
export const certifiedFirst = <Dealer extends DealerCard>(dealers: readonly Dealer[]): Dealer[] =>
  [...dealers].sort((one, other) => Number(!!other.isCertified) - Number(!!one.isCertified))

/** Those whose distance nobody knows stand last. */
export const nearestFirst = <Dealer extends DealerCard>(dealers: readonly Dealer[]): Dealer[] =>
  certifiedFirst(dealers).sort((one, other) => {
    const [near, far] = [kilometres(one), kilometres(other)]
    return near === far ? 0 : near - far
  })
