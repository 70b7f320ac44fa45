/** A chosen tag begins a line of its own, after which the user writes on. */
export const addTag = (text: string, tag: string): string => `${text && `${text}\n`}#${tag} `

/** Takes a tag out; what was written behind it stays. */
export function removeTag(text: string, tag: string): string {
  const lines = text.split('\n')
  // Another tag may begin like this one, so the blank counts; the user may have deleted it.
  const [at = -1] = [`#${tag} `, `#${tag}`]
    .map(mark => lines.findIndex(line => line.startsWith(mark)))
    .filter(index => index >= 0)
  if (at < 0) return text
  const rest = lines[at]!.slice(tag.length + 1).trimStart()
  lines.splice(at, 1, ...(rest ? [rest] : []))
  return lines.join('\n')
}
