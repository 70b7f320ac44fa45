import type { World } from '../../world.ts'
import { contracts, holdsCar, monthlyRent, namesOf } from './contracts.ts'

/** Who rents a vehicle now, and on what terms. */
export interface Lease {
  contractId: number
  carId: number
  /** dictionary `ContractInfoType` */
  type: number
  driverId: number
  fullName: string
  /** a month */
  amount: number
  startTime: string
  endTime: string
  /** handed over to the customer */
  isDelivery: boolean
  /** the car has come back, and the contract is being settled */
  isReturned: boolean
}

export function leaseOf(world: World, carId: number): Lease | undefined {
  const contract = world.rows(contracts).find(each => each.carId === carId && holdsCar(each))
  if (!contract) return undefined
  const { id, contractType, customerId, startTime, endTime, isDelivery, returnTime } = contract
  return {
    contractId: id,
    carId,
    type: contractType,
    driverId: customerId,
    fullName: namesOf(world, contract).fullName,
    amount: monthlyRent(contract),
    startTime,
    endTime,
    isDelivery,
    isReturned: !!returnTime,
  }
}
