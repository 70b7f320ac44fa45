/*
 * Builds the coupons on offer and the copies that users hold, and serves the routes that list,
 * claim and show them. `couponRows` joins each offer to its merchant; `awards` refers to those
 * rows by `couponId`, so its first rows are derived from them. Claiming checks the coupon and the
 * user's limit, lowers the stock and adds an award, while `giveVoucher` adds one for a gift and
 * leaves the stock alone. The code of an award names the picture that is shown at the counter.
 */
import { byThemselves } from './asker.ts'
import { dealers } from '../catalogue/dealers.ts'
import { repairShops } from '../catalogue/repairShops.ts'
import { sendCode } from '../pictures/code.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo, now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { isNamed, isPhoneOf } from './my.ts'

/** A partner of the app, which has no page of its own. Its position is BD-09. */
const partner = {
  operatorType: 3,
  operatorId: 5,
  operatorName: '驿充物流园超充站',
  operatorAddres: '广东省深圳市龙华区物流园东门',
  latitude: 22.6712,
  longitude: 114.0327,
}

interface Coupon {
  id: number
  categoryId: number
  /**
   * 1 takes a share off the price and fills `discount`; 2 takes off a sum and fills `down`. The
   * field that doesn't apply is 0.
   */
  couponType: 1 | 2
  couponTittle: string
  discount: number
  down: number
  reached: number
  startTime: string
  endTime: string
  /**
   * Stock that is left. A claim lowers it on the row itself; at 0 the coupon is still listed, but
   * claiming it is refused.
   */
  amount: number
  countLimit: number
  describe: string
  /** points buy it; nobody claims it */
  isGift?: boolean
  merchant: {
    operatorType: number
    operatorId: number
    operatorName: string
    operatorAddres: string
    latitude: number
    longitude: number
  }
}

/** A user's own copy of a coupon. Whoever shows `code` at the counter has it. */
export interface Award {
  awardUserID: number
  couponId: number
  userId: number
  code: string
  used: boolean
}

const rules = '每单限用一张，不与其他优惠同享；请在到店结账前出示，过期不补。'

/** category, repair shop (0: a dealer, 5: the partner), title, worth (below 10: tenths of the price), from how much on, stock, limit a user */
const offers = [
  [501, 1, '三电系统全面检测抵用券', 100, 300, 36, 1],
  [501, 2, '电池均衡保养券', 8.5, 500, 18, 3],
  [502, 4, '4.2米厢货精洗券', 30, 98, 120, 3],
  [503, 3, '换两条轮胎送动平衡，四条以上再打折', 9, 800, 0, 1],
  [504, 5, '超充站夜间充电五折券', 5, 20, 300, 3],
  [505, 0, '购车抵扣券，订车当天可用', 2000, 60000, 8, 1],
  [501, 1, '刹车片更换工时券', 60, 200, 45, 2],
  [502, 4, '货厢除味消毒券', 7, 120, 60, 1],
  [503, 3, '补胎一次免工时', 20, 20, 0, 2],
  [504, 5, '周末充电立减券', 15, 80, 0, 1],
  [505, 0, '旧车置换加价券', 1500, 50000, 12, 1],
  [501, 2, '空调清洗与冷媒加注券', 50, 180, 74, 1],
] as const

/** Vouchers that points buy, under their gift's name: category, merchant, title, worth */
const vouchers = [
  [504, 5, '5元充电抵扣券', 5],
  [504, 5, '10元充电抵扣券', 10],
  [502, 4, '全自动洗车券', 35],
  [501, 1, '免费拖车一次', 300],
] as const

/**
 * Turns the shop number of an offer into a merchant. With 12 offers, shop 1 means repair shop 1 at
 * index 0, 7 at index 12 and 13 at index 24.
 */
const merchantOf = ({ rows, find }: World, shop: number, index: number): Coupon['merchant'] => {
  if (shop === partner.operatorId) return partner
  // the next ones are other shops'
  const found = shop && find(repairShops, shop + 6 * Math.floor(index / offers.length))
  if (found) {
    const { maintainerId, name, address, latitude, longitude } = found
    return {
      operatorType: 1,
      operatorId: maintainerId,
      operatorName: name,
      operatorAddres: address,
      latitude,
      longitude,
    }
  }
  // Reached for shop 0, and also when no repair shop has the number. The dealer is picked by its
  // place among the rows, not by its id: index 5 gives the sixth. The highest index used for shop
  // 0 is 29, so the catalogue needs at least 30 dealers.
  const { dealerId, dealerName, address, latitude, longitude } = rows(dealers)[index]!
  return {
    operatorType: 2,
    operatorId: dealerId,
    operatorName: dealerName,
    operatorAddres: address,
    latitude,
    longitude,
  }
}

export const couponRows = collection<Coupon>('id', world => {
  const chance = random('coupons')
  // 12 offers make 30 coupons: indexes 12 to 23 repeat them all with the first suffix, 24 to 29
  // repeat the first six with the second. A fourth round, from index 36 on, would need another
  // suffix in the list.
  const offered = Array.from({ length: 30 }, (_, index): Coupon => {
    const [categoryId, shop, couponTittle, worth, reached, amount, countLimit] = offers[index % offers.length]!
    const turn = Math.floor(index / offers.length)
    // A worth of 8.5 gives type 1 with `discount` 8.5 and `down` 0; a worth of 100 gives type 2
    // with `down` 100. Starts lie at least 43 days back and past ends at most 40, so no coupon
    // ends before it starts.
    return {
      id: index + 1,
      categoryId,
      couponType: worth < 10 ? 1 : 2,
      couponTittle: turn ? `${couponTittle}（${['', '老客专享', '车队专享'][turn]}）` : couponTittle,
      discount: worth < 10 ? worth : 0,
      down: worth < 10 ? 0 : worth,
      reached,
      startTime: daysAgo(chance.whole(43, 60)),
      // the last six are over
      endTime: daysAgo(index < 24 ? -chance.whole(12, 70) : chance.whole(2, 40)),
      amount,
      countLimit,
      describe: rules,
      merchant: merchantOf(world, shop, index),
    }
  })
  // The type is set to 2 outright, since a voucher worth 5 would count as a discount under the
  // rule for offers. Stock and limit are 0 because gifts are never claimed.
  const bought = vouchers.map(([categoryId, shop, couponTittle, down], index): Coupon => ({
    ...{ id: offered.length + index + 1, categoryId, couponTittle, down, isGift: true },
    ...{ couponType: 2, discount: 0, reached: down, amount: 0, countLimit: 0 },
    ...{ startTime: daysAgo(60), endTime: daysAgo(-180), describe: rules, merchant: merchantOf(world, shop, index) },
  }))
  // Gifts come last, with ids 31 to 34. `awards` relies on this order when it cuts the list by
  // position.
  return [...offered, ...bought]
})

/**
 * A UUID without its four hyphens leaves 32 lower-case hex digits, which fit into a file name as
 * they are.
 */
const newCode = () => crypto.randomUUID().replaceAll('-', '')

/** The first demo user has some to use, one of them for points, and more that are used or too late. */
export const awards = collection<Award>('awardUserID', ({ rows }) => {
  // Leaves ids 1 to 30 and, of the gifts, 31.
  const ids = rows(couponRows)
    .filter(({ isGift, couponTittle }) => !isGift || couponTittle === '5元充电抵扣券')
    .map(coupon => coupon.id)
  // Gives coupons 4, 3 and 8, then 13 to 31. Of these 13 to 24 are used, 25 to 30 have run out
  // unused, and 4, 3, 8 and 31 can still be used. Changing the number of offers or coupons shifts
  // these groups.
  return [4, 3, 8, ...ids.slice(12)].map((couponId, index) => ({
    couponId,
    used: couponId > 12 && couponId <= 24,
    awardUserID: 9000 - index,
    userId: 1001,
    code: newCode(),
  }))
})

/** Points have bought this: it lies among the member's coupons. A gift that is none has its own way to them. */
export function giveVoucher(world: World, userId: number, title: string): void {
  // The title is the only link between a gift and its voucher. A title that matches no voucher
  // adds nothing and raises no error.
  const coupon = world.rows(couponRows).find(({ isGift, couponTittle }) => isGift && couponTittle === title)
  if (coupon)
    world.add(awards, awardUserID => ({ awardUserID, couponId: coupon.id, userId, code: newCode(), used: false }))
}

const isOver = (coupon: Coupon) => coupon.endTime < now()

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })
  /** A coupon as this user sees it. */
  function row({ rows }: World, { merchant, ...coupon }: Coupon, userId: number) {
    // Used copies count as well, so using a coupon doesn't allow another claim. With a limit of 3
    // and one copy held, `userCount` is 2.
    const own = rows(awards).filter(each => each.userId === userId && each.couponId === coupon.id)
    return { ...coupon, userCount: coupon.countLimit - own.length, dto: [merchant] }
  }
  const ownRow = (world: World, { awardUserID, code, couponId, userId }: Award) => {
    // An award must always point to an existing coupon, so coupons that somebody holds can't be
    // removed.
    const coupon = world.find(couponRows, couponId)!
    return {
      ...row(world, coupon, userId),
      awardUserID,
      awardQrcode: `/uploads/coupon/${code}.png`,
      beginDate: coupon.startTime,
      endDate: coupon.endTime,
    }
  }
  // A category that is missing, 0 or not a number lets every coupon through.
  const inCategory = (category: string | undefined) => (coupon: Coupon) =>
    !Number(category) || coupon.categoryId === Number(category)

  signedIn.get('/api/Coupon/GetCouponList', world => {
    const found = world
      .rows(couponRows)
      .filter(each => !isOver(each) && !each.isGift)
      .filter(inCategory(world.query.CategroyId))
    return ok(world.page(found).map(each => row(world, each, world.user.id)))
  })
  signedIn.get('/api/Coupon/GetCouponListByDealerID', world => {
    const { dealerId, TypeID } = world.query
    // Id and type must both match, as dealers, repair shops and the partner are numbered
    // separately and may share an id.
    const found = world
      .rows(couponRows)
      .filter(each => !isOver(each) && !each.isGift)
      .filter(({ merchant }) => merchant.operatorId === Number(dealerId) && merchant.operatorType === Number(TypeID))
    return ok(found.map(each => row(world, each, world.user.id)))
  })

  signedIn.post<{ couponId: number; wxName: string; tel: string }>('/api/Coupon/GetUsertCoupons', world => {
    const { couponId, wxName, tel } = world.body
    if (!isNamed(wxName) || !isPhoneOf(world, world.user, tel)) return refuse('用户信息不正确')
    const coupon = world.find(couponRows, couponId)
    // Gifts are refused here even when their id is sent directly, with the same answer as a coupon
    // that is unknown or over.
    if (!coupon || isOver(coupon) || coupon.isGift) return refuse('活动已结束')
    if (!coupon.amount) return refuse('已抢光')
    if (row(world, coupon, world.user.id).userCount < 1) return refuse('您已领取过了')
    // Nothing is awaited between the checks and this step, so two claims can't both take the last
    // one.
    coupon.amount--
    world.add(awards, awardUserID => ({
      awardUserID,
      couponId: coupon.id,
      userId: world.user.id,
      code: newCode(),
      used: false,
    }))
    return ok(1, '领取成功')
  })

  /* ── the user's own ── */
  const own = (world: World, userId: number) =>
    world
      .rows(awards)
      .filter(each => each.userId === userId)
      .map(award => ({ award, coupon: world.find(couponRows, award.couponId)! }))

  signedIn.get('/api/Coupon/GetMyAwardListByUid', world => {
    // Together with the two kinds of history this splits a user's awards without overlap: unused
    // and running here, used under status 1, unused and over under status 2.
    const found = own(world, world.user.id).filter(
      ({ award, coupon }) => !award.used && !isOver(coupon) && inCategory(world.query.CategroyId)(coupon),
    )
    return ok(world.page(found).map(({ award }) => ownRow(world, award)))
  })
  signedIn.get('/api/Coupon/GetMyAwardHistoryByStatu', world => {
    if (!['1', '2'].includes(world.query.statu!)) return refuse('优惠券状态不存在')
    const used = world.query.statu === '1'
    const found = own(world, world.user.id).filter(({ award, coupon }) =>
      used ? award.used : !award.used && isOver(coupon),
    )
    return ok(world.page(found).map(({ award }) => ownRow(world, award)))
  })
  verbs.signedIn.get('/api/Coupon/getUserCouponInfoById', world => {
    const award = world.find(awards, world.query.couponInId)
    // An unknown award and one of somebody else get the same answer, so the reply doesn't tell
    // whether the id exists.
    if (award?.userId !== world.user.id) return refuse('优惠券不存在')
    return award.used ? refuse('优惠券已使用') : ok(ownRow(world, award))
  })

  /** Pictures are fetched without a token, so the name of this one is the secret. */
  get('/uploads/coupon/:name', ({ request, rows }) => {
    // The code is compared as it was stored, in lower case; capitals are only for the drawing.
    const code = new URL(request.url).pathname.split('/').at(-1)!.replace('.png', '')
    if (!rows(awards).some(each => each.code === code)) return new Response('', { status: 404 })
    return sendCode(code.toUpperCase())
  })
})
