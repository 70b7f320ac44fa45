import { onBeforeUnmount } from 'vue'

/** What the fields of the page in front still have to say: a photo on its way, a text that is no number. */
const fields = new Set<() => string>()

/** `problem` answers why the form can't be sent yet, or an empty text. */
export function reportProblem(problem: () => string): void {
  fields.add(problem)
  onBeforeUnmount(() => fields.delete(problem))
}

export function fieldProblem(): string {
  for (const problem of fields) {
    const text = problem()
    if (text) return text
  }
  return ''
}
