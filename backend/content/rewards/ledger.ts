import type { WalletInfo } from '$ajax/my'
import { users, type User } from '../../catalogue/users.ts'
import { random } from '../../random.ts'
import { DAY, daysAgo, now, timeText } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { cents, charges } from '../charging/charges.ts'
import { checkIns, exchanges, INVITED, invitations, withdrawals } from './rows.ts'
import { tasks } from './tasks.ts'

/** What a member has with us: yuan, points, and what partners credit for charging, yuan. */
export type Account = 'money' | 'points' | 'credit'

/** All that comes into an account or goes out of it. A balance is the sum of its entries, and nothing else. */
export interface Entry {
  id: number
  userId: number
  of: Account
  /** below 0: it goes out */
  amount: number
  remarks: string
  createTime: string
  /** of an invitation's reward: 0 under review, 1 approved, 2 refused. Only what is approved counts. */
  audit?: 0 | 1 | 2
}
type Booked = Pick<Entry, 'of' | 'amount' | 'remarks'> & Partial<Pick<Entry, 'createTime' | 'audit'>>

/** an invitation's reward is known by this text */
export const INVITATION = '成功邀请了一位新用户'
export const CHECK_IN = { points: 5, week: 3 }

export const counts = ({ audit = 1 }: Entry): boolean => audit === 1
export const entriesOf = ({ rows }: World, userId: number, of: Account): Entry[] =>
  rows(entries).filter(each => each.userId === userId && each.of === of)

export const balanceOf = (world: World, userId: number, of: Account): number =>
  entriesOf(world, userId, of)
    .filter(counts)
    .reduce((sum, { amount }) => cents(sum + amount), 0)

export const walletOf = (world: World, userId: number): Required<WalletInfo> => ({
  totalAmount: balanceOf(world, userId, 'money'),
  totalMark: balanceOf(world, userId, 'points'),
  xjAmount: balanceOf(world, userId, 'credit'),
})

/** Enters what has come in or goes out. Ask `balanceOf` first: nobody spends what they don't have. */
export function book(world: World, userId: number, entry: Booked): Entry {
  if (entry.amount < 0 && balanceOf(world, userId, entry.of) + entry.amount < -0.001)
    throw new Error(`Member ${userId} has less than ${-entry.amount} (${entry.of})`)
  return world.add(entries, id => ({ id, userId, createTime: now(), ...entry }))
}

/** A friend has registered: once staff have looked at it, both have earned something. */
export function rewardInvitation(world: World, userId: number, toUserId: number): void {
  const invitation = world.add(invitations, id => ({ id, userId, toUserId, creaTeTime: now(), money: 0 }))
  const reward = book(world, userId, { of: 'money', amount: INVITED, remarks: INVITATION, audit: 0 })
  world.whenApproved(() => {
    invitation.money = INVITED
    reward.audit = 1
    book(world, toUserId, { of: 'money', amount: INVITED, remarks: '受邀注册奖励' })
  })
}

/** Brings a balance to an amount, by an entry for the rest. */
export const settle = (world: World, userId: number, of: Account, balance: number): Entry =>
  book(world, userId, { of, amount: cents(balance - balanceOf(world, userId, of)), remarks: '余额调整' })

/** What the first demo user has left. */
const LEFT = { money: 36.5, credit: 5 }
const RECHARGE = 200

export const entries = collection<Entry>('id', world => {
  const all = world
    .rows(users)
    .filter(({ wxnickName }) => wxnickName) // who has only just registered has earned nothing
    .flatMap(user => [...moneyOf(world, user), ...pointsOf(world, user)].map(entry => ({ userId: user.id, ...entry })))
  all.push({ userId: 1001, of: 'credit', amount: LEFT.credit, remarks: '小桔新客充电金', createTime: daysAgo(30) })
  return all
    .sort((one, other) => other.createTime.localeCompare(one.createTime))
    .map((entry, index) => ({ id: all.length - index, ...entry }))
})

type Seed = Booked & { createTime: string }
const seed =
  (of: Account) =>
  (amount: number, remarks: string, createTime: string): Seed => ({ of, amount, remarks, createTime })
const [money, points] = [seed('money'), seed('points')]
const ownedBy =
  (id: number) =>
  <Row extends { userId: number }>(all: Row[]): Row[] =>
    all.filter(({ userId }) => userId === id)
const after = (time: string | number, ms: number) => timeText(new Date(new Date(time).getTime() + ms))

function moneyOf({ rows }: World, { id }: User): Seed[] {
  const own = ownedBy(id)
  const moved = [
    ...own(rows(invitations)).map(({ creaTeTime, money: paid }): Seed => ({
      ...money(INVITED, INVITATION, creaTeTime),
      audit: paid ? 1 : 0,
    })),
    ...own(rows(charges)).flatMap(({ paid, created }) =>
      paid ? money(-paid.amount, '充电支付', after(created, 2 * 3600_000)) : [],
    ),
    ...own(rows(withdrawals)).flatMap(({ carryPrice, createTime, isState }) => [
      money(-carryPrice, '提现', createTime),
      ...(isState === 4 ? [money(carryPrice, '提现失败退回', after(createTime, DAY))] : []),
    ]),
    ...(id === 1001 ? [money(CHECK_IN.week, '连续签到7天奖励', own(rows(checkIns))[6]!.createTime)] : []),
  ].sort((one, other) => other.createTime.localeCompare(one.createTime))

  // Who has paid has recharged before. So the way leads back from what is left.
  const earned = moved.filter(({ amount, audit }) => amount > 0 && audit !== 0)
  let left = id === 1001 ? LEFT.money : earned.reduce((sum, { amount }) => sum + amount, 0)
  const recharged: Seed[] = []
  for (const { amount, audit, createTime } of moved) {
    if (audit !== 0) left = cents(left - amount)
    if (left < RECHARGE + 60) continue
    left -= RECHARGE
    recharged.push(money(RECHARGE, '余额充值', after(createTime, -60_000)))
  }
  if (left) recharged.push(money(left, '余额充值', daysAgo(220)))
  return [...moved, ...recharged]
}

function pointsOf(world: World, { id, createTime }: User): Seed[] {
  const chance = random(`points${id}`)
  const own = ownedBy(id)
  const done = tasks.filter(task => task.points && task.count(world, id) >= task.times)
  return [
    points(100, '新人注册礼', createTime),
    ...done.map(task => points(task.points!, task.taskName, daysAgo(38))),
    ...[31, 33, 36].map(ago => points(chance.pick([80, 220, 290, 300]), '活跃等级奖励', daysAgo(ago))),
    ...own(world.rows(checkIns)).map(each => points(CHECK_IN.points, '每日签到', each.createTime)),
    ...own(world.rows(exchanges)).map(each => points(-each.gpoints, `兑换${each.giftName}`, each.createTime)),
  ]
}
