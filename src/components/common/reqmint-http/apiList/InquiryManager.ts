import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** How a buyer's question stands: the seller has opened it, and has answered. */
export interface InquiryState {
  isRead?: boolean
  isReply?: boolean
  /** the buyer's city */
  areaName?: string
  createTime?: string
}
/** A question as its buyer finds it. */
export interface SentInquiry extends InquiryState {
  /** the truck's */
  id: number
  inquiryId?: number
  carName: string
  carImg?: string
}
/** A question as the truck's seller finds it. */
export interface ReceivedInquiry extends InquiryState {
  inquiryId: number
  vehicleName?: string
  /** the seller */
  operatorName?: string
}
export interface TruckInquiry extends ReceivedInquiry {
  picPath?: string
  /** the buyer */
  fullName?: string
  mobile?: string
  /** the answer */
  explain?: string
}

/** What buyers of used trucks have asked for; they send it with `moreInsertDealerInquiry`. */
export const inquiries = calls(content, {
  GetSellerInqueryList: get<{ userId: number; page: number }, ContentReply<SentInquiry[] | null>>(
    '/api/UsedCar/GetSellerInqueryList',
  ),
  /** `UserId` is the seller's id */
  GetUsedCarInquiryList: get<
    { UserId: number; Accounttype: 1; page: number },
    ContentReply<{ rows?: { wuliu?: ReceivedInquiry[] | null } | null } | null>
  >('/api/UsedCar/GetUsedCarInquiryList'),
  /** `typeID` 5: a used truck */
  GetInquiryInfoByInquiryID: get<
    { inquiryID: number | string; typeID: number | string },
    ContentReply<TruckInquiry[] | null>
  >('/api/InquiryManager/GetInquiryInfoByInquiryID'),
  /** The seller has seen it. */
  SetIsReadByInquiryID: get<{ inquiryID: number; isRead: true; type: 1 }, ContentReply>(
    '/api/InquiryManager/SetIsReadByInquiryID',
    { quiet: true },
  ),
})
