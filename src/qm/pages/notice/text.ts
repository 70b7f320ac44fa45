/** Staff write notices in this app as text; the back office writes HTML. */
export const isHtml = (text: string): boolean => /<\/\w+>|<(br|img)\b/i.test(text)

/** What a notice says, for a place too small for its form. */
export function plain(text: string | null | undefined): string {
  if (!text || !isHtml(text)) return text ?? ''
  const spaced = text.replace(/<br\b|<\/(p|div|li|h\d|td)>/gi, ' $&')
  return new DOMParser().parseFromString(spaced, 'text/html').body.textContent.trim()
}
