import type { PromoteTask } from '$ajax/my'
import { NavigationError, share, switchTab, toast } from '@/runtime'
import { settings } from '@/settings'
import { openLink } from '@/store/links'

/** How often each task is to be done, by its `taskId`; any other brings its own `num`, or has no end. */
const targets: Record<number, number> = { 1: 1, 2: 2, 3: 5, 4: 1, 5: 20, 6: 2, 8: 1, 9: 1, 10: 1 }

export const isDone = ({ taskId, completion = 0, num }: PromoteTask): boolean =>
  completion >= (targets[taskId] ?? num ?? Infinity)

/** Leads to where a task is done, unless it is over. Friends can be told of the app however many have come. */
export async function openTask(task: PromoteTask, isOver = isDone(task)): Promise<void> {
  if (task.taskUrl === 'sharePopup') return shareApp()
  if (!task.taskUrl || isOver) return
  try {
    await openLink(task.taskUrl)
  } catch (error) {
    if (!(error instanceof NavigationError)) throw error
    await switchTab('pages/my/my_center')
  }
}

async function shareApp() {
  const { downloadUrl: href, shareImageUrl: imageUrl } = settings
  try {
    await share({ kind: 'link', scene: 'session', title: '天天领福利 好运永不停', href, imageUrl })
  } catch {
    toast('分享失败', 1500, false, 'fail')
  }
}
