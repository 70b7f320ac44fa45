import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { balanceOf, settle } from '#backend/content/rewards/ledger'
import { exchanges, gifts } from '#backend/content/rewards/rows'
import { openPage } from '#tests/openPage'

const MALL = 'perplePromotion/pages/integralMall/integralMall'
const FORM = 'perplePromotion/pages/giftExchange/giftExchange'
const points = (balance: number) => (backend: Parameters<typeof settle>[0]) =>
  void settle(backend, 1001, 'points', balance)

test('a voucher is there at once and costs its points; what is sold out can’t be had', async () => {
  const app = await openPage(MALL, { user: 1001, prepare: points(170) })
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('兑换成功')
  expect(app.text()).toContain('70 我的积分')
  expect(app.text()).toContain('仅剩387件')
  await app.wait(1500)
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('积分不足')
  await app.wait(1500)
  await app.tap('立即兑换')
  expect(app.text()).toContain('积分数量不足！')
  await app.tap('立即兑换', 8)
  expect([app.route(), app.sent('AddGiftExchange').length]).toEqual([MALL, 2])
  await app.tap('已兑换的礼品')
  expect(app.text()).toMatch(/5元充电抵扣券 100积分兑换 已领取 车载手机支架 180积分兑换 未发货/)
})

test('who has changed their name on another phone gets a voucher all the same', async () => {
  const app = await openPage(MALL, { user: 1001, prepare: points(100) })
  app.backend.find(users, 1001)!.wxnickName = '老陈跑长途'
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('兑换成功')
  expect(app.sent('AddGiftExchange')[0]!.body).toMatchObject({ grname: '老陈跑城配' })
})

test('an exchange that was answered isn’t in doubt because the balance couldn’t be read', async () => {
  const app = await openPage(MALL, { user: 1001, prepare: points(400) })
  app.fail('GetUserWalletInfo', 'offline')
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('兑换成功')
  await app.wait(1500)
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('200 我的积分')
})

test('a gift is sent to who is told, once', async () => {
  const app = await openPage(MALL, { user: 1001, prepare: points(200) })
  await app.tap('立即兑换')
  for (const [field, text, problem] of [
    ['真实姓名', '陈志远', '请填写真实姓名'],
    ['手机号', '19900000', '请填写手机号'],
    ['手机号', '19900000001', '手机号格式错误'],
    ['地址', '西乡街道宝源路1065号', '请填写地址'],
  ] as const) {
    await app.tap('确认')
    expect(app.text()).toContain(problem)
    await app.type(field, text)
  }
  await app.tap('确认')
  expect(app.route()).toBe(MALL)
  expect(app.text()).toContain('兑换成功，待审核！')
  expect(app.text()).toContain('20 我的积分')
  expect(app.backend.rows(exchanges)[0]).toMatchObject({ giftName: '车载手机支架', name: '陈志远' })
})

test('who comes too late keeps the points and what was typed', async () => {
  const app = await openPage(MALL, { user: 1001 })
  const before = balanceOf(app.backend, 1001, 'points')
  await app.tap('立即兑换', 5)
  app.backend.find(gifts, 6)!.surplusNum = 0
  await app.type('真实姓名', '陈志远')
  await app.type('手机号', '19900000001')
  await app.type('地址', '西乡街道宝源路1065号')
  await app.tap('确认')
  expect([app.route(), balanceOf(app.backend, 1001, 'points')]).toEqual([FORM, before])
  expect(app.text()).toContain('礼品已兑完')
  expect(app.text()).toContain('西乡街道宝源路1065号')
})

test('a guest is asked to sign in, and may look around all the same', async () => {
  const app = await openPage(MALL)
  expect(app.route()).toBe('pages/user/login_page')
  await app.back()
  expect(app.route()).toBe(MALL)
  expect(app.text()).toContain('0 我的积分')
  expect(app.text()).toContain('车载手机支架')
  await app.tap('立即兑换')
  expect(app.route()).toBe('pages/user/login_page')
})
