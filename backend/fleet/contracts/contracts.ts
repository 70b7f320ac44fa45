import type { CarChange, ContractRecord } from '../../../src/qm/api/contracts.ts'
import { multiply, sum } from '../../../src/utils/money.ts'
import { must } from '../../replies.ts'
import { collection, type World } from '../../world.ts'
import type { Eye } from '../organisation/desk.ts'
import { cars, companyOf, type Car } from '../vehicles/cars.ts'
import { customers } from './customers.ts'
import { planOf } from './terms.ts'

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
export const contracts = collection<Contract>('id')

/** The dictionary values that rules depend on. */
export const [RENT, DEPOSIT] = [1, 2]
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
export const carChanges = collection<MovedCar>('id')

export interface Replacement {
  id: number
  contractId: number
  oldCustomerId: number
  createTime: string
}
export const replacements = collection<Replacement>('id')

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

/** The contract under which the car is rented now, or came back: the last one that this was renewed into. */
export function lastOf(world: World, contract: Contract): Contract {
  const next = world.rows(contracts).find(({ renewedFrom }) => renewedFrom === contract.id)
  return next ? lastOf(world, next) : contract
}
/** With those that it went on from. */
export function renewalsOf(world: World, contract: Contract): Contract[] {
  const before = world.find(contracts, contract.renewedFrom)
  return before ? [...renewalsOf(world, before), contract] : [contract]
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
