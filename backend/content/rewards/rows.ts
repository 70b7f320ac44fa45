import type { ExchangedGift, PointsGift, WithdrawalRecord } from '$ajax/promoteCenter'
import { users } from '../../catalogue/users.ts'
import { random } from '../../random.ts'
import { dayFromNow, daysAgo } from '../../time.ts'
import { collection, type World } from '../../world.ts'

/** Who brought whom into the app. */
export interface Invitation {
  id: number
  userId: number
  toUserId: number
  creaTeTime: string
  /** yuan; 0 while the reward is under review */
  money: number
}
export const INVITED = 5
/** The first demo user has brought two: one is approved. */
export const invitations = collection<Invitation>('id', ({ rows }) => {
  const chance = random('invitations')
  const old = rows(users).filter(({ id, wxnickName }) => wxnickName && id > 1002)
  const brought = old.flatMap(({ id }) =>
    chance.some(old, Math.max(0, chance.whole(-4, 7))).map(friend => ({
      userId: id,
      toUserId: friend.id,
      creaTeTime: daysAgo(chance.whole(35, 200)),
      money: INVITED,
    })),
  )
  return [
    { userId: 1001, toUserId: 1005, creaTeTime: daysAgo(0.1), money: 0 },
    { userId: 1001, toUserId: 1012, creaTeTime: daysAgo(24), money: INVITED },
    ...brought.filter(({ userId, toUserId }) => userId !== toUserId),
  ].map((each, index, all) => ({ id: all.length - index, ...each }))
})

/** One a day at most; the newest comes first. */
export interface CheckIn {
  id: number
  userId: number
  createTime: string
}
/** The first demo user has come for six days, and for a whole week before. */
export const checkIns = collection<CheckIn>('id', ({ rows }) => {
  const chance = random('check-ins')
  const came = rows(users)
    .filter(({ wxnickName }) => wxnickName)
    .flatMap(({ id }) => {
      const days =
        id === 1001 ? [1, 2, 3, 4, 5, 6, 9, 10, 11, 12, 13, 14, 15] : span(1, Math.max(0, chance.whole(-9, 33)))
      return days.map(ago => ({ userId: id, createTime: `${dayFromNow(-ago)}T0${chance.whole(6, 9)}:15:00` }))
    })
    .sort((one, other) => other.createTime.localeCompare(one.createTime))
  return came.map((each, index) => ({ id: came.length - index, ...each }))
})
const span = (from: number, length: number) => Array.from({ length }, (_, index) => from + index)

const dayOf = ({ createTime }: { createTime: string }) => createTime.slice(0, 10)
export const hasCheckedIn = ({ rows }: World, userId: number): boolean =>
  rows(checkIns).some(each => each.userId === userId && dayOf(each) === dayFromNow(0))

/** The check-ins of days without a gap, up to today or yesterday; the newest comes first. */
export function streakOf({ rows }: World, userId: number): CheckIn[] {
  const own = rows(checkIns).filter(each => each.userId === userId)
  const first = own[0] && dayOf(own[0]) === dayFromNow(0) ? 0 : 1
  const gap = own.findIndex((each, index) => dayOf(each) !== dayFromNow(-index - first))
  return gap < 0 ? own : own.slice(0, gap)
}

/** Those of the week that runs: after a gap, and after day seven, a new one begins. */
export function weekOf(world: World, userId: number): CheckIn[] {
  const streak = streakOf(world, userId)
  const over = streak.length % 7
  return streak.slice(0, over || (hasCheckedIn(world, userId) ? 7 : 0))
}

/** What points buy: name, price, pieces at first and left, 1 sent by post or 2 there at once, and how it is drawn. */
const stock = `车载手机支架 180 200 146 1 phone|不锈钢保温杯 320 150 61 1 bottle|5元充电抵扣券 100 500 388 2 voucher~5元
  全自动洗车券 260 300 212 2 voucher~洗车|防滑劳保手套 60 400 275 1 glove|车载行车记录仪 300 20 1 1 camera
  车载冰箱 2600 10 3 1 box|10元充电抵扣券 190 500 402 2 voucher~10元|应急启动电源 1800 30 0 1 box
  记忆棉护腰靠垫 280 120 94 1 soft|车载充气泵 680 60 37 1 box|20元话费 420 200 118 2 voucher~20元
  驾驶室遮阳帘 150 260 199 1 soft|反光警示三脚架 90 300 241 1 triangle|四季座垫套装 980 50 22 1 soft
  车载吸尘器 760 40 18 1 bottle|加厚雨衣 130 220 163 1 soft|充电桩防水罩 110 180 151 1 box
  随车灭火器 240 150 87 1 bottle|免费拖车一次 1200 100 76 2 voucher~拖车|毛毯 210 140 102 1 soft
  头戴强光灯 170 160 133 1 lamp|货厢捆绑带 75 350 268 1 strap`
  .split(/[|\n]/)
  .map(line => line.trim().split(' '))
export const gifts = collection<PointsGift>('gid', () =>
  stock.map(([gname, gpoints, gnum, surplusNum, type, drawn = ''], index) => ({
    gid: index + 1,
    gname: gname!,
    gimg: `/main_image/gifts/${drawn}${drawn.includes('~') ? '' : '~'}~${index + 1}.png`,
    gpoints: Number(gpoints),
    gnum: Number(gnum),
    surplusNum: Number(surplusNum),
    type: Number(type),
  })),
)

export interface Exchange extends Omit<ExchangedGift, 'gstate'> {
  id: number
  userId: number
  createTime: string
  /* where it is sent */
  name: string
  phone: string
  address: string
}
export const exchanged = (
  { gname, gimg, gpoints, type }: PointsGift,
  whose: Omit<Exchange, keyof ExchangedGift>,
): Exchange => ({ ...whose, giftName: gname, giftImg: gimg, gpoints, gtype: type })

/** Post is quick here, so that whoever tries it out sees a parcel go and arrive; in ms. */
const [SENT, ARRIVED] = [3 * 60_000, 20 * 60_000]
/** How a parcel stands: 1 not sent yet, 2 on its way, 3 there. What is there at once needs no state. */
export function stateOf({ createTime, gtype }: Exchange): 1 | 2 | 3 | null {
  const age = Date.now() - Date.parse(createTime)
  return gtype !== 1 ? null : age < SENT ? 1 : age < ARRIVED ? 2 : 3
}

/** The first demo user has a parcel that is still to be sent, one on its way, one that has arrived, and a voucher. */
export const exchanges = collection<Exchange>('id', ({ find }) =>
  [
    { gid: 1, ago: 0 },
    { gid: 5, ago: 0.005 },
    { gid: 3, ago: 6 },
    { gid: 14, ago: 26 },
  ].map(({ gid, ago }, index, all) => {
    const to = { name: '陈志远', phone: '19900000001', address: '深圳市宝安区西乡街道宝源路1065号' }
    return exchanged(find(gifts, gid)!, { id: all.length - index, userId: 1001, createTime: daysAgo(ago), ...to })
  }),
)

/** Money on its way out of a balance. */
export interface Withdrawal extends WithdrawalRecord {
  id: number
  userId: number
  phone: string
}
export const withdrawals = collection<Withdrawal>('id', () => [
  { id: 2, userId: 1001, phone: '19900000001', carryPrice: 30, createTime: daysAgo(18.2), isState: 3 },
  { id: 1, userId: 1001, phone: '19900000001', carryPrice: 30, createTime: daysAgo(33.4), isState: 4 },
])
