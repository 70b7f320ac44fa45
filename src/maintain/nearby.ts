import { computed, reactive, ref, type Ref } from 'vue'
import type { RepairShopRow } from '$ajax/maintain'
import { usePaging, type Paging } from '@/components/list/usePaging'
import { findForDistances } from '@/store/location'

/** Where the phone is, in GCJ-02, as the calls name it. */
interface Here {
  Latitude: number
  Longitude: number
}

export interface NearbyShops {
  list: Paging<RepairShopRow>
  /** there is no position to be had: the page says so */
  isLost: boolean
  /** Shows all shops when there is none; they are there already when this is missing. */
  showAll?: () => Promise<void>
}

/**
 * Repair shops around the phone, page by page. Without a position nothing is asked for at first; when the user then
 * `wants` some all the same, they come without distances.
 */
export function useNearbyShops(
  load: (here: Here, page: number) => Promise<{ data: RepairShopRow[] | null }>,
  wants: Ref<boolean> = ref(false),
): NearbyShops {
  const place = findForDistances('用于查找您附近的维修站')
  function showAll() {
    wants.value = true
    return shops.list.reload()
  }
  const shops: NearbyShops = reactive({
    isLost: false,
    showAll: computed(() => (wants.value ? undefined : showAll)),
    list: usePaging(
      async page => {
        const here = await place(page)
        shops.isLost = !here
        if (!here && !wants.value) return []
        const { data } = await load({ Latitude: here?.latitude ?? 0, Longitude: here?.longitude ?? 0 }, page)
        return here ? data : data?.map(shop => ({ ...shop, distance: null }))
      },
      10,
      { key: 'maintainerId', untilEmpty: true },
    ),
  })
  return shops
}
