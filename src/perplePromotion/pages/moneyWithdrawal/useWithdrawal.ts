import { ref, type Ref } from 'vue'
import { promoteCenter, type WithdrawalRecord } from '$ajax/promoteCenter'
import { isTurnedDown } from '$ajax/replies'
import { askAgain, awaitAnswer } from '@/components/form/lostReply'
import { useAction, type Submit } from '@/components/form/useSubmit'
import { navigateTo, onShow, share, showModal, toast, withLoading } from '@/runtime'
import { useStore } from '@/store'
import { forMember } from '@/store/forMember'
import { daysBetween, parseDate } from '@/utils/dates'
import { drawPoster } from './poster'

/** yuan that go out without a code, once a day */
export const QUICK = 30

export interface Withdrawal {
  records: Ref<WithdrawalRecord[]>
  /** All of the balance, for the code that the member's own phone has got. One that couldn't be read is read first. */
  takeAll: Submit<[money: number | undefined, phone: string, code: string]>
  takeQuick: Submit<[]>
}

/**
 * The two ways in which money leaves the balance. The call that asks for it pays at once, and its answer may get lost: the
 * records tell what has been paid. `renew` reads anew what that changes.
 */
export function useWithdrawal(renew: () => Promise<unknown>, succeeded: () => void): Withdrawal {
  const store = useStore()
  const records = ref<WithdrawalRecord[]>([])
  async function read() {
    if (store.signedIn) records.value = (await forMember(promoteCenter.getWithdrawalInfo())).data ?? []
  }
  onShow(read)

  async function succeed(money: number) {
    unanswered = undefined
    succeeded()
    await navigateTo('perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful', { money })
  }

  /** what went out without an answer, and how many records of such an amount there were before */
  let unanswered: { money: number; records: number } | undefined
  const recordsOf = (money: number) => records.value.filter(({ carryPrice }) => Number(carryPrice) === money).length
  /** Looks for it, and leads on when it is there. */
  async function isFound(): Promise<boolean> {
    await read()
    if (!unanswered || recordsOf(unanswered.money) <= unanswered.records) return false
    toast('上次提交已经成功')
    await succeed(unanswered.money)
    return true
  }

  /** Tells why it was refused, or what the `isTold` answer says, and that it is on its way. */
  async function pay(asked: { money: number; phone: string; code?: string }, isTold: boolean) {
    const answers = { lost: false }
    unanswered = { money: asked.money, records: recordsOf(asked.money) }
    try {
      const { msg } = await awaitAnswer(answers, () => promoteCenter.applyWithdrawal(asked, { loading: 'mask' }))
      if (isTold && msg) await showModal({ content: msg, showCancel: false })
    } catch (error) {
      if (!answers.lost) unanswered = undefined
      void renew().catch(() => {})
      if (isTurnedDown(error)) return showModal({ content: error.message, showCancel: false })
      if (answers.lost && (await isFound().catch(() => false))) return undefined
      throw error
    }
    return succeed(asked.money)
  }

  const takeAll = useAction(async (money: number | undefined, phone: string, code: string) => {
    if (unanswered && (await isFound())) return undefined
    if (money === undefined) {
      await renew()
      return toast('余额已更新，请确认后再提现')
    }
    if (!phone) return toast('请填写手机号')
    if (!code) return toast('验证码有误')
    if (unanswered && !(await askAgain())) return undefined
    await read()
    return pay({ money, phone, code }, true)
  })

  const takeQuick = useAction(async () => {
    if (await isFound()) return undefined
    const latest = parseDate(records.value[0]?.createTime)
    if (latest && daysBetween(latest, new Date()) === 0) return toast('您今天已经提现过了~')
    if (unanswered && !(await askAgain())) return undefined
    const imageUrl = await withLoading(drawPoster(), { mask: true, text: '生成海报中' })
    if (!imageUrl) return undefined
    // The money is theirs whether or not the picture has reached a chat.
    await share({ kind: 'image', scene: 'session', imageUrl }).catch(() => false)
    return pay({ money: QUICK, phone: store.user_info.account! }, false)
  })
  return { records, takeAll, takeQuick }
}
