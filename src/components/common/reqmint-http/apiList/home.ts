import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { NewsArticle } from './news'
import type { ContentReply } from './replies'

export interface Advert {
  /** stored path */
  photoPath: string
  /** a page of ours, or one of the mini program that `xuHang` names */
  linkUrl: string
  /** empty, or fields joined by "|" whose second is the mini program's id */
  xuHang?: string
}

export interface HomeIcon {
  /** stored path */
  iconImgUrl: string
  iconName: string
  /** only for signed-in users */
  isLogin?: boolean | number
  /** 1 a mini program, 2 a web page, anything else a page of ours */
  type: number
  /** the mini program's id */
  appId?: string
  iconUrl: string
}

/** A series in the strips between the news. */
export interface InquiredSeries {
  seriesID: number
  seriesName: string
  picPath: string
  /** lowest quote in 万; 0 or empty when nobody quotes */
  minShopPrice?: number | string
}
type InquiryList = 'zmlist' | 'qklist' | 'xklist' | 'haishilist' | 'wmlist' | 'wklist' | 'ltlist'
export type InquiryLists = Partial<Record<InquiryList, InquiredSeries[]>>

export const home = calls(content, {
  GetCarAdList: get<void, ContentReply<{ ADdata12?: Advert[] }>>('/api/Index/GetCarAdList', { quiet: true }),
  GetCarInquiryList: get<void, ContentReply<InquiryLists>>('/api/Index/GetCarInquiryList', { quiet: true }),
  GetIconInfoList: get<void, ContentReply<HomeIcon[]>>('/api/Index/GetIconInfoList'),
  getIndexNewList: get<{ page: number }, ContentReply<NewsArticle[]>>('/api/Index/GetIndexNewList'),
})
