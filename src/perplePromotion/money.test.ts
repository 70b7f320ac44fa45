import { expect, test } from 'vitest'
import { smsCodes } from '#backend/content/account'
import { balanceOf, book, settle } from '#backend/content/rewards/ledger'
import { withdrawals } from '#backend/content/rewards/rows'
import type { Backend } from '#backend/index'
import { openPage } from '#tests/openPage'
import { decryptDES } from '@/utils/cipher'

const MONEY = 'perplePromotion/pages/moneyWithdrawal/moneyWithdrawal'
const SUCCESS = 'perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful'

async function withdraw(prepare?: (backend: Backend) => void) {
  const app = await openPage(MONEY, { user: 1001, prepare })
  await app.tap('提现')
  await app.tap('获取验证码')
  const code = app.backend.rows(smsCodes)[0]!.code
  const paid = () => app.backend.rows(withdrawals).filter(({ userId }) => userId === 1001).length - 2
  return { app, code, paid }
}

test('all of the balance goes out with the code that the account’s own number has got', async () => {
  const { app, code, paid } = await withdraw()
  expect(decryptDES(app.sent('SendALLSmsNew')[0]!.query.mobile!, 'yzm')).toBe('19900000001')
  await app.tap('全部提现')
  expect(app.text()).toContain('验证码有误')
  await app.type('验证码', code === '123456' ? '123457' : '123456')
  await app.tap('全部提现')
  expect(app.text()).toContain('验证码错误或已过期')
  await app.tap('确定')
  await app.type('验证码', code)
  await app.tap('全部提现')
  await app.tap('确定')
  expect([app.route(), app.query().money, paid()]).toEqual([SUCCESS, '36.5', 1])
  await app.tap('确认')
  expect(app.text()).toMatch(/ 0\.00 元 余额/)
  await app.tap('提现明细')
  expect(app.text()).toContain('￥36.50')
})

test('a withdrawal whose answer got lost is found, and not made again', async () => {
  const { app, code, paid } = await withdraw()
  await app.type('验证码', code)
  app.fail('ApplyWithdrawal', 'unanswered')
  await app.tap('全部提现')
  expect(app.text()).toContain('提交成功')
  expect([app.route(), app.query().money, paid()]).toEqual([SUCCESS, '36.5', 1])
  expect(app.sent('ApplyWithdrawal')).toHaveLength(1)

  // What comes in later is another one.
  await app.tap('确认')
  settle(app.backend, 1001, 'money', 10)
  await app.leaveAndReturn()
  await app.tap('提现')
  await app.wait(60_000)
  await app.tap('重新获取')
  await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
  await app.tap('全部提现')
  await app.tap('确定')
  expect([app.query().money, paid()]).toEqual(['10', 2])
})

test.each([500, 'offline'] as const)('the balance can be had while nobody can tell what was paid (%s)', async how => {
  const { app, code, paid } = await withdraw()
  await app.type('验证码', code)
  app.fail('GetWithdrawalInfo', how)
  await app.tap('全部提现')
  await app.tap('确定')
  expect([app.route(), paid()]).toEqual([SUCCESS, 1])
})

test('what has changed meanwhile is refused, and told anew', async () => {
  const { app, code, paid } = await withdraw()
  book(app.backend, 1001, { of: 'money', amount: 3, remarks: '奖励' })
  await app.type('验证码', code)
  await app.tap('全部提现')
  await app.tap('确定')
  expect([paid(), balanceOf(app.backend, 1001, 'money')]).toEqual([0, 39.5])
  await app.tap('全部提现')
  await app.tap('确定')
  expect([app.query().money, paid()]).toEqual(['39.5', 1])
})

test('the quick way is open once a day', async () => {
  const app = await openPage(MONEY, {
    user: 1001,
    prepare: ({ rows }) => (rows(withdrawals)[0]!.createTime = new Date().toISOString()),
  })
  await app.tap('提现')
  await app.tap('极速到账')
  expect(app.text()).toContain('您今天已经提现过了~')
  expect(app.sent('ApplyWithdrawal')).toEqual([])
})

test.each(['fails', 'outlives the app'])(
  'a picture that %s has sent for no money, and nobody hears of any',
  async how => {
    const app = await openPage(MONEY, { user: 1001 })
    await app.tap('提现')
    if (how === 'fails') app.fail('share.png')
    else app.hold('share.png')
    await app.tap('极速到账')
    expect(app.text()).not.toContain('可能已经成功')
    if (how !== 'fails') {
      await app.restart()
      await app.tap('提现')
    }
    app.fail('share.png')
    await app.tap('极速到账')
    expect([app.text().includes('再次提交'), app.sent('ApplyWithdrawal')]).toEqual([false, []])
  },
)

test('rewards under review are counted apart, and entries of nothing stay out of sight', async () => {
  const app = await openPage(MONEY, {
    user: 1001,
    prepare: backend => void book(backend, 1001, { of: 'money', amount: 0, remarks: '免费充电' }),
  })
  expect(app.text()).toMatch(/36\.50 元 余额 1 审核中/)
  expect(app.text()).toMatch(/成功邀请了一位新用户 未审核 5\.00元/)
  expect(app.text()).not.toContain('免费充电')
})

test('benefits by account and direction', async () => {
  const prepare = (backend: Backend) => {
    settle(backend, 1001, 'money', 40)
    settle(backend, 1001, 'points', 700)
  }
  const app = await openPage('perplePromotion/pages/returnsDetailed/returnsDetailed', { user: 1001, prepare })
  expect(app.text()).toMatch(/40\.00 元 我的余额 700 我的积分/)
  expect(app.text()).toContain('余额调整 3.50元')
  await app.tap('支出')
  expect(app.text()).toMatch(/充电支付 [\d.]+元/)
  await app.tap('积分')
  expect(app.text()).toContain('兑换车载手机支架 180积分')
  expect(
    app.sent('GetUserProfitsdetails').map(({ query: { typeId, profitsType } }) => `${typeId}${profitsType}`),
  ).toEqual(['21', '20', '10'])
})
