import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentCodeReply, ContentReply } from './replies'

/** Somebody in a ranking; the place in the list is the rank. */
export interface RankedUser {
  /** whole address */
  userImg?: string
  wXnickName?: string
  /** friends recommended, or days checked in without a gap */
  recommended: number
}

/** A gift that points buy. */
export interface PointsGift {
  gid: number
  gname: string
  /** stored path */
  gimg: string
  gpoints: number
  /** pieces at first, and those left */
  gnum: number
  surplusNum: number
  /** 1 is sent to an address, 2 is there at once */
  type: number
}
/** `grname` is who receives it: a delivered gift goes to the typed name, any other to the member's own. */
export interface GiftExchange {
  gpid: number
  gname: string
  grname: string
  userId: number
  gphone?: string
  gadress?: string
}
export interface ExchangedGift {
  giftImg: string
  giftName: string
  gpoints: number
  /** as the gift's `type` */
  gtype: number
  /** of a delivered gift: 1 not sent yet, 2 on its way, anything else has arrived */
  gstate?: number | null
}

/** What has come into a member's balance or points, or gone out. */
export interface ProfitRecord {
  remarks: string
  /** yuan, never below 0 */
  money: number
  /** points, never below 0 */
  profits: number
}
export interface MoneyRecord {
  remarks: string
  /** yuan, never below 0 */
  money: number
  /** 0 has gone out */
  payType: number
  /** of an invitation's reward: 0 under review, 1 approved, 2 refused */
  audit?: number | null
}
export interface WithdrawalRecord {
  /** yuan */
  carryPrice: number
  createTime: string
  /** 0 applied for, 3 paid, 4 failed */
  isState: number
}

/** A friend who has registered on somebody's invitation. */
export interface InvitationRecord {
  id: number
  toUserName?: string
  creaTeTime?: string | null
  /** yuan; 0 while the reward is under review */
  money: number
}
/** `posterImg` and `qcode` are stored paths. */
export interface PromotionPoster {
  posterImg: string
  qcode: string
  posterName?: string
}

type List<Row> = ContentReply<Row[] | null>

/** What members get for coming back, and what they do with it. Their tasks and their wallet are in `my`. */
export const promoteCenter = calls(content, {
  /* check-ins; the oldest comes first */
  getSinginkInfo: get<void, List<{ createTime: string }>>('/api/PromoteCenter/GetSinginkInfo'),
  /** Checks in: a GET that counts. */
  singin: get<void, ContentReply>('/api/PromoteCenter/Singin'),
  /** whether the member is reminded of it */
  SetUserTs: post<{ ists: 0 | 1 }, ContentReply>('/api/Circle/SetUserTs'),

  /* rankings: by friends, by check-ins, and the member's own activity */
  getUserChartsList: get<{ page: number }, List<RankedUser>>('/api/PromoteCenter/GetUserChartsList'),
  GetUserSingInQdList: get<{ page: number }, List<RankedUser>>('/api/PromoteCenter/GetUserQdList'),
  GetActiveNum: get<void, ContentReply<{ activeNum: number } | null>>('/api/PromoteCenter/GetActiveNum'),

  /* points */
  getGiftPointsList: get<{ page: number }, List<PointsGift>>('/api/PromoteCenter/GetGiftPointsList'),
  addGiftExchange: post<GiftExchange, ContentReply>('/api/PromoteCenter/AddGiftExchange'),
  getGiftExchangeList: get<{ page: number }, List<ExchangedGift>>('/api/PromoteCenter/GetGiftExchangeList'),

  /* money; `typeId` 2 money, 1 points; `profitsType` 1 what came in, 0 what went out */
  getUserProfitsdetails: get<{ typeId: 1 | 2; profitsType: 0 | 1; page: number }, List<ProfitRecord>>(
    '/api/PromoteCenter/GetUserProfitsdetails',
  ),
  getUserProfitsType: get<{ typeId: 2; page: number }, List<MoneyRecord>>('/api/PromoteCenter/GetUserProfitsType'),
  appUserGetWithdrawalRules: get<void, List<string>>('/api/app/User/GetWithdrawalRules'),
  getWithdrawalInfo: get<void, List<WithdrawalRecord>>('/api/PromoteCenter/GetWithdrawalInfo'),
  /** A GET that pays out: send it once. With `code`, which `SendALLSmsNew` has sent, all of the balance can go. */
  applyWithdrawal: get<{ money: number; phone: string; code?: string }, ContentReply>(
    '/api/PromoteCenter/ApplyWithdrawal',
  ),

  /* friends */
  UserGetUserTaskList: get<{ userId: number }, ContentCodeReply<InvitationRecord[] | null>>(
    '/api/app/User/GetUserTaskList',
  ),
  /** one a page; none after the last */
  getPosterInfo: get<{ userId: number; page: number }, ContentReply<PromotionPoster | null>>(
    '/api/PromoteCenter/GetPosterInfo',
  ),
})
