import type { SeriesRow } from '@/components/car/series'
import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { NewsArticle } from './news'
import { orElse, type ContentCodeReply, type ContentReply } from './replies'

/** A member as others see them; some fields come only to the member themselves. */
export interface UserDetail {
  userName?: string
  /** whole address */
  userAvatar?: string
  description?: string
  /** 1 a man, 2 a woman */
  wxGender?: number | string
  birthday?: string
  /** the city's name */
  cityID?: string
  fullName?: string
  fansCount?: number
  concernCount?: number
  /** posts */
  dynamiccount?: number
  /** favourites, comments and likes */
  scNum?: number
  plNum?: number
  dzNum?: number
  isRealName?: number
  accountBinding?: string
  bindQmId?: number | string
  bindQmDriverId?: number | string
  /** 1 = acts for a dealer, under the name, picture and phone that follow */
  isSalse?: number
  salseName?: string
  salsepath?: string
  salseTel?: string
  audit?: number
  /** the viewer follows the member */
  isattention?: boolean | number
}

export interface EditedProfile {
  userId: number
  userName: string
  fullName: string
  userAvatar: string
  description: string
  wxGender: number | string
  /** names, as the two regions are always kept */
  provinceID: string
  cityID: string
  tel: string
  birthday: string
  isSalse: number
  jobId: number | null
}

/** The vehicle that a member has proved to be theirs; everybody has one at most. */
export interface CarOwnerInfo {
  id: number
  brandId: number
  brandName?: string
  seriesID: number
  seriesName?: string
  /** the plate */
  licenseNumber: string
  /** stored paths: driving licence, vehicle licence, the whole car with its plate */
  licenseplatePath: string
  registrationPath: string
  cardPath: string
  /** 0 under review; below 0 the member has no car */
  audit?: number
}

export interface SharePage {
  carinfo?: CarOwnerInfo | null
  /** unread letters */
  notReadnum?: number
}

export interface WalletInfo {
  /** yuan */
  totalAmount?: number
  /** points */
  totalMark?: number
  /** what partners credit for charging, yuan */
  xjAmount?: number
}

/** Something to do for a reward. */
export interface PromoteTask {
  taskId: number
  taskName: string
  taskexplain?: string
  /** 1 = also listed in my centre */
  taskType?: number | string
  /** a page, or "sharePopup" */
  taskUrl: string
  /** how often the member has done it, and its rules */
  completion?: number
  remake?: string
  /** how often it is to be done, where the app doesn't know */
  num?: number
}

type List<Row> = ContentReply<Row[] | null>
/** "No" is an answer here, not a failure. */
const anyAnswer = { accept: () => true }

/** The member's own pages. */
export const my = calls(content, {
  /* profile */
  CircleGetUserDrtialInfo: get<{ touserId: number; userId: number }, List<UserDetail>>('/api/Circle/GetUserDrtialInfo'),
  /** another member, as `UserId` sees them */
  getUserDrtialInfo: get<{ UserId: number; TouserID: number | string }, List<UserDetail>>(
    '/api/Circle/GetUserDrtialInfo',
  ),
  CircleeditUserInfo: post<EditedProfile, ContentReply>('/api/Circle/editUserInfo'),
  /** job names by their ids, from 1 */
  GetUserJobList: get<void, ContentCodeReply<Record<string, string>>>('/api/app/User/GetJob'),

  /* my centre */
  PromoteCenterGetUserSharePage: get<{ userId: number }, ContentReply<SharePage | null>>(
    '/api/PromoteCenter/GetUserSharePage',
    anyAnswer,
  ),
  /** the token says whose; where the money is spent `userId` goes with it */
  getUserWalletInfo: get<void | { userId: number }, ContentReply<WalletInfo | null>>(
    '/api/PromoteCenter/GetUserWalletInfo',
  ),
  getTaskList: get<void, List<PromoteTask>>('/api/PromoteCenter/getTaskList', { quiet: true }),

  /* car-owner verification */
  CarOwnerGetCarOwnersByUId: get<{ userId: number }, ContentReply<CarOwnerInfo | null>>(
    '/api/CarOwner/GetCarOwnersByUId',
    anyAnswer,
  ),
  /** `id` 0 files a new record */
  CarOwnerAddCarOwnerInfo: post<
    Omit<CarOwnerInfo, 'brandName' | 'seriesName' | 'audit'> & { userId: number },
    ContentReply
  >('/api/CarOwner/AddCarOwnerInfo'),
  CarOwnerCancellationCarOwnersById: get<{ ownersId: number }, ContentReply>(
    '/api/CarOwner/CancellationCarOwnersById',
    orElse('注销失败'),
  ),

  /* favourites; the first three come whole */
  CircleGetCollectionSeriesList: get<{ userId: number }, List<SeriesRow>>('/api/Circle/GetCollectionSeriesList'),
  CircleGetCollectionNewList: get<{ userId: number }, List<NewsArticle>>('/api/Circle/GetCollectionNewList'),
  CircleGetCollectionVideoList: get<{ userId: number }, List<Omit<NewsArticle, 'newsId'> & { videoID: number }>>(
    '/api/Circle/GetCollectionVideoList',
  ),

  /* settings */
  /** The token says who leaves; whatever the reply is, the session is over. */
  ExitLgoin: post<void, ContentCodeReply>('/api/app/User/ExitLgoin', anyAnswer),
  appUserGetadvice: post<{ suggestedContent: string; userId?: number }, ContentCodeReply>(
    '/api/app/User/Getadvice',
    orElse('提交失败'),
  ),

  /* sharing */
  PromoteCenterGetPosterInfoTopN: get<void, List<{ posterImg: string }>>('/api/PromoteCenter/GetPosterInfoTopN'),
  CircleGetBanner: get<void, List<{ photoPath: string; linkUrl: string }>>('/api/Circle/GetBanner', { quiet: true }),
})
