/*
 * Recharges the wallet from the user centre and follows the money from the chosen amount to the
 * balance. A recharge takes two requests, UserAppRecharge for the order and AppCreatePay for the
 * payment, and then an answer from WeChat: paid, failed, cancelled or unknown. User 1001 starts
 * with 36.5 yuan, which the expected balances build on.
 */
import { expect, test } from 'vitest'
import { balanceOf } from '#backend/content/rewards/ledger'
import { openPage } from '#tests/openPage'
import { device, send, type WeChat } from '@/runtime'

/**
 * Comes by way of the user centre, so that app.back() has a page to return to. orders() reads the
 * bodies anew at each call.
 */
const open = async () => {
  const app = await openPage('charge/pages/userCenter/userCenter', { user: 1001 })
  await app.tap('账号充值')
  const orders = () => app.sent('UserAppRecharge').map(({ body }) => body)
  return { app, orders, recharge: () => app.tap('.van-button--primary') }
}

test('an amount of the own is cut to cents, collected by WeChat, and there on return', async () => {
  const { app, orders, recharge } = await open()
  await app.tap('其他金额')
  await recharge()
  expect(app.text()).toContain('请输入充值金额')
  await app.type('自定义金额', '.')
  await recharge()
  expect(orders()).toEqual([])
  await app.type('自定义金额', '12.345')
  await recharge()
  // Cut, not rounded: 12.345 becomes 12.34, and 36.5 + 12.34 gives the 48.84 below.
  expect(orders()).toEqual([{ UserId: 1001, Money: 12.34 }])
  expect(app.sent('AppCreatePay')[0]!.body).toMatchObject({ productName: '充电桩余额充值', totalPrice: 12.34 })
  await app.tap('支付成功')
  expect(app.text()).toContain('账户余额 ￥48.84')
})

test('0 is refused by the backend; a failed payment and a change of mind read differently', async () => {
  const { app, recharge } = await open()
  await recharge()
  await app.tap('支付失败')
  expect(app.text()).toContain('支付失败 支付数据错误')
  await app.tap('确定')
  await recharge()
  await app.back()
  expect(app.text()).toContain('用户已取消支付')
  await app.tap('确定')
  await app.tap('其他金额')
  await app.type('自定义金额', '0')
  await recharge()
  expect(app.text()).toContain('充值金额须在')
  expect(balanceOf(app.backend, 1001, 'money')).toBe(36.5)
})

test('who goes back before the order is there is asked for no money', async () => {
  const { app, recharge } = await open()
  const release = app.hold('UserAppRecharge')
  await recharge()
  await app.back()
  await release()
  expect(app.text()).not.toContain('微信支付 浏览器')
})

// The amount chosen beforehand is 50 yuan, so a payment that did arrive makes 36.5 + 50 = 86.5.
test.each([
  ['has paid reads so', true, '账户余额 ￥86.5'],
  ['may not have paid is told where to look', false, '还没有收到支付结果'],
])('who comes back from WeChat without an answer and %s', async (_, isPaid, text) => {
  const { app, recharge } = await open()
  // Both cases answer 'unknown'; they differ in whether the backend has heard of the payment,
  // which the page must find out itself.
  const pay: WeChat['pay'] = async body => {
    if (isPaid) await send({ url: '/pay/local/paid', method: 'POST', body })
    return 'unknown'
  }
  device.wechat = { pay } as WeChat
  await recharge()
  await app.wait(3000)
  expect(app.text()).toContain(text)
  expect(app.text()).not.toContain('支付失败')
})
