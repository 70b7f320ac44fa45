import type { Amount } from '@/components/car/series'
import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { Activity } from './dealer'
import type { ContentReply } from './replies'

/** A promotion that an operator runs. */
export interface OperatorActivity {
  id: number
  activityTitle: string
  startTime: string
  endTime: string
  logoPath?: string
  categoryDname?: string
  /** a city; may be empty */
  areaName?: string
}

/** The promotion itself. It is a dealer's, a repair shop's (no `operatorId`), or several of one kind run it. */
export interface ActivityInFull extends Activity {
  id: number
  areaName?: string
  latitude?: Amount
  longitude?: Amount
  /** the store's phone */
  mobile?: string
  /** models, and what comes off their price, yuan */
  carIDs?: { carID: number; vehicleName: string; jmAmount?: Amount }[] | null
  /** 1: those who take part are dealers, else repair shops */
  operatorType?: number
  operelist?: { operatorID: number; operatorName: string; address?: string; logoPath?: string; tel?: string }[] | null
}

/** A vehicle series that is cheaper for whoever fetches it at a dealer's. */
export interface CarReduction {
  /** the promotion's */
  activityId: number
  /** stored path */
  picPath?: string
  seriesName: string
  cityName?: string
  /** yuan */
  jmAmount?: Amount
}

export const operatorActivities = calls(content, {
  /** `categoryId` 0: all; categories are "T_OperatorActivities" */
  getOperatorActivitiesList: get<
    { page: number; categoryId?: number; uId?: string; CategroyId?: string; isyz?: 1 },
    ContentReply<OperatorActivity[] | null>
  >('/api/OperatorActivities/getActivitiesList'),
  getOperatorActivitiesDetial: get<
    { activitieId: number | string },
    ContentReply<{ aPhoto?: { photoUrl: string }[] | null; activitieinfo: ActivityInFull }>
  >('/api/OperatorActivities/getActivitiesDetial'),
  /** 0: any area, any brand */
  GetActivitiesCarList: get<{ areaid: number; brandid: number; page: number }, ContentReply<CarReduction[] | null>>(
    '/api/Index/GetActivitiesCarList',
  ),
})
