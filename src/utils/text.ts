export type Value = string | number | null | undefined

/** A value of a record as people read it: "-" for none, and for whatever else a backend may have put there. */
export function shown(value: unknown): string | number {
  if (typeof value === 'string') return value || '-'
  return typeof value === 'number' && !Number.isNaN(value) ? value : '-'
}

/** "粤BD90917-黄建军": the values that there are, in one text. */
export const joined = (between: string, ...values: Value[]): string =>
  values.filter(value => value || value === 0).join(between)

/** Counts beside icons: 999, 1.2k, 3.4w */
export function formatNumberText(count: number | string | null | undefined): string {
  const number = Number(count) || 0
  if (number >= 10_000) return `${(number / 10_000).toFixed(1)}w`
  if (number >= 1000) return `${(number / 1000).toFixed(1)}k`
  return String(number)
}

/** Members needn't give themselves a name. */
export const memberName = (name: string | null | undefined | false): string => name || 'Zorvane网友'

/** A mainland mobile number */
export const isPhone = (text: unknown): boolean => /^1[3-9]\d{9}$/.test(String(text))
/** "+86 199 0000 0003", as it is copied from elsewhere, as a number to sign in with */
export const phoneOf = (text: string): string => text.replace(/^\+86|\D/g, '').slice(0, 11)

/** The form of a mainland ID card number; its check digit isn't computed, so that no card is refused that was accepted before. */
export const verifyIdCard = (text: unknown): boolean =>
  /^[1-9]\d{5}(18|19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/.test(String(text))

/** Personal data as strangers may see it. What doesn't have the expected form stays as it is. */
export const desensitization = {
  /** 138****1234 */
  phoneHide: (phone: string): string => (isPhone(phone) ? phone.replace(/^(...)..../, '$1****') : phone),
  /** abc***@mail.com */
  emailHide(email: string): string {
    const [name = '', host] = email.split('@')
    return host === undefined ? email : `${name.slice(0, name.length / 2)}***@${host}`
  },
  /** An ID card number: 440301******123X */
  cardHide: (card: string): string => card.replace(/^(.{6})\d{8}(.{4})$/, '$1******$2'),
}

/** What a search looks for: who types "bd909 " means "粤BD90986". */
export function holding(typed: string): (text: string | null | undefined) => boolean {
  const word = typed.trim().toLowerCase()
  return text => !word || !!text?.toLowerCase().includes(word)
}
