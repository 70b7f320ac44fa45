import type { ClaimableItem } from '$ajax/HPostHouse'
import { parseDate } from '@/utils/dates'

/** Why the user can't claim an item now; empty when they can. */
export function whyNot(item: ClaimableItem, now = new Date()): string {
  const { surplus, receiveCount, validityType, validityStartTime, validityEndTime } = item
  if (Number(validityType) === 2) {
    const [from, until] = [parseDate(validityStartTime), parseDate(validityEndTime)]
    if ((from && now < from) || (until && now > until)) return '不在领取时间范围内 '
  }
  if (receiveCount > 0) return '今日已领取'
  return surplus > 0 ? '' : '剩余数量不足'
}
