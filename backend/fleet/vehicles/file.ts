import type { Vehicle } from '../../../src/qm/api/vehicles.ts'
import type { World } from '../../world.ts'
import { fleets } from '../organisation/companies.ts'
import { companyOf, modelOf, type Car } from './cars.ts'
import { deviceOf } from '../devices/register.ts'
import { leaseOf } from '../contracts/leases.ts'
import { disposals, inspections, policies, repairs } from './records.ts'

export const RENTED = 1
export const SOLD = 2
const IN_REPAIR = 3
export const DISPOSED = 5

/** A rented, disposed or repaired vehicle has its status from that; the others have the one that staff gave them. */
export function statusOf(world: World, car: Car): number {
  const disposal = world.rows(disposals).find(({ carId }) => carId === car.id)
  if (disposal) return [1, 5].includes(disposal.handleType) ? SOLD : DISPOSED
  if (leaseOf(world, car.id)) return RENTED
  const inRepair = world.rows(repairs).some(({ carId, status }) => carId === car.id && status === '1')
  return car.rentingStatus === 0 && inRepair ? IN_REPAIR : car.rentingStatus
}
/** It still belongs to the fleet. */
export const isActive = (world: World, car: Car): boolean => ![SOLD, DISPOSED].includes(statusOf(world, car))

const latest = (days: string[]) => days.reduce((last, day) => (day > last ? day : last), '')

/** The policies that count: of each kind the one that ends last. */
export function currentPolicies({ rows }: World, carId: number) {
  const own = rows(policies).filter(policy => policy.carId === carId)
  return own.filter(
    policy =>
      policy ===
      own
        .filter(({ insureType }) => insureType === policy.insureType)
        .reduce((last, each) => (each.insureEndTime > last.insureEndTime ? each : last)),
  )
}
/** The latest inspection says when the next is due. */
export function lastInspection({ rows }: World, carId: number) {
  const own = rows(inspections).filter(inspection => inspection.carId === carId)
  const day = latest(own.map(({ checkTime }) => checkTime))
  return own.find(({ checkTime }) => checkTime === day)
}

/** The whole file, as the app reads it. */
export function fileOf(world: World, car: Car): Vehicle {
  const { idleFrom: _, ...own } = car
  const lease = leaseOf(world, car.id)
  const device = deviceOf(world, car.id)
  const ends = currentPolicies(world, car.id).map(({ insureEndTime }) => insureEndTime)
  return {
    ...own,
    companyId: companyOf(world, car),
    cdName: world.find(fleets, car.fleetCompanyId)?.name ?? '',
    modelName: modelOf(world, car).modelName,
    rentingStatus: statusOf(world, car),
    fullName: lease?.fullName ?? '',
    leaseDriverId: lease?.driverId ?? 0,
    endTime: lease?.endTime ?? '',
    insureEndTime: ends.sort()[0] ?? '',
    nextCheckTime: lastInspection(world, car.id)?.nextCheckTime ?? '',
    deviceId: device?.id ?? 0,
    deviceNum: device?.imei ?? '',
  }
}
