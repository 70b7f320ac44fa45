/*
 * Builds example contracts with a past, by sending made-up data through the functions that the
 * calls use too. `termsOf` turns a short `Deal` into full terms and `lease` signs them, which
 * issues the receivables. After that `handOver` records the delivery and `collect` takes payments,
 * and the contract may end through `takeBack` or `settle`. Much of the variety hangs on the
 * contract's or customer's id, so a changed id also changes the seller, the remarks or the way of
 * paying.
 */
import type { PayItem } from '../../../src/qm/api/contracts.ts'
import { deductions, type Deduction } from '../../../src/qm/api/deductions.ts'
import type { CheckItem, Delivery, Inspection } from '../../../src/qm/api/handover.ts'
import type { FinanceItem } from '../../../src/qm/api/settlements.ts'
import { sum } from '../../../src/utils/money.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { dayFromNow, now } from '../../time.ts'
import type { World } from '../../world.ts'
import { depositOf, receipts, receivables } from '../money/receivables.ts'
import { giveBack, pay, refunds } from '../money/refunds.ts'
import {
  addAccidents,
  addFinance,
  addTailMoney,
  addViolations,
  billItems,
  chkCar,
  openSettlement,
  resultOf,
} from '../money/settlements.ts'
import { cars, stored } from '../vehicles/cars.ts'
import { COMPLETED, type Contract } from './contracts.ts'
import { itemsFor, sign } from './dealings.ts'
import { deliver } from './handover.ts'
import { addDays, daysBetween } from './terms.ts'

/**
 * Turns a number of days back into a day.
 */
export const ago = (days: number) => dayFromNow(-days)
export const DEPOSITS = [3000, 5000, 2000]
const sellers = ['黄文静', '马晓东', '胡佩珊', '袁浩然', '姚梓琪']
/**
 * Values for `method`; `termsOf` has its own amount for weeks and days, and a month is the plain
 * rent.
 */
export const [MONTH, WEEK, DAY] = [2, 6, 10]

export interface Deal {
  /**
   * Becomes the contract's own id and also ends its number. It has to be unique.
   */
  id: number
  carId: number
  customerId: number
  start: string
  end: string
  /**
   * Type 4 is a purchase: `rent` is then the full price, and deposit, split and `more` are not
   * used.
   */
  type?: number
  method?: number
  /** a month */
  rent?: number
  /**
   * Leaving it out means 3000; 0 means that there is no deposit item at all.
   */
  deposit?: number
  /**
   * With a split, the amount of its first part also stands as the amount of the rent item.
   */
  split?: PayItem['splitList']
  /**
   * Further items paid once, on the first day. Their types must differ from each other and from
   * rent 1 and deposit 2, as `itemsFor` refuses duplicates.
   */
  more?: [type: number, typeName: string, amount: number][]
  isDelivery?: boolean
}

export function termsOf(deal: Deal) {
  const { id, carId, customerId, start, end, type = 1, method = MONTH, rent = 2200, deposit = 3000, split = [] } = deal
  // An item paid in one go on the first day. `id` and `stage` are placeholders that `itemsFor`
  // works out anew.
  const once = (kind: number, typeName: string, amount: number) => ({
    ...{ id: 0, type: kind, typeName, payMethod: 1, amount, stage: 1, firstPayTime: start, splitList: [] },
  })
  // One instalment, derived from the monthly rent. For 2200 that is 6600 with method 4, 26400 with
  // 5, 508 with 6 or 9 and 73 with 10; any other method pays the rent as it is.
  const each =
    {
      4: rent * 3,
      5: rent * 12,
      6: Math.round((rent * 12) / 52),
      9: Math.round((rent * 12) / 52),
      10: Math.round(rent / 30),
    }[method] ?? rent
  // The payment day is the day of the month on which the contract starts: a start ending in -05
  // gives 5.
  const dates = { contractType: type, startTime: start, endTime: end, paymentTime: Number(start.slice(8)) }
  // A purchase may hold nothing but the full price, or `itemsFor` refuses it.
  const item: PayItem[] =
    type === 4
      ? [once(7, '全款', rent)]
      : [
          { ...once(1, '租金', split[0]?.amount ?? each), payMethod: method, splitList: split },
          ...(deposit ? [once(2, '押金', deposit)] : []),
          ...(deal.more ?? []).map(more => once(...more)),
        ]
  // The number is made of the start day and the id, padded to three digits, so id 7 ends in 007.
  // The items pass the same checks as those a user sends.
  return {
    ...dates,
    carId,
    customerId,
    contractNo: `ZL${start.replaceAll('-', '')}${String(id).padStart(3, '0')}`,
    business: sellers[id % sellers.length]!,
    salesCompany: id % 4 ? '' : '鹏程绿运销售部',
    salesTime: id % 4 ? '' : start,
    originalCz: '',
    isDelivery: deal.isDelivery ?? true,
    isYQSC: id % 3 === 0,
    remark: id === 1 ? '客户每月初回深圳，需要提前预约保养。' : '',
    remarkImg: id === 1 ? [1, 2].map(page => stored(picture.paper('租赁合同', page))).join(',') : '',
    item: itemsFor(dates, item),
  }
}
/**
 * Signed the day before it starts. Adding 10 keeps the minutes at two digits, from 10 to 59: id 7
 * signs at 10:17.
 */
export const lease = (world: World, deal: Deal) =>
  sign(world, termsOf(deal), `${addDays(deal.start, -1)}T10:${10 + (deal.id % 50)}:00`, deal.id)

/** Takes what fell due until a day, as this customer pays; `open` of the last instalments are still missing. */
export function collect(world: World, contract: Contract, until: string, open = 0, isPart = false): void {
  // Each contract has a source of its own, named after its id.
  const chance = random(`payments of contract ${contract.id}`)
  // Customers whose id divides by seven pay up to nine days late, the rest on the day itself.
  const delay = contract.customerId % 7 === 0 ? 9 : 0
  // A remainder of 3 gives type 20, which also gets its own remark. The others go round 1 to 4:
  // customer 6 pays by type 2.
  const payType = contract.customerId % 7 === 3 ? 20 : ((contract.customerId - 1) % 4) + 1
  // Earlier receipts are not looked at, so each stretch of time is to be collected once.
  const due = world.rows(receivables).filter(row => row.contractId === contract.id && row.ysPayTime <= until)
  // The stored array itself: pushing to it is what saves a receipt, and its length gives the next
  // id.
  const kept = world.rows(receipts)
  const take = (row: (typeof due)[number], sjAmount: number, day: string) => {
    const time = `${day}T${chance.whole(10, 18)}:${chance.whole(10, 59)}:00`
    kept.push({
      ...{ id: kept.length + 1, repaymentYsId: row.id, payType, sjAmount, sjPayTime: day, payeeImg: '' },
      remark: payType === 20 ? '支付宝代扣' : '',
      createTime: time < now() ? time : now(), // today's evening is still to come
    })
  }
  // The last `open` rows are left unpaid: with six due and `open` 2, the first four are taken.
  due.slice(0, due.length - open).forEach(row => {
    // A late payment still falls within `until`. If 7 days are drawn but `until` is 3 days after
    // the due day, it is 3.
    const day = addDays(row.ysPayTime, Math.min(delay && chance.whole(1, delay), daysBetween(row.ysPayTime, until)))
    // Stages 4, 9, 14 and so on are paid in two parts when above 1000: of 2200, 1000 comes on the
    // due day and 1200 on the day worked out above.
    if (row.stage % 5 === 4 && row.amount > 1000) {
      take(row, 1000, row.ysPayTime)
      take(row, sum([row.amount, -1000]).toNumber(), day)
    } else take(row, row.amount, day)
  })
  // The first of the rows left open. With `open` 0 the index lies past the end, and nothing is
  // paid in part.
  const partly = due[due.length - open]
  // Half, rounded down to whole units: 2200 leaves a receipt of 1100.
  if (isPart && partly) take(partly, Math.floor(partly.amount / 2), partly.ysPayTime)
}

/**
 * An empty `amount` means that no cost is noted. `id` repeats `deliveryType`, so a type should
 * appear once in a list.
 */
const check = (
  categoryId: number,
  deliveryType: number,
  deliveryTypeName: string,
  amount: number | '',
  status = '1',
): CheckItem => ({
  ...{ id: deliveryType, categoryId, deliveryType, deliveryTypeName, amount, status, remark: '', img: '' },
})
export function handOver(world: World, contract: Contract): void {
  const { startTime, carId, id } = contract
  // `termsOf` marks contracts as delivered by default, and `deliver` would refuse those.
  contract.isDelivery = false
  // The plate may stay empty because `deliver` drops it and takes the car from the contract.
  deliver(world, contract, {
    contractId: id,
    carNumber: '',
    deliveryTime: startTime,
    master: ['吴海波', '蔡小明', '曾宪荣'][id % 3]!,
    deliveryAddress: '宝安区福永街道凤凰停车场',
    startKm: Math.round(world.find(cars, carId)!.mileagekm / 2),
    oilQuantity: 96,
    enduranceKm: 245,
    remark: id === 1 ? '随车两把钥匙、充电枪一把。' : '',
    deliveryImg: id === 1 ? stored(picture.scene('depot', 'delivery1')) : '',
    signImg: '',
    item: [check(1, 1, '', '', id === 1 ? '2' : '1'), check(1, 4, '', ''), check(2, 2, '', '')],
  } satisfies Delivery)
}

/**
 * Every deduction at 0, so that `takeBack` needs just the costs that differ.
 */
const blank = Object.fromEntries(Object.keys(deductions).map(name => [name, 0])) as Record<Deduction, number>
export function takeBack(
  world: World,
  contract: Contract,
  day: string,
  costs: Partial<Record<Deduction, number>>,
  isPaid = false,
): void {
  // What is left of the deposit. From 3000 with costs of 500, 2500 goes to `ytyjje`; with costs of
  // 3400 the balance is -400 and 400 goes to `ysje`. One of the two is 0 in either case.
  const balance = sum([depositOf(world, contract), ...Object.values(costs).map(cost => -cost)]).toNumber()
  giveBack(world, contract, {
    ...{
      ...blank,
      ...costs,
      contractId: contract.id,
      carId: 0,
      carNumber: '',
      otherRemark: costs.other ? '车内清洁' : '',
    },
    ...{
      ytyjje: Math.max(balance, 0),
      ysje: Math.max(-balance, 0),
      ytyjrq: addDays(day, 15),
      tcTime: `${day} 16:20:00`,
    },
    ...{ vehicleManager: '吴海波', isDelYs: true, returnCarImg: '', remark: '' },
  })
  // There may be no refund for this contract, and then there is nothing to pay back.
  const refund = world.rows(refunds).find(({ contractId }) => contractId === contract.id)
  if (refund && isPaid) payBack(world, contract.id, addDays(day, 9))
}
export function payBack(world: World, contractId: number, refundTime: string): void {
  // Expects a refund for the contract, which `takeBack` has to have brought about before. The full
  // `ytAmount` is paid.
  const { id, ytAmount } = world.rows(refunds).find(row => row.contractId === contractId)!
  pay(world, { id, amount: ytAmount, refundTime, refundStatus: 2, remark: '原路退回', remarkImg: '' })
}

/** Works a settlement through as many of its steps. */
export function settle(world: World, contract: Contract, day: string, steps: number, signStatus = COMPLETED): void {
  // With 0 steps the settlement is opened and nothing is filled in.
  const settlement = openSettlement(world, contract, `${day} 15:30:00`, steps > 0)
  // The part that all five forms have in common.
  const base = {
    add: true,
    accountsId: settlement.id,
    contractId: contract.id,
    contractNo: contract.contractNo,
    remark: '',
  }
  // Step 3 happens three days after `day`, at 16:23, so the steps follow each other in time.
  const at = (step: number) => `${addDays(day, step)}T16:2${step}:00`
  const [person, auditTime] = ['陈美玲', addDays(day, 3)]
  const inspection: Inspection = {
    ...{
      ...base,
      fleetId: world.find(cars, contract.carId)!.fleetCompanyId,
      cdName: '',
      approved: '吴海波',
      chkTime: day,
    },
    ...{ returnCarKm: 48_210, enduranceKm: 168, oilQuantity: 62, signImg: '', chkImg: '' },
    item: [check(1, 1, '车身外观', 150, '2'), check(2, 3, '充电枪', 80.5, '4')],
  }
  // The order matters: the fourth step gathers what the settlement holds so far, and the fifth
  // reads the result of the fourth. They are functions so that steps not asked for change nothing.
  const fillIn = [
    () => chkCar(world, settlement, inspection, at(0)),
    () => {
      const items = [{ id: 1, accidentType: 1, accidentTypeName: '维修费', amount: 420.35, remark: '左前门' }]
      addAccidents(
        settlement,
        { ...base, accidentNum: 1, handler: '吴海波', handleTime: day, remarkImg: '', items },
        at(1),
      )
    },
    () => {
      const items = [{ id: 1, violationType: 1, violationTypeName: '罚款', amount: 200, remark: '', remarkImg: '' }]
      addViolations(
        settlement,
        { ...base, number: 1, degree: 3, reviewer: person, auditTime, remarkImg: '', items },
        at(2),
      )
    },
    () => {
      const own = { itemType: 1, itemTypeName: '租金结算', incomeType: 1, amount: 366.5, remark: '退还未用天数' }
      const [brought, deposit] = [billItems(world, settlement), depositOf(world, contract)]
      // Lines with `businessType` 0 are left out, and the settlement's own line is put after the
      // rest. Ids then count from 1 over both.
      const costs = brought.filter(({ businessType }) => businessType !== 0)
      const items: FinanceItem[] = [...costs.map(cost => ({ ...cost, itemType: 0, remark: '' })), own].map(
        (item, at) => ({ ...item, id: at + 1, contractId: contract.id }),
      )
      // `incomeType` 1 counts in the customer's favour, anything else against them.
      const signed = items.map(({ incomeType, amount }) => (incomeType === 1 ? Number(amount) : -Number(amount)))
      // With a deposit of 3000, charges of 850.85 and 366.5 given back, this is 2515.65.
      const balance = sum([deposit, ...signed]).toNumber()
      // The sign moves into `billType`, 1 for a positive balance and 2 otherwise, and the amount
      // itself is kept positive.
      const bill = {
        billType: balance > 0 ? 1 : 2,
        billAmount: Math.abs(balance),
        depositAmount: deposit,
        refundedDeposit: 0,
      }
      const bank = { bankName: '招商银行深圳宝安支行', bankCard: '6214830100006688', img: '' }
      addFinance(world, settlement, { ...base, ...bill, ...bank, reviewer: person, auditTime, items }, at(3))
    },
    () => {
      // `saved.finance` exists because the step before has run.
      const { itemTypeName, billType: incomeType, billAmount: amount } = resultOf(settlement.saved.finance!)
      const items = [{ id: 1, itemType: 0, itemTypeName, incomeType, amount, remark: '', contractId: contract.id }]
      const tail = { incomeType, balanceAmount: amount, depositAmount: 0, remarkImg: '', items }
      // `signStatus` is handed over in this step alone, so a settlement with fewer steps doesn't
      // pass it on.
      addTailMoney(world, settlement, { ...base, ...tail, signStatus, reviewer: person, auditTime }, at(4))
    },
  ]
  // More than five steps are the same as five.
  for (const step of fillIn.slice(0, steps)) step()
}
