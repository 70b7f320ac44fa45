import { addQuery, isWebAddress, type Query } from '@/runtime'

/** The web page that a link means; '' when it means none. Its packed `query` has "|" for "=" and "," for "&". */
export function webAddress({ url = '', query }: Query): string {
  if (!isWebAddress(url)) return ''
  const address = url.trim()
  if (!query) return address
  return `${address}${address.includes('?') ? '&' : '?'}${query.replaceAll('|', '=').replaceAll(',', '&')}`
}

/** Never an old copy of a page that changes. */
export const fresh = (address: string): string => address && addQuery(address, { nowData: Date.now() })
