/*
 * Turns the handled flag into a list tag's text and colour.
 */
import type { Tag } from '@/components/list/fields'

export const violationTag = (isHandled: boolean): Tag =>
  isHandled ? { text: '已处理', tone: 'grey' } : { text: '待处理', tone: 'blue' }
