/*
 * Turns an order into a payment outcome: the WeChat app decides where there is one, and in a
 * browser the user picks the result from a sheet.
 */
import { settings } from '@/settings'
import { Failure } from '../failure'
import { showActionSheet } from '../feedback'
import { isPackage } from '../phone/isPackage'
import { send } from '../transport'
import { device } from './device'
import type { PaymentOutcome, WeChatPayment } from './types'

/** WeChat collects the money. */
export async function wechatPay(order: WeChatPayment): Promise<PaymentOutcome> {
  if (device.wechat) return device.wechat.pay(order)
  if (isPackage()) throw new Failure('未安装微信App')
  const choice = await showActionSheet(
    ['支付成功', '支付失败'],
    '微信支付',
    '浏览器中没有微信。请选择本地后端该收到的结果，关闭即取消支付。',
  )
  // A closed sheet gives a negative index; 0 is 支付成功 and goes on to the report below, 1 is 支付失败.
  if (choice < 0) return 'cancelled'
  if (choice > 0) return 'failed'
  // What WeChat would tell the payment service; a real one believes nobody else.
  const { status } = await send({
    url: `${settings.payUrl}/local/paid`,
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: order,
  })
  return status === 200 ? 'paid' : 'failed'
}
