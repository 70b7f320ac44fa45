import { electricPile, type StationSource } from '$ajax/electricPile'
import { navigateTo, showModal } from '@/runtime'
import { useStore } from '@/store'
import { CHARGE, isPaid } from './codes'

/** A start went out and nobody knows what became of it: the finder looks once the driver is back there. */
export const starts = { inDoubt: false }

const RUNS: number[] = [CHARGE.starting, CHARGE.charging]

/** The orders of the user's charges that start or run now. */
export async function runningCharges(sourceType: StationSource): Promise<string[]> {
  const asked = { userId: useStore().user_info.id!, pageIndex: 1, pageSize: 10, sourceType }
  const { data } = await electricPile.GetMyChargeOrderList(asked)
  return (data ?? [])
    .filter(order => !isPaid(order) && RUNS.includes(order.startChargeSeqStat))
    .map(order => order.startChargeSeq)
}

/** Leads to a charge that runs, if the user agrees. `title` is what has led to the question. */
export async function offerCharge(orderId: string, sourceType: StationSource, title?: string): Promise<void> {
  const texts = { title, content: '当前有进行中的订单', cancelText: '关闭', confirmText: '去查看' }
  const { confirm } = await showModal(texts)
  if (confirm) await navigateTo('charge/pages/inCharging/inCharging', { orderId, sourceType })
}
