/*
 * Answers whether a charge earns free parking, and whether a parking slip can be had at the
 * station. Both calls first look up the signed-in member's order and compare its plate, then
 * decide by the station's source. Hours of free parking are read out of the station's parking
 * note.
 */
import { byThemselves } from '../asker.ts'
import { code } from '../../replies.ts'
import { content } from '../../routes.ts'
import type { World } from '../../world.ts'
import { orderOf, partner } from './calls.ts'
import { placeOf } from './charges.ts'
import type { Station } from './stations.ts'

/** Hours that parking is free after a charge, as the station's own note promises; only 小桔 tells the gate. */
const freeHours = ({ source, parkFee }: Station) => (source === 4 ? Number(/(\d)小时$/.exec(parkFee)?.[1] ?? 0) : 0)

export default content(({ ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  /** the station of an order, where it was charged for this plate */
  const stationOf = (world: World, seq: string, carNumber: string, userId: number) => {
    const charge = orderOf(world, seq, userId)
    return charge?.carNumber === carNumber ? placeOf(world, charge).station : undefined
  }
  // An unknown order and a wrong plate get this same answer; the failure shows in ret, inside a
  // reply made with ok.
  const stranger = code.ok({ ret: -1, msg: '没有找到该车的充电订单', decryptData: null })

  signedIn.post<{ startChargeSeq: string; carNumber: string }>('/api/ElectricPile/ParkingFree', world => {
    const station = stationOf(world, world.body.startChargeSeq, world.body.carNumber, world.user.id)
    if (!station) return stranger
    // A note ending in 免费停车2小时 gives 2, and 5元/小时，充电减免1小时 gives 1, as the pattern is tied to the
    // end. 免费停车 names no hours and gives 0, hence no waiver.
    const duration = freeHours(station)
    return partner.ok({ waiverStatus: duration ? 1 : 0, duration })
  })

  // The order number is spelt with a capital S here, unlike in the call above, and property names
  // are case-sensitive.
  signedIn.post<{ StartChargeSeq: string; carNumber: string }>('/api/ElectricPile/ParkingFreeWave', world => {
    const station = stationOf(world, world.body.StartChargeSeq, world.body.carNumber, world.user.id)
    if (!station) return stranger
    const failReasonMsg = station.source === 4 ? '' : '该场站不支持打印小票，请联系场站工作人员'
    // 0 means success here and 1 failure, so the message decides both fields.
    return partner.ok({ succStat: failReasonMsg ? 1 : 0, failReasonMsg })
  })
})
