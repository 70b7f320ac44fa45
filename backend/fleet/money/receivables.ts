import type { IncomeRecord, NewReceipt, ReceivableItem } from '../../../src/qm/api/receivables.ts'
import { sum } from '../../../src/utils/money.ts'
import { must } from '../../replies.ts'
import { isDay, now, today } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import {
  carAt,
  contracts,
  customerAt,
  DEPOSIT,
  lastOf,
  namesOf,
  renewalsOf,
  RUNNING,
  seenContracts,
  type Contract,
} from '../contracts/contracts.ts'
import { addDays, daysBetween, isMoney, planOf } from '../contracts/terms.ts'
import type { Eye } from '../organisation/desk.ts'

/** What is owed. What came in for it, and so what is still due, follows from the receipts. */
export interface Receivable {
  id: number
  contractId: number
  /** ContractPayitem; 0 what a return or settlement left over */
  type: number
  /** 0: none of the plan's */
  payMethod: number
  stage: number
  amount: number
  ysPayTime: string
  /** the driver has asked to pay (1), or somebody has turned it down (-1) */
  claim?: -1 | 1
}
export const receivables = collection<Receivable>('id')

export type Receipt = NewReceipt & { id: number; createTime: string }
export const receipts = collection<Receipt>('id')

export const SETTLEMENT = 0

function grouped<Row>(rows: Row[], by: (row: Row) => number): Map<number, Row[]> {
  const groups = new Map<number, Row[]>()
  for (const row of rows) {
    const group = groups.get(by(row))
    if (group) group.push(row)
    else groups.set(by(row), [row])
  }
  return groups
}

export const receiptsFor = (world: World, repaymentYsId: number) =>
  world.rows(receipts).filter(receipt => receipt.repaymentYsId === repaymentYsId)
const total = (received: Receipt[]) => sum(received.map(({ sjAmount }) => sjAmount)).toNumber()

/** Owes the contract's plan, an instalment a row. */
export function issue(world: World, contract: Contract): void {
  const rows = world.rows(receivables)
  let id = rows.reduce((highest, row) => Math.max(highest, row.id), 0)
  for (const row of planOf(contract)) rows.push({ id: ++id, contractId: contract.id, ...row })
}

/**
 * With the return of the car ends what would have fallen due later, and so does a deposit that was never paid: nobody would
 * pay it back any more. What came in stays. `final` is the contract under which the car came back.
 */
const hasEnded = ({ returnTime, waived }: Contract, { type, ysPayTime }: Receivable): boolean =>
  type !== SETTLEMENT && !!returnTime && (!!waived || type === DEPOSIT || ysPayTime > returnTime.slice(0, 10))

function tell(
  world: World,
  contract: Contract,
  row: Receivable,
  received: Receipt[],
  final = lastOf(world, contract),
): ReceivableItem {
  const ysAmount = total(received)
  const amount = hasEnded(final, row) ? ysAmount : row.amount
  const dsAmount = sum([amount, -ysAmount]).toNumber()
  const last = received.reduce<Receipt | undefined>((a, b) => (a && a.createTime > b.createTime ? a : b), undefined)
  const when = dsAmount === 0 && last ? last.createTime : '9'
  const { carNumber, fullName, phone, leaseDriverId } = namesOf(world, {
    carId: carAt(world, contract, when),
    customerId: customerAt(world, contract, when),
  })
  return {
    id: row.id,
    contractId: row.contractId,
    driverId: leaseDriverId,
    driverName: fullName,
    carNumber,
    phone,
    type: row.type,
    stage: row.stage,
    amount,
    ysAmount,
    dsAmount,
    ysPayTime: row.ysPayTime,
    sjPayTime: last?.sjPayTime ?? '',
    status: dsAmount === 0 ? 2 : (row.claim ?? 0),
  }
}

/** All that the contracts' customers owe or have paid: what is open first, each part by its day. */
export function itemsOf(world: World, of: Contract[]): ReceivableItem[] {
  const byId = new Map(of.map(contract => [contract.id, { contract, final: lastOf(world, contract) }]))
  const byReceivable = grouped(world.rows(receipts), receipt => receipt.repaymentYsId)
  return world
    .rows(receivables)
    .flatMap(row => {
      const { contract, final } = byId.get(row.contractId) ?? {}
      return contract ? [tell(world, contract, row, byReceivable.get(row.id) ?? [], final)] : []
    })
    .filter(item => item.amount > 0)
    .sort(
      (a, b) =>
        Number(a.dsAmount === 0) - Number(b.dsAmount === 0) ||
        (a.dsAmount === 0 ? b.ysPayTime.localeCompare(a.ysPayTime) : a.ysPayTime.localeCompare(b.ysPayTime)) ||
        a.id - b.id,
    )
}

export const receivedFor = (world: World, contractId: number, type?: number): number => {
  const own = new Set(
    world
      .rows(receivables)
      .flatMap(row => (row.contractId === contractId && (type ?? row.type) === row.type ? [row.id] : [])),
  )
  return total(world.rows(receipts).filter(receipt => own.has(receipt.repaymentYsId)))
}
/** The deposit that has come in, under this contract and those that it went on from. */
export const depositOf = (world: World, contract: Contract): number =>
  sum(renewalsOf(world, contract).map(({ id }) => receivedFor(world, id, DEPOSIT))).toNumber()

export function dropReceivables(world: World, contractId: number): void {
  must(receivedFor(world, contractId) === 0, '该合同已有收款，不能删除')
  world.remove(receivables, row => row.contractId === contractId)
}

export function owe(world: World, row: Omit<Receivable, 'id'>): Receivable {
  must(isMoney(row.amount), '请输入正确的应缴金额')
  must(isDay(row.ysPayTime), '应缴日期不能为空')
  return world.add(receivables, id => ({ id, ...row }))
}

/** Takes money for a receivable: never more than is due. */
export function receive(world: World, sent: NewReceipt, at = now()): Receipt {
  const row = world.find(receivables, sent.repaymentYsId)
  const contract = world.find(contracts, row?.contractId)
  must(row && contract, '该应收款不存在或已被删除')
  const { dsAmount } = tell(world, contract, row, receiptsFor(world, row.id))
  must(row.claim !== -1 && dsAmount > 0, '只有未完成和申请中状态的单据才可收钱！')
  must(isMoney(sent.sjAmount), '请输入正确的实收金额')
  must(sent.sjAmount <= dsAmount, `实收金额不能大于待缴金额${dsAmount}元`)
  must(sent.payType > 0, '支付类型不能为空')
  must(isDay(sent.sjPayTime), '实收日期不能为空')
  const { payType, sjAmount, sjPayTime, remark, payeeImg } = sent
  return world.add(receipts, id => ({
    id,
    repaymentYsId: row.id,
    payType: Number(payType),
    sjAmount: Number(sjAmount),
    sjPayTime,
    remark,
    payeeImg,
    createTime: at,
  }))
}

/* ── lists, and the counters that count them ── */

export const isOpen = (item: ReceivableItem) => item.status === 0 || item.status === 1

export const allItems = (call: Eye): ReceivableItem[] => itemsOf(call, seenContracts(call))
/** Rent is asked for a week ahead. */
export function onlyDue(items: ReceivableItem[]): ReceivableItem[] {
  const until = addDays(today(), 7)
  return items.filter(item => isOpen(item) && item.ysPayTime <= until)
}
export const dueItems = (call: Eye): ReceivableItem[] => onlyDue(allItems(call))

export interface Overdue {
  contract: Contract
  driverId: number
  driverName: string
  phone: string
  carNumber: string
  dsAmount: number
  /** since when */
  ysPayTime: string
  days: number
}
/** What is late, a contract a row. */
export function overdue(call: Eye): Overdue[] {
  const late = allItems(call).filter(item => isOpen(item) && item.ysPayTime < today())
  return [...grouped(late, item => item.contractId)].map(([contractId, items]) => {
    const { driverId, driverName, phone, carNumber, ysPayTime } = items[0]!
    return {
      contract: call.find(contracts, contractId)!,
      driverId,
      driverName,
      phone,
      carNumber,
      dsAmount: sum(items.map(({ dsAmount }) => dsAmount)).toNumber(),
      ysPayTime,
      days: daysBetween(ysPayTime, today()),
    }
  })
}
/** Running contracts that end within a month, or should have ended. */
export const expiring = (call: Eye): Contract[] =>
  seenContracts(call)
    .filter(({ signStatus, endTime }) => signStatus === RUNNING && endTime <= addDays(today(), 30))
    .sort((a, b) => a.endTime.localeCompare(b.endTime))

export function incomes(call: Eye): IncomeRecord[] {
  const byId = new Map(allItems(call).map(item => [item.id, item]))
  return call
    .rows(receipts)
    .flatMap(receipt => {
      const item = byId.get(receipt.repaymentYsId)
      if (!item) return []
      const { carNumber, driverName, type, stage, amount, ysPayTime } = item
      return [{ ...receipt, carNumber, fullName: driverName, feiType: type, type, stage, amount, ysPayTime }]
    })
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
}
