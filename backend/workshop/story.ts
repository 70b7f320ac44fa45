/*
 * Plays a story through the backend's own steps, so that the books start out filled with stock,
 * purchases, bookings, receptions, orders and payments that fit together. First come hand-made
 * records that show one situation each, then two months of random business for every shop. Records
 * name each other by ids that follow from the order of creation, so a step inserted in the middle
 * shifts the ids that later steps and the tests rely on. Times are given as days or minutes back
 * from now, which keeps the story recent whenever it is played.
 */
import type { WorkOrderItem } from '../../src/maintenance/api/orders.ts'
import { sum } from '../../src/utils/money.ts'
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { dayFromNow } from '../time.ts'
import { fillByStory, type Collection, type World } from '../world.ts'
import { assigned, dispatch, finishWork, interrupt, pass, reject, start } from './building/tasks.ts'
import { purchases, store, type PurchaseKept } from './buying/purchases.ts'
import { planReturn, returnable, returns, sendBack } from './buying/returns.ts'
import { cars, photos } from './cars/cars.ts'
import { creditOf, pay, repay, repayments } from './money/paying.ts'
import { labour } from './orders/catalogue.ts'
import * as steps from './orders/orders.ts'
import { FULL, LABOUR, orders, QUICK, settle, WASH, type Order } from './orders/orders.ts'
import { lastIds } from './numbers.ts'
import { workshopAccounts, workshopCompanies } from './people/accounts.ts'
import { bookings } from './reception/bookings.ts'
import { receptions } from './reception/receptions.ts'
import { partsOf } from './stock/issuing.ts'
import { parts } from './stock/parts.ts'
import { batchesOf, entries, removals, takeIn, takeOut } from './stock/stock.ts'
import {
  arrive,
  at,
  cash,
  come,
  deliver,
  earlier,
  finishAll,
  handOut,
  houseFor,
  later,
  looked,
  placesOf,
  reorder,
  repairs,
  send,
  shelfIn,
  staffOf,
  storeman,
  type Visit,
  washes,
} from './scenes.ts'

/**
 * The row types differ, so a cast brings the collections into one list. `lastIds` is among them
 * because ids handed out during the story belong to the same state.
 */
const books = [
  lastIds,
  bookings,
  receptions,
  orders,
  repayments,
  purchases,
  returns,
  entries,
  removals,
] as unknown as Collection<never>[]
/** Two months in the company, its shops and a stranger's, and records that show one thing each. */
fillByStory(books, play)

function play(world: World): void {
  // Stock comes first because returns and stock-outs need batches to draw on. Appointments precede
  // the orders that name receptions 3002 and 3003 and booking 6003. The random months come last,
  // so the hand-made orders keep the ids 1 to 21.
  for (const { id } of world.rows(workshopCompanies)) stockUp(world, id)
  purchasesToSee(world)
  appointments(world)
  ordersToSee(world)
  for (const { id } of world.rows(workshopCompanies)) twoMonths(world, id)
}

/** They lie in three batches and two warehouses. */
const PADS = 1018

/** What lay on the shelves when the books began. One part was never there. */
function stockUp(world: World, companyId: number) {
  // Each shop draws from a generator made for its own name, so a change in one shop's draws leaves
  // the others as they are.
  const chance = random(`workshop stock ${companyId}`)
  // An entry names a single warehouse, so the opening stock is one entry per warehouse.
  for (const { id: aepotId } of placesOf(world, companyId)) {
    // `houseFor` settles which warehouse a part belongs to, so no part is stocked twice. 电机控制器 is
    // left out on purpose: order 13 waits for it, and purchase 806 is to bring it.
    const kept = world
      .rows(parts)
      .filter(({ id, partName }) => partName !== '电机控制器' && houseFor(world, companyId, id) === aepotId)
    // Dated 75 days back, before the 60 days of `twoMonths`, so these batches sort as the oldest.
    // `takeIn` refuses a count of 0, which is why the draws start at 1 or 3.
    takeIn(world, {
      ...{ companyId, entrytype: 5, entrytime: at(75, '09:00'), entryuserId: storeman(world, companyId), aepotId },
      ...{ procureId: 0, allDiscount: 0, freightprcie: 0, remarks: '期初盘点' },
      lines: kept.map(({ id: partId, yjcgprice }) => ({
        ...{ partId, procureitemId: 0, aepotholdingsId: shelfIn(world, aepotId, partId), entryprice: yjcgprice },
        count: partId === PADS ? 4 : yjcgprice > 500 ? chance.whole(1, 2) : chance.whole(3, 12),
        ...{ taxRate: 0, noTaxAmount: yjcgprice, taxAmount: 0, carNumber: '' },
      })),
    })
  }
}

/** Purchases in each state, goods that went back, and some that wait to go out. */
function purchasesToSee(world: World) {
  const plateOf = (carId: number) => world.find(cars, carId)!.carNumber
  // Purchases are written as text, with `+` between the parts and `*` before the quantity.
  reorder(world, 1, '前减震器*6+后减震器*6+减震器顶胶*12+转向拉杆球头*10', at(1, '10:20'), { taxRate: 13 }) // 801: nothing came
  const half = reorder(world, 1, '前刹车片*10+后刹车片*10+制动液*24', at(5, '09:40'), { taxRate: 13 }) // 802: half of it
  // The counts go line by line: 10 of 10, 4 of 10 and 0 of 24, so 14 of 44 came and 30 are still
  // open. Without a list, as for 803, everything comes.
  deliver(world, half, at(3, '15:10'), [10, 4, 0])
  deliver(world, reorder(world, 1, '大灯总成*3+尾灯总成*4+H4灯泡*20', at(16, '11:00')), at(14, '10:30')) // 803: all of it
  const back = (purchase: PurchaseKept, share: number, time: string) => {
    // Sends back a share of what is left of every batch, rounded up so that a small remainder
    // never becomes 0: half of 3 would be 2.
    const itemlist = returnable(world, purchase).map(({ batch, left }) => ({
      ...{ stockId: batch.id, returnPrice: batch.entryprice, number: Math.ceil(left * share) },
    }))
    const sent = { userId: 6, returnType: 2, returnTime: time, remarks: '包装破损', itemlist }
    // The return is planned and sent in one go, so its goods have left the stock.
    sendBack(world, planReturn(world, purchase, sent as never))
  }
  // 804 goes back by half and 805 whole. The second round lies nine days further back: bought 31
  // days ago, delivered 29 and returned 27, against 22, 20 and 18.
  for (const [index, share] of [0.5, 1].entries()) {
    const purchase = reorder(world, 1, ['后视镜总成*4+前保险杠*2', '冷凝器*2'][index]!, at(22 + index * 9, '14:00')) // 804, 805
    deliver(world, purchase, at(20 + index * 9, '09:20'))
    back(purchase, share, at(18 + index * 9, '16:00'))
  }
  // Car 513 is the one of order 13. That order is written further down but opened 140 minutes ago,
  // so in story time this purchase, 100 minutes ago, follows it.
  const urgent = { carNumber: plateOf(513), urgent: 3 }
  reorder(world, 1, '电机控制器*1', earlier(100), urgent) // 806: for the car that waits for it

  const pads = reorder(world, 1, '前刹车片(微面)*8', at(10, '09:00')) // 807
  // `store` is called directly because the eight pieces are split over two warehouses: 5 in
  // warehouse 1 eight days ago, 3 in warehouse 2 seven days ago.
  for (const [index, number] of [5, 3].entries())
    store(world, [
      {
        ...{ purchase: pads, entrytime: at(8 - index, '10:00'), entryuserId: 6, aepotId: index + 1, allDiscount: 0 },
        ...{ freightprcie: 15, remarks: '', came: [{ lineId: pads.lines[0]!.id, number, aepotholdingsId: 0 }] },
      },
    ])

  // Plans a stock-out without asking `mustBeThere`, so that more can be wanted than there is. With
  // `isDone` false it doesn't lower the stock until `carryOut` runs.
  const waiting = (exporttype: number, wanted: Record<string, number>, minutes: number, receiveUserId: number) => {
    const left = batchesOf(world, 1)
    const lines = Object.entries(wanted).map(([name, number]) => {
      const part = world.rows(parts).find(({ partName }) => partName === name)!
      // Batches are sorted by age, so the first match is the oldest batch of the part, even if
      // nothing is left of it.
      return { batchId: left.find(({ batch }) => batch.partId === part.id)!.batch.id, number, lineId: 0 }
    })
    // A stock-out names one warehouse, taken here from the first line, so parts asked for together
    // should lie in the same one.
    const aepotId = left.find(({ batch }) => batch.id === lines[0]!.batchId)!.entry.aepotId
    takeOut(world, {
      ...{ companyId: 1, exporttype, exporttime: earlier(minutes), exportuserId: 6, receiveUserId, aepotId, lines },
      ...{ workOrderId: 0, returnId: 0, isDone: false, remarks: '' },
    })
  }
  waiting(3, { 清洗剂: 2, 润滑脂: 1 }, 50, 3)
  waiting(4, { 喇叭: 1 }, 110, 0)
  // more than there is
  waiting(2, { 玻璃水: 99 }, 160, 0)
}

/** Bookings in each state, and cars that were taken in: with and without damage, photos, an order. */
function appointments(world: World) {
  // Writes straight into the rows and numbers by their count, so the first call makes 6001, the
  // second 6002 and so on. `at` counts days back, hence the minus sign for a booking that lies
  // ahead.
  const book = (carId: number, daysFromNow: number, time: string, state: number, pbprojectId: number, remark = '') =>
    void world.rows(bookings).push({
      ...{
        id: 6001 + world.rows(bookings).length,
        companyId: 1,
        customerCarId: carId,
        status: state,
        pbprojectId,
        remark,
      },
      ...{ prebooktime: at(-daysFromNow, time), hostUserId: 2, followUserId: carId % 3 ? 0 : 1 },
    })
  // opened below: by a reception with an order, by a reception alone, by an order
  book(506, 0, '09:30', 1, 902)
  book(515, 0, '10:00', 1, 901)
  book(525, 0, '10:30', 0, 906, '保险公司已定损')
  // These are 6004 to 6010, two a day from today on, at 14:00 and 16:30. The seventh, car 534,
  // falls on the third day from now and starts over with project 901.
  for (const [index, carId] of [508, 530, 531, 532, 516, 533, 534].entries())
    book(
      carId,
      Math.floor(index / 2),
      ['14:00', '16:30'][index % 2]!,
      0,
      901 + (index % 6),
      index ? '' : '客户会晚到半小时',
    )
  for (const [index, carId] of [509, 535, 517].entries()) book(carId, index + 1, '09:00', 1, 903 + index)
  // `index - 3` puts these two in the past, three days and two days ago.
  for (const [index, carId] of [536, 518].entries()) book(carId, index - 3, '11:00', 2, 901, '客户取消')

  const damaged = {
    outExamine: looked(world, 'VisualInspection', { 前保险杠: ['1', '4'], 右前门: ['2'] }),
    inExamine: looked(world, 'InteriorInspection', { 座椅: '驾驶位破损', 随车工具: '' }),
    img: photos(picture.scene('shop', 'in1'), picture.car('lighttruck', 102, 'front'), picture.scene('depot', 'in2')),
    ...{ customSign: photos(picture.signature('周海')), errorDescription: '低速转向时右前轮异响' },
  }
  // Ids follow the order of these calls, not their times. Orders 2 and 17 name 3002 and 3003, so a
  // further reception belongs at the end.
  arrive(world, 519, earlier(20), damaged) // 3001
  arrive(world, 506, earlier(90), { prebookId: 6001 }) // 3002
  arrive(world, 526, earlier(25)) // 3003
  arrive(world, 515, earlier(75), { prebookId: 6002 }) // 3004
  const old = { outExamine: '[]', inExamine: '[]', batteryCheck: '', motorCheck: '', eCUCheck: '' }
  arrive(world, 520, at(9, '15:10'), old) // 3005
}

/** Orders that show one thing each; see their ids. */
function ordersToSee(world: World) {
  // Goes by position: the third and fourth accounts must be builders. Their ids become texts
  // because `builderUser` is a text that may list several, joined by commas.
  const [, , builder, second] = world.rows(workshopAccounts).map(({ id }) => String(id)) as [
    string,
    string,
    string,
    string,
  ]
  const both = `${builder},${second}`
  const done = (visit: Visit) => {
    const order = come(world, visit)
    finishAll(world, order, builder, visit.time)
    return order
  }
  // Each helper goes one stage further than the one before: `come` opens, `done` finishes the
  // work, `settled` fixes the bill 150 minutes after the visit. Payment is left to the caller.
  const settled = (visit: Visit, agreed = {}) => {
    const order = done(visit)
    settle(order, { ...agreed, jDtime: later(visit.time, 150) })
    return order
  }
  /** 300.30 in all */
  const oddBill = {
    job: '前刹车片更换+前刹车片',
    // The labour is set to 132.30, which leaves 168.00 of the bill for the part.
    touch: ([work]: Partial<WorkOrderItem>[]) => void (work!.unitPrice = 132.3),
  }

  // 1 to 7: an order in each state, in the order of the states
  come(world, {
    ...{ carId: 501, time: earlier(35), job: repairs[0]!, extra: '检测费' },
    more: { errorDescribe: '仪表报动力受限，偶发', remarks: '客户下午五点来取车' },
    touch: lines => void (lines[0]!.builderUser = both),
  })
  const quoted = come(world, {
    ...{ carId: 506, time: earlier(80), job: `${repairs[1]}|${repairs[5]}`, from: { meetcarId: 3002 } },
    // The fourth line comes to 33.33 × 3 × 0.85 = 84.9915, which gives the order a total with more
    // than two decimals for the settlement to round.
    touch: lines => void Object.assign(lines[3]!, { unitPrice: 33.33, number: 3, discount: 85 }),
  })
  steps.quote(quoted)
  // Opens order 3, so it has to stand between 2 and 4.
  inEveryState(world, builder, second)
  done({ carId: 510, time: earlier(260), job: repairs[2]!, extra: '废油处理费' })
  settled({ carId: 502, time: earlier(330), ...oddBill })
  const dropped = come(world, { carId: 522, time: earlier(300), job: repairs[7]! })
  steps.cancel(world, dropped, '客户改约下周')
  const paid = settled({ carId: 523, time: earlier(400), job: repairs[4]! }, { gSprice: 12.5, allDiscounts: 2.5 })
  // Only the first half is rounded. The second payment is the bill less the first, because two
  // rounded halves of an odd cent would miss the bill.
  const half = Number((paid.jdinfo!.ssPrice / 2).toFixed(2))
  pay(world, paid, {
    itemlist: [half, sum([paid.jdinfo!.ssPrice, -half]).toNumber()].map((skPrice, index) => ({
      ...{ payAcount: '', skPrice, sktype: index + 1 },
    })),
    ...{ skTime: earlier(180), skUserId: 2, skRemark: '一半现金，一半微信' },
  })

  // 8 to 10: credits that are not due yet, overdue and partly repaid, and repaid
  const onCredit = (carId: number, daysAgo: number, due: number, job: string) => {
    // All but 100 of the bill goes on credit. A negative `due` lies in the past; in the three
    // calls below it falls 30 days after the visit, as in 48 days ago and 18 days overdue.
    const order = settled({ carId, time: at(daysAgo, '10:20'), job })
    cash(world, order, at(daysAgo, '16:40'), 4, order.jdinfo!.ssPrice - 100, dayFromNow(due))
    return order
  }
  const payBack = (order: Order, amount: number, daysAgo: number) =>
    repay(world, order.companyId, {
      ...{ oweList: [{ oweId: order.id, ssPrice: amount }], skUserId: 7, skTime: at(daysAgo, '11:05'), remarks: '' },
      itemlist: [{ payAcount: '', skPrice: amount, sktype: 4 }],
    })
  onCredit(503, 6, 24, repairs[2]!)
  payBack(onCredit(507, 48, -18, repairs[12]!), 200, 12)
  const back = onCredit(511, 52, -22, repairs[8]!)
  // Repays exactly what `cash` recorded as credit on the order, so nothing stays open.
  payBack(back, back.payInfo!.gzPrice, 25)

  // 11: 30 labour lines and 60 parts; 12: a part without its labour line; 13: needs the part that is sold out
  const every = world.rows(labour).filter(({ categoryId }) => categoryId < 8)
  const needed = world.rows(parts)
  // Takes the parts in pairs by position: the first labour line gets parts 0 and 1, the thirtieth
  // 58 and 59. It needs at least 30 labour lines below category 8 and 60 parts. The inner `second`
  // is a part and hides the builder of that name.
  const large = every.slice(0, 30).map(({ name }, index) => {
    const [first, second] = [needed[index * 2]!, needed[index * 2 + 1]!]
    return `${name}+${first.partName}+${second.partName}`
  })
  come(world, { carId: 504, time: earlier(55), job: large.join('|'), more: { errorDescribe: '事故车，全车检修' } })
  come(world, {
    ...{ carId: 512, time: earlier(95), job: repairs[6]!.replace('补胎', '补胎+气门嘴') },
    // `lines[1]` is the part that `replace` has put right behind its labour; its link is
    // overwritten once the lines are made.
    touch: lines => void (lines[1]!.belongManHourId = 150),
  })
  const short = come(world, { carId: 513, time: earlier(140), job: '电机控制器更换+电机控制器+电机接插件*2' })
  send(world, short, second, earlier(130))
  steps.build(short)

  // 14 and 15: a quick order, completed; an insurance claim
  done({ carId: 524, time: earlier(210), job: '雨刮电机更换+雨刮片*2', workType: QUICK })
  come(world, {
    ...{ carId: 525, time: earlier(120), job: '前保险杠喷漆+前保险杠|车门钣金修复', from: { prebookId: 6003 } },
    more: { serviceType: 2, insuranceId: 1, loseAmount: 1380, loseName: '李定损', errorDescribe: '右前侧刮碰' },
  })
  // 16: sent back after it was completed
  const again = done({ carId: 514, time: earlier(380), job: repairs[9]! })
  steps.rework(again)

  // 17 to 20: washes, opened, in work, completed and paid
  const wash = (carId: number, minutes: number) => ({ carId, time: earlier(minutes), job: washes[2]!, workType: WASH })
  come(world, { ...wash(526, 15), from: { meetcarId: 3003 } })
  const washing = come(world, wash(527, 30))
  send(world, washing, second, earlier(28))
  start([[washing, assigned(washing)]])
  done(wash(528, 70))
  cash(world, settled(wash(529, 190)), earlier(150), 2)

  // 21: needs parts from three batches in two warehouses
  const pads = come(world, { carId: 508, time: earlier(65), job: '前刹车片更换*2+前刹车片(微面)*10' })
  send(world, pads, builder, earlier(60))
}

/** 3: a task in each state, and parts that were handed out, in part and not at all */
function inEveryState(world: World, builder: string, second: string) {
  const order = come(world, {
    ...{ carId: 505, time: earlier(200), extra: '加急费' },
    job: '三电系统保养检查|空调滤芯更换+空调滤芯|前刹车片更换+前刹车片|四轮定位|补胎|动平衡*2|雨刮电机更换+雨刮电机+雨刮片*2',
    more: { errorDescribe: '刹车异响，方向跑偏，雨刮不回位', remarks: '' },
  })
  const work = order.lines.filter(({ type }) => type === LABOUR)
  // The first labour line isn't sent at all. The other six become tasks 0 to 5, and the third of
  // them goes to both builders.
  dispatch(
    world,
    work
      .slice(1)
      .map((line, index) => [order, line, index === 2 ? `${builder},${second}` : index % 2 ? second : builder]),
    earlier(185),
  )
  const tasks = assigned(order)
  // Each step takes a smaller slice, so the tasks stop at different stages: 0 is only sent, 1 is
  // in work, 2 is interrupted, 3 is finished, 4 has passed the check and 5 is turned down. A task
  // must be started before it can be interrupted or finished.
  start([[order, tasks.slice(1)]])
  interrupt([[order, tasks.slice(2, 3)]], '等待配件')
  finishWork([[order, tasks.slice(3)]])
  pass([[order, tasks.slice(4, 5)]], 5)
  reject([[order, tasks.slice(5)]], 5, '雨刮仍有异响')
  // Of the four parts the second is handed out in full and the fourth only 1 of 2; the first and
  // third stay on the shelf.
  const [, pads, , blades] = partsOf(order)
  handOut(world, order, earlier(170), [pads!, { ...blades!, number: 1 }])
}

/** What was repaired and washed before, some on every day. */
function twoMonths(world: World, companyId: number) {
  const chance = random(`workshop orders ${companyId}`)
  // Cars without a plate are left out.
  const theirs = world.rows(cars).filter(car => car.companyId === companyId && car.carNumber)
  const builders = staffOf(world, companyId, /施工员/).map(String)
  // Runs from the oldest day to yesterday, so ids rise with time and today holds only the
  // hand-made orders.
  for (let day = 60; day > 0; day--) {
    // Shop 1 gets 1 to 4 orders a day, shop 4 one every twelfth day, the others 0 or 1. `??` keeps
    // the 0 of shop 4, where `||` would draw again. The object is built in full for every shop, so
    // the first draw always happens.
    const busy = { 1: chance.whole(1, 4), 4: day % 12 ? 0 : 1 }[companyId] ?? chance.whole(0, 1)
    for (let turn = 0; turn < busy; turn++) {
      const isWash = chance.share() < 0.35
      // Turns start at 8, 10, 12 and 14 o'clock. Minutes begin at 10, so they need no padding.
      const time = at(day, `${String(8 + turn * 2).padStart(2, '0')}:${chance.whole(10, 55)}`)
      const car = chance.pick(theirs)
      const job = chance.pick(isWash ? washes : repairs)
      const from = chance.share() < 0.3 ? { meetcarId: arrive(world, car.id, later(time, -12)).id } : {}
      const order = come(world, { companyId, carId: car.id, time, job, workType: isWash ? WASH : FULL, from })
      if (chance.share() < 0.04) {
        steps.cancel(world, order, '客户取消')
        continue
      }
      finishAll(world, order, chance.pick(builders), time)
      // Some work of the last two days stays completed but unsettled.
      if (day < 3 && chance.share() < 0.4) continue
      settle(order, { jDtime: later(time, 180) })
      const bill = order.jdinfo!.ssPrice
      // Only repairs go on credit, and only if the customer's remaining limit covers the whole
      // bill. It is asked anew each time because earlier orders may have used it up.
      const isLater = !isWash && chance.share() < 0.2 && creditOf(world, car.customersId).qT_gzedsy >= bill
      cash(world, order, later(time, 200), chance.pick([1, 2, 2, 2, 3, 4]), isLater ? bill : 0, dayFromNow(30 - day))
      // Credit is due 30 days after the order and repaid after 28: an order 45 days old was repaid
      // 17 days ago, two days early. It is booked at once, so orders of the following days already
      // find the limit free again. Credits of 30 days or less stay open, and none is overdue.
      if (isLater && day > 30)
        repay(world, companyId, {
          ...{ oweList: [{ oweId: order.id, ssPrice: bill }], skTime: at(day - 28, '15:30'), remarks: '' },
          ...{ skUserId: staffOf(world, companyId, /财务|接车员/).at(-1)! },
          itemlist: [{ payAcount: '', skPrice: bill, sktype: 4 }],
        })
    }
  }
}
