import { calls, get, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Who repairs what, and the check of it. */
export const building = calls(workshop, {
  apiWorkorderBuildAgainBuildBatchByPost: post('/api/WorkorderBuild/AgainBuildBatch'),
  apiWorkorderBuildBatchBeginBuildByPost: post('/api/WorkorderBuild/BatchBeginBuild'),
  apiWorkorderBuildBreakBuildByPost: post('/api/WorkorderBuild/BreakBuild'),
  apiWorkorderBuildCompleteOrderBatchByPost: post('/api/WorkorderBuild/CompleteOrderBatch'),
  apiWorkorderBuildGetWorkorderOperateByPost: post('/api/WorkorderBuild/GetWorkorderOperate'),
  apiWorkorderBuildQualityBatchByPost: post('/api/WorkorderBuild/QualityBatch'),
  apiWorkorderBuildQualityTaskListByPost: post('/api/WorkorderBuild/QualityTaskList'),
  apiWorkorderBuildQueryWorkorderBuildListByPost: post('/api/WorkorderBuild/QueryWorkorderBuildList'),
  apiWorkorderBuildQueryWorkorderListByGet: get('/api/WorkorderBuild/QueryWorkorderList'),
  apiWorkorderBuildSendQualityWorkOrderByPost: post('/api/WorkorderBuild/SendQualityWorkOrder'),
  apiWorkorderBuildSendQualityWorkorderListByPost: post('/api/WorkorderBuild/SendQualityWorkorderList'),
  apiWorkorderBuildSendWorkOrderByPost: post('/api/WorkorderBuild/SendWorkOrder'),
  apiWorkorderBuildSendWorkorderListByPost: post('/api/WorkorderBuild/SendWorkorderList'),
  apiWorkorderBuildStartBuildBatchByPost: post('/api/WorkorderBuild/StartBuildBatch'),
  apiWorkorderBuildWorkorderBuildDetailByGet: get('/api/WorkorderBuild/WorkorderBuildDetail'),
  apiWorkorderBuildWorkorderQualityDetailByGet: get('/api/WorkorderBuild/WorkorderQualityDetail'),

  apiWorkQualityCheckCheckpartsDetailByGet: get('/api/WorkQualityCheck/CheckpartsDetail'),
  apiWorkQualityCheckCheckQueryPageListByPost: post('/api/WorkQualityCheck/CheckQueryPageList'),
  apiWorkQualityCheckGetCheckQueryListByPost: post('/api/WorkQualityCheck/GetCheckQueryList'),
  apiWorkQualityCheckSendWorkCheckByPost: post('/api/WorkQualityCheck/SendWorkCheck'),
  apiWorkQualityCheckSendWorkorderCheckListByPost: post('/api/WorkQualityCheck/SendWorkorderCheckList'),
  apiWorkQualityCheckWorkCheckFinishByPost: post('/api/WorkQualityCheck/WorkCheckFinish'),
})
