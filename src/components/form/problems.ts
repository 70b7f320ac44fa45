import { getCurrentInstance, nextTick, onBeforeUnmount } from 'vue'
import { usePage } from '@/runtime'

/** The fields of all live pages, each with its last word before its form goes out. */
const fields = new Map<() => string | void, { isCurrent(): boolean; element(): Element | undefined }>()

/**
 * For fields. `settle` runs when the form of the page in front is about to be sent: it writes what the field holds the way
 * it is sent, and answers why it can't be sent yet, or nothing.
 */
export function beforeSending(settle: () => string | void): void {
  const field = getCurrentInstance()?.proxy
  const element = () => (field?.$el as Element | undefined)?.closest?.('.van-field') ?? undefined
  fields.set(settle, { isCurrent: usePage().isCurrent, element })
  onBeforeUnmount(() => fields.delete(settle))
}

/** Brings a field under the user's eyes; what it is folded into hears `reveal` first, and opens. */
export async function pointAt(field: Element | undefined): Promise<void> {
  field?.dispatchEvent(new Event('reveal', { bubbles: true }))
  await nextTick()
  field?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  field?.animate?.([{ background: 'var(--tint)' }, {}], 2000)
}

/** Lets the fields settle, all or those in a part of the page. The first of their problems is told; the user sees which one it is about. */
export function fieldProblem(within?: Element): string {
  let first: { text: string; element(): Element | undefined } | undefined
  for (const [settle, { isCurrent, element }] of fields) {
    const text = isCurrent() && (!within || within.contains(element() ?? null)) && settle()
    if (text) first ??= { text, element }
  }
  void pointAt(first?.element())
  return first?.text ?? ''
}
