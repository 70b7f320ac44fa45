/*
 * Shows a user's wallet and its entries, and takes requests to withdraw money. A request without a
 * code goes through `payQuickly`, which allows one fixed sum; one with a code has to take the
 * whole balance. Both ways end in `pay`, which stores the withdrawal and books it against the
 * balance.
 */
import { byThemselves } from '../asker.ts'
import type { MoneyRecord, ProfitRecord } from '$ajax/promoteCenter'
import { ok, refuse } from '../../replies.ts'
import { content, type Call } from '../../routes.ts'
import { now, today } from '../../time.ts'
import type { User } from '../../catalogue/users.ts'
import { SMS, useCode } from '../account.ts'
import { balanceOf, book, counts, entriesOf, walletOf, type Account } from './ledger.ts'
import { withdrawals } from './rows.ts'

/** What goes out at once, without a code; once a day. */
const QUICK = 30

/** by `typeId` */
const accounts: Record<string, Account | undefined> = { 1: 'points', 2: 'money' }

const rules = [
  '1.账户余额可全部提现，提现前需通过账号手机号的短信验证码确认。',
  `2.极速到账每次${QUICK}元，每个账号每天限一次，分享后即可申请。`,
  '3.提现将以微信方式到账，预计24小时内完成，节假日顺延。',
  '4.邀请好友的奖励审核通过后计入余额，审核中的奖励不可提现。',
  '5.如发现通过违规手段获取奖励，平台有权取消提现资格并收回奖励。',
]

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  signedIn.get('/api/PromoteCenter/GetUserWalletInfo', world => ok(walletOf(world, world.user.id)))

  signedIn.get('/api/PromoteCenter/GetUserProfitsdetails', world => {
    const { query, user, page } = world
    // An unknown or missing `typeId` finds no account here and is refused on the next line.
    const account = accounts[query.typeId!]
    if (!account || !['0', '1'].includes(query.profitsType!)) return refuse('明细类型不存在')
    const isIncome = query.profitsType === '1'
    const moved = entriesOf(world, user.id, account)
      .filter(counts)
      .filter(({ amount }) => (isIncome ? amount > 0 : amount < 0))
    return ok(
      page(moved).map(({ of, remarks, amount }): ProfitRecord => {
        // The sum goes into the field of its own account without its sign, and the other stays 0:
        // a withdrawal of 30 yuan is booked as -30 and shown as money 30, profits 0.
        const [money, profits] = of === 'money' ? [Math.abs(amount), 0] : [0, Math.abs(amount)]
        return { remarks, money, profits }
      }),
    )
  })
  signedIn.get('/api/PromoteCenter/GetUserProfitsType', world => {
    if (world.query.typeId !== '2') return refuse('明细类型不存在')
    return ok(
      world.page(entriesOf(world, world.user.id, 'money')).map(({ remarks, amount, audit }): MoneyRecord => {
        return { remarks, money: Math.abs(amount), payType: amount < 0 ? 0 : 1, audit: audit ?? null }
      }),
    )
  })

  get('/api/app/User/GetWithdrawalRules', () => ok(rules))
  signedIn.get('/api/PromoteCenter/GetWithdrawalInfo', ({ rows, user }) =>
    ok(
      rows(withdrawals)
        .filter(({ userId }) => userId === user.id)
        .map(({ carryPrice, createTime, isState }) => ({ carryPrice, createTime, isState })),
    ),
  )
  signedIn.get('/api/PromoteCenter/ApplyWithdrawal', world => {
    const { query, user } = world
    // A missing sum becomes NaN, which equals neither `QUICK` nor the balance, so both ways refuse
    // it.
    const [money, balance] = [Number(query.money), balanceOf(world, user.id, 'money')]
    if (query.phone !== user.account) return refuse('请使用账号绑定的手机号提现')
    if (!(balance > 0)) return refuse('没有可提现的余额')
    if (!query.code) return payQuickly(world, money, balance)
    // Comes before `useCode`, so a sum that no longer fits is refused without the code being
    // tried.
    if (money !== balance) return refuse('余额有变动，请刷新后重试')
    if (!useCode(world, user.account, query.code, SMS.withdrawal)) return refuse('验证码错误或已过期')
    return pay(world, money)
  })
})

function payQuickly(world: Call & { user: User }, money: number, balance: number) {
  // Looks at all of the user's withdrawals of today, so one made with a code also rules out a
  // quick one until tomorrow.
  const isToday = world
    .rows(withdrawals)
    .some(({ userId, createTime }) => userId === world.user.id && createTime.startsWith(today()))
  if (money !== QUICK) return refuse(`极速到账每次${QUICK}元`)
  if (isToday) return refuse('您今天已经提现过了~')
  if (balance < QUICK) return refuse(`余额不足${QUICK}元`)
  return pay(world, money)
}

/**
 * The money is booked at once and does not wait for approval, which merely moves `isState` from 0
 * to 3. The callers have checked the sum; nothing is checked again here.
 */
function pay(world: Call & { user: User }, carryPrice: number) {
  const { id: userId, account: phone } = world.user
  const withdrawal = world.add(withdrawals, id => ({ id, userId, phone, carryPrice, createTime: now(), isState: 0 }))
  book(world, userId, { of: 'money', amount: -carryPrice, remarks: '提现' })
  world.whenApproved(() => (withdrawal.isState = 3))
  return ok(1, '提现申请已提交')
}
