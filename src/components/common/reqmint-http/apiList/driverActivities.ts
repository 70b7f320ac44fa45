import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import { withData, type ContentReply } from './replies'

/** An event for drivers, as lists carry it. */
export interface DriverActivityRow {
  activityId: number
  activityName: string
  /** stored paths, joined by "," */
  activityBanner?: string | null
  starTime?: string | null
  endTime?: string | null
  city?: string
  areas?: string
}
export interface DriverActivity extends Omit<DriverActivityRow, 'city' | 'areas'> {
  /** stored paths, joined by "," */
  activityImg?: string | null
  address?: string | null
  activityRemarks?: string | null
  activityPrize?: string | null
  activityFlow?: string | null
  /** addresses of a video's page, and of an article */
  activityVideo?: string | null
  activityNews?: string | null
}
export interface DriverSignInfo {
  Name: string
  /** 1 a man, 0 a woman */
  Gender: 0 | 1
  Phone: string
  CarBrand: string
  Platform: string
  Remake: ''
  /** the activity's id */
  Type: string
}

export const driverActivities = calls(content, {
  /** `Type` "1" those that can be joined, "2" past ones, ten a page */
  DriverRecruitmentGetDriverActivityList: get<
    { Type: '1' | '2'; page: number },
    ContentReply<DriverActivityRow[] | null>
  >('/api/DriverRecruitment/GetDriverActivityList'),
  DriverRecruitmentGetDriverActivityDetail: get<{ activityId: number | string }, ContentReply<DriverActivity | null>>(
    '/api/DriverRecruitment/GetDriverActivityDetail',
    withData,
  ),
  /** A refusal has its text in `data` itself. */
  DriverRecruitmentAddDriverSignInfo: post<DriverSignInfo, ContentReply<unknown>>(
    '/api/DriverRecruitment/AddDriverSignInfo',
    { says: ({ data }) => (typeof data === 'string' ? data : undefined) },
  ),
})
