import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply, ContentStateReply } from './replies'

/** A complaint about a business and its vehicle, as lists and its own page tell it. */
export interface Appeal {
  cid: number
  /** who complains */
  userID: number
  wXnickName?: string | null
  /** whole address */
  wxAvatarUrl?: string | null
  appealTitle: string
  appealResult: string
  /** the business */
  appealName: string
  /** the model */
  carName?: string | null
  /** 1 filed, 2 approved, 3 in process, 4 answered, 5 completed */
  appealStatus: number
  /** the business's picture */
  appealUrl?: string | null
  createTime: string
  /** likes */
  mhits: number
  /** 1: the member likes it */
  isDz: number
  /** comments */
  plNum: number
}
export interface AppealStep {
  /** what it has led to */
  appealStatus: number
  createTime?: string | null
  /** the business's answer and the verdict on it come to the complainant alone */
  resule?: string | null
}
/** A picture, or the complaint's one video. */
export interface AppealMedia {
  url: string
  isImg?: number
  isVideo?: number
  poster?: string | null
}
export interface AppealComment {
  id: number
  nickNameUrl?: string | null
  nickName?: string | null
  content: string
  /** likes */
  dZnum?: number
  /** 1: the member likes it */
  isDZ?: number
}
export interface AppealInFull {
  appealDetail: Appeal
  imglist?: AppealMedia[] | null
  /** newest first, those that are still to come included */
  appealJD?: AppealStep[] | null
  commentInfo?: AppealComment[] | null
}

/** A complaint as it is filed. Ids are 0, and days null, where nothing was chosen. */
export interface SentAppeal {
  appealBrandId: number
  appealSereasId: number
  appealCarId: number
  /** when the vehicle was bought, and when it first gave trouble */
  gcTime: string | null
  wtTime: string | null
  /** 1 first service, 2 second service, 3 out of warranty */
  insStatus: number
  appealName: string
  appealPhone: string
  /** whom to ask for there */
  appealLxr: string
  appealTitle: string
  appealType: number
  appealResult: string
  /** stored paths, joined with "," */
  imgUrl: string
  videoUrl: string
  videoSize: number
  poster: string
  duration: number
  userID: number
  phone: string
}

/** What members hold against businesses and their vehicles. */
export const appeal = calls(content, {
  /** `AppealType` 0: all of them; `Userid` 0: a visitor */
  AppealGetAppealPagedAsync: get<
    { AppealType: number; page: number; Userid: number },
    ContentStateReply<{ list?: Appeal[] | null } | null>
  >('/api/Appeal/GetAppealPagedAsync'),
  AppealGetAppealByIdAsyn: get<{ Userid: number; CID: number | string }, ContentReply<AppealInFull | null>>(
    '/api/Appeal/GetAppealByIdAsyn',
  ),
  AppealInsertAppeal: post<SentAppeal, { msg?: string; data: { state: number } | null }>('/api/Appeal/InsertAppeal', {
    accept: ({ data }) => Number(data?.state) === 1,
  }),
})
