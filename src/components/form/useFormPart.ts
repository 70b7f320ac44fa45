import { reactive, toRefs } from 'vue'
import { Failure, navigateBack, onHide, usePageRecord } from '@/runtime'
import { askBeforeLeaving } from './askBeforeLeaving'
import { writeDown } from './drafts'
import { useSending, type Form, type SendOptions } from './useForm'
import { useTyped, type Begun } from './useTyped'
import { recordOf } from './versions'
import { countWaitingFiles } from './waitingFiles'

/**
 * A further page of the form below, which opens it with `navigateTo(page, query, form.begun())`. Both have one record and
 * one draft, so what is typed here counts at once, also when the user steps back. With `send` this page sends it; its `done`
 * leads back past the first one: `leave(text, {}, 2)`. Draw it with `FormPage`.
 */
export function useFormPart<F extends object, R = unknown>(options: SendOptions<F, R> = {}): Form<F> {
  const begun = usePageRecord<Begun<F>>()
  const load = () => {
    if (!begun?.base) throw new Failure('请从表单中打开')
    return recordOf<F>(begun.base)
  }
  const typed = begun?.typed?.() ?? useTyped<F>({ load, repeatable: options.repeatable }, begun)
  const readonly = !!begun?.readonly
  const form = useSending(typed, {
    next: () => navigateBack(),
    ...options,
    ...(readonly && { rules: [], send: undefined }),
  })
  const waitingFiles = countWaitingFiles()
  typed.waitingFiles.include(waitingFiles)
  askBeforeLeaving(() => waitingFiles() > 0) // all else is kept by the page below
  onHide(writeDown) // the page below is hidden already
  /** The first page is empty then, too, and only there its rules are checked. */
  async function startAnew() {
    const isGivenUp = await typed.startAnew()
    if (isGivenUp) await navigateBack()
    return isGivenUp
  }
  const button = readonly ? '' : options.send ? '提交' : '确定'
  // What is said of the last time stands on the first page.
  const own = { restored: false, aside: undefined, readonly, button, startAnew }
  return reactive({ ...toRefs(form), ...own }) as unknown as Form<F>
}
