import { lookFirst } from '@/components/form/lostReply'
import type { Tag } from '@/components/list/fields'
import { useAsked } from '@/components/list/useAsked'
import { can } from '@/store/rights'
import { vehicleRecords, type RepairOrder } from '../../api/vehicleRecords'

const isRunning = ({ status }: RepairOrder) => String(status) === '1'

/** How a repair stands, as a tag. A tap on one that still runs ends it, after a question. */
export function useRepairTag(done: () => unknown): (order: RepairOrder) => Tag {
  const mayFinish = can('AppCarUphold', 'Accomplish')
  const finish = useAsked<RepairOrder>({
    right: mayFinish,
    title: '完成订单',
    text: '确定要完成该维保订单吗',
    send: lookFirst(
      ({ id }) => vehicleRecords.CarUpholdAccomplish({ id }),
      async ({ id }) => !isRunning((await vehicleRecords.CarUpholdGetDetail({ id })).data),
    ),
    done,
  })
  return order => {
    const runs = isRunning(order)
    return {
      text: runs ? '维修中' : '完成',
      tone: runs ? 'blue' : 'grey',
      // Nothing is left to end in one that is done: a tap there is the card's.
      tap: runs || !mayFinish ? () => finish(order) : undefined,
    }
  }
}
