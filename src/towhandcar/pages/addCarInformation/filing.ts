import { usedCar } from '$ajax/usedCar'
import { reLaunch, useLivePage, usePage } from '@/runtime'
import { useStore } from '@/store'
import { tellReview } from '../../api/review'
import type { Listing } from './listing'
import { MARKET } from './sellerGate'

/** How a truck's form ends, on its first page as on its second: there, or with an answer that came late. */
export function useFiling(page: 1 | 2) {
  const store = useStore()
  const { leave } = usePage()
  const { depth } = useLivePage()
  return {
    /** Where a new one is found. A seller may have ten trucks of one name: their covers tell them apart. */
    sought: {
      async listed() {
        const asked = { sellerId: store.user_info.sellerId!, IsShelves: 0, page: 1 } as const
        const lists = await Promise.all(([0, 1] as const).map(Audit => usedCar.getMyCarInfoById({ ...asked, Audit })))
        return lists.flatMap(({ data }) => data ?? [])
      },
      listedAs: ({ carName, photos }: Listing) => ({ carName, carImg: photos[0] }),
    },
    /** Back past the first page, to where the truck was begun. */
    async finish() {
      await tellReview()
      await (depth >= page ? leave('', {}, page) : reLaunch(MARKET))
    },
  }
}
