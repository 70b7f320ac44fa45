import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** What was sold of a vehicle type in the newest month. */
export interface KindSales {
  year: number
  month: number
  /** name of the vehicle type */
  models: string
  num: number
  /** change over the month before, in per cent */
  hbnum: number
}
export interface SalesTotals {
  monthNum: number
  yearNum: number
}
export interface SeriesSales {
  series: string
  num: number
  picPath?: string
  /** 0 or empty: not in our catalogue */
  seriesID?: number | string
}
interface Choice {
  year: number | string
  month: string
  models: string
}

/** Monthly sales of new-energy vehicles; ZK stands for heavy trucks. */
export const sales = calls(content, {
  GetLogisticsInfoListDb: get<void, ContentReply<KindSales[]>>('/api/Index/GetLogisticsInfoListDb'),
  GetLogisticsInfoListDbZK: get<void, ContentReply<KindSales[]>>('/api/Index/GetLogisticsInfoListDbZK'),
  GetLogisticsInfoListSum: get<void, ContentReply<SalesTotals>>('/api/Index/GetLogisticsInfoListSum'),
  GetLogisticsInfoListSumZK: get<void, ContentReply<SalesTotals>>('/api/Index/GetLogisticsInfoListSumZK'),
  GetLogisticsInfoListXq: get<Choice, ContentReply<SeriesSales[]>>('/api/Index/GetLogisticsInfoListXq'),
  GetLogisticsInfoListXqZK: get<Choice, ContentReply<SeriesSales[]>>('/api/Index/GetLogisticsInfoListXqZK'),
})
