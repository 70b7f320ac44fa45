/*
 * Reads the company's way of taking cars back each time the page shows, and changes it after a
 * question. `read` and `change` share `changes` and `isKnown`, which decide whether an answer
 * still counts and how the question is worded.
 */
import { reactive } from 'vue'
import { useLook } from '@/components/form/lostReply'
import { useAction } from '@/components/form/useSubmit'
import { ask, onShow, report } from '@/runtime'
import { useStore } from '@/store'
import { readReturnFlow, saveReturnFlow } from '../../api/returnFlow'

/** How the company takes cars back: in the standard way, or the simple one. */
export function useReturnFlow() {
  const { companyId = 0 } = useStore().qm_user_info
  const inTime = useLook()
  let changes = 0
  let isKnown = false

  async function read() {
    const before = changes
    const simple = (await readReturnFlow(companyId)) === 'simple'
    if (before === changes) flow.simple = simple
    isKnown = true
  }
  onShow(() => read().catch(report))

  async function change() {
    if (!isKnown) await inTime(read)
    const simple = !flow.simple
    const [now, next] = simple ? ['标准', '简化'] : ['简化', '标准']
    const title = isKnown ? `是否关闭${now}流程，启用${next}流程` : `是否启用${next}流程`
    if (!(await ask('', { title }))) return
    // Counted here and again in `finally`: a read begun before or during the save then finds
    // another number and leaves `flow.simple` alone.
    changes++
    flow.busy = true
    try {
      await saveReturnFlow(companyId, simple ? 'simple' : 'standard')
      flow.simple = simple
      isKnown = true
    } finally {
      changes++
      flow.busy = false
    }
  }
  /** `busy`: a change is being saved */
  const flow = reactive({ simple: false, busy: false, change: useAction(change) })
  return flow
}
