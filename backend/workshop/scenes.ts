/*
 * Plays out what happens in a workshop, so that a world can be filled with orders, receptions,
 * purchases and payments that fit together. Each scene gathers a form from the records at hand and
 * passes it to the functions that do the real work, such as `save`, `receive`, `buy` and `pay`. An
 * order usually goes from `come` through `finishAll` to `cash`; goods go from `reorder` to
 * `deliver`. Times are handed in by the caller and shifted from there, and the scenes change the
 * given world directly.
 */
import type { InspectionItem } from '../../src/maintenance/api/reception.ts'
import type { WorkOrderItem } from '../../src/maintenance/api/orders.ts'
import { sum } from '../../src/utils/money.ts'
import { dayFromNow, minutesAgo, today } from '../time.ts'
import { type World } from '../world.ts'
import { assigned, dispatch, finishWork, pass, start } from './building/tasks.ts'
import { buy, store, type PurchaseKept } from './buying/purchases.ts'
import { suppliers } from './buying/suppliers.ts'
import { cars } from './cars/cars.ts'
import { pay } from './money/paying.ts'
import { addProjects } from './orders/catalogue.ts'
import { linesOf } from './orders/jobs.ts'
import * as steps from './orders/orders.ts'
import { FULL, LABOUR, save, WASH, type Order } from './orders/orders.ts'
import { workshopAccounts } from './people/accounts.ts'
import { workshopWords } from './people/words.ts'
import { receive } from './reception/receptions.ts'
import { issue, partsOf } from './stock/issuing.ts'
import { parts } from './stock/parts.ts'
import { positions, warehouses } from './stock/places.ts'
import { batchesOf, stockOf } from './stock/stock.ts'

/* ── when ── */
export const at = (daysAgo: number, time: string) => `${dayFromNow(-daysAgo)}T${time}:00`
/** Earlier today: the shop is open from eight to half past six, and what began 400 minutes ago came first. A day that has
 *  just begun is shorter. */
export function earlier(minutes: number) {
  // Minutes gone by since a time of today, negative while it is still ahead.
  const since = (time: string) => (Date.now() - Date.parse(`${today()}T${time}`)) / 60_000
  // Minutes since closing, or 0 while the shop is open.
  const closed = Math.max(0, since('18:30:00'))
  // Minutes the shop has been open today. Until half past eight the count starts at midnight, as
  // there would be next to nothing to share out otherwise.
  const open = since(since('08:30:00') > 0 ? '08:00:00' : '00:00:00') - closed
  // At 10:00 the shop has been open for 120 minutes, so 400 shrinks to 120 and lands on 08:00. At
  // 20:30 it closed 120 minutes ago and was open long enough, so 60 becomes 180 and lands on
  // 17:30.
  return minutesAgo(closed + minutes * Math.min(1, open / 400))
}
export const later = (time: string, minutes: number) => {
  // Negative minutes lead to an earlier time.
  const shifted = minutesAgo((Date.now() - Date.parse(time)) / 60_000 - minutes)
  // Nothing happens in the future: ten minutes after something five minutes old is now.
  return shifted < minutesAgo(0) ? shifted : minutesAgo(0)
}

/* ── who ── */
export const staffOf = ({ rows }: World, companyId: number, job: RegExp) => {
  const there = rows(workshopAccounts).filter(row => row.companyId === companyId)
  const found = there.filter(({ jobName }) => job.test(jobName))
  // A shop without anyone in that job falls back to all its staff, in the order of the accounts.
  // Shop 2 has no inspector, so its manager, who comes first, does the checking.
  return (found.length ? found : there).map(({ id }) => id)
}

/* ── what ── */
export const washes = ['普通洗车', '普通洗车', '精洗', '货厢冲洗消毒', '普通洗车|内饰清洁']
/**
 * Each line of the text is one job for `come`, with several works parted by "|".
 */
export const repairs = `三电系统保养检查|减速器油更换+减速器油*2|空调滤芯更换+空调滤芯
前刹车片更换+前刹车片|制动液更换+制动液*2
轮胎更换*2+轮胎*2+气门嘴*2|动平衡*2+平衡块*4
动力电池检测|冷却液更换+动力电池冷却液
低压蓄电池更换+低压蓄电池
雨刮电机更换+雨刮电机+雨刮片*2
补胎|轮胎换位
四轮定位|转向拉杆球头更换+转向拉杆球头*2
空调加氟+制冷剂*4|冷凝器清洗
后刹车片更换+后刹车片|底盘螺栓紧固
三电系统保养检查|空调滤芯更换+空调滤芯
尾板液压维修+尾板液压油
减震器更换*2+前减震器*2+减震器顶胶*2
货厢锁具更换+货厢门锁
大灯总成更换+大灯总成+H4灯泡*2`.split('\n')

/**
 * Without a `companyId` the visit is to company 1, and without a `workType` it is `FULL`. `extra`
 * names additional projects, joined with "|".
 */
export interface Visit {
  companyId?: number
  carId: number
  time: string
  job: string
  workType?: number
  extra?: string
  more?: Partial<Order>
  /** the booking or reception that it is made from */
  from?: { prebookId?: number; meetcarId?: number }
  /** changes the lines before they are saved */
  touch?: (lines: Partial<WorkOrderItem>[]) => void
}

/** A car comes, and what shall be done is written down. */
export function come(
  world: World,
  { companyId = 1, carId, time, job, workType = FULL, extra, more = {}, from, touch }: Visit,
): Order {
  const car = world.find(cars, carId)!
  const itemlist = linesOf(world, job)
  // `touch` works on the list itself; what it returns is ignored.
  touch?.(itemlist)
  // Names must match whole, and one that isn't in the list is passed over.
  const added = world.rows(addProjects).filter(({ addProjectName }) => extra?.split('|').includes(addProjectName))
  // Later spreads win: `more` can replace any default before it, and `from` replaces even that.
  // The lines come last and can't be replaced this way; use `touch` for them.
  const sent = {
    ...{ customerCarId: carId, repairerUser: car.repairerUser, repairerTel: car.repairerTel, billingdate: time },
    ...{
      receiveUser: staffOf(world, companyId, /接车员/)[0]!,
      serviceType: workType === WASH ? 6 : 1,
      businessSource: 1,
    },
    ...{ inPlantMileage: workType === WASH ? 0 : car.nowMileage, inPlantOil: 60, visitType: 1, ...more, ...from },
    itemlist,
    additemlist: added.map(({ id: addProjectId, salsePrice }) => ({ addProjectId, unitPrice: salsePrice, number: 1 })),
  }
  return save(world, { companyId, workType }, sent as never)
}

/** What was looked at, as receptions keep it; by the name of what isn't as it should be: marks on it, or words */
export const looked = ({ rows }: World, code: string, wrong: Record<string, string | string[]> = {}): string =>
  JSON.stringify(
    rows(workshopWords)
      .filter(({ categoryCode }) => categoryCode === code)
      .map(({ dicName: label, dicValue: value }, index): InspectionItem => {
        // Being named at all makes an item wrong, even with an empty text. A text goes into
        // `desc`, a list into `code`, and an item not named gets status 1 with both empty.
        const found = wrong[label]
        const [desc, marks] = Array.isArray(found) ? ['', found] : [found ?? '', []]
        return { index: index + 1, label, value, desc, status: found === undefined ? 1 : 2, code: marks }
      }),
  )

/** A car is taken in, and looked over. */
export function arrive(world: World, carId: number, time: string, more: Record<string, unknown> = {}) {
  // The company is the car's own here, unlike in `come`. The car needs a mileage above 0, or
  // `receive` refuses it.
  const { companyId, repairerUser, repairerTel, nowMileage } = world.find(cars, carId)!
  // All five checks start out with nothing wrong; `more` comes last, so it can put in a check made
  // with `looked`.
  return receive(world, companyId, {
    ...{ customCarId: carId, sendRepairName: repairerUser, sendRepairTel: repairerTel, meetcarTime: time },
    ...{ hostUserId: staffOf(world, companyId, /接车员/)[0]!, inMileage: nowMileage, oilAmount: 55 },
    ...{ outExamine: looked(world, 'VisualInspection'), inExamine: looked(world, 'InteriorInspection') },
    ...{ batteryCheck: looked(world, 'BatteryCheck'), motorCheck: looked(world, 'MotorCheck') },
    ...{ eCUCheck: looked(world, 'ECUCheck'), ...more },
  })
}

export const send = (world: World, order: Order, builders: string, time: string) => {
  // Work that already has a task is left out, so sending an order a second time hands out only
  // what is new.
  const waiting = order.lines.filter(({ type, task }) => type === LABOUR && !task)
  dispatch(
    world,
    waiting.map(line => [order, line, builders]),
    time,
  )
}
export const storeman = (world: World, companyId: number) => staffOf(world, companyId, /仓管/)[0]!
export const placesOf = ({ rows }: World, companyId: number) =>
  rows(warehouses).filter(row => row.companyId === companyId && !row.status)
/** Tyres, oil and the like have a house of their own where there are two. */
export const houseFor = (world: World, companyId: number, partId: number) => {
  const places = placesOf(world, companyId)
  // With a single warehouse the last is also the first, so every part goes there. A shop with none
  // in use fails here.
  return places[[4, 8, 11].includes(world.find(parts, partId)!.partCategoryId) ? places.length - 1 : 0]!.id
}
export const shelfIn = ({ rows }: World, aepotId: number, partId: number) => {
  const shelves = rows(positions).filter(row => row.aepotId === aepotId && !row.status)
  // The remainder keeps a part on the same shelf while the shelves stay the same: part 10 among 4
  // shelves gets the one at index 2.
  return shelves[partId % shelves.length]!.id
}

/** "前刹车片*10+制动液*20" from a supplier, for a car or for the shelf */
export function reorder(
  world: World,
  companyId: number,
  wanted: string,
  time: string,
  { taxRate = 0, carNumber = '', urgent = 1 } = {},
) {
  // Each item needs its "*" and a count, since a missing count would become NaN, and its name must
  // be exactly that of a part.
  const itemlist = wanted.split('+').map(item => {
    const [name, count] = item.split('*')
    const {
      id: partId,
      yjcgprice: entryprice,
      ckprice: salsePrice,
    } = world.rows(parts).find(row => row.partName === name)!
    return { partId, number: Number(count), entryprice, salsePrice, taxRate, carNumber }
  })
  // The brand of the first part decides the supplier for the whole purchase, and some supplier's
  // name must begin with it.
  const maker = world.find(parts, itemlist[0]!.partId)!.partBrand
  const supplier = world.rows(suppliers).find(({ supplierName }) => supplierName.startsWith(maker))
  // `urgent` is the purchase's category, not a yes or no.
  const sent = { supplierId: supplier!.id, userId: storeman(world, companyId), categoryId: urgent, procureTime: time }
  return buy(world, companyId, { ...sent, itemlist })
}
/** What was ordered comes, or so much of each line. */
export function deliver(
  world: World,
  purchase: PurchaseKept,
  time: string,
  numbers = purchase.lines.map(({ number }) => number),
) {
  const { companyId } = purchase
  // `numbers` goes by the position of the line. For lines of 10 and 20, `[10]` brings the first in
  // full and nothing of the second.
  const came = purchase.lines.flatMap(({ id: lineId, partId }, index) => {
    const aepotId = houseFor(world, companyId, partId)
    const number = numbers[index] ?? 0
    return number ? [{ lineId, number, aepotId, aepotholdingsId: shelfIn(world, aepotId, partId) }] : []
  })
  // Each warehouse gets one entry, holding just the lines that go there.
  const houses = [...new Set(came.map(({ aepotId }) => aepotId))]
  return store(
    world,
    houses.map(aepotId => ({
      ...{ purchase, entrytime: time, entryuserId: storeman(world, companyId), aepotId },
      ...{ allDiscount: 0, freightprcie: 0, remarks: '', came: came.filter(line => line.aepotId === aepotId) },
    })),
  )
}
/** Before a part runs short the store man has bought new ones. */
function restock(world: World, job: Order, time: string) {
  const stock = stockOf(world, job.companyId)
  // Stock equal to the need also counts as short: with 2 left and 2 wanted, 12 more are bought,
  // and they arrive five minutes after being ordered.
  for (const { projectId, projectName, number } of partsOf(job))
    if ((stock.get(projectId) ?? 0) <= number)
      deliver(world, reorder(world, job.companyId, `${projectName}*12`, time), later(time, 5))
}

/** Takes the parts from the oldest batches. */
export function handOut(world: World, order: Order, time: string, lines = partsOf(order)) {
  const left = batchesOf(world, order.companyId)
  // A line of 4 takes 3 from a batch with 3 left and 1 from the next, which makes two picks. If
  // the batches hold less than the line wants, it gets what there is.
  const picks = lines.flatMap(line => {
    let open = line.number
    return left.flatMap(each => {
      const number = each.batch.partId === line.projectId ? Math.min(open, each.left) : 0
      open -= number
      // Lowered at once, so that a later line for the same part doesn't take the same pieces
      // again.
      each.left -= number
      return number ? [{ batchId: each.batch.id, number, lineId: line.id }] : []
    })
  })
  const exportuserId = storeman(world, order.companyId)
  // The first builder of the first task fetches the parts; without a task the store man is noted
  // for both sides.
  const receiveUserId = Number(assigned(order)[0]?.task.builderUser.split(',')[0] ?? exportuserId)
  if (picks.length) issue(world, order, picks, { exportuserId, receiveUserId, exporttime: time, remarks: '' })
}
/**
 * The order of steps matters. Tasks come first because `handOut` takes the receiver from them, and
 * restocking comes before it because it draws on the batches then in store. The purchase is dated
 * 90 minutes before `time`, so it also looks earlier than the handing out at 25 minutes after. The
 * tasks are read anew for starting, finishing and passing, and the order is completed last.
 */
export function finishAll(world: World, order: Order, builders: string, time: string) {
  const { companyId } = order
  send(world, order, builders, later(time, 10))
  restock(world, order, later(time, -90))
  handOut(world, order, later(time, 25))
  start([[order, assigned(order)]])
  finishWork([[order, assigned(order)]])
  pass([[order, assigned(order)]], staffOf(world, companyId, /质检员/)[0]!)
  steps.complete(order)
}

/** Takes the money: all at once, or some of it later. */
export function cash(world: World, order: Order, time: string, method = 2, credit = 0, due = '') {
  // The order must have its `jdinfo` by now, as the bill is read from there.
  const bill = order.jdinfo!.ssPrice
  const gzUserId = world.find(cars, order.customerCarId)!.customersId
  // A bill of 500 with 200 on credit leaves 300 to pay now.
  const now = sum([bill, -credit]).toNumber()
  // With everything on credit there is no payment line at all, rather than one of 0. The customer
  // who owns the car owes the rest. The last match takes the money: in shop 1 that is the
  // accountant, whose account comes after the receptionist's, and a shop without one leaves it to
  // reception.
  pay(world, order, {
    itemlist: now ? [{ payAcount: '', skPrice: now, sktype: method }] : [],
    ...{ gzPrice: credit, gzUserId, hkTime: due, gzRemark: credit ? '月底统一结算' : '' },
    ...{ skTime: time, skUserId: staffOf(world, order.companyId, /财务|接车员/).at(-1)!, skRemark: '' },
  })
}
