/*
 * Fills the freight books with a made-up history by calling the operations for issuing, taking,
 * delivering, owing and paying in turn, instead of writing rows itself. Times are given as minutes
 * before now, so a larger number is earlier and the story moves along with the clock. Fixed scenes
 * come first and show particular states; loops with drawn values then add the bulk. A step needs
 * the row that the step before it returned, so calls within a scene can't change places.
 */
import { STATUS } from '../../../src/freight/api/codes.ts'
import type { CargoInfo } from '../../../src/freight/api/cargo.ts'
import { netFreight, sharesOf, splitFreight, stillDue } from '../../../src/freight/api/sums.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { minutesAgo } from '../../time.ts'
import { fillByStory, type Collection, type World } from '../../world.ts'
import { stored } from '../vehicles/cars.ts'
import { issue, type Kind } from './issuing.ts'
import { bill, collect, expect, owe, pay } from './money.ts'
import { units } from './partners.ts'
import { wayOver } from './places.ts'
import {
  cargos,
  driverCars,
  orders,
  payables,
  payments,
  receipts,
  receivables,
  type Cargo,
  type Order,
} from './rows.ts'
import { paid, received } from './standing.ts'
import { proceed, send, take } from './trips.ts'

/**
 * All six are registered with the one story, since a single run of play writes to each of them.
 */
const books = [cargos, orders, payables, payments, receivables, receipts] as Collection<never>[]

/** Two months of freight, up to this morning. */
fillByStory(books, play)

/**
 * Minutes are the unit of all spans here. These constants get their values after play was
 * registered above, so play can only run once the module has loaded.
 */
const HOUR = 60
const DAY = 24 * HOUR
/** 黄建军, who shows every state */
const HUANG = 1
/**
 * Ids of rows in units, where load looks up the proportion; they must match the ids there.
 */
const [KEEPS_COLD, FURNITURE, BORDER, MARKET, PARTS] = [31, 32, 33, 34, 35]

/**
 * A cargo holds its truck as JSON text, not as an object.
 */
const truck = (value: string, activeTag: string[] = [], activeType: string[] = []) =>
  JSON.stringify({ value, activeTag, activeType })
const trucks = [
  truck('4.2米', ['带尾板'], ['厢式']),
  truck('微面'),
  truck('中面', ['双侧滑门']),
  truck('4.2米', ['纯电动', '可进市区'], ['厢式', '冷藏']),
  truck('6.8米', [], ['高栏']),
  truck('3.8米', ['带尾板', '双排座'], ['平板']),
]
/**
 * The names go by position in trucks; the gap steps over the third.
 */
const [BOX, SMALL, , COLD, LARGE] = trucks
/**
 * Numbers the pictures from 1: photos('goods', 3) stores goods1, goods2 and goods3.
 */
const photos = (name: string, count: number) =>
  Array.from({ length: count }, (_, index) => stored(picture.scene('depot', `${name}${index + 1}`)))
const voucher = (id: number) => stored(picture.paper('转账回单', id))

/** People agree on ten past, not on 10:13:27. */
const onTheClock = (time: string) => `${time.slice(0, 15)}0:00`
/** An hour of a day before, in minutes from now. */
const back = (days: number, hour: number) => days * DAY + (new Date().getHours() - hour) * HOUR

/**
 * What a scene says about a cargo. Only the age, the stops and the price are required; load fills
 * in the rest.
 */
interface Load {
  /** in minutes: how long ago it was issued, and in how long the truck must be there */
  ago: number
  soon?: number
  /**
   * Indexes into places: loading comes first, unloading last.
   */
  stops: number[]
  price: number
  kind?: Kind
  companyId?: number
  unit?: number
  /**
   * Spread last in load, so it wins over whatever is derived there.
   */
  more?: Partial<CargoInfo>
}

function load(
  world: World,
  { ago, soon = 3 * HOUR, stops, price, kind = 'open', companyId = 1, unit, more }: Load,
): Cargo {
  const { proportion = '' } = world.find(units, unit) ?? {}
  // The fees in more have to go in as well, because the shares are taken from what is left: 1000
  // with fees of 50 and 100 leaves 850.
  const base = netFreight({ price, ...more })
  // Later spreads win: defaults, then time and route, then the customer's split, then more.
  // Without a unit the split spreads nothing and driverPrice stays the whole price.
  return issue(
    world,
    companyId,
    kind,
    {
      ...{
        status: STATUS.published,
        ascription: 1,
        ascriptionId: String(companyId),
        useCarType: '1',
        carType: BOX,
        price,
        driverPrice: price,
      },
      ...{ useCarTime: onTheClock(minutesAgo(ago - soon)), ...wayOver(...stops) },
      ...(unit && { cooperationId: unit, proportion, ...splitFreight(base, sharesOf(proportion)[0]) }),
      ...more,
    },
    minutesAgo(ago),
  )
}

/** Loaded and delivered so many minutes after it was taken. */
function bring(world: World, cargo: Cargo, order: Order, ago: number, arriveImg = '', cancelReason = ''): Order {
  // Loading must come before delivery, as proceed refuses a step out of turn. A larger ago is
  // earlier: taken 395 minutes ago means loaded 345 and delivered 195 minutes ago. Below 200 the
  // delivery would lie in the future.
  proceed(world, cargo, order, { orderStatus: STATUS.loaded }, minutesAgo(ago - 50))
  proceed(world, cargo, order, { orderStatus: STATUS.delivered, arriveImg, cancelReason }, minutesAgo(ago - 200))
  return order
}
/**
 * Runs a load from issue to delivery, taken 25 minutes after it was issued. The remark ends up in
 * cancelReason, which proceed stores on delivery too.
 */
const trip = (world: World, given: Load, driverId: number, arriveImg?: string, remark?: string) => {
  const cargo = load(world, given)
  const taken = given.ago - 25
  return {
    cargo,
    order: bring(world, cargo, take(world, cargo, driverId, minutesAgo(taken)), taken, arriveImg, remark),
  }
}

function play(world: World): void {
  /* ── what waits ── */
  load(world, {
    ...{ ago: 35, stops: [1, 2, 6], price: 680, unit: KEEPS_COLD },
    more: {
      ...{ carType: COLD, volume: '18', ton: '3.5', cconsigneeTel: '13600020031' },
      ...{ remark: '冷藏0-4℃，到虎门先卸6托，其余到松山湖冷库。进库需戴安全帽。', imgs: photos('goods', 3) },
    },
  })
  load(world, {
    ...{ ago: 50, soon: 5 * HOUR, stops: [7, 9], price: 1000, unit: BORDER, kind: 'dispatch' },
    more: { messageMoney: 50, depositMoney: 100, carType: LARGE, volume: '40', imgs: photos('parcels', 2) },
  })
  // Ascription 3 reserves the load: isFor looks for the driver's companyId in the comma list.
  load(world, {
    ...{ ago: 80, stops: [0, 2], price: 360 },
    more: { ascription: 3, ascriptionId: '1,2', ascriptionName: '宝安城配一队,龙岗冷链二队' },
  })
  // With ascription 4 the list holds ids of drivers instead. Issued 15 minutes ago and due within
  // 70, the truck is wanted about 55 minutes from now, cut down to full ten minutes.
  load(world, {
    ...{ ago: 15, soon: 70, stops: [0, 7], price: 180, unit: PARTS },
    more: { ascription: 4, ascriptionId: String(HUANG), ascriptionName: '黄建军', carType: SMALL, useCarType: '2' },
  })
  // With ascription 2 the list holds companies.
  load(world, {
    ...{ ago: 110, stops: [1, 9], price: 420, companyId: 2 },
    more: { ascription: 2, ascriptionId: '2', ascriptionName: '鹏程绿运深圳分公司' },
  })
  load(world, { ago: 20, soon: 20 * HOUR, stops: [4, 0], price: 560, unit: FURNITURE, more: { status: STATUS.kept } })

  /* ── what 黄建军 drives ── */
  const taken = load(world, {
    ago: 90,
    stops: [0, 2],
    price: 390,
    unit: PARTS,
    more: { remark: '到门岗登记后走2号门' },
  })
  // Nothing follows, so this one stays at taken.
  take(world, taken, HUANG, minutesAgo(60))
  const driven = load(world, { ago: 4 * HOUR, stops: [1, 6, 2], price: 520, more: { servicePrice: 60, volume: '12' } })
  proceed(
    world,
    driven,
    take(world, driven, HUANG, minutesAgo(3.5 * HOUR)),
    { orderStatus: STATUS.loaded },
    minutesAgo(2 * HOUR),
  )
  // Delivered, but without a payable, so statusOf still tells the stage itself.
  trip(
    world,
    { ago: 7 * HOUR, stops: [0, 5], price: 760.5, unit: MARKET, more: { servicePrice: 80, imgs: photos('tiles', 1) } },
    HUANG,
    photos('arrived', 3).join(),
    '收货人要求放在3号月台，已签回单。',
  )
  // From here on a payable exists, and statusOf goes by the money: nothing is paid on this one, so
  // it is settling.
  const open = trip(world, { ago: 2 * DAY, stops: [7, 5], price: 1000 }, HUANG)
  owe(world, open.order, '', minutesAgo(1.5 * DAY))
  const half = trip(world, { ago: 3 * DAY, stops: [5, 7], price: 1000 }, HUANG)
  const partly = owe(world, half.order, '分两次付', minutesAgo(2.6 * DAY))
  // A part payment: stateOf gives 1 for the payable, while the cargo remains settling.
  pay(world, partly, { amount: 400, paytime: minutesAgo(DAY), remark: '首付', payImg: voucher(1) })
  const done = trip(
    world,
    { ago: 6 * DAY, stops: [2, 3], price: 850, unit: FURNITURE },
    HUANG,
    photos('sofa', 2).join(),
  )
  const settled = owe(world, done.order, '', minutesAgo(5 * DAY))
  // Pays the exact amount of the payable, which leaves nothing due and turns the cargo to settled.
  pay(world, settled, { amount: settled.amount, paytime: minutesAgo(4 * DAY), remark: '', payImg: voucher(2) })
  const billed = bill(world, done.cargo, minutesAgo(5 * DAY))
  // Kept apart because the customer who pays in part below uses it again with another amount and
  // remark.
  const rest = { remark: '', payType: 3, collectionTime: minutesAgo(2 * DAY), payImg: voucher(3) }
  collect(world, billed, { ...rest, amount: billed.amount })

  for (const [kind, reason] of [
    ['open', '车辆临时故障，无法按时到达'],
    ['dispatch', '货物超重'],
  ] as const) {
    const more = kind === 'dispatch' ? { messageMoney: 30, depositMoney: 50 } : {}
    const cargo = load(world, { ago: 9 * HOUR, stops: [8, 0], price: 480, kind, unit: PARTS, more })
    const order = take(world, cargo, HUANG, minutesAgo(8 * HOUR))
    // Half an hour after taking: proceed allows cancelling only from taken, and only with a
    // reason.
    proceed(world, cargo, order, { orderStatus: STATUS.cancelled, cancelReason: reason }, minutesAgo(7.5 * HOUR))
  }

  /* ── what staff have recorded ── */
  const named = (given: Load, driverId: number) => {
    // Recorded orders go through send rather than take, so the check for a published cargo is
    // skipped and the order bears the time of issue.
    const cargo = load(world, { ...given, kind: 'recorded', more: { ascription: 0, ascriptionId: '', ...given.more } })
    return { cargo, order: send(world, cargo, driverId, minutesAgo(given.ago)) }
  }
  named({ ago: 70, stops: [3, 8], price: 620, unit: MARKET }, 2)
  const lost = named({ ago: 30 * DAY, stops: [3, 2], price: 540, unit: MARKET }, 3)
  bring(world, lost.cargo, lost.order, 30 * DAY)
  expect(owe(world, lost.order, '货损待定责', minutesAgo(28 * DAY)), 0, 3)

  /* ── what customers owe ── */
  const late = trip(world, { ago: 16 * DAY, stops: [7, 10], price: 5200, unit: BORDER }, 5)
  collect(world, bill(world, late.cargo, minutesAgo(15 * DAY)), { ...rest, amount: 2000, remark: '先付一部分' })
  const never = trip(world, { ago: 58 * DAY, stops: [3, 4], price: 460, unit: MARKET }, 8)
  expect(bill(world, never.cargo, minutesAgo(55 * DAY)), 0, 3)

  /* ── the rest of an ordinary morning, and two months before it ── */
  const chance = random('freight')
  // Draws only from drivers in driverCars.
  const drivers = world.rows(driverCars).map(({ driverId }) => driverId)
  const any = (ago: number): Load => {
    const from = chance.whole(0, 9)
    // The added 1 to 8, wrapped at 10, keeps the end apart from the start: 7 plus 5 gives stop 2.
    const stops = [from, (from + chance.whole(1, 8)) % 10]
    // A distance of 100 gives 33, times ten 330; a distance of 30 gives 100 and is lifted to 120.
    // Some prices then get 0.5 or 8 on top, so that not all are round.
    const price = Math.max(120, Math.round(wayOver(...stops).distance * 0.33) * 10) + chance.pick([0, 0, 0, 0.5, 8])
    const unit = chance.share() < 0.6 ? chance.pick([KEEPS_COLD, FURNITURE, BORDER, MARKET, PARTS]) : undefined
    const companyId = chance.pick([1, 1, 2, 3])
    const useCarType = chance.pick(['1', '1', '2'])
    const more = { useCarType, carType: chance.pick(trucks), volume: String(chance.whole(2, 20)) }
    return { ago, stops, price, unit, companyId, more }
  }
  for (let number = 0; number < 9; number++) load(world, any(40 + number * 23))
  load(world, { ...any(130), more: { ascription: 3, ascriptionId: '1', ascriptionName: '宝安城配一队' } })
  load(world, { ...any(65), more: { ascription: 4, ascriptionId: '1,2', ascriptionName: '黄建军,马俊杰' } })
  // Each is taken 20 minutes after issue. The first two stay at taken, the other three were loaded
  // 40, 45 and 50 minutes ago.
  for (let number = 0; number < 5; number++) {
    const cargo = load(world, any(100 + number * 17))
    const order = take(world, cargo, chance.pick(drivers), minutesAgo(80 + number * 17))
    if (number > 1) proceed(world, cargo, order, { orderStatus: STATUS.loaded }, minutesAgo(30 + number * 5))
  }
  for (let number = 0; number < 110; number++) {
    // Number 0 falls one day back and number 109 sixty, so about two trips share a day.
    const age = back(1 + Math.floor(number * 0.55), chance.whole(6, 16))
    const { cargo, order } = trip(world, any(age), chance.pick(drivers))
    const remark = ''
    // The age decides how far the money is: over 4 days it is owed, over 7 half is paid, over 9
    // all of it.
    if (age > 4 * DAY) {
      const payable = owe(world, order, remark, minutesAgo(age - 2 * DAY))
      const paytime = minutesAgo(Math.max(60, age - 7 * DAY))
      const first = Math.floor(payable.amount / 2)
      if (age > 7 * DAY) pay(world, payable, { amount: first, paytime, remark, payImg: '' })
      // Read after the first payment, so it is the exact remainder: of 760.5 the first half is 380
      // and the rest 380.5.
      const amount = stillDue(payable.amount, paid(world, payable))
      if (age > 9 * DAY) pay(world, payable, { amount, paytime, remark, payImg: voucher(number) })
    }
    // Only a load with a customer is billed, two days or more after the bill's date; collection
    // needs 24 days.
    if (cargo.cooperationId && age > 6 * DAY) {
      const receivable = bill(world, cargo, minutesAgo(age - 4 * DAY))
      const amount = stillDue(receivable.amount, received(world, receivable))
      const collectionTime = minutesAgo(Math.max(90, age - 20 * DAY))
      const payType = chance.pick([1, 3, 3])
      if (age > 24 * DAY) collect(world, receivable, { amount, payType, collectionTime, remark, payImg: '' })
    }
  }
}
