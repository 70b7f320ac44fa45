/*
 * Closes returned contracts and pays back their deposits. giveBack weighs the deposit received
 * against the deductions, and closeWith turns the balance into either a refund row here or a
 * settlement receivable in receivables.ts. pay later fills in the refund, and reopen undoes the
 * closing as long as no money has moved on either. The lists keep the rows whose contract is among
 * seenContracts and look up driver and plate at read time, because the stored rows do not hold
 * them.
 */
import type { CarReturn } from '../../../src/qm/api/contracts.ts'
import { deductions, type Deduction } from '../../../src/qm/api/deductions.ts'
import type { DepositRefund, ReturnRecord } from '../../../src/qm/api/refunds.ts'
import { decimal, sum } from '../../../src/utils/money.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { isDay } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import {
  COMPLETED,
  contracts,
  namesOf,
  RUNNING,
  seenContract,
  seenContracts,
  type Contract,
} from '../contracts/contracts.ts'
import { depositOf, owe, receivables, receivedFor, SETTLEMENT } from './receivables.ts'
import { addDays, isMoney } from '../contracts/terms.ts'
import { desk, type Eye } from '../organisation/desk.ts'

/** A deposit that the fleet owes after a return. Only returns and settlements make one. */
export type Refund = Omit<DepositRefund, 'driverName' | 'carNumber'> & { contractId: number }
export const refunds = collection<Refund>('id')

/** How a car came back in the simplified mode. */
export type ReturnRow = Omit<ReturnRecord, 'carNumber' | 'carId'>
export const returns = collection<ReturnRow>('id')

const [UNPAID, PAID] = [0, 2]

/** What a closed contract leaves behind: a deposit to pay back, or something to collect. Nothing leaves nothing. */
export function closeWith(
  world: World,
  contract: Contract,
  balance: number,
  day: string,
  until = addDays(day, 15),
): void {
  // amount stays null until pay fills it, and reopen reads that as nothing paid out.
  if (balance > 0)
    world.add(refunds, id => ({
      id,
      contractId: contract.id,
      ytAmount: balance,
      ytTime: until,
      amount: null,
      refundTime: '',
      refundStatus: UNPAID,
      remark: '',
      remarkImg: '',
    }))
  // A shortfall is owed as a positive sum: a balance of -300 becomes a receivable of 300. Its type
  // SETTLEMENT keeps hasEnded from writing it off with the other items after the return.
  if (balance < 0)
    owe(world, {
      contractId: contract.id,
      type: SETTLEMENT,
      payMethod: 0,
      stage: 0,
      amount: -balance,
      ysPayTime: until,
    })
}
/** Takes that back, unless money has moved since. */
export function reopen(world: World, { id }: Contract): void {
  const own = world.rows(refunds).filter(({ contractId }) => contractId === id)
  // Both checks come before the first removal, so a refusal leaves the refund and the settlement
  // in place. A part payment blocks too, since any non-zero amount counts.
  must(!own.some(({ amount }) => amount), '押金已退还或部分退还，不能撤回')
  must(receivedFor(world, id, SETTLEMENT) === 0, '尾款已收取，不能撤回')
  world.remove(refunds, row => row.contractId === id)
  world.remove(receivables, row => row.contractId === id && row.type === SETTLEMENT)
}

/**
 * Taken from the keys of deductions, so a deduction added there joins both the check and the
 * balance in giveBack.
 */
const names = Object.keys(deductions) as Deduction[]
const isAmount = (value: unknown) => value === 0 || isMoney(value)

/** Takes a car back and settles its contract in one go. */
export function giveBack(world: World, contract: Contract, sent: CarReturn): ReturnRow {
  // giveBack sets COMPLETED further down, so a second return of the same contract stops here.
  must(contract.signStatus === RUNNING, '该合同不在执行中，不能退车')
  must(
    names.every(name => isAmount(sent[name])),
    '扣款金额不正确',
  )
  must(isDay(sent.tcTime), '退车时间不能为空')
  must(isDay(sent.ytyjrq), '应退押金日期不能为空')
  // With 3000 of deposit received and deductions of 500 and 200 the balance is 2300, so the sender
  // must state ytyjje 2300 and ysje 0. With deductions of 3400 it is -400, and ytyjje 0 and ysje
  // 400 are expected. depositOf also counts the contracts this one went on from.
  const balance = sum([depositOf(world, contract), ...names.map(name => -sent[name])]).toNumber()
  must(
    sent.ytyjje === Math.max(balance, 0) && sent.ysje === Math.max(-balance, 0),
    '应退押金金额与扣款不符，请重新选择车辆',
  )
  // The underscored names exist only to keep these fields out of the stored row; car and plate are
  // looked up through the contract when a return is read.
  const { carNumber: _, carId: __, exitCarTime: ___, isSf: ____, ssYjAmount: _____, ...kept } = sent
  const row = world.add(returns, id => ({ ...kept, id, contractId: contract.id }))
  // returnTime and waived are what hasEnded reads: later instalments and an unpaid deposit stop
  // being due, and with isDelYs set so does everything else unpaid except a settlement.
  Object.assign(contract, { signStatus: COMPLETED, returnTime: sent.tcTime.replace(' ', 'T'), waived: sent.isDelYs })
  // The refund day that was sent goes in as until and replaces the default of 15 days after the
  // return.
  closeWith(world, contract, balance, sent.tcTime.slice(0, 10), sent.ytyjrq.slice(0, 10))
  return row
}

export function pay(
  world: World,
  sent: Pick<DepositRefund, 'id' | 'amount' | 'refundTime' | 'refundStatus' | 'remark' | 'remarkImg'>,
): Refund {
  const row = world.find(refunds, sent.id)
  must(row, '请选择需要退押金的车辆')
  // A row left UNPAID can be submitted again. The new amount then replaces the former one instead
  // of adding to it, so it is compared with the whole ytAmount.
  must(row.refundStatus !== PAID, '该押金已退还，不能重复退款')
  must([UNPAID, PAID].includes(sent.refundStatus), '退押金状态不能为空')
  must(isMoney(sent.amount), '请输入正确的实退金额')
  must(sent.amount <= row.ytAmount, '实退金额不能大于应退金额')
  must(isDay(sent.refundTime), '实付日期不能为空')
  const { amount, refundTime, refundStatus, remark, remarkImg } = sent
  return Object.assign(row, { amount, refundTime, refundStatus, remark, remarkImg })
}

/* ── lists, and the counters that count them ── */

const tell = (world: World, { contractId, ...row }: Refund): DepositRefund => {
  const { fullName, carNumber } = namesOf(world, world.find(contracts, contractId)!)
  return { ...row, driverName: fullName, carNumber }
}
const seenRefunds = (call: Eye): Refund[] => {
  const seen = new Set(seenContracts(call).map(({ id }) => id))
  return call
    .rows(refunds)
    .filter(({ contractId }) => seen.has(contractId))
    .sort((a, b) => a.ytTime.localeCompare(b.ytTime))
}
export const payables = (call: Eye): DepositRefund[] =>
  seenRefunds(call).flatMap(row => (row.refundStatus === PAID ? [] : [tell(call, row)]))
/**
 * seenRefunds runs from the earliest ytTime, so reversing puts the latest first; it works on the
 * new array from flatMap, not on stored rows.
 */
export const paidRefunds = (call: Eye): DepositRefund[] =>
  seenRefunds(call)
    .flatMap(row => (row.refundStatus === PAID ? [tell(call, row)] : []))
    .reverse()

/** Who is owed a deposit. */
export const creditors = (call: Eye) =>
  seenRefunds(call)
    .filter(({ refundStatus }) => refundStatus !== PAID)
    .map(({ contractId, ytAmount }) => {
      const contract = call.find(contracts, contractId)!
      const { leaseDriverId, fullName, phone, carNumber } = namesOf(call, contract)
      return {
        driverId: leaseDriverId,
        driverName: fullName,
        phone,
        carNumber,
        ytAmount,
        tcTime: contract.returnTime ?? '',
      }
    })
    .sort((a, b) => a.tcTime.localeCompare(b.tcTime))

export const seenReturns = (call: Eye): ReturnRow[] => {
  const seen = new Set(seenContracts(call).map(({ id }) => id))
  return call
    .rows(returns)
    .filter(({ contractId }) => seen.has(contractId))
    .sort((a, b) => b.tcTime.localeCompare(a.tcTime))
}
/**
 * A refund row decides first, as closeWith makes either that or a settlement, not both. Without
 * one, ysje is compared with the settlement money received: 400 of 400 is settled, and so is 0 of
 * 0, where the deductions used up the deposit exactly.
 */
function stateOf(world: World, { contractId, ysje }: ReturnRow): string {
  const refund = world.rows(refunds).find(row => row.contractId === contractId)
  if (refund) return refund.refundStatus === PAID ? '押金已退' : '待退押金'
  const isPaid = decimal(ysje).equals(receivedFor(world, contractId, SETTLEMENT))
  return isPaid ? '已结清' : '待收尾款'
}

export default desk(({ get, post }) => {
  const includes = (text: string, typed: string | undefined) => text.includes((typed ?? '').trim())
  type Asked = { driverName?: string; carNumber?: string; fullName?: string; type?: number; refundStatus?: number }

  post<Asked>('/api/AppFinanceRefund/GetList', call => {
    const rows = creditors(call).filter(row => includes(row.driverName, call.body.driverName))
    if (Number(call.body.type) === 1) rows.reverse()
    return paged(call, rows)
  })
  // Only refundStatus 2 asks for the paid ones; a missing or other value gives those still to pay.
  post<Asked>('/api/AppFinanceRefund/GetYfOrYfRefundList', call =>
    status.ok(
      call.page(
        (Number(call.body.refundStatus) === PAID ? paidRefunds : payables)(call).filter(
          row => includes(row.carNumber, call.body.carNumber) && includes(row.driverName, call.body.driverName),
        ),
      ),
    ),
  )
  post<Asked>('/api/AppFinanceRefund/GetRefundjlDto', call => {
    const { carNumber, driverName } = call.body
    const rows = [...payables(call), ...paidRefunds(call)]
    return status.ok(
      call.page(
        rows.filter(row => (carNumber ? row.carNumber === carNumber : !driverName || row.driverName === driverName)),
      ),
    )
  })
  get('/api/AppFinanceRefund/GetRefundCarNumber', call =>
    status.ok(
      payables(call).map(({ id, carNumber, driverName, ytAmount, ytTime }) => ({
        id,
        carNumber,
        driverName,
        ytAmount,
        ytTime,
      })),
    ),
  )
  const found = (call: Eye & { body: { id?: unknown } }) => {
    const row = call.find(refunds, call.body.id)
    must(row, call.body.id ? '该退押金记录不存在或已被删除' : '请选择需要退押金的车辆')
    seenContract(call, row.contractId)
    return row
  }
  post<{ id: number }>('/api/AppFinanceRefund/GetByRefundjlDto', call => status.ok(tell(call, found(call))))
  post<DepositRefund>('/api/AppFinanceRefund/RefundSubmit', call => {
    const { driverName, carNumber, ytAmount, ytTime } = tell(call, found(call))
    mustTell(call.body, { driverName, carNumber, ytAmount, ytTime }, '应退押金已变更，请刷新后重试')
    return status.ok(pay(call, call.body).id, '提交成功')
  })

  post<Asked>('/api/AppFinanceRefund/GetAPPRefundcarList', call => {
    const rows = seenReturns(call).flatMap(row => {
      const { carNumber, fullName, phone } = namesOf(call, call.find(contracts, row.contractId)!)
      if (!includes(carNumber, call.body.carNumber) || !includes(fullName, call.body.fullName)) return []
      const { id, tcTime, vehicleManager } = row
      return [{ id, driverName: fullName, driverPhone: phone, status: stateOf(call, row), tcTime, vehicleManager }]
    })
    return paged(call, rows)
  })
  get('/api/AppFinanceRefund/GetAPPRefundcarDetail', call => {
    const row = call.find(returns, call.query.id)
    must(row, '该退车记录不存在或已被删除')
    // giveBack kept carId off the stored return, so it comes from the contract here.
    const { carId, ...contract } = seenContract(call, row.contractId)
    return status.ok({ ...row, carId, carNumber: namesOf(call, { ...contract, carId }).carNumber })
  })
})
