import { expect, test, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { users } from '#backend/catalogue/users'
import { awards, couponRows } from '#backend/content/coupons'
import { device } from '@/runtime'
import { offerOf } from './components/claims'

const centre = 'coupons/pages/couponsIndex/couponsIndex'
const mine = 'coupons/pages/couponsHistory/couponsHistory'
const detail = 'coupons/pages/couponsDetails/couponsDetails'

test.each([
  ['none left, none held', 0, 1, 1, '已抢光'],
  ['none left, some held', 0, 2, 3, '去店铺'],
  ['all claimed', 5, 0, 3, '去店铺'],
  ['some claimed', 5, 1, 3, '继续领取'],
  ['none claimed', 5, 3, 3, '点击领取'],
])('%s', (_, amount, userCount, countLimit, offer) => expect(offerOf({ amount, userCount, countLimit })).toBe(offer))

/** Only the coupon with this id is on offer. */
const only =
  (id: number): NonNullable<Parameters<typeof openPage>[1]>['prepare'] =>
  ({ remove, rows }) => {
    rows(awards).splice(0, Infinity)
    remove(couponRows, coupon => coupon.id !== id)
  }

test('a coupon is claimed as often as its limit allows, once a tap', async () => {
  const app = await openPage(centre, { user: 1001, prepare: only(2) })
  const release = app.hold('GetUsertCoupons')
  await app.tap('点击领取')
  await app.tap('点击领取')
  await release()
  expect(app.backend.rows(awards)).toHaveLength(1)
  await app.tap('可领2张')
  await app.tap('可领1张')
  expect(app.text()).not.toMatch(/可领\d张/)
  expect(app.backend.rows(awards)).toHaveLength(3)
  expect(app.find('.coupon-card .van-button')?.textContent?.trim()).toBe('去店铺')
})

test('who has changed their name on another phone claims one all the same', async () => {
  const app = await openPage(centre, { user: 1001, prepare: only(2) })
  app.backend.find(users, 1001)!.wxnickName = '老陈跑长途'
  await app.tap('点击领取')
  expect(app.text()).toContain('领券成功')
  expect(app.sent('GetUsertCoupons')[0]!.body).toMatchObject({ wxName: '老陈跑城配', tel: '19900000001' })
})

test.each(['offline', 502] as const)('a claim without an answer (%s) leaves the page free to try again', async how => {
  const app = await openPage(centre, { user: 1001, prepare: only(2) })
  app.fail('GetUsertCoupons', how)
  await app.tap('点击领取')
  expect(app.text()).toContain('可能已经成功')
  expect(document.querySelector('.overlay-mask')).toBeNull()
  await app.tap('点击领取')
  await app.tap('再次提交')
  expect(app.text()).toContain('领券成功')
})

test('a coupon that was claimed without an answer is seen to be the user’s', async () => {
  const app = await openPage(centre, { user: 1001, prepare: only(2) })
  app.fail('GetUsertCoupons', 'unanswered')
  await app.tap('点击领取')
  expect(app.text()).toContain('可能已经成功')
  expect(app.text()).toContain('继续领取')
})

test('whoever comes too late sees that none are left', async () => {
  const app = await openPage(centre, { user: 1001, prepare: only(2) })
  app.backend.rows(couponRows)[0]!.amount = 0
  await app.tap('点击领取')
  expect(app.text()).toContain('领取失败')
  expect(app.text()).toContain('已抢光')
})

test.each([
  ['coupons of its category', centre, '充电补能', /充电五折券/, /补胎/],
  ['the user’s own of its category', mine, '轮胎配件', /换两条轮胎/, /精洗/],
  ['what has been used', 'coupons/pages/record/record', '已使用', /老客专享/, /车队专享/],
  ['what is over', 'coupons/pages/record/record', '已过期', /车队专享/, /老客专享/],
])('a tab shows %s, and no others', async (_, page, tab, its, others) => {
  const app = await openPage(page, { user: 1001 })
  await app.tap(tab)
  expect(app.text()).toMatch(its)
  expect(app.text()).not.toMatch(others)
})

test('a coupon that was opened before opens at a counter without a network', async () => {
  const app = await openPage(mine, { user: 1001 })
  await app.tap('立即使用')
  await app.back()
  app.fail('getUserCouponInfoById')
  await app.tap('立即使用')
  expect(app.find('[alt="优惠券二维码"]')).not.toBeNull()
})

test('a coupon that the merchant has taken shows no code any more', async () => {
  const app = await openPage(mine, { user: 1001 })
  await app.tap('立即使用')
  const { awardUserID } = app.query()
  app.backend.find(awards, awardUserID)!.used = true
  await app.leaveAndReturn()
  expect(app.text()).toContain('优惠券已使用')
  expect(app.find('[alt="优惠券二维码"]')).toBeNull()
})

test('a claimed coupon opens also when none are left for others', async () => {
  const app = await openPage(mine, { user: 1001 })
  const { couponId, awardUserID, code } = app.backend.rows(awards)[0]!
  expect(app.backend.find(couponRows, couponId)!.amount).toBe(0)
  await app.tap('立即使用')
  expect(app.query()).toEqual({ awardUserID: String(awardUserID) })
  expect(app.find('[alt="优惠券二维码"]')?.getAttribute('src')).toContain(code)
})

test("nobody sees the code of another's coupon", async () => {
  const app = await openPage(`${detail}?awardUserID=9000`, { user: 1002 })
  expect(app.text()).toContain('优惠券不存在')
})

test.each([
  ['where its record says, in the coordinates of the map', 8999, /position=113\.27\d+%2C23\.20\d+&/],
  ['where its address is, when the record holds no position', 9000, /position=113\.7518%2C23\.0207&/],
])('the map shows the merchant %s', async (_, awardUserID, address) => {
  const app = await openPage(`${detail}?awardUserID=${awardUserID}`, { user: 1001 })
  device.open = vi.fn()
  await app.tap('兑换地址')
  expect(device.open).toHaveBeenCalledWith(expect.stringMatching(address))
})
