/*
 * Covers the list of coupons, its keys that turn into credit, and the records of coupons that
 * can't be used any more. worth() boils the cards down to short texts, so that one comparison
 * checks number, order and state.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'

/**
 * One text for each card, its b and i parts joined by a space, such as "8元 已使用".
 */
const worth = (app: Awaited<ReturnType<typeof openPage>>) =>
  app.all('.xj-coupon').map(card => [...card.querySelectorAll('b, i')].map(part => part.textContent).join(' '))

test("a card's key adds credit, once", async () => {
  const app = await openPage('charge/pages/couponList/couponList', { user: 1001 })
  expect(worth(app)).toEqual(['5元', '10元'])
  await app.tap('卡密兑换')
  await app.type('请输入卡密', 'XJ2025')
  await app.tap('确定')
  expect(app.text()).toContain('卡密已被使用')
  await app.type('请输入卡密', 'XJ2026')
  await app.tap('确定')
  expect(app.text()).toContain('小桔充电金 25.00元')
})

test('used coupons stand in both records, late ones in the second', async () => {
  const app = await openPage('charge/pages/couponList/invalidList', { user: 1001 })
  expect(worth(app)).toEqual(['8元 已使用', '8元 已使用'])
  expect(app.sent('UsetYhqList')).toHaveLength(1)
  // The tab in the address opens the second record directly; the two used coupons don't show
  // there.
  const late = await openPage('charge/pages/couponList/invalidList?tab=1', { user: 1001 })
  expect(worth(late)).toEqual(['6元 已过期'])
})

test('a key whose answer got lost is found by a credit that comes as a text', async () => {
  const app = await openPage('charge/pages/couponList/couponList', { user: 1001 })
  // The credit rises by 25, from 5 to 30. Compared as texts, "30" comes before "5" and the rise
  // would go unnoticed.
  tellOtherwise(app, 'WalletInfo', (reply: { data: { xjAmount: number } }) => ({
    ...reply,
    data: { ...reply.data, xjAmount: String(reply.data.xjAmount) },
  }))
  await app.tap('卡密兑换')
  await app.type('请输入卡密', 'XJ2026')
  app.fail('HxCdkey', 'unanswered')
  await app.tap('确定')
  expect(app.text()).toContain('提交成功')
})
