import { ref, type Ref } from 'vue'
import { promoteCenter, type WithdrawalRecord } from '$ajax/promoteCenter'
import { isTurnedDown } from '$ajax/replies'
import { lookFirst } from '@/components/form/lostReply'
import { useAction, type Submit } from '@/components/form/useSubmit'
import { navigateTo, onShow, share, showModal, toast, withLoading } from '@/runtime'
import { useStore } from '@/store'
import { forMember } from '@/store/gate'
import { daysBetween, parseDate } from '@/utils/dates'
import { drawPoster } from './poster'

/** yuan that go out without a code, once a day */
export const QUICK = 30

export interface Withdrawal {
  records: Ref<WithdrawalRecord[]>
  /** all of the balance, for the code that the member's own phone has got */
  takeAll: Submit<[money: number, phone: string, code: string]>
  takeQuick: Submit<[]>
}

/**
 * The two ways in which money leaves the balance. The call that asks for it pays at once: when its answer was lost, the
 * records tell whether it has, and only if not it goes out again.
 */
export function useWithdrawal(settled: (isPaid: boolean) => void): Withdrawal {
  const store = useStore()
  const records = ref<WithdrawalRecord[]>([])
  async function read() {
    if (store.signedIn) records.value = (await forMember(promoteCenter.getWithdrawalInfo())).data ?? []
  }
  onShow(read)

  /** what was asked for last, and how many records there were before */
  const last = { money: 0, records: 0 }
  const apply = (asked: { money: number; phone: string; code?: string }) => {
    Object.assign(last, { money: asked.money, records: records.value.length })
    return promoteCenter.applyWithdrawal(asked, { loading: 'mask' })
  }
  const once = <A extends unknown[], Reply>(send: (...args: A) => Promise<Reply>) =>
    lookFirst(send, async () => {
      await read()
      return records.value.length > last.records
    })

  /** Tells why it was refused, or what it says, and that it is on its way. */
  async function finish(work: Promise<{ msg?: string } | undefined>, isTold: boolean) {
    try {
      const reply = await work
      if (isTold && reply?.msg) await showModal({ content: reply.msg, showCancel: false })
    } catch (error) {
      if (!isTurnedDown(error)) throw error
      settled(false)
      await showModal({ content: error.message, showCancel: false })
      return
    }
    settled(true)
    await navigateTo('perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful', { money: last.money })
  }

  const sendAll = once((money: number, phone: string, code: string) => apply({ money, phone, code }))
  const takeAll = useAction((money: number, phone: string, code: string) => {
    if (!phone) return toast('请填写手机号')
    if (!code) return toast('验证码有误')
    return finish(sendAll(money, phone, code), true)
  })

  const sendQuick = once(() => apply({ money: QUICK, phone: store.user_info.account! }))
  const takeQuick = useAction(async () => {
    const latest = parseDate(records.value[0]?.createTime)
    if (latest && daysBetween(latest, new Date()) === 0) return toast('您今天已经提现过了~')
    const imageUrl = await withLoading(drawPoster(), { mask: true, text: '生成海报中' })
    if (!imageUrl) return
    // The money is theirs whether or not the picture has reached a chat.
    await share({ kind: 'image', scene: 'session', imageUrl }).catch(() => false)
    await finish(sendQuick(), false)
  })
  return { records, takeAll, takeQuick }
}
