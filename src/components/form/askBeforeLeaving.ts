import { ask, navigateBack, onBackPress } from '@/runtime'

/**
 * A step back asks first while something would be lost. `known` is what there is to say besides; `givenUp` runs when the
 * user leaves all the same.
 */
export function askBeforeLeaving(
  wouldLose: () => boolean,
  { known = () => '', givenUp = () => {} }: { known?: () => string; givenUp?: () => void } = {},
): void {
  async function leaveIfAgreed() {
    const texts = { title: '还没有保存', confirmText: '返回', cancelText: '继续编辑' }
    if (!(await ask(`${known()}现在返回，刚才的修改不会保留`, texts))) return
    givenUp()
    await navigateBack()
  }
  onBackPress(() => {
    if (!wouldLose()) return false
    void leaveIfAgreed()
    return true
  })
}
