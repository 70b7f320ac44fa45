import { usedCar } from '$ajax/usedCar'
import { holds } from '@/components/form/listed'
import type { SendOptions } from '@/components/form/useForm'
import { reLaunch, useLivePage, usePage } from '@/runtime'
import { useStore } from '@/store'
import { tellReview } from '../../api/review'
import { listingOf, submissionOf, type Listing } from './listing'
import { MARKET } from './sellerGate'

/** How a truck's form ends, on its first page as on its second: there, or with an answer that came late. */
export function useFiling(page: 1 | 2, id: string | undefined) {
  const store = useStore()
  const { leave, isCurrent } = usePage()
  const { depth } = useLivePage()

  /** A seller may have ten trucks of one name: their covers tell them apart. */
  const asNew: SendOptions<Listing, unknown> = {
    async listed() {
      const asked = { sellerId: store.user_info.sellerId!, IsShelves: 0, page: 1 } as const
      const lists = await Promise.all(([0, 1] as const).map(Audit => usedCar.getMyCarInfoById({ ...asked, Audit })))
      return lists.flatMap(({ data }) => data ?? [])
    },
    listedAs: ({ carName, photos }) => ({ carName, carImg: photos[0] }),
  }
  const asEdit: SendOptions<Listing, unknown> = {
    async arrived(sent) {
      const { data } = await usedCar.getSellerCarDetialById({ carId: id! })
      return holds(submissionOf(listingOf(data), 0), submissionOf(sent, 0))
    },
  }
  return {
    /** where it is found when its answer got lost */
    sought: Number(id) ? asEdit : asNew,
    /** Back past the first page, to where the truck was begun. */
    async finish() {
      await tellReview()
      if (depth >= page) await leave('', {}, page)
      else if (isCurrent()) await reLaunch(MARKET)
    },
  }
}
