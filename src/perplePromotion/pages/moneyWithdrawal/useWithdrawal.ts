import { ref, type Ref } from 'vue'
import { promoteCenter, type WithdrawalRecord } from '$ajax/promoteCenter'
import { isTurnedDown } from '$ajax/replies'
import { useAction, useOnce, type Submit } from '@/components/form/useSubmit'
import { Failure, hush, navigateTo, onShow, share, showModal, toast, usePage, withLoading } from '@/runtime'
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
  async function paid(money: number) {
    await read()
    return records.value.filter(({ carryPrice }) => Number(carryPrice) === money)
  }

  const { isCurrent } = usePage()
  async function succeed(money: number) {
    succeeded()
    if (!isCurrent()) return toast('提现申请成功')
    await navigateTo('perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful', { money })
  }
  async function ask(asked: { money: number; phone: string; code?: string }) {
    try {
      return await promoteCenter.applyWithdrawal(asked, { loading: 'mask' })
    } catch (error) {
      if (!isTurnedDown(error)) throw error
      void renew().catch(() => {})
      await showModal({ content: error.message, showCancel: false })
      throw hush(error)
    }
  }

  const pay = useOnce((_: number, way: () => Promise<unknown>) => way(), {
    of: () => 'withdrawal',
    before: async money => ({ money, times: (await paid(money)).length }),
    renew,
    async arrived({ money, times }) {
      const now = await paid(money)
      return now.length > times ? now[0] : undefined
    },
    found: ({ carryPrice }: WithdrawalRecord) => succeed(carryPrice),
  })

  const takeAll = useAction(async (money: number | undefined, phone: string, code: string) => {
    if (money === undefined) {
      await renew()
      return toast('余额已更新，请确认后再提现')
    }
    let reply: { msg?: string } | undefined
    await pay(money, async () => {
      if (!phone) throw new Failure('请填写手机号')
      if (!code) throw new Failure('验证码有误')
      reply = await ask({ money, phone, code })
    })
    // It is through before the user reads on: the phone may end the app while the window stands there.
    if (reply?.msg) await showModal({ content: reply.msg, showCancel: false })
    return reply && succeed(money)
  })

  const takeQuick = useAction(async () => {
    // The last one is settled first. The picture takes long, and meanwhile nothing has gone out yet.
    let isSettled = false
    await pay(QUICK, async () => (isSettled = true))
    if (!isSettled) return undefined
    const latest = parseDate(records.value[0]?.createTime)
    if (latest && daysBetween(latest, new Date()) === 0) return toast('您今天已经提现过了~')
    const imageUrl = await withLoading(drawPoster(), { mask: true, text: '生成海报中' })
    if (!imageUrl) return undefined
    // The money is theirs whether or not the picture has reached a chat.
    await share({ kind: 'image', scene: 'session', imageUrl }).catch(() => false)
    return pay(QUICK, async () => {
      await ask({ money: QUICK, phone: store.user_info.account! })
      await succeed(QUICK)
    })
  })
  return { records, takeAll, takeQuick }
}
