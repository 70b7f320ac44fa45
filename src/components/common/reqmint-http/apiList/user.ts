import { calls, get, post } from '@/runtime'
import type { AppDisplay, UserInfo, UserVote } from '@/store'
import { content } from '@/store/backends'
import type { ContentCodeReply, ContentReply, ContentStatusReply } from './replies'

/** The newest version of the app. */
export interface AppRelease {
  versionCode: number | string
  versionName?: string
  /** 1 = older versions can't go on */
  isForce?: number
  /** what is new, a line each */
  content?: string
  /** where the app is to be had */
  url?: string
}

/** Why something can be reported. */
export interface ReportType {
  typeId: number
  typeName: string
}

/** The account and what belongs to it. */
export const user = calls(content, {
  GetIsAppDisplay: get<void, ContentReply<AppDisplay>>('/api/app/User/GetIsAppDisplay', { quiet: true }),
  GetWOMVoteByUser: get<{ userId: number }, ContentReply<UserVote[]>>('/api/WOM/GetVoteByUser', { quiet: true }),

  SendALLSmsNew: get<{ mobile: string; smsType: number; timeNum: number }, ContentReply>('/api/Dealer/SendALLSmsNew'),
  UserLogin: post<{ phone: string; code?: string; pwd?: string }, ContentCodeReply<UserInfo>>('/api/app/User/Login'),
  UserOneClickLogin: post<{ token: string }, ContentCodeReply<UserInfo>>('/api/app/User/OneClickLogin'),
  registerUser: post<{ phone: string; code: string; pwd: string; Invitationcode: number }, ContentCodeReply<UserInfo>>(
    '/api/app/User/Register',
  ),
  /** A WeChat account without a phone number answers its `openId` alone. */
  UserWxLogin: post<{ code: string }, ContentStatusReply<UserInfo>>('/api/app/User/WxLogin'),
  UserBindPhone: post<{ openId: string; phone: string; code: string }, ContentStatusReply<UserInfo>>(
    '/api/app/User/BindPhone',
  ),
  UserResetPassword: post<{ phone: string; code: string; pwd: string }, ContentCodeReply>(
    '/api/app/User/ResetPassword',
  ),
  UserCancellation: post<{ code: string }, ContentCodeReply>('/api/app/User/Cancellation'),
  UserGetIsAppUpdate: get<void, ContentCodeReply<AppRelease | null>>('/api/app/User/GetIsAppUpdate', { quiet: true }),

  /** Binds the fleet account that the fleet backend has just confirmed; with 0 the member has none any more. */
  BindUserAccountInfo: post<{ accountBinding: string; bindQmId: number }, ContentCodeReply>(
    '/api/app/User/BindUserAccountInfo',
  ),

  /** Binds the fleet's driver whom the fleet backend has just found by their phone; 0 ends it. */
  BindQmDriverId: post<{ bindQmDriverId: number }, ContentCodeReply>('/api/app/User/BindQmDriverId'),

  /** Binds the workshop account that the workshop backend has just confirmed; '' with 0 ends it. */
  AddWXAccountBinding: post<{ wxAccountBinding: string; bindWXId: number }, ContentCodeReply>(
    '/api/app/User/AddWXAccountBinding',
  ),

  /** Binds the merchant whom the lease store has just confirmed. */
  UserBindZlId: post<{ bindzlid: number }, ContentCodeReply>('/api/app/User/BindZlId'),

  GetReportTypeList: get<void, ContentReply<ReportType[]>>('/api/Report/GetReportTypeList'),
  AddReport: post<
    { reportTypeId: number; reportContent: string; type: string; typeId: string; title: string },
    ContentReply
  >('/api/Report/AddReport'),
})
