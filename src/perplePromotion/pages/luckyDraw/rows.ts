import { memberRecord, type TaskReviewStatus } from '$ajax/memberRecord'
import { my, type PromoteTask } from '$ajax/my'
import { isDone } from '../../components/tasks'

/** A task as the rewards centre shows it. */
export interface TaskRow extends PromoteTask {
  /** the member applies for it with a form */
  isForm: boolean
  /** how that application stands */
  status?: TaskReviewStatus
  /** it asks for the member's own record: 1 it is there, 2 not yet */
  vipPage?: 1 | 2
}

export interface Tasks {
  rows: TaskRow[]
  /** the member has told who they are: whoever hasn't can't apply yet */
  isKnown: boolean
}

export async function loadTasks(Userid: number): Promise<Tasks> {
  const [tasks, applications, member] = await Promise.all([
    my.getTaskList(undefined, { quiet: false }),
    memberRecord.GetWxVipinfoListAsyn({ Userid }),
    memberRecord.GetWxVipinfoByIdAsyn({ Userid }),
  ])
  const isKnown = !!member.res && !!member.data
  const rows = (tasks.data ?? []).map((task): TaskRow => {
    const taskUrl = task.taskUrl ?? ''
    const asksForRecord = taskUrl.includes('egistrationInformation/userInfo') && taskUrl.includes('TaskId2')
    return {
      ...task,
      taskUrl,
      isForm: taskUrl.includes('TaskId'),
      status: applications.data?.find(({ taskId }) => taskId === task.taskId)?.status,
      vipPage: asksForRecord ? (isKnown ? 1 : 2) : undefined,
    }
  })
  return { rows, isKnown }
}

const reviewed: Record<number, string> = { 0: '未审核', 1: '已审核', 2: '审核拒绝,信息不实', 3: '已完成' }

/** What has become of a task; undefined while it is still to be done. */
export function outcomeOf(task: TaskRow): string | undefined {
  if (!task.isForm) return isDone(task) ? '已完成' : undefined
  if (task.vipPage) return task.vipPage === 1 ? '已完成' : undefined
  return task.status == null ? undefined : (reviewed[task.status] ?? '')
}
