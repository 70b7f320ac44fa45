import { usePageQuery } from '@/runtime'
import { fromJson } from '@/utils/json'

/** The record that the page's address holds in `form`; an empty one when that is none. */
export const readHandedOver = <T extends object>(): Partial<T> => Object(fromJson(usePageQuery().form)) as Partial<T>
