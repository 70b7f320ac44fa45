/*
 * Loads an article or a video into one common shape with its cars and comments, and builds the
 * sharing data and the price text of a related car. The recommendations are fetched separately, as
 * they need the category that only the loaded article gives.
 */
import { ref } from 'vue'
import { article, type FullArticle, type RelatedCar } from '$ajax/article'
import { news, type NewsArticle } from '$ajax/news'
import { formatGuidePrice } from '@/components/car/series'
import { fromNews } from '@/components/comments/news'
import { useRecord } from '@/components/record/useRecord'
import { settings } from '@/settings'

/** An article or a video with all that stands below it. */
export function useArticle(id: string, isVideo: boolean) {
  const recommended = ref<NewsArticle[]>([])
  async function recommend(categoryID: number | undefined) {
    recommended.value = (await news.getNewsPageds({ page: 1, categoryID })).data ?? []
  }

  async function load() {
    const { data } = await (isVideo
      ? article.getVideoDetial({ VideoID: id })
      : article.getNewsDetial({ newsID: id, VideoID: id }))
    return { article: data.newlist, cars: data.carList ?? [], comments: (data.commentList ?? []).map(fromNews) }
  }
  const record = useRecord(async () => {
    const found = await load()
    // Not awaited, so the article doesn't wait for its recommendations.
    void recommend(found.article.categoryId)
    return found
  })
  /** Fetches all anew and keeps what is shown until it is there. */
  async function refresh() {
    // Assigned only after loading has succeeded; if that throws, the old record stays.
    record.value = await load()
  }
  return { record, recommended, refresh }
}

/** What goes out when it is shared. */
export const shareOf = ({ title, picUrl, coverUrl }: FullArticle, id: string, isVideo: boolean) => ({
  title,
  imageUrl: settings.imgUrl + ((isVideo ? coverUrl : picUrl) ?? ''),
  path: `article/pages/article_infor/article_infor?id=${id}&type=${isVideo ? 1 : 0}`,
  href: `${settings.mobileSiteUrl}/${isVideo ? 'video/play' : 'news/detail'}-${id}.html`,
})

/** "8-12万", "10万起" */
export function relatedPrice({ price = 0, maxPrice = 0 }: Pick<RelatedCar, 'price' | 'maxPrice'>): string {
  // Also catches a missing maximum: 10 against the default 0 gives no price. Equal prices read
  // "10万起", but 0 and 0 pass on to formatGuidePrice.
  if (price > maxPrice) return '暂无报价'
  return price && price === maxPrice ? `${price}万起` : formatGuidePrice(price, maxPrice)
}
