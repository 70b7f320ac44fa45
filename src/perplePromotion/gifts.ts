import { promoteCenter, type PointsGift } from '$ajax/promoteCenter'

/** Pages that are looked through at most: a backend may never answer an empty one. */
const FAR_ENOUGH = 50

async function* rowsOf<Row>(load: (asked: { page: number }) => Promise<{ data: Row[] | null }>) {
  // Two at a time: most lists end with the second, and on a slow network there is no time for one after the other.
  for (let page = 1; page <= FAR_ENOUGH; page += 2) {
    const both = [load({ page }), load({ page: page + 1 })]
    both[1]!.catch(() => {}) // it counts for whoever reads that far
    for (const reply of both) {
      const { data } = await reply
      if (!data?.length) return
      yield* data
    }
  }
}

/** A gift as the mall has it now. */
export async function findGift(id: number): Promise<PointsGift | undefined> {
  for await (const gift of rowsOf(promoteCenter.getGiftPointsList)) if (gift.gid === id) return gift
  return undefined
}

/** How many of these the member has had. Whether an exchange without an answer arrived, only a look before and after tells. */
export async function timesHad({ gname }: PointsGift): Promise<number> {
  let times = 0
  for await (const { giftName } of rowsOf(promoteCenter.getGiftExchangeList)) if (giftName === gname) times++
  return times
}
