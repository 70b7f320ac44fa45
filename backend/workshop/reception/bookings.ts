/*
 * Keeps the bookings of all shops, and the fixed list of what can be booked.
 */
import type { ChangedBooking } from '../../../src/maintenance/api/reception.ts'
import { collection } from '../../world.ts'

export interface BookingKept extends ChangedBooking {
  companyId: number
}
export const bookings = collection<BookingKept>('id')

/** What customers can book, as jobs (see orders/jobs.ts). */
export const bookable = collection<{ id: number; projectName: string; job: string }>('id', () =>
  `常规保养 三电系统保养检查|减速器油更换+减速器油*2|空调滤芯更换+空调滤芯
刹车保养 前刹车片更换+前刹车片|制动液更换+制动液*2
换两条轮胎 轮胎更换*2+轮胎*2+气门嘴*2|动平衡*2+平衡块*4
空调检查加氟 空调加氟+制冷剂*4|冷凝器清洗
动力电池检测 动力电池检测
年检前检查 整车年检前检查|四轮定位`
    .split('\n')
    .map((line, index) => {
      // The first space parts the name from the job, so neither may contain one; the six lines get
      // the ids 901 to 906.
      const [projectName = '', job = ''] = line.split(' ')
      return { id: 901 + index, projectName, job }
    }),
)
