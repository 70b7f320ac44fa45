/*
 * Takes a wallet top-up from request to booking. UserAppRecharge records the amount, AppCreatePay
 * attaches a payment order to it, and the paid call finds it by that order and books the money.
 * The wallet is untouched until that last step, and isPaid makes sure that it happens once.
 */
import { byThemselves } from '../asker.ts'
import type { WxPayOrder } from '$ajax/electricPile'
import { code, status } from '../../replies.ts'
import { content } from '../../routes.ts'
import { collection } from '../../world.ts'
import { book } from '../rewards/ledger.ts'
import { cents } from './charges.ts'

/** Money on its way into a wallet, and the WeChat payment that brings it. */
export const recharges = collection<{ no: string; userId: number; money: number; isPaid: boolean; order?: WxPayOrder }>(
  'no',
)
/** Where WeChat says that it has collected: told elsewhere, no wallet gets the money. */
const TOLD_AT = '/api/WxPay/WxPaymentAppCallback'
/**
 * A UUID without its four hyphens, 32 hexadecimal digits.
 */
const secret = () => crypto.randomUUID().replaceAll('-', '')

export default content(({ get, post, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  const inTheirName = byThemselves(verbs.signedIn, { named: true })
  get('/main_image/chargeRechargeConfig.json', () => ({
    chargeRechargeImg: true,
    chargeRechargeTip: '微信支付，实时到账',
    chargeRechargeTip2: '（元）',
    chargeRechargeTip3: '余额可在万马和小桔充电站使用。',
    chargeRechargeMoneyList: [
      ...[50, 100, 200, 500, 1000].map(value => ({ label: `${value}元`, desc: '', value })),
      { label: '其他金额', desc: '', value: '' },
    ],
  }))

  inTheirName.post<{ Money: number }>('/api/ElectricPile/UserAppRecharge', ({ body, user, rows }) => {
    const money = Number(body.Money)
    // Written as a negation so that NaN, for which each comparison is false, is refused too. An
    // amount that cents would change, such as one with a fraction of a cent, doesn't pass either.
    if (!(money > 0 && money <= 5000 && cents(money) === money)) return code.refuse('充值金额须在0.01至5000元之间')
    // The number of recharges so far ends the order number, so two made in the same millisecond
    // differ: after seven others it is 007.
    const no = `CZ${Date.now()}${String(rows(recharges).length).padStart(3, '0')}`
    rows(recharges).push({ no, userId: user.id, money, isPaid: false })
    return code.ok({ no })
  })

  signedIn.post<{ productName: string; orderSn: string; totalPrice: number; notify_url?: string }>(
    '/pay/api/WxPay/AppCreatePay',
    ({ body, user, find }) => {
      const recharge = find(recharges, body.orderSn)
      // An unknown order gives undefined here and is refused like another member's or one already
      // paid.
      if (recharge?.userId !== user.id || recharge.isPaid) return status.refuse('充值订单不存在')
      if (recharge.money !== Number(body.totalPrice)) return status.refuse('金额与充值订单不符')
      if (!body.productName) return status.refuse('商品名称不能为空')
      if (!body.notify_url?.endsWith(TOLD_AT)) return status.refuse('支付结果通知地址不正确')
      // Asking again replaces the order, after which the earlier package and paySign find nothing.
      recharge.order = {
        appId: 'wx-local',
        nonceStr: secret(),
        package: `wx${secret()}`,
        timeStamp: String(Math.floor(Date.now() / 1000)),
        paySign: secret(),
      }
      return status.ok(recharge.order)
    },
  )

  /** What WeChat would tell; whoever pays in a browser says it instead. */
  post<{ prepayid: string; sign: string }>('/pay/local/paid', world => {
    // Nobody is signed in for this call, so the payment is recognised by package and paySign
    // together. Recharges without an order are skipped.
    const { prepayid, sign } = world.body
    const recharge = world
      .rows(recharges)
      .find(({ order }) => order && order.package === prepayid && order.paySign === sign)
    if (!recharge) return new Response('', { status: 404 })
    // A repeated notice gets the same ok but books nothing. The flag is set after book, so if
    // booking throws, the recharge stays unpaid and can be reported again.
    if (!recharge.isPaid) {
      book(world, recharge.userId, { of: 'money', amount: recharge.money, remarks: '余额充值' })
      recharge.isPaid = true
    }
    return status.ok(true)
  })
})
