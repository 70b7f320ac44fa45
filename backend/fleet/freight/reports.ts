/*
 * Answers the report requests of the staff desk by adding up rows at the time of the call. The
 * first two handlers take their rows from the seen functions, so a figure covers what those return
 * for this caller. The two carrier lists share one handler factory, which groups trips by a field
 * of the order, sorts the groups and hands them on for paging.
 */
import { DELIVERED, LOST, STATUS } from '../../../src/freight/api/codes.ts'
import type { CargoReport, CarriedRow, FinanceSums } from '../../../src/freight/api/reports.ts'
import { stillDue, wholeFreight } from '../../../src/freight/api/sums.ts'
import { sum } from '../../../src/utils/money.ts'
import { holding } from '../../../src/utils/text.ts'
import { paged, status } from '../../replies.ts'
import { today } from '../../time.ts'
import { desk, type StaffCall } from '../organisation/desk.ts'
import { foundOrders, incomeOf, seenCargos, seenTrips, type Trip } from './dispatch.ts'
import { seenPayables, seenPayments, seenReceipts, seenReceivables } from './finance.ts'
import type { Order } from './rows.ts'
import { statusOf } from './standing.ts'

const total = (amounts: number[]) => sum(amounts).toNumber()
const amounts = (rows: { amount: number }[]) => total(rows.map(({ amount }) => amount))

/** Each figure is the sum of the list that it opens. */
export default desk(({ post }) => {
  post('/api/AppCargo/GetReportInfo', call => {
    // Compares text, not dates, so today() has to be written just as the stored times begin.
    const isToday = (time: string) => time.startsWith(today())
    const counts = new Map<number, number>()
    const all = seenCargos(call)
    for (const cargo of all) {
      const state = statusOf(call, cargo)
      // A status enters the map with its first cargo: one that no cargo has is missing from the
      // answer, not listed with 0.
      counts.set(state, (counts.get(state) ?? 0) + 1)
    }
    const trips = seenTrips(call)
    const payments = seenPayments(call)
    // Lost payables are left out here, so unpayout can be lower than pendingPayment below, which
    // counts them.
    const open = seenPayables(call).filter(row => row.status !== LOST)
    return status.ok<CargoReport>({
      tcargocount: all.filter(({ stage, publishTime }) => stage !== STATUS.kept && isToday(publishTime)).length,
      tordercount: trips.filter(({ order }) => isToday(order.createTime)).length,
      tpayout: amounts(payments.filter(({ paytime }) => isToday(paytime))),
      allAmount: incomeOf(trips),
      payout: amounts(payments),
      unpayout: total(open.map(({ amount, paidAmount }) => stillDue(amount, paidAmount))),
      cargo: [...counts].map(([state, count]) => ({ status: state, count })),
    })
  })

  post('/api/AppCargo/GetCargoCountList', call => {
    // What is due is worked out per row and kept beside it, so that the same rows serve for the
    // pending sum and the lost one.
    const owed = seenReceivables(call).map(row => ({ ...row, due: stillDue(row.amount, row.receiptAmount) }))
    const owing = seenPayables(call).map(row => ({ ...row, due: stillDue(row.amount, row.paidAmount) }))
    const due = (rows: { status: number; due: number }[]) => total(rows.map(row => row.due))
    // The lost sum is a part of the pending sum, not an addition to it: both come from the same
    // rows.
    const lost = (rows: { status: number; due: number }[]) => due(rows.filter(row => row.status === LOST))
    return status.ok<FinanceSums>({
      income: amounts(owed),
      receipt: amounts(seenReceipts(call)),
      pendingCollection: due(owed),
      badAmount: lost(owed),
      payable: amounts(owing),
      payment: amounts(seenPayments(call)),
      pendingPayment: due(owing),
      paybadAmount: lost(owing),
    })
  })

  /** What was delivered, by what a row is about: who has carried most comes first. */
  const carriedBy = (name: 'fullName' | 'carNumber') => (call: StaffCall) => {
    // The request names its filter like the order field to group by, so name serves for both and
    // again as the key in the answer.
    const isSought = holding(String(call.body[name] ?? ''))
    const groups = new Map<string, Trip[]>()
    const period = {
      startUseCarTime: String(call.body.startTime ?? ''),
      endUseCarTime: String(call.body.endTime ?? ''),
    }
    for (const trip of foundOrders(call, seenTrips(call), { orderStatus: DELIVERED, ...period })) {
      const key = trip.order[name satisfies keyof Order]
      // Trips whose order has no such text are skipped, and those with equal text form one row.
      if (key && isSought(key)) groups.set(key, [...(groups.get(key) ?? []), trip])
    }
    const rows = [...groups].map(([key, trips]): CarriedRow & Record<string, string | number> => ({
      [name]: key,
      numbers: trips.length,
      allPrice: total(trips.map(({ cargo }) => wholeFreight(cargo))),
      comPanyPrice: total(trips.map(({ cargo }) => cargo.comPanyPrice)),
      price: incomeOf(trips),
    }))
    // Sorts all groups before paging; otherwise the order would hold within a page only.
    return paged(
      call,
      rows.sort((a, b) => b.allPrice - a.allPrice),
    )
  }
  post('/api/AppCargoReport/GetDriverOrderReportList', carriedBy('fullName'))
  post('/api/AppCargoReport/GetProportionReportList', carriedBy('carNumber'))
})
