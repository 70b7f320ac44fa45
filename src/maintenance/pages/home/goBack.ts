import { emitGlobal, switchTab } from '@/runtime'

/** Back to what the member has for themselves; who listens there learns that they come from work. */
export async function goBack(): Promise<void> {
  await switchTab('pages/my/my_center')
  emitGlobal('MyCenterShowManger', true)
}
