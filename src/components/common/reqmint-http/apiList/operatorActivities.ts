import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** A promotion that an operator runs. */
export interface OperatorActivity {
  id: number
  activityTitle: string
  startTime: string
  endTime: string
  logoPath?: string
}

export const operatorActivities = calls(content, {
  getOperatorActivitiesList: get<
    { page: number; uId?: string; CategroyId?: string; isyz?: 1 },
    ContentReply<OperatorActivity[] | null>
  >('/api/OperatorActivities/getActivitiesList'),
})
