/*
 * Plays a seeded history of rental orders, so that orders, instalments and payments arise from the
 * functions in orders.ts instead of being written as rows. Each entry of the list is placed as an
 * order and led through arrival, signing, withholding and paying, until its end is reached and the
 * loop moves on. Times count in days ago, so a smaller number is a later moment.
 */
import { users } from '../catalogue/users.ts'
import { picture } from '../pictures/paths.ts'
import { daysAgo } from '../time.ts'
import { fillByStory, type Collection, type World } from '../world.ts'
import {
  arrive,
  cancel,
  finish,
  instalments,
  leaseOrders,
  leasePayments,
  pay,
  PENDING,
  place,
  sign,
  SIGNED,
  withhold,
} from './orders.ts'
import { storeVehicles } from './vehicles.ts'

/**
 * One play fills all three books; the cast only lets collections with different row types stand in
 * one list.
 */
const books = [leaseOrders, instalments, leasePayments] as unknown as Collection<never>[]
fillByStory(books, play)

/** how far an order has come */
type End = 'waits' | 'came' | 'signed' | 'withheld' | 'late' | 'over' | 'given up' | 'broken off'

// days ago, customer, vehicle, how far it has come; the latest last
const told: [ago: number, userId: number, vehicleId: number, end: End][] = [
  [420, 1008, 1, 'over'],
  [400, 1014, 22, 'over'],
  [395, 1001, 7, 'over'],
  [210, 1009, 12, 'withheld'],
  [160, 1010, 32, 'withheld'],
  [150, 1011, 6, 'broken off'],
  [130, 1001, 2, 'withheld'],
  [96, 1012, 16, 'late'],
  [75, 1001, 26, 'given up'],
  [60, 1015, 36, 'signed'],
  [41, 1016, 4, 'given up'],
  [33, 1005, 9, 'withheld'],
  [20, 1017, 18, 'signed'],
  [9, 1018, 5, 'signed'],
  [6, 1001, 8, 'signed'],
  [4, 1019, 24, 'came'],
  [3, 1020, 10, 'came'],
  [1.4, 1021, 13, 'waits'],
  [0.9, 1022, 38, 'waits'],
  [0.6, 1023, 1, 'waits'],
  [0.3, 1001, 14, 'waits'],
  [0.1, 1024, 23, 'waits'],
]

function play(world: World): void {
  for (const [ago, userId, vehicleId, end] of told) {
    const { fullName, account } = world.find(users, userId)!
    const vehicle = world.find(storeVehicles, vehicleId)!
    const customer = { userId, malName: fullName || '陈先生', malMobile: account }
    // What is over by now was rented for as long as that.
    const plan = vehicle.rant.find(({ periods }) => end !== 'over' || periods * 31 < ago) ?? vehicle.rant[0]!
    // Renting starts three days after ordering. For an order 0.9 days old the count is -2.1, a
    // start that still lies ahead.
    const start = daysAgo(ago - 3).slice(0, 10)
    const order = place(world, vehicle, plan, customer, start, daysAgo(ago))
    if (end === 'waits') continue
    if (end === 'given up') {
      cancel(order, '已经在别处租到车了', [PENDING], daysAgo(ago - 0.4))
      continue
    }
    arrive(order, '客户已到店看车', daysAgo(ago - 1))
    if (end === 'came') continue
    const photos = [picture.paper('车辆租赁合同', order.id), picture.scene('depot', `lease${order.id}`)]
    sign(world, order, photos, daysAgo(ago - 1.1))

    // Only "withheld", "over" and "broken off" are left here besides the two excluded ends.
    const isWithheld = end !== 'signed' && end !== 'late'
    if (isWithheld) withhold(order, daysAgo(ago - 1.2))
    const due = world
      .rows(instalments)
      .filter(row => row.orderId === order.id && row.ysPayTime <= daysAgo(0).slice(0, 10))
      .sort((one, other) => one.id - other.id)
    // A late customer has paid all but the latest instalment due, a signed one just the first, the
    // others everything due so far.
    const paid = end === 'late' ? due.slice(0, -1) : end === 'signed' ? due.slice(0, 1) : due
    // An index of 0 is falsy, so the first instalment is paid in way 1 even where the later ones
    // are withheld.
    for (const [index, row] of paid.entries()) pay(world, row, index && isWithheld ? 20 : 1, row.ysPayTime)
    const open = due.at(-1)
    // The late customer pays part of the last one: at most half, cut to whole hundreds, so 2750
    // gives 1300.
    if (end === 'late' && open) pay(world, open, 4, open.ysPayTime, Math.floor(open.amount / 200) * 100)

    if (end === 'broken off') cancel(order, '客户退车，双方协商解除合同', [SIGNED], daysAgo(ago - 70))
    if (end === 'over') finish(order, daysAgo(12))
  }
}
