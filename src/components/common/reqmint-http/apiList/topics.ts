import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import { withData, type ContentReply } from './replies'

/** A member as a search finds them. */
export interface Member {
  id: number
  wxnickName: string
  /** whole address */
  wxavatarUrl?: string
}

/** Drivers of a city who chat together. */
export interface DriverGroup {
  communityId: number
  communityName: string
  /** stored path */
  communityLogo: string
  cityName: string
  /** HTML, in the detail only */
  profiles?: string
}
export interface GroupCity {
  cityId: number
  cityName: string
}

export interface RankingEntry {
  userId: number
  /** whole address */
  wxAvatarUrl: string
  wXnickName: string
  /** fans */
  fsNum: number
  /** members whom they follow */
  gzNum: number
  /** posts, likes or comments, by the board */
  num: number
}
export interface CelebrityDriver {
  /** the member's id */
  driverId: number
  driverName: string
  /** stored path */
  driverImg: string
}

type Rows<Row> = ContentReply<Row[] | null>
const board = <Name extends string>(name: Name) =>
  get<{ page: number }, Rows<RankingEntry>>(`/api/Index/GetTranking${name}List`)

/** Whom and what the community lets its members find: each other, driver groups, and those who do most. */
export const topics = calls(content, {
  getUserInfoList: get<{ searchkey: string; type: 0; page: number }, Rows<Member>>('/api/Circle/GetUserInfoList'),

  getCommunityAreaBySearch: get<void, Rows<GroupCity>>('/api/Circle/GetCommunityAreaBySearch', withData),
  GetCommunityBySearch: get<{ keyword: string; areaName: string; page: 1 }, Rows<DriverGroup>>(
    '/api/Circle/GetCommunityBySearch',
  ),
  getCommunityDetial: get<{ id: number | string }, ContentReply<DriverGroup | null>>(
    '/api/Circle/GetCommunityDetial',
    withData,
  ),

  GetTrankingFtList: board('Ft'),
  GetTrankingDzList: board('Dz'),
  GetTrankingPlList: board('Pl'),
  GetDriverCelebrityList: get<{ page: number }, Rows<CelebrityDriver>>('/api/Index/GetDriverCelebrityList'),
})
