/*
 * Fills the rental books with a made-up history whose days are counted back from today, so it
 * stays current whenever it is played. The play goes from finished contracts through those being
 * settled and those running to those only prepared, with lease, collect, handOver and settle doing
 * most of the writing. Later scenes build on earlier ones: they look contracts up by id or renew
 * one, so the order of the parts matters.
 */
import { picture } from '../../pictures/paths.ts'
import { today } from '../../time.ts'
import { fillByStory, type Collection, type World } from '../../world.ts'
import { owe, receivables, receipts } from '../money/receivables.ts'
import { refunds, returns } from '../money/refunds.ts'
import { settlements } from '../money/settlements.ts'
import { stored } from '../vehicles/cars.ts'
import { carChanges, COMPLETED, contracts, PREPARED, replacements, TERMINATED } from './contracts.ts'
import { moveTo, renew, replaceCustomer } from './dealings.ts'
import { deliveries, inspections } from './handover.ts'
import { addDays, addMonths } from './terms.ts'
import {
  ago,
  collect,
  DAY,
  DEPOSITS,
  handOver,
  lease,
  MONTH,
  payBack,
  settle,
  takeBack,
  termsOf,
  type Deal,
  WEEK,
} from './scenes.ts'

/**
 * The cast lets collections with different row types share one list.
 */
const books = [
  contracts,
  carChanges,
  replacements,
  receivables,
  receipts,
  refunds,
  returns,
  settlements,
  deliveries,
  inspections,
] as Collection<never>[]

/** Two years of business. */
fillByStory(books, play)

function play(world: World): void {
  /* ── what is over ── */
  const past = (
    id: number,
    carId: number,
    customerId: number,
    from: number,
    until: number,
    deal: Partial<Deal> = {},
  ) => {
    // Here from and until are counts of days ago. The term defaults to a year less a day, so a
    // start on 2024-05-07 ends on 2025-05-06; deal is spread last and may replace that end.
    const contract = lease(world, {
      id,
      carId,
      customerId,
      start: ago(from),
      end: addDays(addMonths(ago(from), 12), -1),
      ...deal,
    })
    handOver(world, contract)
    collect(world, contract, ago(until))
    return contract
  }
  settle(world, past(101, 1, 43, 625, 260), ago(260), 5, TERMINATED)
  payBack(world, 101, ago(240))
  // Kept because running contract 2 renews it: this one ends 39 days ago, the day on which that
  // one starts.
  const first = past(102, 2, 2, 404, 39, { end: ago(39) })
  settle(world, past(103, 3, 45, 430, 64, { deposit: 1000 }), ago(64), 5)
  takeBack(world, past(104, 4, 46, 425, 62), ago(62), { wzdkfy: 300, dswxf: 450.5 }, true)
  takeBack(world, past(105, 5, 47, 400, 70, { deposit: 1000 }), ago(70), { yqzj: 800.1, other: 120.35 })
  takeBack(world, past(106, 56, 48, 370, 12), ago(12), { wzdkfy: 200 })
  takeBack(world, past(107, 57, 49, 190, 6, { rent: 2850 }), ago(6), {})
  takeBack(world, past(108, 58, 50, 260, 9, { deposit: 2000 }), ago(9), { tqhkwyj: 1500, dswxf: 860.4 })
  takeBack(world, past(109, 59, 54, 380, 21), ago(21), { cxjszjf: 500 }, true)
  for (const [id, carId, price, sold] of [
    [110, 50, 126_000, 20],
    [111, 51, 98_500, 57],
  ] as const) {
    // A sale rather than a lease: rent holds the full price, and the contract starts and ends on
    // one day. Its status is set directly, without a settlement.
    const deal = { type: 4, rent: price, start: ago(sold), end: ago(sold) }
    past(id, carId, id - 55, sold, sold, deal).signStatus = COMPLETED
  }

  /* ── what is being settled: one contract at each step ── */
  for (let step = 0; step < 5; step++)
    settle(
      world,
      past(38 + step, 38 + step, 38 + step, 250 + step * 20, 14 - step * 2, { deposit: DEPOSITS[step % 3] }),
      ago(14 - step * 2),
      step,
    )

  /* ── what runs ── */
  const methods = [
    MONTH,
    MONTH,
    MONTH,
    3,
    DAY,
    MONTH,
    MONTH,
    4,
    MONTH,
    DAY,
    7,
    MONTH,
    MONTH,
    8,
    WEEK,
    5,
    MONTH,
    MONTH,
    3,
    9,
  ]
  // By contract id: how many instalments collect leaves open, and whether one of them is partly
  // paid. Contracts not named here have none open.
  const late: Record<number, [open: number, isPart?: boolean]> = {
    2: [1],
    6: [2, true],
    11: [1, true],
    18: [3],
    23: [1],
    29: [2],
  }
  for (let id = 1; id <= 34; id++) {
    const index = id - 1
    // The first two starts are fixed; from the third on they go back nine days at a time, so
    // contract 3 started 48 days ago and contract 34 started 327 days ago.
    let start = ago([237, 39][index] ?? 30 + index * 9)
    // Moves the start back to a 31st, which gives one contract a day that short months lack.
    if (id === 7) while (!start.endsWith('31')) start = addDays(start, -1)
    const isNew = id === 31 || id === 33
    if (isNew) start = ago(34 - id)
    // The listed offsets put the ends of contracts 2 to 5 close to today: four days past, today,
    // and 9 and 26 days ahead. From contract 6 on the end lies at least 100 days ahead.
    const end =
      id === 1 ? addDays(addMonths(start, 12), -1) : addDays(today(), [0, -4, 0, 9, 26][index] ?? 45 + index * 11)
    // Contract 1 begins with car 44 and contract 8 with customer 60, because the scenes after the
    // loop move them to car 1 and customer 8. Rents rise by 350 and start again at 1800 after
    // twelve contracts.
    const deal: Deal = {
      id,
      carId: id === 1 ? 44 : id,
      customerId: id === 8 ? 60 : id,
      start,
      end: id === 10 ? addDays(addMonths(start, 36), -1) : end,
      type: [1, 1, 2, 1, 3][index % 5],
      method: methods[index % methods.length],
      rent: 1800 + ((index * 350) % 4200),
      deposit: DEPOSITS[index % 3],
      more: index % 5 === 2 ? [[5, '首付款', 8000]] : [],
      isDelivery: !isNew,
    }
    // 2 + 10 instalments make up the twelve months of this contract.
    if (id === 1)
      deal.split = [
        { amount: 2600, stage: 2 },
        { amount: 2300, stage: 10 },
      ]
    // The renewal is given no contract number, just as in the renewal request, and no new deposit.
    const { contractNo: _, ...terms } = id === 2 ? termsOf({ ...deal, deposit: 0 }) : { ...termsOf(deal) }
    const contract = id === 2 ? renew(world, first, terms, `${start}T09:30:00`, id) : lease(world, deal)
    const [open, isPart] = late[id] ?? [0]
    collect(world, contract, today(), open, isPart)
    // Handover records exist for every third contract: 1, 4, 7 and so on, but not for 31, which is
    // new.
    if (!isNew && id % 3 === 1) handOver(world, contract)
  }
  moveTo(
    world,
    world.find(contracts, 1)!,
    1,
    {
      ...{ isChkCark: true, changeTime: ago(150), chkCarTime: ago(150), deliveryTime: ago(150) },
      ...{ reason: '原车动力电池故障，返厂维修', changeImg: stored(picture.scene('charge', 'change1')) },
    },
    `${ago(150)}T14:05:00`,
  )
  replaceCustomer(world, world.find(contracts, 8)!, 8, `${ago(40)}T10:40:00`)
  // The three extra charges have pay method 0, which keeps them out of the repayment list. The one
  // of contract 20 is already three days overdue.
  owe(world, { contractId: 1, type: 3, payMethod: 0, stage: 0, amount: 180, ysPayTime: addDays(today(), 4) })
  owe(world, { contractId: 20, type: 3, payMethod: 0, stage: 0, amount: 120, ysPayTime: ago(3), claim: -1 })
  owe(world, {
    contractId: 14,
    type: 3,
    payMethod: 0,
    stage: 0,
    amount: 260.5,
    ysPayTime: addDays(today(), 5),
    claim: 1,
  })

  // One customer has a second car.
  const second = { id: 43, carId: 58, customerId: 13, start: ago(5), end: addDays(addMonths(ago(5), 12), -1) }
  // Car 58 is free for this: its former contract, 108, ended nine days ago and this one starts
  // five days ago.
  collect(world, lease(world, { ...second, rent: 2650 }), today())

  /* ── what is prepared ── */
  for (const id of [35, 36, 37]) {
    const start = addDays(today(), id - 32)
    const deal = { id, carId: id, customerId: id, start, end: addDays(addMonths(start, 12), -1), isDelivery: false }
    const terms = termsOf(id === 37 ? { ...deal, type: 4, rent: 118_000 } : deal)
    // Added directly instead of through lease, so no money is collected. The starts lie three,
    // four and five days ahead.
    world.add(contracts, () => ({ ...terms, id, signStatus: PREPARED, createTime: `${ago(37 - id)}T08:50:00` }))
  }
}
