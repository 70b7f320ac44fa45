import { ref, type Ref } from 'vue'
import { promoteCenter, type WithdrawalRecord } from '$ajax/promoteCenter'
import { isTurnedDown } from '$ajax/replies'
import { awaitAnswer, type Answers } from '@/components/form/lostReply'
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
 * The two ways in which money leaves the balance. The call that asks for it pays at once, so the records are read before it
 * goes out: they tell whether what was never answered has been paid.
 */
export function useWithdrawal(settled: (isPaid: boolean) => void): Withdrawal {
  const store = useStore()
  const records = ref<WithdrawalRecord[]>([])
  async function read() {
    if (store.signedIn) records.value = (await forMember(promoteCenter.getWithdrawalInfo())).data ?? []
  }
  onShow(read)

  async function succeed(money: number) {
    settled(true)
    await navigateTo('perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful', { money })
  }
  /** Tells why it was refused, or what the `isTold` answer says, and that it is on its way. */
  async function pay(asked: { money: number; phone: string; code?: string }, answers: Answers, isTold: boolean) {
    try {
      const { msg } = await awaitAnswer(answers, () => promoteCenter.applyWithdrawal(asked, { loading: 'mask' }))
      if (isTold && msg) await showModal({ content: msg, showCancel: false })
    } catch (error) {
      if (!isTurnedDown(error)) throw error
      settled(false)
      await showModal({ content: error.message, showCancel: false })
      return
    }
    await succeed(asked.money)
  }

  const answers = { lost: false }
  const recordsOf = (money: number) => records.value.filter(({ carryPrice }) => Number(carryPrice) === money).length
  /** what was asked for last, and how many records of it there were before */
  let last = { money: 0, records: 0 }
  const takeAll = useAction(async (money: number, phone: string, code: string) => {
    if (!phone) return toast('请填写手机号')
    if (!code) return toast('验证码有误')
    await read()
    if (answers.lost && recordsOf(last.money) > last.records) {
      answers.lost = false
      return succeed(last.money)
    }
    last = { money, records: recordsOf(money) }
    await pay({ money, phone, code }, answers, true)
  })

  const takeQuick = useAction(async () => {
    await read()
    const latest = parseDate(records.value[0]?.createTime)
    if (latest && daysBetween(latest, new Date()) === 0) return toast('您今天已经提现过了~')
    const imageUrl = await withLoading(drawPoster(), { mask: true, text: '生成海报中' })
    if (!imageUrl) return
    // The money is theirs whether or not the picture has reached a chat.
    await share({ kind: 'image', scene: 'session', imageUrl }).catch(() => false)
    await pay({ money: QUICK, phone: store.user_info.account! }, { lost: false }, false)
  })
  return { records, takeAll, takeQuick }
}
