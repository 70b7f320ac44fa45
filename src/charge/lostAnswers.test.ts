/*
 * Runs charge pages through answers that get lost, fail or come late, and counts the requests to
 * show that nothing goes out twice or too early. app.fail() and app.hold() come before the tap
 * whose request they concern.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('a card’s key whose answer got lost has added its credit, and says so', async () => {
  const app = await openPage('charge/pages/couponList/couponList', { user: 1001 })
  await app.tap('卡密兑换')
  await app.type('请输入卡密', 'XJ2026')
  app.fail('HxCdkey', 'unanswered')
  await app.tap('确定')
  expect(app.text()).toContain('小桔充电金 25元')
  expect(app.text()).toContain('兑换成功')
  expect(app.sent('HxCdkey')).toHaveLength(1)
})

test('amounts that didn’t come are asked for anew by the button that needs them', async () => {
  const app = await openPage('charge/pages/userCenter/userCenter', { user: 1001 })
  app.fail('chargeRechargeConfig')
  await app.tap('账号充值')
  await app.tap('.van-button--primary')
  expect(app.text()).toContain('其他金额')
  // The first press finds no amounts, so it fetches them and orders nothing.
  expect(app.sent('UserAppRecharge')).toEqual([])
  await app.tap('100元')
  await app.tap('.van-button--primary')
  expect(app.sent('UserAppRecharge')).toHaveLength(1)
})

test('a bill shows while older orders are still looked through; its payment waits for them', async () => {
  const app = await openPage('charge/pages/myorder/myorder?sourceType=4', { user: 1001 })
  // Held before the bill opens, as opening it starts the look through the orders.
  const orders = app.hold('GetMyChargeOrderList')
  await app.tap('待支付')
  expect(app.text()).toContain('实付 ￥8')
  await app.tap('确认支付')
  expect(app.sent('OrderCharging')).toEqual([])
  await orders()
  // No second tap was needed: the first one waited for the list.
  expect(app.sent('OrderCharging')).toHaveLength(1)
  expect(app.route()).toBe('charge/pages/myorder/order-detail')
})
