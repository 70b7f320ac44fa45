import { usePageQuery } from '@/runtime'
import { fromJson } from '@/utils/json'

/** The record that the page's address holds in `form`: its texts and numbers, and no more. */
export function readHandedOver<T extends object>(): Partial<T> {
  const told = Object.entries(Object(fromJson(usePageQuery().form)) as object)
  return Object.fromEntries(told.filter(([, value]) => ['string', 'number'].includes(typeof value))) as Partial<T>
}
