import type { IncomeRecord, NewReceipt, NewReceivable, ReceivableItem } from '../../../src/qm/api/receivables.ts'
import { sum } from '../../../src/utils/money.ts'
import { status } from '../../replies.ts'
import { now } from '../../time.ts'
import { collection, type Collection, type World } from '../../world.ts'
import {
  carAt,
  contracts,
  customerAt,
  namesOf,
  RUNNING,
  seenContract,
  seenContracts,
  type Contract,
} from '../contracts/contracts.ts'
import { isMoney, must, office } from '../contracts/office.ts'
import { told } from '../contracts/story.ts'
import { addDays, daysBetween, planOf } from '../contracts/terms.ts'
import type { Desk } from '../organisation/desk.ts'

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
export const receivables: Collection<Receivable> = collection('id', world => told(world).receivables)

export type Receipt = NewReceipt & { id: number; createTime: string }
export const receipts: Collection<Receipt> = collection('id', world => told(world).receipts)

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

const receiptsFor = (world: World, repaymentYsId: number) =>
  world.rows(receipts).filter(receipt => receipt.repaymentYsId === repaymentYsId)
const total = (received: Receipt[]) => sum(received.map(({ sjAmount }) => sjAmount)).toNumber()

/** Owes the contract's plan, an instalment a row. */
export function issue(world: World, contract: Contract): void {
  const rows = world.rows(receivables)
  let id = rows.reduce((highest, row) => Math.max(highest, row.id), 0)
  for (const row of planOf(contract)) rows.push({ id: ++id, contractId: contract.id, ...row })
}

/** With the return of the car ends what would have fallen due later. What came in for it stays. */
const hasEnded = ({ waived, returnTime }: Contract, { type, ysPayTime }: Receivable) =>
  type !== SETTLEMENT && (waived || (!!returnTime && ysPayTime > returnTime.slice(0, 10)))

function tell(world: World, contract: Contract, row: Receivable, received: Receipt[]): ReceivableItem {
  const ysAmount = total(received)
  const amount = hasEnded(contract, row) ? ysAmount : row.amount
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
  const byId = new Map(of.map(contract => [contract.id, contract]))
  const byReceivable = grouped(world.rows(receipts), receipt => receipt.repaymentYsId)
  return world
    .rows(receivables)
    .flatMap(row => {
      const contract = byId.get(row.contractId)
      return contract ? [tell(world, contract, row, byReceivable.get(row.id) ?? [])] : []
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
export function dropReceivables(world: World, contractId: number): void {
  must(receivedFor(world, contractId) === 0, '该合同已有收款，不能删除')
  world.remove(receivables, row => row.contractId === contractId)
}

export function owe(world: World, row: Omit<Receivable, 'id'>): Receivable {
  must(isMoney(row.amount), '请输入正确的应缴金额')
  must(/^\d{4}-\d\d-\d\d/.test(row.ysPayTime), '应缴日期不能为空')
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
  must(/^\d{4}-\d\d-\d\d/.test(sent.sjPayTime), '实收日期不能为空')
  const { repaymentYsId, payType, sjAmount, sjPayTime, remark, payeeImg } = sent
  return world.add(receipts, id => ({
    id,
    repaymentYsId,
    payType,
    sjAmount,
    sjPayTime,
    remark,
    payeeImg,
    createTime: at,
  }))
}

/* ── lists, and the counters that count them ── */

type Eye = World & Pick<Desk, 'sees'>
const today = () => now().slice(0, 10)
const isOpen = (item: ReceivableItem) => item.status === 0 || item.status === 1

export const allItems = (call: Eye): ReceivableItem[] => itemsOf(call, seenContracts(call))
/** Rent is asked for a week ahead. */
export const dueItems = (call: Eye): ReceivableItem[] => {
  const until = addDays(today(), 7)
  return allItems(call).filter(item => isOpen(item) && item.ysPayTime <= until)
}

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

export default office(({ post }) => {
  const paged = <Row>(call: { page: (rows: Row[]) => Row[] }, rows: Row[]) =>
    status.ok({ data: call.page(rows), count: rows.length })
  const matches = (text: string, typed: string | undefined) => text.includes((typed ?? '').trim())
  const turned = <Row>(rows: Row[], type: number) => (Number(type) === 1 ? rows.reverse() : rows)

  post<{ carNumber: string; driverName: string; moneyType: number | null }>(
    '/api/AppRepaymentYs/GetAllYsList',
    call => {
      const { carNumber, driverName, moneyType } = call.body
      return paged(
        call,
        allItems(call).filter(
          item =>
            matches(item.carNumber, carNumber) &&
            matches(item.driverName, driverName) &&
            (moneyType === null || moneyType === undefined || item.type === Number(moneyType)),
        ),
      )
    },
  )
  post<{ contractId: number }>('/api/AppRepaymentYs/GetList', call => {
    if (!Number(call.body.contractId)) return status.ok([])
    const items = itemsOf(call, [seenContract(call, call.body.contractId)])
    return status.ok(items.sort((a, b) => a.ysPayTime.localeCompare(b.ysPayTime)))
  })
  post<{ driverName: string; type: number }>('/api/AppRepaymentYs/GetAllList', call => {
    const { driverName, type } = call.body
    const items = dueItems(call).filter(item => matches(item.driverName, driverName))
    return paged(
      call,
      turned(
        items.sort((a, b) => (a.stage ?? 0) - (b.stage ?? 0)),
        type,
      ),
    )
  })
  post<{ driverName: string; type: number }>('/api/AppRepaymentYs/GetExpectContract', call => {
    const { driverName, type } = call.body
    const rows = overdue(call)
      .filter(row => matches(row.driverName, driverName))
      .sort((a, b) => a.ysPayTime.localeCompare(b.ysPayTime))
      .map(({ contract, driverId, driverName: name, phone, carNumber, dsAmount, ysPayTime }) => ({
        ...{ driverId, driverName: name, phone, carNumber, dsAmount, ysPayTime },
        refundTime: contract.endTime,
      }))
    return paged(call, turned(rows, type))
  })
  post<{ driverName: string }>('/api/AppRepaymentYs/GetFallConnection', call =>
    paged(
      call,
      expiring(call)
        .map(contract => {
          const { fullName, phone, carNumber, leaseDriverId } = namesOf(call, contract)
          const rent = contract.item.find(({ type }) => type === 1)
          return {
            driverId: leaseDriverId,
            fullName,
            phone,
            carNumber,
            contractAmount: rent?.amount ?? null,
            endTime: contract.endTime,
          }
        })
        .filter(row => matches(row.fullName, call.body.driverName)),
    ),
  )
  // What has fallen due or been paid: the instalments of the years to come are no records.
  post<{ carNumber: string; driverName: string }>('/api/AppRepaymentYs/GetSkjl', call => {
    const { carNumber, driverName } = call.body
    return status.ok(
      allItems(call)
        .filter(item => (carNumber ? item.carNumber === carNumber : item.driverName === driverName))
        .filter(item => item.ysAmount > 0 || item.ysPayTime <= today())
        .sort((a, b) => b.ysPayTime.localeCompare(a.ysPayTime)),
    )
  })
  post<NewReceivable>('/api/AppRepaymentYs/AddIncome', call => {
    const { contractId, type, amount, ysPayTime } = call.body
    const contract = seenContract(call, contractId)
    must(type > 0, '收款类型不能为空')
    return status.ok(
      owe(call, { contractId: contract.id, type, payMethod: 0, stage: 0, amount, ysPayTime }).id,
      '新增成功',
    )
  })

  post<{ title: string; feiType: number }>('/api/AppFinanceIncome/GetList', call => {
    const { title, feiType } = call.body
    return paged(
      call,
      incomes(call).filter(
        income =>
          (matches(income.fullName, title) || matches(income.carNumber, title)) &&
          (!feiType || income.feiType === Number(feiType)),
      ),
    )
  })
  post<NewReceipt>('/api/AppFinanceIncome/AddIncome', call => {
    const row = call.find(receivables, call.body.repaymentYsId)
    must(row, '期数不能为空')
    seenContract(call, row.contractId)
    return status.ok(receive(call, call.body).id, '收款成功')
  })

  /* No page asks for these. */
  const found = (call: Eye & { body: { id?: unknown } }) => {
    const row = call.find(receivables, call.body.id)
    must(row, '该应收款不存在或已被删除')
    seenContract(call, row.contractId)
    return row
  }
  const editing: [string, string] = ['AppRepaymentYs', 'AddIncome']
  post<{ id: number; status: number }>(
    '/api/AppRepaymentYs/YsHandle',
    call => {
      const row = found(call)
      must([-1, 0].includes(call.body.status), '状态不正确')
      row.claim = call.body.status === -1 ? -1 : undefined
      return status.ok(row.id, '操作成功')
    },
    editing,
  )
  post('/api/AppRepaymentYs/GetYsList', call => paged(call, allItems(call).filter(isOpen)), [
    'AppRepaymentYs',
    'GetAllYsList',
  ])
  post<{ id: number }>(
    '/api/AppRepaymentYs/HandRepaymentYsSms',
    call => status.ok(found(call).id, '短信已发送'),
    editing,
  )
  post<{ id: number }>(
    '/api/AppRepaymentYs/DelIncome',
    call => {
      const row = found(call)
      must(!receiptsFor(call, row.id).length, '该应收款已有收款，不能删除')
      call.remove(receivables, each => each === row)
      return status.ok(1, '删除成功')
    },
    editing,
  )
  const receiptOf = (call: Eye & { body: { id?: unknown } }) => {
    const receipt = call.find(receipts, call.body.id)
    must(receipt, '该实收单不存在或已被删除')
    seenContract(call, call.find(receivables, receipt.repaymentYsId)?.contractId)
    return receipt
  }
  const receiving: [string, string] = ['AppFinanceIncome', 'AddIncome']
  post<NewReceipt & { id: number }>(
    '/api/AppFinanceIncome/EditIncome',
    call => {
      const receipt = receiptOf(call)
      const { remark, payeeImg, payType } = call.body
      Object.assign(receipt, { remark, payeeImg, payType })
      return status.ok(receipt.id, '修改成功')
    },
    receiving,
  )
  post('/api/AppFinanceIncome/GetYsDriver', call => paged(call, dueItems(call)), ['AppFinanceIncome', 'GetList'])
  post<{ id: number }>(
    '/api/AppFinanceIncome/DelIncome',
    call => {
      const receipt = receiptOf(call)
      call.remove(receipts, each => each === receipt)
      return status.ok(1, '删除成功')
    },
    receiving,
  )
})
