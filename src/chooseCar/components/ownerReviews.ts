import { usePaging, type Paging } from '@/components/list/usePaging'
import { parseDate } from '@/utils/dates'
import { wom, type WomReview } from '$ajax/wom'

/** A review as it is shown: with what its author has added later. */
export interface ShownReview extends WomReview {
  children: ShownReview[]
  /** a long text is shown whole */
  open?: boolean
}

const shown = (review: WomReview): ShownReview => ({ ...review, children: [] })

/** Follow-ups stand under their reviews; those whose review isn't among these stand by themselves. */
export function joinFollowUps(reviews: readonly WomReview[], followUps: readonly WomReview[]): ShownReview[] {
  const all = reviews.map(shown)
  for (const one of followUps.map(shown)) {
    const review = all.find(({ id }) => id === one.parentId)
    if (review) review.children.push({ ...one, open: true })
    else all.push(one)
  }
  return all
}

/**
 * The reviews of a series, with `tag` those that bear it. The backend knows no tags: it is asked on until a page has some.
 * Reviews that newer ones have pushed onto the next page meanwhile don't come twice.
 */
export function useReviews(seriesId: number | string, tag: () => string | undefined): Paging<ShownReview> {
  let reading = { page: 1, seen: new Set<number>() }

  async function load(page: number): Promise<ShownReview[]> {
    if (page === 1) reading = { page: 1, seen: new Set() }
    const mine = reading
    const wanted = tag() ?? ''
    while (mine === reading) {
      const { data } = await wom.getListBySeriesId({ seriesId, keyword: '', page: mine.page })
      const fresh = [data?.list, data?.list2].map(rows => (rows ?? []).filter(({ id }) => !mine.seen.has(id)))
      if (!fresh.flat().length) break
      for (const { id } of fresh.flat()) mine.seen.add(id)
      mine.page++
      const [reviews, followUps] = fresh.map(rows => rows.filter(({ tips }) => (tips ?? '').includes(wanted)))
      const found = joinFollowUps(reviews!, followUps!)
      if (found.length) return found
    }
    return []
  }
  return usePaging(load, 10, { untilEmpty: true })
}

/** How long ago a vehicle was bought: "1年2个月". */
export function ownedFor(buyTime: string | undefined): string {
  const bought = parseDate(buyTime)
  const today = new Date()
  if (!bought || bought > today) return '--'
  const months =
    (today.getFullYear() - bought.getFullYear()) * 12 +
    (today.getMonth() - bought.getMonth()) -
    (today.getDate() < bought.getDate() ? 1 : 0)
  return `${Math.floor(months / 12)}年${months % 12}个月`
}
