import { ref, type Ref } from 'vue'
import { electricPile, NO_BILL_YET, type ChargeBill } from '$ajax/electricPile'
import { useAction } from '@/components/form/useSubmit'
import { usePage } from '@/runtime'

/** in seconds */
const PATIENCE = 30

/** A charge's bill is closed some seconds after its end. The page looks for it every second, and goes back when none comes. */
export function useClosedBill(StartChargeSeq: string): {
  /** there while the bill is on its way */
  secondsLeft: Ref<number | undefined>
  read: () => Promise<ChargeBill | undefined>
} {
  const { every, leave } = usePage()
  const secondsLeft = ref<number>()
  const ask = async (quiet = false) =>
    (await electricPile.GetMyChargeOrderDetail({ StartChargeSeq }, { quiet })).data?.[0]

  async function read() {
    const first = await ask()
    if (first?.endTime !== NO_BILL_YET) return first
    secondsLeft.value = PATIENCE
    return new Promise<ChargeBill | undefined>(resolve => {
      const look = useAction(async () => {
        // The next look may do better than one that failed.
        const bill = await ask(true).catch(() => undefined)
        if (!bill || bill.endTime === NO_BILL_YET) return
        stop()
        secondsLeft.value = undefined
        resolve(bill)
      })
      const stop = every(1000, () => {
        if (secondsLeft.value) {
          secondsLeft.value--
          return look()
        }
        stop()
        return leave('系统繁忙，请稍后重试')
      })
    })
  }
  return { secondsLeft, read }
}
