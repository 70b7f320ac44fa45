/*
 * Serves the freight desk's money requests: what drivers are owed and have been paid, and what
 * customers have been billed and have paid. A list starts from the rows the caller may see, joins
 * each with its cargo and order, then is filtered, summed and cut into pages. Status and settled
 * amount are worked out on each reading and not taken from the debt's row, so the readers share
 * the tell functions. New debts and payments go through money.ts, which holds the rules on amounts
 * and states; the handlers here first make sure that the caller may see the row.
 */
import { STATUS } from '../../../src/freight/api/codes.ts'
import type { CargoPayable, CargoPayment, MoneySearch, NewPayment } from '../../../src/freight/api/payables.ts'
import type { CargoReceipt, CargoReceivable, NewReceipt, NewReceivable } from '../../../src/freight/api/receivables.ts'
import { stillDue } from '../../../src/freight/api/sums.ts'
import { sum } from '../../../src/utils/money.ts'
import { holding } from '../../../src/utils/text.ts'
import { must, paged, status } from '../../replies.ts'
import type { Call } from '../../routes.ts'
import type { Collection, World } from '../../world.ts'
import { desk, type Eye } from '../organisation/desk.ts'
import { foundOrders, seenCargo, seenTrips } from './dispatch.ts'
import { bill, collect, expect, isBillable, owe, pay } from './money.ts'
import { cargos, orders, payables, payments, receipts, receivables, type Payable, type Receivable } from './rows.ts'
import { orderOf, paid, received, stateOf } from './standing.ts'
import { endsOf, oneOf, tellOrderRow, within } from './telling.ts'

/**
 * The adding is left to sum, and only the finished total becomes a plain number for the reply.
 */
const total = (amounts: number[]) => sum(amounts).toNumber()
/** The latest first, by the time in this field. */
const latest = <Time extends string, Row extends { id: number } & Record<Time, string>>(time: Time, rows: Row[]) =>
  [...rows].sort((a, b) => b[time].localeCompare(a[time]) || b.id - a.id)

/* ── payables: one for an order ── */

function tellPayable(call: Eye, payable: Payable): CargoPayable {
  // A payable is told through its order and that order's cargo, so both must still exist for as
  // long as the payable does; neither lookup has a fallback.
  const order = call.find(orders, payable.orderId)!
  const cargo = call.find(cargos, order.cargoId)!
  // Two states come from this one amount: status takes the isLost mark into account, while
  // yfstatus is worked out as if the mark were off and so still shows how far a written-off
  // payable has been paid.
  const paidAmount = paid(call, payable)
  const { id, amount, remark, createTime } = payable
  const { sourceNo, cooperationName, useCarTime } = cargo
  return {
    ...{ id, amount, paidAmount, remark, createTime, sourceNo, cooperationName, useCarTime, ...endsOf(cargo) },
    ...{ orderNo: order.orderNo, cargoId: cargo.id, fullName: order.fullName, driverTel: order.phone },
    ...{ status: stateOf(payable, paidAmount), yfstatus: stateOf({ amount, isLost: false }, paidAmount) },
  }
}
/**
 * What the caller may see is decided by the trips: a payable shows up only if its order is among
 * them.
 */
export const seenPayables = (call: Eye): CargoPayable[] => {
  const theirs = new Set(seenTrips(call).map(({ order }) => order.id))
  const rows = call.rows(payables).filter(row => theirs.has(row.orderId))
  return latest('createTime', rows).map(row => tellPayable(call, row))
}
export const seenPayments = (call: Eye): CargoPayment[] => {
  // Payments have no rule of their own on who sees them. They follow their payable, and this map
  // also supplies the cargo and driver details without a second lookup.
  const theirs = new Map(seenPayables(call).map(row => [row.id, row]))
  return latest(
    'paytime',
    call.rows(payments).flatMap(({ payableId, ...row }) => {
      // An empty array makes flatMap drop a payment whose payable the caller can't see. The id
      // left in row is the payment's own, which takeBack relies on.
      const payable = theirs.get(payableId)
      if (!payable) return []
      const { driverTel: drivePhone, sourceNo, orderNo, cooperationName, fullName } = payable
      const { shortAddrStart, cityStart, districtStart, shortAddrEnd, cityEnd, districtEnd } = payable
      return [
        {
          ...{ sourceNo, orderNo, cooperationName, fullName, drivePhone, ...row },
          ...{ shortAddrStart, cityStart, districtStart, shortAddrEnd, cityEnd, districtEnd },
        },
      ]
    }),
  )
}

/* ── receivables: one for a cargo ── */

function tellReceivable(call: Eye, receivable: Receivable): CargoReceivable {
  // The cargo must exist, but its order need not: without one the driver's name is told as an
  // empty string.
  const cargo = call.find(cargos, receivable.cargoId)!
  const { id, cooperatName, type, amount } = receivable
  const receiptAmount = received(call, receivable)
  return {
    ...{ id, cooperatName, type, amount, receiptAmount, status: stateOf(receivable, receiptAmount) },
    ...{ sourceNo: cargo.sourceNo, useCarTime: cargo.useCarTime, ...endsOf(cargo) },
    fullName: orderOf(call, cargo)?.fullName ?? '',
  }
}
/**
 * Receivables hang on a cargo and not on an order, so here the right to see the cargo decides.
 * Lists, lookups and receipts all start from this.
 */
const theirReceivables = (call: Eye) => call.rows(receivables).filter(row => call.sees(call.find(cargos, row.cargoId)))
/**
 * Sorting comes before telling, because the told row no longer has createTime.
 */
export const seenReceivables = (call: Eye): CargoReceivable[] =>
  latest('createTime', theirReceivables(call)).map(row => tellReceivable(call, row))
export const seenReceipts = (call: Eye): CargoReceipt[] => {
  // The bare rows are enough here: a receipt needs only the receivable's cargo and customer name,
  // not its state.
  const theirs = new Map(theirReceivables(call).map(row => [row.id, row]))
  return latest(
    'collectionTime',
    call.rows(receipts).flatMap(({ receivableId, ...row }) => {
      const receivable = theirs.get(receivableId)
      if (!receivable) return []
      const cargo = call.find(cargos, receivable.cargoId)!
      const order = orderOf(call, cargo)
      const { sourceNo, useCarTime } = cargo
      return [
        {
          ...{ ...row, sourceNo, useCarTime, ...endsOf(cargo), cooperatName: receivable.cooperatName },
          ...{ sjCarNumber: order?.carNumber ?? '', fullName: order?.fullName ?? '' },
        },
      ]
    }),
  )
}

/** Both lists of debts are asked alike. */
function asked<Row extends { status: number; useCarTime: string }>(
  rows: Row[],
  { keywords, status: states, useCarTimeStart, useCarTimeEnd }: Partial<MoneySearch>,
  words: (row: Row) => string[],
): Row[] {
  // The three tests are built once and then run on each row. A row must pass all of them, but for
  // the keywords it is enough that one of its words matches.
  const isSought = holding(keywords ?? '')
  const isAsked = oneOf(states)
  const isThen = within(useCarTimeStart, useCarTimeEnd)
  return rows.filter(row => isAsked(row.status) && isThen(row.useCarTime) && words(row).some(isSought))
}
/**
 * The sums in data2 are made by the caller from all the rows found, not from the one page that is
 * sent back.
 */
const listed = <Row, Sums>(call: Pick<Call, 'page' | 'request'>, rows: Row[], data2: Sums) =>
  status.ok({ ...paged(call, rows).data, data2 })

type Id = { id: number }
type Ids = { id: number[] }

/** Payments and receipts are taken back alike. */
function takeBack<Row extends Id>(call: World & { body: Ids }, of: Collection<Row>, seen: Id[], name: string) {
  // Only the first id of the list counts. A missing one becomes NaN, which equals no id, so it
  // ends in the same message as a row that is gone or that the caller can't see.
  const row = seen.find(({ id }) => id === Number(call.body.id?.[0]))
  must(row, `该${name}不存在或已被删除`)
  call.remove(of, ({ id }) => id === row.id)
  return status.ok(1, '删除成功')
}

export default desk(({ post }) => {
  // Fetches one payable for the handlers below. The path from payable to order to cargo decides
  // whether the caller may have it, and a hidden row gets the same answer as a missing one.
  const payable = (call: Eye, id: unknown): Payable => {
    const row = call.find(payables, id)
    must(row && call.sees(call.find(cargos, call.find(orders, row.orderId)?.cargoId)), '该应付单不存在或已被删除')
    return row
  }
  post<MoneySearch>('/api/AppMeet/QueryPageList', call => {
    const rows = asked(seenPayables(call), call.body, ({ sourceNo, fullName }) => [sourceNo, fullName])
    return listed(call, rows, {
      tAmount: total(rows.map(({ amount }) => amount)),
      pendingAmount: total(rows.map(({ amount, paidAmount }) => stillDue(amount, paidAmount))),
    })
  })
  post<Id>('/api/AppMeet/GetMeetDetail', call => status.ok(tellPayable(call, payable(call, call.body.id))))
  post<{ orderId: number; remark: string }>('/api/AppMeet/Add', call => {
    const order = call.find(orders, call.body.orderId)
    must(order, '待生成应付不能为空')
    // Called for its check alone: the order above was found without asking whose it is, so this
    // has to come before owe writes anything.
    seenCargo(call, order.cargoId)
    return status.ok(owe(call, order, String(call.body.remark ?? '')).id, '生成成功')
  })
  post<Ids>('/api/AppMeet/Del', call => {
    const row = payable(call, call.body.id?.[0])
    // The payments go first, so that none is left pointing to a payable that no longer exists. A
    // receivable works the other way: it can't be deleted while money has been received on it.
    call.remove(payments, ({ payableId }) => payableId === row.id)
    call.remove(payables, each => each === row)
    return status.ok(1, '删除成功')
  })
  post<NewPayment>('/api/AppMeet/payment', call => {
    const row = payable(call, call.body.id?.[0])
    const { drivername } = call.body
    // The name is optional, but if one is sent it must be that of the order's driver.
    must(!drivername || drivername === call.find(orders, row.orderId)!.fullName, '收款人不是该订单的司机')
    return status.ok(pay(call, row, call.body).id, '付款成功')
  })
  post<Id & { status: number }>('/api/AppMeet/UpdateMeetStatus', call => {
    const row = payable(call, call.body.id)
    expect(row, paid(call, row), call.body.status)
    return status.ok(row.id, '操作成功')
  })
  post<{ keywords: string }>('/api/AppMeet/PayQueryPageList', call => {
    const isSought = holding(call.body.keywords ?? '')
    const rows = seenPayments(call).filter(({ sourceNo, fullName }) => [sourceNo, fullName].some(isSought))
    // Here data2 is a bare number and not an object with named sums.
    return listed(call, rows, total(rows.map(({ amount }) => amount)))
  })
  post<Ids>('/api/AppMeet/Delpayment', call => takeBack(call, payments, seenPayments(call), '付款单'))
  post<{ fullName: string }>('/api/AppMeet/UnsettledQueryPageList', call => {
    const isSought = holding(call.body.fullName ?? '')
    // The status goes in as text, in the form of a search, and the driver's name is matched
    // afterwards on the trips that were found.
    const trips = foundOrders(call, seenTrips(call), { orderStatus: String(STATUS.delivered) })
    return paged(
      call,
      trips.filter(({ order }) => isSought(order.fullName)),
      ({ cargo, order }) => tellOrderRow(call, cargo, order),
    )
  })

  const receivable = (call: Eye, id: unknown): Receivable => {
    // Searching only the rows that the caller sees makes a foreign id look the same as a missing
    // one.
    const row = theirReceivables(call).find(each => each.id === Number(id))
    must(row, '该应收单不存在或已被删除')
    return row
  }
  const words = (row: { sourceNo: string; fullName: string; cooperatName: string }) => [
    row.sourceNo,
    row.fullName,
    row.cooperatName,
  ]
  post<MoneySearch>('/api/AppReceipt/QueryPageList', call => {
    const rows = asked(seenReceivables(call), call.body, words)
    return listed(call, rows, {
      tAmount: total(rows.map(({ amount }) => amount)),
      pendingPayment: total(rows.map(({ amount, receiptAmount }) => stillDue(amount, receiptAmount))),
    })
  })
  post<Id>('/api/AppReceipt/GetReceiptDetail', call => status.ok(tellReceivable(call, receivable(call, call.body.id))))
  post<Id>('/api/AppReceipt/Del', call => {
    const row = receivable(call, call.body.id)
    // Receipts must be taken back one by one first; otherwise they would be left without the
    // receivable that they are told through.
    must(received(call, row) === 0, '请先删除实收')
    call.remove(receivables, each => each === row)
    return status.ok(1, '删除成功')
  })
  post<{ keywords: string }>('/api/AppReceipt/GetCargoQueryPageList', call => {
    const isSought = holding(call.body.keywords ?? '')
    // Offers only cargos that bill would be allowed to take. The allPrice and customer sent here
    // are what AddBatchReceipt expects to get back unchanged.
    const found = call
      .rows(cargos)
      .filter(cargo => call.sees(cargo) && isBillable(call, cargo))
      .filter(cargo => [cargo.sourceNo, cargo.cooperationName, orderOf(call, cargo)?.fullName].some(isSought))
    return paged(
      call,
      latest('createTime', found),
      ({ id, sourceNo, cooperationId, cooperationName: cooperatName, allPrice }) => ({
        ...{ id, sourceNo, cooperationId, cooperatName, allPrice },
      }),
    )
  })
  post<NewReceivable[]>('/api/AppReceipt/AddBatchReceipt', call => {
    // Keyed by id, so a cargo sent twice is billed once, and the later entry counts. A body that
    // is no array gives an empty map and is refused on the next line.
    const sent = new Map((Array.isArray(call.body) ? call.body : []).map(bill => [Number(bill.id), bill]))
    must(sent.size, '请选择需要生成的货源')
    const wanted = [...sent.keys()].map(id => seenCargo(call, id))
    for (const cargo of wanted) must(isBillable(call, cargo), `货源${cargo.sourceNo}不能生成应收，请刷新后重新选择`)
    for (const { id, sourceNo, cooperationId, allPrice } of wanted) {
      const told = sent.get(id)!
      // Compares what the user had on the screen with what is kept now. If 900 was sent and the
      // cargo's allPrice has since become 950, the batch is refused and no bill is written with a
      // figure nobody saw.
      const isTold = told.sourceNo === sourceNo && told.cooperationId === cooperationId && told.amount === allPrice
      must(isTold, `货源${sourceNo}的运费或合作单位已变化，请刷新后重新选择`)
    }
    // Billing starts only after each cargo has passed each check, so one bad entry leaves the
    // whole batch unbilled.
    for (const cargo of wanted) bill(call, cargo)
    return status.ok(wanted.length, '生成成功')
  })
  post<Id & { status: number }>('/api/AppReceipt/UpdateStatus', call => {
    const row = receivable(call, call.body.id)
    expect(row, received(call, row), call.body.status)
    return status.ok(row.id, '操作成功')
  })

  post<{ keywords: string; status: string }>('/api/AppReceiptYS/QueryPageList', call => {
    const isSought = holding(call.body.keywords ?? '')
    const isAsked = oneOf(call.body.status)
    // The status asked for is that of the receivable, but a told receipt doesn't carry its
    // receivable's id. The cargo's sourceNo links the two, which works because a cargo is billed
    // only while it has no receivable.
    const theirs = new Set(seenReceivables(call).flatMap(row => (isAsked(row.status) ? [row.sourceNo] : [])))
    const rows = seenReceipts(call).filter(row => theirs.has(row.sourceNo) && words(row).some(isSought))
    return listed(call, rows, total(rows.map(({ amount }) => amount)))
  })
  post<NewReceipt>('/api/AppReceiptYS/AddReceiptYSys', call =>
    status.ok(collect(call, receivable(call, call.body.id), call.body).id, '收款成功'),
  )
  post<Ids>('/api/AppReceiptYS/Del', call => takeBack(call, receipts, seenReceipts(call), '实收单'))
})
