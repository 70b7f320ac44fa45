import type { CarChange, ContractRecord, PayItem, SplitRow } from '../../../src/qm/api/contracts.ts'
import { multiply, sum } from '../../../src/utils/money.ts'
import { must } from '../../replies.ts'
import { isDay, now } from '../../time.ts'
import { collection, type Collection, type World } from '../../world.ts'
import { cars, type Car } from '../vehicles/cars.ts'
import { companyOf } from '../vehicles/file.ts'
import { dropReceivables, issue, receivedFor } from '../money/receivables.ts'
import type { Eye } from '../organisation/desk.ts'
import { customers } from './customers.ts'
import { told } from './story.ts'
import { isMoney, planOf } from './terms.ts'

/**
 * The one truth about a lease. The car's status, the customer's car, the payment plan, what is owed and all lists follow
 * from it. Names and plates are read from their own rows.
 */
export interface Contract extends Omit<ContractRecord, 'carNumber' | 'fullName' | 'leaseDriverId' | 'driverType'> {
  carId: number
  customerId: number
  createTime: string
  /** the contract that this one went on from; its deposit counts here */
  renewedFrom?: number
  /** when the car came back: what falls due later is owed no more */
  returnTime?: string
  /** nothing at all is owed any more */
  waived?: boolean
  /** the car may be rented again while the contract is still being settled */
  released?: boolean
}
export const contracts: Collection<Contract> = collection('id', world => told(world).contracts)

/** The dictionary values that rules depend on. */
export const DEPOSIT = 2
const [RENT, FULL_PRICE, PURCHASE, MONTHLY] = [1, 7, 4, 2]
export const [TERMINATED, PREPARED, RUNNING, COMPLETED, SETTLING] = [-1, 0, 1, 2, 3]

export const holdsCar = ({ signStatus, released }: Contract): boolean =>
  signStatus === RUNNING || (signStatus === SETTLING && !released)

/* ── who had which car, and when ── */

export interface MovedCar extends Omit<CarChange, 'fullName' | 'oldCarNumber' | 'carNumber' | 'fleetId'> {
  id: number
  oldCarId: number
  carId: number
  createTime: string
}
export const carChanges: Collection<MovedCar> = collection('id', world => told(world).carChanges)

export interface Replacement {
  id: number
  contractId: number
  oldCustomerId: number
  createTime: string
}
export const replacements: Collection<Replacement> = collection('id', world => told(world).replacements)

const nextAfter = <Row extends { contractId: number; createTime: string }>(
  rows: Row[],
  { id }: Contract,
  time: string,
) =>
  rows
    .filter(row => row.contractId === id && row.createTime > time)
    .reduce<Row | undefined>((first, row) => (first && first.createTime < row.createTime ? first : row), undefined)

/** The car and the customer that a contract had at a time. What was paid then stays theirs. */
export const carAt = (world: World, contract: Contract, time: string): number =>
  nextAfter(world.rows(carChanges), contract, time)?.oldCarId ?? contract.carId
export const customerAt = (world: World, contract: Contract, time: string): number =>
  nextAfter(world.rows(replacements), contract, time)?.oldCustomerId ?? contract.customerId

export interface Stint {
  contract: Contract
  carId: number
  customerId: number
  from: string
  until: string
  isLast: boolean
}
/** Whoever had whichever car under a contract, one after the other. */
export function stintsOf(world: World, contract: Contract): Stint[] {
  const turns = [...world.rows(carChanges), ...world.rows(replacements)]
    .filter(({ contractId }) => contractId === contract.id)
    .map(({ createTime }) => createTime)
    .sort()
  return [contract.startTime, ...turns].map((from, index) => {
    const until = turns[index]
    const before = until ? until.slice(0, -1) : '9'
    return {
      contract,
      carId: carAt(world, contract, before),
      customerId: customerAt(world, contract, before),
      from,
      until: until ?? contract.returnTime ?? contract.endTime,
      isLast: !until,
    }
  })
}

/* ── what staff may see ── */

export const seesCar = (call: Eye, car: Car | undefined): car is Car =>
  !!car && call.sees({ companyId: companyOf(call, car) })
export function seenContracts(call: Eye): Contract[] {
  const theirs = new Set(call.rows(cars).flatMap(car => (seesCar(call, car) ? [car.id] : [])))
  return call.rows(contracts).filter(({ carId }) => theirs.has(carId))
}
export function seenContract(call: Eye, id: unknown): Contract {
  const contract = call.find(contracts, id)
  must(contract && seesCar(call, call.find(cars, contract.carId)), '该合同不存在或已被删除')
  return contract
}

export const namesOf = (world: World, { carId, customerId }: Pick<Contract, 'carId' | 'customerId'>) => {
  const customer = world.find(customers, customerId)
  return {
    carNumber: world.find(cars, carId)?.carNumber ?? '',
    fullName: customer?.fullName ?? '',
    phone: customer?.phone ?? '',
    leaseDriverId: customerId,
    driverType: customer?.driverType ?? 1,
  }
}

/* ── amounts ── */

export const contractAmount = (contract: Contract): number =>
  sum(planOf(contract).map(({ amount }) => amount)).toNumber()

/** Rent as it is paid, by the month. */
const monthsEach: Record<number, number> = { 4: 1 / 3, 5: 1 / 12, 6: 52 / 12, 9: 52 / 12, 10: 30 }
export function monthlyRent({ item }: Contract): number {
  const rent = item.find(({ type }) => type === RENT)
  return rent
    ? multiply(rent.amount, monthsEach[rent.payMethod] ?? 1)
        .toDecimalPlaces(2)
        .toNumber()
    : 0
}

/** The deposit that has come in, under this contract and those that it went on from. */
export function depositOf(world: World, contract: Contract): number {
  const own = receivedFor(world, contract.id, DEPOSIT)
  const before = world.find(contracts, contract.renewedFrom)
  return sum([own, before && depositOf(world, before)]).toNumber()
}

/* ── what can be done ── */

type Terms = Pick<Contract, 'contractType' | 'startTime' | 'endTime' | 'paymentTime'>

/** Pay items as they may stand in a contract; a wrong instalment is real money. */
export function itemsFor(terms: Terms, sent: PayItem[] | undefined, stages: SplitRow[] = []): PayItem[] {
  must(isDay(terms.startTime), '开始日期不能为空')
  must(isDay(terms.endTime), '结束日期不能为空')
  must(terms.endTime >= terms.startTime, '结束日期需要大于等于开始日期')
  must(Number.isInteger(terms.paymentTime) && terms.paymentTime > 0 && terms.paymentTime < 32, '缴款日只能为1~31的数字')
  must(sent?.length, '最少添加一条收款项')
  must(new Set(sent.map(({ type }) => type)).size === sent.length, '收款项不可重复添加')
  return sent.map((each, index) => {
    const { type, typeName, payMethod, amount, firstPayTime } = each
    must(terms.contractType !== PURCHASE || type === FULL_PRICE, '合同类型为一次性购车时，收款项只能添加全款')
    must(payMethod >= 1 && payMethod <= 10, '付款方式不能为空')
    must(isMoney(amount), '请输入正确的金额')
    const splitList = type === RENT && payMethod === MONTHLY ? (each.splitList?.length ? each.splitList : stages) : []
    must(
      splitList.every(row => isMoney(row.amount)),
      '请输入正确的金额',
    )
    const whole = { id: index + 1, type, typeName, payMethod, amount, firstPayTime: firstPayTime ?? '', splitList: [] }
    const stage = planOf({ ...terms, item: [whole] }).length
    const adds = splitList.reduce(
      (count, row) => count + (row.stage > 0 && Number.isInteger(row.stage) ? row.stage : NaN),
      0,
    )
    must(!splitList.length || adds === stage, '分期数之和必须等于总分期数')
    return { ...whole, stage, splitList: splitList.map(row => ({ amount: row.amount, stage: row.stage })) }
  })
}

export function mustBeFree(world: World, carId: number): void {
  must(
    !world.rows(contracts).some(contract => contract.carId === carId && holdsCar(contract)),
    '该车辆已有执行中的合同',
  )
}

/** From now on the contract holds: its instalments are owed. */
export function start(world: World, contract: Contract): Contract {
  mustBeFree(world, contract.carId)
  contract.signStatus = RUNNING
  issue(world, contract)
  return contract
}

export function sign(
  world: World,
  terms: Omit<Contract, 'id' | 'signStatus' | 'createTime'>,
  at = now(),
  id?: number,
): Contract {
  mustBeFree(world, terms.carId)
  return start(
    world,
    world.add(contracts, next => ({ ...terms, id: id ?? next, signStatus: PREPARED, createTime: at })),
  )
}

/** The old contract ends with the new one's signature, so the car never has two. */
export function renew(
  world: World,
  old: Contract,
  terms: Terms & Partial<Contract>,
  at = now(),
  id?: number,
): Contract {
  must(old.signStatus === RUNNING, '只有执行中的合同才能续约')
  must(terms.startTime >= old.endTime.slice(0, 10), '开始日期不能早于原合同的结束日期')
  old.signStatus = COMPLETED
  const { returnTime: _, released: __, waived: ___, ...kept } = old
  const contractNo = `${old.contractNo.replace(/-\d+$/, '')}-${Number(/-(\d+)$/.exec(old.contractNo)?.[1] ?? 0) + 1}`
  return sign(world, { ...kept, remark: '', remarkImg: '', ...terms, contractNo, renewedFrom: old.id }, at, id)
}

export function moveTo(
  world: World,
  contract: Contract,
  carId: number,
  change: Omit<MovedCar, 'id' | 'contractId' | 'oldCarId' | 'carId' | 'createTime'>,
  at = now(),
): void {
  must(contract.signStatus === RUNNING, '只有执行中的合同才能换车')
  must(carId !== contract.carId, '新车牌号不能与原车牌号相同')
  mustBeFree(world, carId)
  world.add(carChanges, id => ({
    ...change,
    id,
    contractId: contract.id,
    oldCarId: contract.carId,
    carId,
    createTime: at,
  }))
  contract.carId = carId
}

export function replaceCustomer(world: World, contract: Contract, customerId: number, at = now()): void {
  must(contract.signStatus === RUNNING, '只有执行中的合同才能换司机')
  must(customerId !== contract.customerId, '新司机不能与旧司机相同')
  world.add(replacements, id => ({ id, contractId: contract.id, oldCustomerId: contract.customerId, createTime: at }))
  contract.customerId = customerId
}

export function deleteContract(world: World, contract: Contract): void {
  dropReceivables(world, contract.id)
  const old = world.find(contracts, contract.renewedFrom)
  if (old) old.signStatus = RUNNING
  world.remove(contracts, each => each === contract)
  world.remove(carChanges, each => each.contractId === contract.id)
  world.remove(replacements, each => each.contractId === contract.id)
}
