import { onBeforeUnmount, ref, type Ref } from 'vue'
import { electricPile } from '$ajax/electricPile'
import { useAction, useSubmit, type Submit } from '@/components/form/useSubmit'
import {
  getStorage,
  navigateTo,
  Refused,
  scanCode,
  setStorage,
  showModal,
  toast,
  usePage,
  withLoading,
} from '@/runtime'
import { useStore } from '@/store'
import { pageOnLoad } from '@/store/gate'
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
  const sourceType = source === 4 ? 4 : 2
  const { after, isCurrent } = usePage()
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

  async function tell(refusal: Refused) {
    if (refusal.message.includes('账户余额不足')) {
      const { confirm } = await showModal({ title: '用户余额不足', content: '是否马上充值？' })
      if (confirm) await navigateTo('charge/pages/chargingWallet/chargingWallet')
      return
    }
    // A pile in use may be the one that charges for this very driver.
    const [running] = await runningCharges(sourceType).catch(() => [])
    if (running) await offerCharge(running, sourceType, refusal.message)
    else await showModal({ content: refusal.message, showCancel: false })
  }

  /** Charges that ran before: what runs besides has been started here. Without knowing them nobody can tell. */
  let before: Promise<string[] | undefined> = Promise.resolve(undefined)
  async function findStarted() {
    const [known, running] = await Promise.all([before, runningCharges(sourceType)])
    return running.find(order => known && !known.includes(order))
  }

  /** The order of the charge that has begun; nothing when there is none, which has been told. */
  async function begun(start: ReturnType<typeof electricPile.StartChargeByQrCode>): Promise<string | undefined> {
    try {
      const { data } = await start
      asksPlate.value = starts.inDoubt = false
      if (!data?.startChargeSeq) await showModal({ title: '启动失败', showCancel: false })
      return data?.startChargeSeq
    } catch (error) {
      // An answer that nobody can read may have started it all the same.
      if (!(error instanceof Refused) || typeof error.reply !== 'object') {
        const order = await findStarted().catch(() => undefined)
        asksPlate.value &&= !order
        starts.inDoubt = !order
        if (order) return order
        throw error
      }
      asksPlate.value = false
      await tell(error)
      return undefined
    }
  }
  async function follow(orderId: string | undefined) {
    if (!orderId) return
    const hasWaited = isCurrent() && (await withLoading(getReady(), { text: '设备初始化' }))
    if (!hasWaited || !isCurrent()) return offerCharge(orderId, sourceType) // they have gone on; so does the charge
    await navigateTo('charge/pages/inCharging/inCharging', { orderId, sourceType: source === 2 ? undefined : source })
  }

  const answers = { lost: false }
  /** One without an answer may have begun: then it is followed, and no other goes out. */
  const afterLooking = (start: Submit<[]>) =>
    useAction(async () => {
      const order = answers.lost && (await withLoading(findStarted(), { mask: true }))
      if (!order) return start()
      answers.lost = starts.inDoubt = asksPlate.value = false
      return follow(order)
    })

  const scan = useSubmit(async () => {
    await pageOnLoad()
    before = runningCharges(sourceType).catch(() => undefined)
    const scanned = await scanCode({ qrOnly: true })
    if (!scanned) return
    if (source === 2) {
      const sent = electricPile.StartChargeByQrCode(
        { UserId: store.user_info.id!, QrCode: scanned },
        { loading: 'mask' },
      )
      await follow(await begun(sent))
      return
    }
    qrCode = scanned
    asksPlate.value = true
  }, answers)

  const startWithPlate = useSubmit(async () => {
    if (!plate.value) return toast('请输入车牌号')
    const sent = { userId: store.user_info.id!, plateNum: plate.value, qrCode }
    const orderId = await begun(electricPile.XjStartChargeByQrCode(sent, { loading: 'mask' }))
    if (orderId) setStorage('chargeCarNumber', plate.value)
    await follow(orderId)
  }, answers)

  return { scan: afterLooking(scan), asksPlate, plate, startWithPlate: afterLooking(startWithPlate) }
}
