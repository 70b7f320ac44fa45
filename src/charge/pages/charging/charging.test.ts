/*
 * Walks through the page that finds stations, from a running charge to search, directions, orders
 * and recharging. The address decides whose stations are shown: without a sourceType they are the
 * own network's, with 4 they are 小桔's, which add the gift, the recharge and the user centre.
 * Changes to the backend go through prepare, so that they are there when the page first asks.
 */
import { expect, test, vi } from 'vitest'
import { charges } from '#backend/content/charging/charges'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

const FINDER = 'charge/pages/charging/charging'

test('a charge that still runs is offered; one that waits for its payment is not', async () => {
  const app = await openPage(FINDER, { user: 1001 })
  expect(app.text()).toContain('当前有进行中的订单')
  await app.tap('去查看')
  expect(app.route()).toBe('charge/pages/inCharging/inCharging')
  expect(app.query()).toEqual({ orderId: app.backend.rows(charges)[0]!.startChargeSeq, sourceType: '2' })

  const later = await openPage(FINDER, {
    user: 1001,
    // Stopped a minute ago, the charge has ended and waits for its payment, so there is nothing
    // running to offer.
    prepare: ({ rows }) => (rows(charges)[0]!.stopped = Date.now() - 60_000),
  })
  expect(later.text()).not.toContain('当前有进行中的订单')
})

test('own stations: a search, the way there, the page of one', async () => {
  const app = await openPage(FINDER, { user: 1002 })
  expect(app.text()).not.toContain('个人中心')
  expect(app.sent('GetSettingInfo')).toEqual([])
  await app.type('搜索', '客运站')
  await app.enter('搜索')
  expect(app.all('.station-row h3').map(name => name.textContent)).toContain('万马龙岗区客运站超充站')
  expect(app.text()).not.toContain('会展中心')

  // A mock stands in for the device, so the way there shows as one call while the route stays
  // where it was.
  device.open = vi.fn()
  await app.tap('.station-row header button')
  expect(device.open).toHaveBeenCalledOnce()
  expect(app.route()).toBe(FINDER)
  await app.tap('万马龙岗区客运站超充站')
  expect(app.query()).toMatchObject({ sourceType: '2' })
  await app.back()
  await app.tap('订单')
  expect([app.route(), app.query()]).toEqual(['charge/pages/myorder/myorder', { sourceType: '2' }])
})

test("小桔's stations stand under their own name, with recharging and a gift that is given once", async () => {
  const app = await openPage(`${FINDER}?sourceType=4`, { user: 1002 })
  expect(app.text()).toContain('小桔 快电')
  await app.tap('领取充电优惠券')
  expect(app.text()).toContain('领取成功 ￥ 6 新客充电立减 8.8 折 新客充电折扣')
  await app.tap('收下')
  await app.wait(500)
  await app.tap('领取充电优惠券')
  // The backend remembers the first gift, so asking again gives a notice and no second pair of
  // coupons.
  expect(app.text()).toContain('您已经领取过了')
  await app.tap('账号充值')
  expect(app.route()).toBe('charge/pages/chargingWallet/chargingWallet')
  await app.back()
  await app.tap('个人中心')
  expect(app.route()).toBe('charge/pages/userCenter/userCenter')
})
