/*
 * Answers a driver's questions about their own contracts, payments, cars, accidents, repairs and
 * violations. Helpers at the top narrow the shared rows to the calling driver, and the routes
 * shape the result into the records the app expects. Two ways lead from a driver to rows:
 * contracts they hold now give their cars, while stints, the times in which a contract put them in
 * a car, give payments and violations. Accidents and repairs name their driver on the row itself.
 */
import type {
  ChangeCarRecord,
  DriverAccidentRecord,
  DriverContractRecord,
  DriverCounts,
  DriverRentalRecord,
  DriverUpholdRecord,
  DriverViolationRecord,
  DueDetail,
  DueRow,
  ReceivableItem,
} from '../../../src/qmDriver/api/driverCenter.ts'
import { sum } from '../../../src/utils/money.ts'
import { must, paged, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import {
  carChanges,
  contractAmount,
  contracts,
  customerAt,
  DEPOSIT,
  holdsCar,
  monthlyRent,
  stintsOf,
  type Contract,
  type Stint,
} from '../contracts/contracts.ts'
import type { CustomerRow } from '../contracts/customers.ts'
import { itemsOf, onlyDue, receivables } from '../money/receivables.ts'
import { companies, fleets } from '../organisation/companies.ts'
import { cars, modelOf } from '../vehicles/cars.ts'
import { accidents, repairs, violations } from '../vehicles/records.ts'
import { wheel } from './wheel.ts'

/* The driver's side of what the company's staff enter: the same rows, and of them only their own. */

/** The times in which they had a car. */
const stintsWith = (world: World, me: CustomerRow): Stint[] =>
  world
    .rows(contracts)
    .flatMap(contract => stintsOf(world, contract))
    .filter(({ customerId }) => customerId === me.id)
    .sort((a, b) => b.from.localeCompare(a.from))

/**
 * Goes by who holds the contract now. One that has passed to another driver is missing here,
 * though their stints may still include it. Times are compared as text, the newest first.
 */
const contractsOf = (world: World, me: CustomerRow): Contract[] =>
  world
    .rows(contracts)
    .filter(({ customerId }) => customerId === me.id)
    .sort((a, b) => b.createTime.localeCompare(a.createTime))

/** What they owe or have paid, also under a contract that somebody else has by now. */
const paymentsOf = (world: World, me: CustomerRow) =>
  itemsOf(world, [...new Set(stintsWith(world, me).map(({ contract }) => contract))]).filter(
    ({ driverId }) => driverId === me.id,
  )
/**
 * The pay method is read from the receivable with the same id, and is 0 where none is found.
 */
const dueFor = (world: World, me: CustomerRow): DueRow[] =>
  onlyDue(paymentsOf(world, me)).map(({ id, carNumber, type, stage, dsAmount, ysPayTime }) => ({
    ...{ id, carNumber, type, stage, amount: dsAmount, ysPayTime },
    payMethod: world.find(receivables, id)?.payMethod ?? 0,
  }))

/** Whose hands a car was in counts, not who has it now. */
const violationsOf = (world: World, me: CustomerRow) => {
  // Worked out once, before the filter: this walks through all contracts and would otherwise run
  // again for every violation.
  const stints = stintsWith(world, me)
  return world
    .rows(violations)
    .filter(({ carId, violationTime }) => {
      // As text a space sorts before "T". Without this, "2024-05-01 09:00" would count as earlier
      // than "2024-05-01T08:00", and a violation on the first day of a stint would be lost.
      const time = violationTime.replace(' ', 'T')
      // The tilde sorts after digits, colons and letters, so an end of "2024-05-01T10:00" still
      // takes in "2024-05-01T10:00:30". The last stint of a contract that still holds its car has
      // no upper limit: a driver who keeps the car beyond the agreed end answers for that time
      // too.
      return stints.some(
        ({ contract, from, until, isLast, ...stint }) =>
          stint.carId === carId && from <= time && ((isLast && holdsCar(contract)) || time <= `${until}~`),
      )
    })
    .sort((a, b) => b.violationTime.localeCompare(a.violationTime))
}

/**
 * Keeps the order of contractsOf, so the car of the newest contract comes first. The route that
 * answers a single car relies on this.
 */
export const carsOf = (world: World, me: CustomerRow) =>
  contractsOf(world, me)
    .filter(holdsCar)
    .map(({ carId }) => nameOf(world, carId))

/**
 * A car that isn't found gives an empty plate and model 0 for the lookup. Callers that need
 * another name for the model, such as the repairs below, rename carModelName themselves.
 */
function nameOf(world: World, carId: number) {
  const car = world.find(cars, carId)
  const { brandName, modelName } = modelOf(world, { model: car?.model ?? 0 })
  return { carNumber: car?.carNumber ?? '', brandName, carModelName: modelName }
}

/** As it was agreed; that of a renewed contract stands in the one before. */
function deposit(world: World, { item, renewedFrom }: Contract): number {
  // Walks back through the renewals. If C renewed B, B renewed A, and only A has a deposit item of
  // 2000, then C and B find none and A's 2000 comes back through both calls. An item with amount 0
  // ends the search, since `??` passes over null and undefined only. A chain without an item gives
  // 0. It has to end somewhere: contracts renewing each other would recurse forever.
  const before = world.find(contracts, renewedFrom)
  return item.find(({ type }) => type === DEPOSIT)?.amount ?? (before ? deposit(world, before) : 0)
}

export default wheel(({ get, post }) => {
  post('/api/DriverCenter/GetDerver', ({ me: { id, fullName, phone } }) => status.ok({ id, fullName, phone }))
  // The newest contract's car, or null for a driver who holds none.
  get('/api/DriverCenter/driverSeachCarNumber', call => status.ok(carsOf(call, call.me)[0] ?? null))
  post('/api/DriverCenter/GetSelectCarNumber', call => status.ok(call.page(carsOf(call, call.me))))

  /* ── to be paid ── */
  post('/api/DriverCenter/GetCarNum', call =>
    status.ok({
      carTotal: carsOf(call, call.me).length,
      yfAmount: sum(dueFor(call, call.me).map(({ amount }) => amount)).toNumber(),
      carviolation: violationsOf(call, call.me).length,
      liaisonPhone: call.find(fleets, call.me.companyId)?.liaisonPhone ?? '',
    } satisfies DriverCounts),
  )
  post('/api/DriverCenter/GetRepaymentList', call => {
    // The whole list goes to `paged`, which does the cutting to a page.
    const due = dueFor(call, call.me)
    return paged(call, due)
  })
  post<{ id: number }>('/api/DriverCenter/GetRepaymentDetail', call => {
    // Searched among the driver's own due items, not in all receivables. An id that belongs to
    // somebody else therefore gets the same refusal as one that has been paid.
    const due = dueFor(call, call.me).find(({ id }) => id === Number(call.body.id))
    const contract = call.find(contracts, call.find(receivables, due?.id)?.contractId)
    must(due && contract, '没有这笔待付款项，可能已经付清')
    const { modelName } = modelOf(call, { model: call.find(cars, contract.carId)?.model ?? 0 })
    // The first ten characters are the date. `map` gives the compiler an array of unknown length,
    // so the cast says that there are exactly two.
    const [startTime, endTime] = [contract.startTime, contract.endTime].map(time => time.slice(0, 10)) as [
      string,
      string,
    ]
    return status.ok({ ...due, modelName, startTime, endTime } satisfies DueDetail)
  })
  // Only `data` is cut to the page, while `count` covers the whole list. Fields are picked by
  // name, which keeps others on the item, such as driverId, out of the reply.
  post('/api/DriverCenter/GetDriverPayRentList', call => {
    const all = paymentsOf(call, call.me)
    const data = call
      .page(all)
      .map(({ id, carNumber, status: state, stage, type, amount, ysAmount, ysPayTime, sjPayTime }): ReceivableItem => ({
        ...{ id, carNumber, status: state, stage, type, amount, ysAmount, ysPayTime, sjPayTime },
      }))
    return status.ok({ data, count: all.length })
  })

  /* ── rented ── */
  post('/api/DriverCenter/GetZcDriverRecorder', call =>
    status.ok(
      stintsWith(call, call.me).map(({ contract, carId, from, until, isLast }): DriverRentalRecord => ({
        ...nameOf(call, carId),
        // What has moved on to another car or driver has been given back.
        signStatus: isLast ? contract.signStatus : 2,
        fullName: call.me.fullName,
        type: contract.contractType,
        dsAmount: monthlyRent(contract),
        yjAmount: deposit(call, contract),
        startTime: from,
        endTime: until,
      })),
    ),
  )
  // One row for each contract they hold now. The list of rentals above has one for each stint
  // instead, so a contract can appear there more than once.
  post('/api/DriverCenter/DriverContractlist', call =>
    status.ok(
      contractsOf(call, call.me).map((contract): DriverContractRecord => ({
        ...nameOf(call, contract.carId),
        id: contract.id,
        signStatus: contract.signStatus,
        createTime: contract.createTime,
        type: contract.contractType,
        contractAmount: contractAmount(contract),
        yjAmount: deposit(call, contract),
        startTime: contract.startTime,
        endTime: contract.endTime,
      })),
    ),
  )
  post('/api/DriverCenter/GetDeriverChangeCar', call =>
    status.ok(
      call
        .rows(carChanges)
        .filter(({ contractId, createTime }) => {
          // A change belongs to whoever had the contract when it was entered. A driver who took
          // the contract over later doesn't see it, and a change whose contract isn't found is
          // left out.
          const contract = call.find(contracts, contractId)
          return contract && customerAt(call, contract, createTime) === call.me.id
        })
        .map(({ id, oldCarId, carId, changeTime, deliveryTime, reason, changeImg }): ChangeCarRecord => ({
          id,
          fullName: call.me.fullName,
          oldCarNumber: nameOf(call, oldCarId).carNumber,
          carNumber: nameOf(call, carId).carNumber,
          ...{ changeTime, deliveryTime, reason, changeImg },
        })),
    ),
  )

  /* ── what happened to the cars ── */
  post('/api/DriverCenter/GetDriverCarAccidentList', call => {
    const own = call
      .rows(accidents)
      .filter(({ driverId }) => driverId === call.me.id)
      .sort((a, b) => b.bedangerTime.localeCompare(a.bedangerTime))
    // attendStatus follows from caseStatus: 4 becomes 3, any other value but 0 becomes 2, and 0
    // becomes 1.
    const data = call.page(own).map((row): DriverAccidentRecord => ({
      id: row.id,
      ...nameOf(call, row.carId),
      fullName: row.fullName,
      accidentType: row.accidentType,
      accidentDuty: row.accidentDuty,
      payMethod: row.payMethod,
      attendStatus: row.caseStatus === 4 ? 3 : row.caseStatus ? 2 : 1,
      caseStatus: row.caseStatus,
      amount: row.lossAmount,
      payTime: row.payTime,
      handler: '',
      handleContent: row.accidentDescribe,
      handleTime: row.reportTime,
      remindContent: '',
      remark: row.accidentAddress,
      handlePhoto: '',
      remarkImg: row.remarkImg,
    }))
    return status.ok({ data, count: own.length })
  })
  post('/api/DriverCenter/GetDriverCarUphold', call => {
    const own = call
      .rows(repairs)
      .filter(({ driverId }) => driverId === call.me.id)
      .sort((a, b) => b.repairTime.localeCompare(a.repairTime))
    // Looked up once for the page, from the driver and not from the repair: companyId leads to a
    // fleet, and its parent_id to the company. Where one of them isn't found, its name is empty.
    const fleet = call.find(fleets, call.me.companyId)
    const data = call.page(own).map((row): DriverUpholdRecord => {
      // The model's name is taken out because this record calls it modelName. The rest, plate and
      // brand, is spread as it is.
      const { carModelName, ...car } = nameOf(call, row.carId)
      const { id, fullName, upholdFactory, upholdFleet, codeNo, thisKm, repairTime } = row
      // `status` gets another name here so that it doesn't hide the imported reply helper.
      const { status: state, upholdDay, upholdReason, remark, remarkImg } = row
      return {
        ...car,
        modelName: carModelName,
        companyName: call.find(companies, fleet?.parent_id)?.name ?? '',
        cdName: fleet?.name ?? '',
        phone: call.me.phone,
        upholdAmount: sum(row.itemList.map(item => item.paidPrice)).toNumber(),
        ...{ id, fullName, upholdFactory, upholdFleet, codeNo, thisKm, repairTime },
        ...{ status: state, upholdDay, upholdReason, remark, remarkImg },
      }
    })
    return status.ok({ data, count: own.length })
  })
  post('/api/DriverCenter/GetDriverViolationCarList', call => {
    // Violations carry no driver that is read here, so the car and the time decide whose they are.
    const own = violationsOf(call, call.me)
    const data = call
      .page(own)
      .map(({ id, carId, isCL, money, degree, violationTime, reason, address }): DriverViolationRecord => ({
        carNumber: nameOf(call, carId).carNumber,
        isCl: Number(isCL),
        ...{ id, money, degree, violationTime, reason, address },
      }))
    return status.ok({ data, count: own.length })
  })
})
