import type { XjCoupon } from '$ajax/electricPile'
import { parseDate } from '@/utils/dates'

/** 0 good, 1 used, 2 too late */
export const invalidity = ({ status, endTime }: XjCoupon): 0 | 1 | 2 =>
  Number(status) === 1 ? 1 : Number(parseDate(endTime)) < Date.now() ? 2 : 0
