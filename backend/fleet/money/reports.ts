/*
 * Turns the fleet's lists into the figures of the report pages: numbers of cars and customers,
 * shares between 0 and 1, sums of money and a ledger by day or month. The handlers keep nothing
 * between requests; they ask the lists anew through the call, which stands for whoever is asking.
 * Small helpers at the top count people and add up amounts, and several reports share them, so
 * that the same figure cannot differ from page to page. The ledger alone groups its rows itself,
 * first collecting amounts under a date and then adding them up.
 */
import type { LedgerQuery, LedgerRow } from '../../../src/qm/api/reports.ts'
import { sum } from '../../../src/utils/money.ts'
import { status } from '../../replies.ts'
import { COMPLETED, PREPARED, RUNNING, seenContracts } from '../contracts/contracts.ts'
import { seenCustomers } from '../contracts/customers.ts'
import { leasing } from '../contracts/customerCalls.ts'
import { seenFollowUps } from '../contracts/followUps.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { deviceOf } from '../devices/register.ts'
import { seenCars, vehicleCounts } from '../vehicles/lists.ts'
import { accidents, repairs } from '../vehicles/records.ts'
import { allItems, dueItems, expiring, incomes, overdue } from './receivables.ts'
import { creditors, paidRefunds, payables, seenReturns } from './refunds.ts'

/** However often a list names somebody, they count once. */
const persons = <Row>(rows: Row[], who: (row: Row) => number) => new Set(rows.map(who)).size
/**
 * Amounts go to sum together and become a plain number at the very end, so that no rounded part
 * results are added.
 */
const total = <Row>(rows: Row[], amount: (row: Row) => number | null) => sum(rows.map(amount)).toNumber()

/**
 * Whoever has several open items is one debtor: three unpaid rents of one customer make 1.
 */
const debtors = (call: Eye) => persons(dueItems(call), row => row.driverId)
const late = (call: Eye) => persons(overdue(call), row => row.driverId)
const owedDeposit = (call: Eye) => persons(creditors(call), row => row.driverId)
const renters = (call: Eye) => persons(leasing(call), ({ customer }) => customer.id)
/**
 * The state is filtered before customers are counted. Somebody with two running contracts counts
 * once, but with one running and one completed they count in both figures.
 */
const signers = (call: Eye, state: number) =>
  persons(
    seenContracts(call).filter(({ signStatus }) => signStatus === state),
    contract => contract.customerId,
  )

/** The workbench's counters of customers: all, renting, late with a payment. */
export const customerCounts = (call: Eye) => ({
  allsjCount: seenCustomers(call).length,
  yzsjCount: renters(call),
  yqsjCount: late(call),
})

export default desk(({ post }) => {
  post('/api/AppReportCarprofit/GetAppReportIndex', call => {
    const { allCarCount, yzCarCount, wzCarCount } = vehicleCounts(call)
    // Rounds to four decimals: 1 of 3 gives 3333.33, then 3333, then 0.3333. A whole of 0 gives 0,
    // where the division would give NaN.
    const share = (part: number, whole: number) => (whole ? Math.round((part / whole) * 10_000) / 10_000 : 0)
    // A vehicle that was damaged twice is one of the damaged ones, and who owes for a car they have given back rents none.
    const seen = new Set(seenCars(call).map(({ id }) => id))
    // Repairs and accidents are read whole from the world, so their cars are held against the ones
    // this caller sees. Without that, a share could count cars that its whole leaves out.
    const carsIn = (rows: { carId: number }[]) =>
      persons(
        rows.filter(({ carId }) => seen.has(carId)),
        ({ carId }) => carId,
      )
    // Both sets hold customer ids. The share is taken from the renters who are also in here, so it
    // cannot exceed 1.
    const owing = new Set(overdue(call).map(({ driverId }) => driverId))
    const renting = new Set(leasing(call).map(({ customer }) => customer.id))
    return status.ok({
      xZcount: yzCarCount,
      tZcount: seenReturns(call).length,
      hkcount: debtors(call),
      ytyjcount: owedDeposit(call),
      kZl: share(wzCarCount, yzCarCount + wzCarCount),
      yQl: share([...renting].filter(id => owing.has(id)).length, renting.size),
      wXl: share(carsIn(call.rows(repairs).filter(({ status: state }) => state === '1')), allCarCount),
      sGl: share(carsIn(call.rows(accidents)), allCarCount),
    })
  })
  // Here cars with a device are counted over the visible cars, one lookup per car; the other
  // vehicle figures come ready from one count.
  post('/api/AppReportCarprofit/GetAppCarinfoTJ', call => {
    const counts = vehicleCounts(call)
    return status.ok({
      yzTotal: counts.yzCarCount,
      dzTotal: counts.wzCarCount,
      tyTotal: counts.tyclCarCount,
      insureCount: counts.xxbCarCount,
      checkupCount: counts.xnjCarCount,
      maintenanceCount: counts.wbCarCount,
      accident: counts.cxCarCount,
      czTotal: counts.yjczlCarCount,
      ysTotal: counts.YjsclCarCount,
      gpsTotal: seenCars(call).filter(({ id }) => deviceOf(call, id)).length,
      refundcarCount: seenReturns(call).length,
    })
  })
  post('/api/AppReportCarprofit/GetReportDriverList', call =>
    status.ok({
      totalSj: seenCustomers(call).length,
      leasedSjCount: renters(call),
      payrentSjCount: debtors(call),
      xpireCount: persons(expiring(call), contract => contract.customerId),
      refundCount: owedDeposit(call),
      followCount: persons(seenFollowUps(call), row => row.driverId),
    }),
  )
  post('/api/AppReportCarprofit/GetReportSalseList', call =>
    status.ok({
      expSignCount: signers(call, PREPARED),
      signCount: signers(call, RUNNING),
      completeSignCount: signers(call, COMPLETED),
    }),
  )
  // The amount still due comes from the items and the amount received from the receipts, as in the
  // ledger below, so a ledger over a wide enough range adds up to these two.
  post('/api/AppReportCarprofit/GetAppCarinfoCw', call =>
    status.ok({
      receivableAmount: total(allItems(call), item => item.dsAmount),
      receivedAmount: total(incomes(call), income => income.sjAmount),
      yfAmount: total(payables(call), refund => refund.ytAmount),
      yiFAmount: total(paidRefunds(call), refund => refund.amount),
      dzCount: signers(call, PREPARED),
      lateDriverCount: late(call),
      payrentSjCount: debtors(call),
      ytyjCount: owedDeposit(call),
    }),
  )

  // What is still due on a day or in a month, and what came in. The last day counts whole, whatever hour it is named with.
  post<LedgerQuery>('/api/AppReportCarprofit/GetFinanceLedger', call => {
    // Cut to the date, "2024-05-31 08:00:00" becomes "2024-05-31". Such dates compare as text in
    // the order of time.
    const [from, until] = [call.body.startTime, call.body.endTime].map(time => time.slice(0, 10)) as [string, string]
    // The length of the key makes the grouping: 7 characters keep "2024-05", 10 keep "2024-05-31".
    const length = Number(call.body.dayType) === 2 ? 7 : 10
    const rows = new Map<string, Record<'due' | 'received', number[]>>()
    const book = (column: 'due' | 'received', time: string, amount: number) => {
      const date = time.slice(0, 10)
      // Amounts of 0 are left out, or a paid item would open a row with nothing in it. The bounds
      // go by day even when grouping by month: from 2024-05-15 on, the row of May holds its second
      // half.
      if (!amount || date < from || date > until) return
      const payDate = date.slice(0, length)
      const row = rows.get(payDate) ?? { due: [], received: [] }
      row[column].push(amount)
      rows.set(payDate, row)
    }
    // An item stands on the day it is due, a receipt on the day it was paid. The two may fall into
    // different rows, and one column is then summed from an empty list.
    for (const item of allItems(call)) book('due', item.ysPayTime, item.dsAmount)
    for (const income of incomes(call)) book('received', income.sjPayTime, income.sjAmount)
    return status.ok(
      [...rows]
        .sort(([a], [b]) => a.localeCompare(b))
        .map(([payDate, { due, received }]): LedgerRow => ({
          payDate,
          receivableAmount: sum(due).toNumber(),
          receivedAmount: sum(received).toNumber(),
        })),
    )
  })
})
