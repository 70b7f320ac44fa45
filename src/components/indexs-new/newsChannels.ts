import type { NewsArticle } from '$ajax/news'
import { withDate, withPast } from '../news/rows'

interface Category {
  label: string
  /** one category, or several joined by "," or "|" */
  categoryID?: string
}

export interface NewsChannel {
  /** a single one needs no card */
  categories: Category[]
  tone?: 'red' | 'green' | 'orange'
  /** 1 only videos, 0 only articles */
  type?: 0 | 1
  /** `mixed`: pictures side by side and covers of videos among the plain rows */
  look: 'plain' | 'mixed' | 'videos'
  time: (row: NewsArticle) => NewsArticle
  /** the type of policies that is asked for; 0 all */
  zctype?: 0
  /** a tap on the chosen card asks for what is new */
  cardRefreshes?: true
}

/** The home tab's news channels by their titles. */
export const newsChannels: Record<string, NewsChannel> = {
  资讯: {
    categories: [
      { label: '推荐', categoryID: '81' },
      { label: '新车', categoryID: '257' },
      { label: '评测', categoryID: '257,258' },
      { label: '政策', categoryID: '12' },
      { label: '数据', categoryID: '11' },
    ],
    tone: 'green',
    type: 0,
    look: 'mixed',
    time: withPast,
    zctype: 0,
    cardRefreshes: true,
  },
  视界: {
    categories: [
      { label: '推荐' },
      { label: '试驾评测', categoryID: '5' },
      { label: '物流神车', categoryID: '17' },
      { label: '司生活', categoryID: '15' },
    ],
    tone: 'orange',
    type: 1,
    look: 'videos',
    time: withDate,
  },
  洞察: { categories: [{ label: '洞察', categoryID: '205' }], look: 'plain', time: withDate },
  无人车: {
    categories: [
      { label: '推荐', categoryID: '286' },
      { label: '场景', categoryID: '287' },
      { label: '政策', categoryID: '288' },
      { label: '企业', categoryID: '290' },
      { label: '技术', categoryID: '289' },
    ],
    tone: 'red',
    look: 'plain',
    time: withDate,
  },
  重卡: { categories: [{ label: '重卡', categoryID: '232|276' }], look: 'plain', time: withDate },
}
