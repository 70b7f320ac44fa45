import { watch } from 'vue'
import type { Stored } from '@/components/record/useRecord'
import { ask, navigateBack, onBackPress } from '@/runtime'

async function leaveIfAgreed() {
  const texts = { title: '还没有保存', confirmText: '返回', cancelText: '继续编辑' }
  if (await ask('现在返回，刚才的修改不会保留', texts)) await navigateBack()
}

/**
 * A step back from a form asks first while something in it would be lost; `more` tells of what isn't in the record. Call
 * the function that it answers once the form has been sent.
 */
export function askBeforeLeaving(form: Stored<object>, more = () => false): () => void {
  let stored = ''
  let sent = false
  watch(
    () => form.value,
    record => (stored = JSON.stringify(record)), // a new one has been loaded; edits stay within it
  )
  onBackPress(() => {
    if (sent || form.state !== 'ready' || (!more() && JSON.stringify(form.value) === stored)) return false
    void leaveIfAgreed()
    return true
  })
  return () => (sent = true)
}
