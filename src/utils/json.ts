/** What an address carries as JSON; nothing when it is none. */
export function fromJson(text: string | undefined): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}
