import { getCurrentInstance, onBeforeUnmount } from 'vue'

/** What the fields of the page in front still have to say: a photo on its way, a text that is no number. */
const fields = new Map<() => string, () => Element | undefined>()

/** `problem` answers why the form can't be sent yet, or an empty text. */
export function reportProblem(problem: () => string): void {
  const field = getCurrentInstance()?.proxy
  fields.set(problem, () => (field?.$el as Element | undefined)?.closest?.('.van-field') ?? undefined)
  onBeforeUnmount(() => fields.delete(problem))
}

/** Brings a field under the user's eyes. */
export function pointAt(field: Element | undefined): void {
  field?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  field?.animate?.([{ background: 'var(--tint)' }, {}], 2000)
}

/** The first of the fields' problems; the user sees which one it is about. */
export function fieldProblem(): string {
  for (const [problem, field] of fields) {
    const text = problem()
    if (!text) continue
    pointAt(field())
    return text
  }
  return ''
}
