import { send } from '@/runtime'
import { settings } from '@/settings'

/** What an operator says about recharging, without a new version of the app. */
export interface RechargeConfig {
  /** 小桔's list shows the banner that leads to recharging */
  chargeRechargeImg?: boolean
  /** beside "账号充值", beside the amounts, and below them */
  chargeRechargeTip?: string
  chargeRechargeTip2?: string
  chargeRechargeTip3?: string
  /** the last one is for an amount of the user's own */
  chargeRechargeMoneyList?: { label: string; desc?: string; value: number | string }[]
}

/** Nothing is said when it doesn't come. */
export async function rechargeConfig(): Promise<RechargeConfig> {
  const url = `${settings.imgUrl}/main_image/chargeRechargeConfig.json`
  const answer = await send({ url, query: { t: Date.now() } }).catch(() => undefined)
  return answer?.status === 200 && typeof answer.body === 'object' ? ((answer.body ?? {}) as RechargeConfig) : {}
}
