import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** What a driver tells for the rewards programme. Regions are names. */
export interface MemberRecord {
  vipid: number
  name: string
  mobile: string
  /** 1 a man, 0 a woman */
  sex: number
  provinceId: string
  cityId: string
  areaId: string
  address: string
  /** yuan a month */
  income: string
  /** joined by "-" */
  platform: string
  birthday: string
  videoPt: string
  videoPtId: string
}

/** How an application stands: 0 not reviewed yet, 1 approved, 2 refused, 3 done. */
export type TaskReviewStatus = 0 | 1 | 2 | 3

/** An application for a task; it carries what its `Type` asks for. */
export interface TaskApplication extends Partial<Omit<MemberRecord, 'vipid'>> {
  UserId: number
  /** 1 being filmed at work, 2 a sticker on the car, 3 a video account */
  Type: 1 | 2 | 3
  TaskId: number | string | null
  VipId?: number | string
  vipid?: number | string
  /** joined by "、" */
  freeTime?: string
  /** a sticker comes: 1 by mail, 2 to whoever fetches it */
  lqType?: 1 | 2
}

type Written = ContentReply<{ state: number; message?: string } | null>
const written = {
  accept: ({ data }: Written) => Number(data?.state) === 1,
  says: ({ data }: Written) => data?.message,
}

/** Who has told nothing yet may be answered with a "no": that isn't a failure. */
const anyAnswer = { accept: () => true }

/** What drivers tell about themselves, and the tasks that they apply for with it. */
export const memberRecord = calls(content, {
  InsertVipInfo: post<Partial<MemberRecord> & { UserId: number; TaskId: string }, Written>(
    '/api/Appeal/InsertVipInfo',
    written,
  ),
  InsertWxVipInfoItem: post<TaskApplication, Written>('/api/Appeal/InsertWxVipInfoItem', written),
  /** none yet: no `data` */
  GetWxVipinfoByIdAsyn: get<{ Userid: number }, ContentReply<Partial<MemberRecord> | null>>(
    '/api/Appeal/GetWxVipinfoByIdAsyn',
    anyAnswer,
  ),
  GetWxVipinfoListAsyn: get<{ Userid: number }, ContentReply<{ taskId: number; status: TaskReviewStatus }[] | null>>(
    '/api/Appeal/GetWxVipinfoListAsyn',
    anyAnswer,
  ),
})
