import { users } from '../../catalogue/users.ts'
import { collection, type World } from '../../world.ts'
import { driverCars, orders } from '../freight/rows.ts'

/** The drivers that a member has found by the code sent to their phone: only these they may be. */
export const proofs = collection<{ userId: number; phone: string; driverIds: number[] }>('userId')

/** The company has deleted a driver. Whoever was bound to them isn't any more, and won't be to the next with this id. */
export function releaseDriver({ rows, remove }: World, driverId: number): void {
  for (const user of rows(users)) if (user.bindQmDriverId === driverId) user.bindQmDriverId = 0
  for (const order of rows(orders)) if (order.driverId === driverId) order.driverId = 0
  remove(driverCars, row => row.driverId === driverId)
  remove(proofs, proof => proof.driverIds.includes(driverId))
}
