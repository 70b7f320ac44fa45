import { onBeforeUnmount } from 'vue'

/** What the photo fields of the page in front still have to say. */
const fields = new Set<() => string>()

/** `problem` answers why the form can't be sent yet, or an empty text. */
export function reportUploads(problem: () => string): void {
  fields.add(problem)
  onBeforeUnmount(() => fields.delete(problem))
}

export function uploadProblem(): string {
  for (const problem of fields) {
    const text = problem()
    if (text) return text
  }
  return ''
}
