/*
 * Narrows the fleet to the vehicles a caller may see and derives from them the lists of policies
 * and inspections about to end, plus the workbench counters. Both lists take active vehicles, keep
 * the days that pass isDue and go through listed for their order. vehicleCounts calls the same two
 * functions, so those counters follow the lists by construction.
 */
import type { InspectionDue, InsuranceDue } from '../../../src/qm/api/vehicles.ts'
import { holding } from '../../../src/utils/text.ts'
import { dayFromNow } from '../../time.ts'
import type { Eye } from '../organisation/desk.ts'
import { type Car, cars, companyOf, modelOf } from './cars.ts'
import { currentPolicies, isActive, lastInspection, RENTED, SOLD, statusOf } from './file.ts'
import { accidents, disposals, repairs, violations } from './records.ts'

/** the newest first */
export const seenCars = (call: Eye): Car[] =>
  call
    .rows(cars)
    .filter(car => call.sees({ companyId: companyOf(call, car) }))
    .sort((a, b) => b.createTime.localeCompare(a.createTime))

/** What ends within a month, or has ended, needs somebody. */
const MONTH = 30
/**
 * Days are compared as text, which works because year-month-day strings sort by date. There is no
 * lower bound: a day long past is due, day 30 from today still is, day 31 is not.
 */
const isDue = (day: string) => day <= dayFromNow(MONTH)

type Asked = { carNumber?: string; type?: number }
/**
 * Sorts in place, so rows must be an array the caller owns; both callers pass a fresh flatMap
 * result. The earliest day comes first unless type is 1.
 */
function listed<Row>(rows: Row[], day: (row: Row) => string, { type }: Asked) {
  const sorted = rows.sort((a, b) => day(a).localeCompare(day(b)))
  return type === 1 ? sorted.reverse() : sorted
}
function inUse(call: Eye, { carNumber = '' }: Asked): Car[] {
  const holds = holding(carNumber)
  return seenCars(call).filter(car => isActive(call, car) && holds(car.carNumber))
}

/**
 * A vehicle gives one row per due policy, so it can appear twice or not at all.
 */
export function duePolicies(call: Eye, asked: Asked = {}): InsuranceDue[] {
  const due = inUse(call, asked).flatMap(car =>
    currentPolicies(call, car.id)
      .filter(({ insureEndTime }) => isDue(insureEndTime))
      .map(({ id, insureType, insureEndTime }) => ({
        id,
        carNumber: car.carNumber,
        modelName: modelOf(call, car).modelName,
        insureType,
        insureEndTime,
      })),
  )
  return listed(due, row => row.insureEndTime, asked)
}

/**
 * The last inspection alone decides. A vehicle never inspected has no row, and a renewal takes the
 * old one off the list.
 */
export function dueInspections(call: Eye, asked: Asked = {}): InspectionDue[] {
  const due = inUse(call, asked).flatMap(car => {
    const last = lastInspection(call, car.id)
    if (!last || !isDue(last.nextCheckTime)) return []
    const { id, nextCheckTime } = last
    return [{ id, carNumber: car.carNumber, modelName: modelOf(call, car).modelName, nextCheckTime }]
  })
  return listed(due, row => row.nextCheckTime, asked)
}

/** The workbench's counters of vehicles. Each says how many rows its list will show. */
export function vehicleCounts(call: Eye) {
  const seen = seenCars(call)
  // Records carry a vehicle id but no company, so what the caller may see is decided through this
  // set.
  const ids = new Set(seen.map(({ id }) => id))
  const of = (rows: { carId: number }[]) => rows.filter(({ carId }) => ids.has(carId)).length
  const inStatus = (code: number) => seen.filter(car => statusOf(call, car) === code).length
  const rented = inStatus(RENTED)
  // The subtraction for wzCarCount relies on rented vehicles being among the active ones.
  return {
    allCarCount: seen.length,
    yzCarCount: rented,
    wzCarCount: seen.filter(car => isActive(call, car)).length - rented,
    wzclCarCount: of(call.rows(violations)),
    cxCarCount: of(call.rows(accidents)),
    wbCarCount: of(call.rows(repairs).filter(({ status }) => status === '1')),
    xxbCarCount: duePolicies(call).length,
    xnjCarCount: dueInspections(call).length,
    yjczlCarCount: of(call.rows(disposals)),
    YjsclCarCount: inStatus(SOLD),
    tyclCarCount: inStatus(4),
    ydclCarCount: inStatus(6),
    byclCarCount: inStatus(7),
    ySclCarCount: inStatus(8),
  }
}
