import { expect, test } from 'vitest'
import { smsCodes } from '#backend/content/account'
import { balanceOf, settle } from '#backend/content/rewards/ledger'
import { exchanges, withdrawals } from '#backend/content/rewards/rows'
import type { Backend } from '#backend/index'
import { openPage, type TestApp } from '#tests/openPage'

const MALL = 'perplePromotion/pages/integralMall/integralMall'
const MONEY = 'perplePromotion/pages/moneyWithdrawal/moneyWithdrawal'
const SUCCESS = 'perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful'

const mall = (points: number) =>
  openPage(MALL, { user: 1001, prepare: backend => void settle(backend, 1001, 'points', points) })
const had = ({ backend }: TestApp, name: string) =>
  backend.rows(exchanges).filter(({ userId, giftName }) => userId === 1001 && giftName === name).length
const VOUCHER = '5元充电抵扣券'

test('two quick taps buy one voucher; the next one can be had once balance and stock are there', async () => {
  const app = await mall(400)
  const before = had(app, VOUCHER)
  const looked = app.hold('GetGiftExchangeList')
  await app.tap('立即兑换', 2)
  expect(app.find('.van-button--loading')).not.toBeNull()
  await looked()
  await app.wait(300)
  await app.tap('立即兑换', 2)
  expect(had(app, VOUCHER)).toBe(before + 1)
  await app.wait(1500)
  await app.tap('立即兑换', 2)
  expect(had(app, VOUCHER)).toBe(before + 2)
})

test('a voucher whose answer got lost is found at once, and the next one is another', async () => {
  const app = await mall(400)
  const before = had(app, VOUCHER)
  app.fail('AddGiftExchange', 'unanswered')
  await app.tap('立即兑换', 2)
  for (const text of ['提交成功', '300 我的积分', '仅剩387件']) expect(app.text()).toContain(text)
  await app.wait(1500)
  await app.tap('立即兑换', 2)
  expect([had(app, VOUCHER), app.text().includes('再次提交')]).toEqual([before + 2, false])
})

test('one that nobody could look for is found with the next tap, before it goes out again', async () => {
  const app = await mall(400)
  const before = had(app, VOUCHER)
  app.fail('AddGiftExchange', 'unanswered', 'andGone')
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('可能已经成功')
  await app.reconnect()
  await app.wait(1500)
  await app.tap('立即兑换', 2)
  expect([had(app, VOUCHER), app.text().includes('上次提交已经成功')]).toEqual([before + 1, true])
})

test('one that never arrived is asked about before it goes out again; another gift is not', async () => {
  const app = await mall(500)
  app.fail('AddGiftExchange')
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('500 我的积分')
  await app.wait(1500)
  await app.tap('立即兑换', 2)
  await app.tap('先不提交')
  await app.wait(1500)
  await app.tap('立即兑换', 3)
  expect(app.text()).toContain('240 我的积分')
  expect(app.sent('AddGiftExchange')).toHaveLength(2)
})

async function address(app: TestApp) {
  await app.type('真实姓名', '陈志远')
  await app.type('手机号', '19900000001')
  await app.type('地址', '西乡街道宝源路1065号')
}

test.each(['at once', 'once the network is back'])(
  'a parcel whose answer got lost is paid for once, and found %s, though its stock has changed since',
  async when => {
    const app = await mall(500)
    const before = had(app, '车载手机支架')
    await app.tap('立即兑换')
    await address(app)
    app.fail('AddGiftExchange', 'unanswered', when === 'at once' ? undefined : 'andGone')
    await app.tap('确认')
    if (when !== 'at once') {
      expect(app.text()).toContain('可能已经成功')
      await app.back()
      await app.reconnect()
      await app.leaveAndReturn()
      await app.tap('立即兑换')
    }
    expect([app.route(), had(app, '车载手机支架'), balanceOf(app.backend, 1001, 'points')]).toEqual([
      MALL,
      before + 1,
      320,
    ])
    expect(app.text()).toContain('320 我的积分')
  },
)

test.each([500, 'offline'] as const)('gifts can be had while nobody can tell which ones were (%s)', async how => {
  const app = await mall(500)
  app.fail('GetGiftExchangeList', how)
  await app.tap('立即兑换', 2)
  expect(app.text()).toContain('兑换成功')
  await app.wait(1500)
  await app.tap('立即兑换')
  await address(app)
  app.fail('GetGiftExchangeList', how)
  await app.tap('确认')
  expect([app.route(), balanceOf(app.backend, 1001, 'points')]).toEqual([MALL, 220])
})

test('an address names a gift by its id alone: what it says else is not believed', async () => {
  const data = JSON.stringify({ gid: 1, gname: '车载冰箱', gpoints: 1, type: 1 })
  const app = await openPage(`perplePromotion/pages/giftExchange/giftExchange?data=${encodeURIComponent(data)}`, {
    user: 1001,
    prepare: backend => void settle(backend, 1001, 'points', 500),
  })
  expect(app.text()).toMatch(/车载手机支架.*180.*积分/)
  expect(app.text()).not.toContain('车载冰箱')
  await address(app)
  await app.tap('确认')
  expect(app.sent('AddGiftExchange')[0]!.body).toMatchObject({ gpid: 1, gname: '车载手机支架' })
})

const mine = ({ backend }: TestApp) => backend.rows(withdrawals).filter(({ userId }) => userId === 1001).length

test('a lost withdrawal of all is looked for before a code is wanted', async () => {
  const app = await openPage(MONEY, { user: 1001 })
  const before = mine(app)
  await app.tap('提现')
  await app.tap('获取验证码')
  await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
  const answer = app.hold('ApplyWithdrawal')
  await app.tap('全部提现')
  app.fail('ApplyWithdrawal', 'unanswered')
  app.fail('GetWithdrawalInfo')
  await answer()
  expect(app.text()).toContain('可能已经成功')
  await app.type('验证码', '')
  await app.tap('全部提现')
  expect([app.route(), app.query().money, mine(app)]).toEqual([SUCCESS, '36.5', before + 1])
})

test('a balance that nobody could read is no 0, and is not withdrawn', async () => {
  const app = await openPage(MONEY, { user: 1001 })
  await app.back()
  const later = await openPage('pages/my/my_center', { user: 1001 })
  later.fail('GetUserWalletInfo', 500)
  await later.tap('我的零用钱')
  await later.tap('提现')
  expect(later.find('.sheet')!.textContent).not.toMatch(/￥0|null|undefined/)
  await later.type('验证码', '123456')
  later.fail('GetUserWalletInfo')
  await later.tap('全部提现')
  expect(later.text()).not.toContain('可能已经成功')
  await later.tap('全部提现')
  expect(later.sent('ApplyWithdrawal')).toEqual([])
  expect(later.text()).toContain('￥36.5')
})

test('who has less than the quick way pays hears it before a picture goes to friends', async () => {
  const poor = (backend: Backend) => void settle(backend, 1001, 'money', 3)
  const app = await openPage(MONEY, { user: 1001, prepare: poor })
  await app.tap('提现')
  expect(app.text()).toContain('余额不足30元')
})

test('the gifts that were had are counted in time at six seconds a call', async () => {
  const app = await mall(400)
  const before = had(app, VOUCHER)
  const first = app.hold('GetGiftExchangeList')
  app.fail('AddGiftExchange', 'unanswered')
  await app.tap('立即兑换', 2)
  await app.wait(6000)
  const later = app.hold('GetGiftExchangeList')
  await first()
  await app.wait(6000)
  await later()
  expect([app.text(), had(app, VOUCHER)]).toEqual([expect.stringContaining('提交成功'), before + 1])
})

test('a withdrawal that was being told when the app ended doesn’t stand in for the next', async () => {
  const app = await openPage(MONEY, { user: 1001 })
  async function takeAll() {
    await app.tap('提现')
    await app.tap('获取验证码')
    await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
    await app.tap('全部提现')
  }
  await takeAll()
  await app.wait(3 * 86_400_000)
  settle(app.backend, 1001, 'money', 50)
  await app.restart()
  await takeAll()
  expect(balanceOf(app.backend, 1001, 'money')).toBe(0)
})
