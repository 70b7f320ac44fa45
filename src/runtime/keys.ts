/** Browsers press only buttons and links by a key. */
const TAPPED = '[tabindex]:not(button, a[href], input, textarea, select, iframe, video, [role="dialog"])'

/** At a desk, Enter and Space do what a finger does. */
export function tapByKey(event: KeyboardEvent): void {
  const { key, target, isComposing, repeat, ctrlKey, altKey, metaKey } = event
  if ((key !== 'Enter' && key !== ' ') || isComposing || ctrlKey || altKey || metaKey) return
  if (!(target instanceof HTMLElement) || !target.matches(TAPPED) || target.tabIndex < 0) return
  event.preventDefault()
  event.stopPropagation() // the form around it would go on to its next field
  if (!repeat) target.click()
}
