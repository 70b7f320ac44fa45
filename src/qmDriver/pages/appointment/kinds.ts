import type { Tone } from '@/utils/states'

/** 1 return or change of a car, 2 maintenance; whatever else is asked for counts as maintenance. */
export const titles: Record<string, string> = { 1: '预约退换车', 2: '预约维保' }

export const states: Record<string, { text: string; tone: Tone }> = {
  0: { text: '处理中', tone: 'blue' },
  1: { text: '已完成', tone: 'green' },
  2: { text: '已取消', tone: 'red' },
}
