import { ask, navigateBack, onBackPress } from '@/runtime'

async function leaveIfAgreed() {
  const texts = { title: '还没有保存', confirmText: '返回', cancelText: '继续编辑' }
  if (await ask('现在返回，刚才的修改不会保留', texts)) await navigateBack()
}

/** A step back asks first while something would be lost. Call the function that it answers once all has been sent. */
export function askBeforeLeaving(wouldLose: () => boolean): () => void {
  let sent = false
  onBackPress(() => {
    if (sent || !wouldLose()) return false
    void leaveIfAgreed()
    return true
  })
  return () => (sent = true)
}
