import { usePageQuery } from '@/runtime'

/** The record that the page's address holds as JSON in `form`; an empty one when that is none. */
export function readHandedOver<T extends object>(): Partial<T> {
  try {
    const given: unknown = JSON.parse(usePageQuery().form ?? '')
    return given && typeof given === 'object' ? (given as Partial<T>) : {}
  } catch {
    return {}
  }
}
