import { onBeforeUnmount, ref, type Ref } from 'vue'
import { electricPile } from '$ajax/electricPile'
import { useLook } from '@/components/form/lostReply'
import { useAction, useOnce, type Submit } from '@/components/form/useSubmit'
import {
  getStorage,
  isRefusal,
  navigateTo,
  scanCode,
  setStorage,
  showModal,
  toast,
  usePage,
  withLoading,
} from '@/runtime'
import { useStore } from '@/store'
import { pageOnLoad } from '@/store/gate'
import { formatDate } from '@/utils/dates'
import { OWN, sourceOf } from '../../codes'
import { offerCharge, runningCharges, starts } from '../../running'

/** What a pile takes before it tells anything of a charge. */
const GETS_READY = 5000

export interface Start {
  scan: Submit<[]>
  /** 小桔 takes the plate for what parking costs less: a scanned code waits for it */
  asksPlate: Ref<boolean>
  plate: Ref<string>
  startWithPlate: Submit<[]>
}

/** Starts a charge by the code on a pile, and leads to where it is followed. */
export function useStart(source: number): Start {
  const store = useStore()
  const sourceType = sourceOf(source)
  const { after, isCurrent } = usePage()
  const inTime = useLook()
  const asksPlate = ref(false)
  const plate = ref(String(getStorage('chargeCarNumber') ?? ''))
  let qrCode = ''

  let leave = () => {}
  onBeforeUnmount(() => leave())
  /** whether the user has waited for it */
  const getReady = () =>
    new Promise<boolean>(resolve => {
      leave = () => resolve(false)
      after(GETS_READY, () => resolve(true))
    })

  async function tell(refusal: string) {
    if (refusal.includes('账户余额不足')) {
      const { confirm } = await showModal({ title: '用户余额不足', content: '是否马上充值？' })
      if (confirm) await navigateTo('charge/pages/chargingWallet/chargingWallet')
      return
    }
    // A pile in use may be the one that charges for this very driver.
    const [running] = (await inTime(() => runningCharges(sourceType))) ?? []
    if (running) await offerCharge(running, sourceType, refusal)
    else await showModal({ content: refusal, showCancel: false })
  }

  async function follow(orderId: string, plateNum: string) {
    asksPlate.value = starts.inDoubt = false
    if (plateNum) setStorage('chargeCarNumber', plateNum)
    const hasWaited = isCurrent() && (await withLoading(getReady(), { text: '设备初始化' }))
    if (!hasWaited || !isCurrent()) return offerCharge(orderId, sourceType) // they have gone on; so does the charge
    await navigateTo('charge/pages/inCharging/inCharging', { orderId, sourceType: source === OWN ? undefined : source })
  }

  /** `plateNum` is for 小桔 alone. */
  const start = useOnce(
    async (qrCode: string, plateNum: string) => {
      const { id = 0 } = store.user_info
      let order: string | undefined
      try {
        const { data } = await (plateNum
          ? electricPile.XjStartChargeByQrCode({ userId: id, plateNum, qrCode }, { loading: 'mask' })
          : electricPile.StartChargeByQrCode({ UserId: id, QrCode: qrCode }, { loading: 'mask' }))
        order = data?.startChargeSeq
      } catch (error) {
        starts.inDoubt = !isRefusal(error)
        if (!isRefusal(error)) throw error
        asksPlate.value = false
        return tell(error.message)
      }
      asksPlate.value = false
      return order ? follow(order, plateNum) : showModal({ title: '启动失败', showCancel: false })
    },
    {
      // Whichever of the network's piles it was, the next one would charge, too. Tomorrow nobody is asked about it any more.
      of: () => `${sourceType} ${formatDate(new Date())}`,
      before: () => runningCharges(sourceType),
      arrived: async before => (await runningCharges(sourceType)).find(order => !before.includes(order)),
      found: (order: string, _, plateNum) => follow(order, plateNum),
    },
  )

  const scan = useAction(async () => {
    await pageOnLoad()
    const scanned = await scanCode({ qrOnly: true })
    if (!scanned) return undefined
    if (source === OWN) return start(scanned, '')
    qrCode = scanned
    return (asksPlate.value = true)
  })
  const startWithPlate = useAction(() => (plate.value ? start(qrCode, plate.value) : toast('请输入车牌号')))
  return { scan, asksPlate, plate, startWithPlate }
}
