import { calls, get, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { Paged, PageReply } from './paging'

/** An order with labour that nobody was sent to do yet. */
export interface DispatchOrder {
  id: number
  workOrderNo: string
  carNumber: string
  billingdate: string
  modeName: string
  /** all its labour */
  project: DispatchLine[]
}
export interface DispatchLine {
  id: number
  projectName: string
  /** who was sent, ids joined with "," */
  buildUserId: string
  builderUserName: string
  /** who was sent, or whom the order’s editor has in mind */
  builderUser: string
}
export interface Dispatch {
  workOrderId: number
  carNumber: string
  workOrderNo: string
  items: { id?: number; builderUser: string; buildStationId: 0; estimateTime: 0; qualityUserId: '' }[]
}
export interface Redispatch {
  /** the task: a line’s `buildId` */
  id: number
  builderUser: string
  carNumber: string
  workOrderNo: string
  checkUser?: ''
}

/** An order that builders work on. */
export interface BuildTask {
  workId: number
  workOrderNo: string
  carNumber: string
  buildStatusText: string
  receiveUserName: string
  modeName: string
  sendWorkTime: string
}
/** An order as the shop floor sees it. */
export interface BuildSheet {
  id: number
  workType: number
  workOrderNo: string
  carNumber: string
  customName: string
  receiveUserName: string
  errorDescribe: string
  project: BuildLine[]
}
export interface BuildLine {
  /** the line’s id; a part names that of its labour, labour 0 */
  projectId: number
  belongManHourId: number
  projectName: string
  buildId: number
  /** `EnumWorkOrderItemStatus` */
  buildStatus: number
  /** `EnumWorkOrderQualityStatus` */
  qualityStatus: number
  /** why it was interrupted or turned down */
  returnReason: string
  builderUserName: string
  buildUserId: string
}

/** An order whose work waits for its check. */
export interface QualityTask {
  workId: number
  workOrderNo: string
  carNumber: string
  unQualityCount: number
  modeName: string
  qualityUserName: string
}
/** Like a `BuildLine`, but its id is called `id`. */
export interface QualityLine extends Omit<BuildLine, 'projectId'> {
  id: number
}

type Searched = Paged & { keyword: string }
interface Tasks {
  id: number[]
}

/** Who repairs what, and the check of it. */
export const building = calls(workshop, {
  apiWorkorderBuildAgainBuildBatchByPost: post<Redispatch[], StatusReply>('/api/WorkorderBuild/AgainBuildBatch'),
  apiWorkorderBuildBreakBuildByPost: post<{ workId: number; buildIds: number[]; remark: string }, StatusReply>(
    '/api/WorkorderBuild/BreakBuild',
  ),
  apiWorkorderBuildCompleteOrderBatchByPost: post<Tasks, StatusReply>('/api/WorkorderBuild/CompleteOrderBatch'),
  /** 1 passes, 2 turns down */
  apiWorkorderBuildQualityBatchByPost: post<Tasks & { qualityStatus: 1 | 2; returnReason: string }, StatusReply>(
    '/api/WorkorderBuild/QualityBatch',
  ),
  apiWorkorderBuildQualityTaskListByPost: post<Searched, PageReply<QualityTask>>('/api/WorkorderBuild/QualityTaskList'),
  apiWorkorderBuildQueryWorkorderBuildListByPost: post<Searched & { buildStatus: string }, PageReply<BuildTask>>(
    '/api/WorkorderBuild/QueryWorkorderBuildList',
  ),
  apiWorkorderBuildSendWorkOrderByPost: post<Dispatch, StatusReply>('/api/WorkorderBuild/SendWorkOrder'),
  apiWorkorderBuildSendWorkorderListByPost: post<Searched, PageReply<DispatchOrder>>(
    '/api/WorkorderBuild/SendWorkorderList',
  ),
  apiWorkorderBuildStartBuildBatchByPost: post<Tasks, StatusReply>('/api/WorkorderBuild/StartBuildBatch'),
  apiWorkorderBuildWorkorderBuildDetailByGet: get<{ id: number }, StatusReply<BuildSheet | null>>(
    '/api/WorkorderBuild/WorkorderBuildDetail',
  ),
  apiWorkorderBuildWorkorderQualityDetailByGet: get<{ id: number }, StatusReply<QualityLine[]>>(
    '/api/WorkorderBuild/WorkorderQualityDetail',
  ),
})
